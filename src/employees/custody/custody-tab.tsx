import { Stack } from "@mantine/core";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { type ReactNode, useState } from "react";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { useT } from "../../client/prefs/translate";
import type { CustodyAssignment } from "../../contracts/custody";
import type { Me } from "../../contracts/me";
import { managesAnyCustody } from "../access";
import type { FileSectionProps } from "../file/sections";
import { ListSection } from "../list-section";
import { PartButton } from "../part-button";
import { custodyLinesQuery } from "./custody-data";
import type { LineStep } from "./custody-line";
import { CustodyLineRow } from "./custody-line-row";

const IssueCustodyDialog = lazyDialog(() => import("./issue-dialog"), "IssueCustodyDialog");
const LineDialog = lazyDialog(() => import("./line-dialogs"), "LineDialog");

/** What an employee has from the company, and had before. Of one who has left, things still come back. */
export function CustodyTab({ employee, access: { me } }: FileSectionProps) {
  const t = useT();
  const [isIssuing, setIssuing] = useState(false);
  const manages = managesAnyCustody(me);
  const mayIssue = manages && employee.status === "active";
  usePreload(LineDialog, manages);
  usePreload(IssueCustodyDialog, mayIssue);
  const issue = mayIssue && (
    <PartButton Icon={IconPlus} onClick={() => setIssuing(true)}>
      {t("custody.issue.button")}
    </PartButton>
  );
  return (
    <>
      <Stack gap="lg">
        <CustodyLineList employeeId={employee.id} status="open" me={me} action={issue} />
        <CustodyLineList employeeId={employee.id} status="closed" me={me} />
      </Stack>
      {isIssuing && <IssueCustodyDialog employeeId={employee.id} me={me} onClose={() => setIssuing(false)} />}
    </>
  );
}

type CustodyLineListProps = { employeeId: string; status: "open" | "closed"; me: Me; action?: ReactNode };

function CustodyLineList({ employeeId, status, me, action }: CustodyLineListProps) {
  const t = useT();
  const lines = useQuery(custodyLinesQuery(employeeId, status));
  const [asking, ask] = useState<{ step: LineStep; line: CustodyAssignment } | null>(null);
  const hasNoPast = status === "closed" && lines.data?.length === 0;
  return (
    <>
      {!hasNoPast && (
        <ListSection
          title={t(`custody.tab.${status}`)}
          action={action}
          query={lines}
          empty={{ title: t("custody.tab.openNone"), description: t("custody.tab.openNoneHint") }}
        >
          {(list) =>
            list.map((line) => (
              <CustodyLineRow key={line.id} line={line} me={me} onStep={(step) => ask({ step, line })} />
            ))
          }
        </ListSection>
      )}
      {asking && <LineDialog {...asking} me={me} onClose={() => ask(null)} />}
    </>
  );
}
