import { Group, Radio } from "@mantine/core";
import IconFileUpload from "@tabler/icons-react/icons/IconFileUpload";
import { type DragEvent, useState } from "react";
import { useCommand } from "../../client/api/command";
import { randomUuid } from "../../client/api/random-uuid";
import { FileField } from "../../client/kit/file-field";
import { FormGrid } from "../../client/kit/form";
import { Section } from "../../client/kit/page";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { type ImportJob, importLimits } from "../../contracts/employee-import";
import type { MessageKey } from "../../messages/keys";
import classes from "./import.module.css";
import { startImport } from "./import-data";
import { faultIn } from "./xlsx-file";

const accepted = ".xlsx,application/vnd.openxmlformats-officedocument.spreadsheetml.sheet";

type ImportUploadFormProps = {
  title: string;
  /** Whether this is the way on from here. */
  primary?: boolean;
  fileFieldId?: string;
  onUploaded: (job: ImportJob) => void;
};

export function ImportUploadForm({ title, primary = true, fileFieldId, onUploaded }: ImportUploadFormProps) {
  const t = useT();
  const { number } = useFormat();
  const [file, setFile] = useState<File | null>(null);
  const [denomination, setDenomination] = useState<"new" | "old">("new");
  const [fault, setFault] = useState<MessageKey | null>(null);
  // The same choice sent again, as after a lost answer, is the same import.
  const [key, setKey] = useState(randomUuid);
  const upload = useCommand({
    // Not in `onDone`: an import that this one replaces may take the form away before the answer is here.
    send: async (chosen: File) => onUploaded(await startImport(chosen, { sypDenomination: denomination }, key)),
    refresh: async () => {},
  });

  const choose = (chosen: File | null) => {
    setFile(chosen);
    setFault(null);
    setKey(randomUuid());
    upload.reset();
  };
  const drop = (event: DragEvent) => {
    event.preventDefault(); // or the browser leaves the page to open the file
    const [dropped] = event.dataTransfer.files;
    if (dropped) choose(dropped);
  };
  const submit = async () => {
    const found = await faultIn(file);
    setFault(found);
    if (found === "import.upload.changed") setFile(null); // it can be chosen again only when it is gone
    if (file && !found) upload.run(file);
  };

  const mb = number(importLimits.fileBytes / 1024 / 1024);
  return (
    <Section variant="card" title={title}>
      <FormGrid
        label={title}
        command={upload}
        submitLabel={t("import.upload.send")}
        variant={primary ? "filled" : "light"}
        onSubmit={submit}
      >
        {/* biome-ignore lint/a11y/noStaticElementInteractions: dropping a file is a short cut; the field does the same */}
        <div
          className={classes.drop}
          data-wrong={fault !== null || undefined}
          onDragOver={(event) => event.preventDefault()}
          onDrop={drop}
        >
          <IconFileUpload size={32} aria-hidden />
          <FileField
            id={fileFieldId}
            label={t("import.upload.file")}
            description={t("import.upload.fileHint", { mb })}
            inputWrapperOrder={["label", "description", "input", "error"]}
            accept={accepted}
            value={file}
            onChange={choose}
            error={fault && t(fault, { mb })}
            errorProps={{ role: "alert" }}
          />
        </div>
        <Radio.Group
          label={t("import.upload.denomination")}
          description={t("import.upload.denominationHint")}
          inputWrapperOrder={["label", "description", "input"]}
          value={denomination}
          onChange={(chosen) => {
            setDenomination(chosen as "new" | "old");
            setKey(randomUuid());
          }}
        >
          <Group mt="xs">
            <Radio value="new" label={t("import.upload.new")} />
            <Radio value="old" label={t("import.upload.old", { n: number(100) })} />
          </Group>
        </Radio.Group>
      </FormGrid>
    </Section>
  );
}
