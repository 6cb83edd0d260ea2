/*
 * Creates a device agent, gives it a new token or revokes it, and shows a new token together with
 * the command that starts the agent. The token comes back from the server and is held in component
 * state; once it is there, the token dialog takes the place of the form. Closing the token dialog
 * calls the caller's onClose, so the token goes when the caller unmounts the component. Revoking
 * brings no token and closes at once.
 */
import { Alert, Button, Group, NativeSelect, Stack, Text, TextInput } from "@mantine/core";
import { useClipboard } from "@mantine/hooks";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { Dialog, FormDialog } from "../../client/kit/dialogs";
import { FormActions } from "../../client/kit/form";
import { ReasonDialog } from "../../client/kit/reason-fields";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import type { ReasonInput } from "../../contracts/body";
import type { DeviceAgent, DeviceAgentWithToken } from "../../contracts/devices";
import type { OrgNames } from "../../employees/org-data";
import { agentCommand, companyAddress } from "./company-address";
import classes from "./devices.module.css";
import { createDeviceAgent, refreshDevices, revokeDeviceAgent, rotateDeviceAgentToken } from "./devices-data";

/**
 * An empty branchId means that the agent is not tied to one branch.
 */
const emptyAgent = { nameAr: "", branchId: "" };

export function AddAgentDialog({ names, onClose }: { names: OrgNames; onClose: () => void }) {
  const t = useT();
  // Null until the agent has been created. The form and the token are two steps of one mounted
  // component, so the caller has to keep it mounted until onClose.
  const [added, setAdded] = useState<DeviceAgentWithToken | null>(null);
  const create = useCommand({
    // The name " Gate " with no branch chosen is sent as nameAr "Gate" and branchId null.
    send: ({ nameAr, branchId }: typeof emptyAgent) =>
      createDeviceAgent({ nameAr: nameAr.trim(), branchId: branchId || null }),
    refresh: refreshDevices,
    onDone: setAdded,
  });
  // A name of spaces trims to an empty string and gets the message; a filled one gives false,
  // which stands for no error. The branch needs no check, as leaving it open is a valid choice.
  const { field, submit } = useForm(
    emptyAgent,
    ({ nameAr }) => ({ nameAr: !nameAr.trim() && "employees.form.required" }),
    create.error,
  );
  if (added) return <AgentTokenDialog token={added.token} onClose={onClose} />;
  return (
    <FormDialog
      title={t("devices.agents.add")}
      intro={t("devices.agents.intro")}
      columns={2}
      command={create}
      submitLabel={t("devices.agents.create")}
      onSubmit={submit(create.run)}
      onClose={onClose}
    >
      <TextInput
        label={t("devices.agents.name")}
        description={t("devices.agents.nameHint")}
        withAsterisk
        maxLength={200}
        {...field("nameAr")}
      />
      <NativeSelect
        label={t("devices.fields.branch")}
        data={[{ value: "", label: t("devices.agents.anyBranch") }, ...names.options.branches]}
        {...field("branchId")}
      />
    </FormDialog>
  );
}

type AgentActionDialogProps = { agent: DeviceAgent; action: "rotate" | "revoke"; onClose: () => void };

/**
 * The names of the actions for ReasonDialog. The keys have to be the values of the action prop,
 * which is used to look them up.
 */
const auditedActions = {
  rotate: "devices.deviceAgent.tokenRotated",
  revoke: "devices.deviceAgent.revoked",
} as const;

/** Gives an agent a new token, or none any more. */
export function AgentActionDialog({ agent, action, onClose }: AgentActionDialogProps) {
  const t = useT();
  // An empty string means that there is no token to show.
  const [token, setToken] = useState("");
  const act = useCommand({
    // Both actions end in a string, so that onDone can tell them apart: the new token after
    // "rotate", an empty string after "revoke".
    send: async (reason: ReasonInput) => {
      if (action === "rotate") return (await rotateDeviceAgentToken(agent, reason)).token;
      await revokeDeviceAgent(agent, reason);
      return "";
    },
    refresh: refreshDevices,
    // A token keeps the component open to show it; an empty string closes it.
    onDone: (given) => (given ? setToken(given) : onClose()),
  });
  if (token) return <AgentTokenDialog token={token} onClose={onClose} />;
  return (
    <ReasonDialog
      action={auditedActions[action]}
      title={t(`devices.agents.${action}Title`)}
      intro={t(`devices.agents.${action}Intro`)}
      labels={["devices"]}
      submitLabel={t(`devices.agents.${action}`)}
      danger={action === "revoke"}
      command={act}
      onSubmit={act.run}
      onClose={onClose}
    />
  );
}

/** The only time that the token is seen. */
function AgentTokenDialog({ token, onClose }: { token: string; onClose: () => void }) {
  const t = useT();
  // A click outside does not close the dialog, because a stray one would lose the token: it is
  // held just in the state of the component that rendered this one.
  return (
    <Dialog size="lg" title={t("devices.agents.tokenTitle")} onClose={onClose} closeOnClickOutside={false}>
      <Stack>
        <Alert color="warning" title={t("devices.agents.onceTitle")}>
          {t("devices.agents.once")}
        </Alert>
        <CopiedText label={t("devices.agents.token")} copyLabel={t("devices.agents.copyToken")} text={token} />
        <CopiedText
          label={t("devices.agents.docker")}
          copyLabel={t("devices.agents.copyCommand")}
          text={agentCommand(companyAddress(), token)}
        />
        <Text size="sm" c="dimmed">
          {t("devices.agents.dockerHint")}
        </Text>
        <FormActions submitLabel={t("devices.agents.done")} onConfirm={onClose} />
      </Stack>
    </Dialog>
  );
}

function CopiedText({ label, copyLabel, text }: { label: string; copyLabel: string; text: string }) {
  const t = useT();
  // Both texts have a clipboard state of their own, so copying the command does not mark the token
  // as copied. The mark goes away by itself after a moment.
  const clipboard = useClipboard();
  return (
    <div>
      <Group justify="space-between" mb={4}>
        <Text size="sm" fw={500}>
          {label}
        </Text>
        <Button variant="light" size="compact-md" onClick={() => clipboard.copy(text)}>
          {clipboard.copied ? t("devices.agents.copied") : copyLabel}
        </Button>
      </Group>
      <pre className={classes.code}>{text}</pre>
    </div>
  );
}
