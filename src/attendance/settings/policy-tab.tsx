/*
 * Lets the user pick the company or a branch and shows the policy that holds there today, with a
 * button that swaps the facts for the editor. All policies come from one query, and the choice
 * among them is made here by policyInForce: the branch's own row first, then the company's, then
 * the built-in defaults. The editor gets whichever of these was shown as its starting values.
 */
import { NativeSelect, Stack, Text } from "@mantine/core";
import IconPencil from "@tabler/icons-react/icons/IconPencil";
import { useQuery } from "@tanstack/react-query";
import { Suspense, useState } from "react";
import { KeyValueList } from "../../client/kit/details";
import { lazyPart } from "../../client/kit/lazy-part";
import { Section } from "../../client/kit/page";
import { Loading, QueryView } from "../../client/kit/query-view";
import { todayIsoDate } from "../../client/prefs/days";
import { useT } from "../../client/prefs/translate";
import { type AttendancePolicy, defaultPolicy, type PolicyValues } from "../../contracts/attendance-policies";
import type { OrgNames } from "../../employees/org-data";
import { PartButton } from "../../employees/part-button";
import { useAttendanceFormat } from "../attendance-format";
import { attendancePoliciesQuery } from "../attendance-settings-data";
import { policyInForce } from "./policy";

/**
 * The editor's code is loaded when it is first rendered, which is why the card wraps it in
 * Suspense. The text must match the name the module exports.
 */
const PolicyEditor = lazyPart(() => import("./policy-editor"), "PolicyEditor");

/** How lateness, overtime and missing punches are judged, for the company or a branch. */
export function PolicyTab({ names }: { names: OrgNames }) {
  const t = useT();
  const policies = useQuery(attendancePoliciesQuery);
  // The empty text stands for the whole company, as the value of a select is text; it becomes null
  // on the way to the card. The value is also the card's key, so another choice mounts a new card
  // and an editor open for one branch does not stay open for the next.
  const [branchId, setBranchId] = useState("");
  return (
    <Stack>
      <Text size="sm" c="dimmed">
        {t("attendance.policy.intro")}
      </Text>
      <NativeSelect
        label={t("attendance.policy.scope")}
        maw={320}
        data={[{ value: "", label: t("attendance.policy.company") }, ...names.options.branches]}
        value={branchId}
        onChange={(event) => setBranchId(event.currentTarget.value)}
      />
      <QueryView query={policies} isKept>
        {(rows) => <PolicyCard key={branchId} rows={rows} branchId={branchId || null} />}
      </QueryView>
    </Stack>
  );
}

function PolicyCard({ rows, branchId }: { rows: AttendancePolicy[]; branchId: string | null }) {
  const t = useT();
  const { date } = useAttendanceFormat();
  const [isEditing, setEditing] = useState(false);
  const today = todayIsoDate();
  // For the company the branch is null, so this and the fallback below are the same search, and
  // finding nothing leads straight to the defaults.
  const own = policyInForce(rows, branchId, today);
  const shown = own ?? policyInForce(rows, null, today);
  // Stays undefined without an own policy, which lets the description go on to say whether the
  // values are the company's or the defaults.
  const since = own && t("attendance.policy.since", { date: date(own.validFrom) });
  return (
    <Section
      variant="card"
      title={t("attendance.policy.inForce")}
      description={since ?? t(shown ? "attendance.policy.fromCompany" : "attendance.policy.defaults")}
      action={
        !isEditing && (
          <PartButton Icon={IconPencil} onClick={() => setEditing(true)}>
            {t("attendance.policy.change")}
          </PartButton>
        )
      }
    >
      {isEditing ? (
        <Suspense fallback={<Loading variant="page" />}>
          <PolicyEditor policy={shown ?? defaultPolicy} branchId={branchId} onClose={() => setEditing(false)} />
        </Suspense>
      ) : (
        <PolicyFacts policy={shown ?? defaultPolicy} />
      )}
    </Section>
  );
}

function PolicyFacts({ policy }: { policy: PolicyValues }) {
  const t = useT();
  const { minutes, span } = useAttendanceFormat();
  const yesOrNo = (is: boolean) => t(is ? "attendance.yes" : "attendance.no");
  // Null means the rule is off and is shown so; 0 would be shown as minutes.
  const { minRestBetweenShiftsMinutes: rest } = policy;
  // Each key names its label's translation, and the order of the keys is the order on the page.
  // The night's start and end share one entry, nightWindow, which is not a field of the policy, so
  // its label needs a text of its own.
  const facts = {
    graceLateMinutes: minutes(policy.graceLateMinutes),
    graceEarlyMinutes: minutes(policy.graceEarlyMinutes),
    lateMode: t(`attendance.policy.lateModes.${policy.lateMode}`),
    overtimeMinMinutes: minutes(policy.overtimeMinMinutes),
    overtimeRoundingMinutes: minutes(policy.overtimeRoundingMinutes),
    overtimeApproval: t(`attendance.policy.approvals.${policy.overtimeApproval}`),
    missingPunchAtClose: t(`attendance.policy.missing.${policy.missingPunchAtClose}`),
    countEarlyArrival: yesOrNo(policy.countEarlyArrival),
    missionOvertime: yesOrNo(policy.missionOvertime),
    nightWindow: span(policy.nightStart, policy.nightEnd),
    minRestBetweenShiftsMinutes: rest === null ? t("attendance.policy.off") : minutes(rest),
  };
  return (
    <KeyValueList
      columns={2}
      items={(Object.keys(facts) as (keyof typeof facts)[]).map((name) => ({
        label: t(`attendance.policy.fields.${name}`),
        value: facts[name],
      }))}
    />
  );
}
