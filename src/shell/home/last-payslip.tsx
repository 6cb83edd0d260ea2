import { Button, Group, Text } from "@mantine/core";
import IconEye from "@tabler/icons-react/icons/IconEye";
import IconEyeOff from "@tabler/icons-react/icons/IconEyeOff";
import { useQuery } from "@tanstack/react-query";
import { Fragment, useState } from "react";
import { AnchorLink } from "../../client/kit/link";
import { Section } from "../../client/kit/page";
import { QueryView } from "../../client/kit/query-view";
import { MoneyAmount } from "../../client/kit/values";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { PayslipSummary } from "../../contracts/payslips";
import { myPayslipsQuery } from "../../payroll/payslips/payslips-data";
import classes from "./home.module.css";

/** The user's latest pay. Others may look over the shoulder, so the amount waits for a tap. */
export function LastPayslip() {
  const t = useT();
  const payslips = useQuery(myPayslipsQuery);
  return (
    <Section variant="card" title={t("today.payslip.title")} more={{ to: "/payslips", label: t("today.payslip.all") }}>
      <QueryView
        query={payslips}
        loading="inline"
        isEmpty={(list) => list.length === 0}
        empty={<Text c="dimmed">{t("today.payslip.none")}</Text>}
      >
        {(list) => <Latest {...list.reduce((last, one) => (one.period > last.period ? one : last))} />}
      </QueryView>
    </Section>
  );
}

function Latest({ payrollRunId, period, net }: PayslipSummary) {
  const t = useT();
  const { month } = useFormat();
  const [isShown, setShown] = useState(false);
  const Icon = isShown ? IconEyeOff : IconEye;
  return (
    <div>
      <Group justify="space-between" gap="xs">
        <AnchorLink to="/payslips/$runId" params={{ runId: payrollRunId }} fw={500}>
          {month(period)}
        </AnchorLink>
        <Group gap="xs">
          {isShown ? (
            <span>
              {net.map((amount, index) => (
                <Fragment key={amount.currency}>
                  {index > 0 && " + "}
                  <MoneyAmount value={amount} />
                </Fragment>
              ))}
            </span>
          ) : (
            <span role="img" aria-label={t("ui.hiddenAmount")} className={classes.hiddenAmount}>
              ••••••
            </span>
          )}
          <Button
            variant="subtle"
            size="compact-sm"
            leftSection={<Icon size={16} />}
            aria-pressed={isShown}
            onClick={() => setShown(!isShown)}
          >
            {t(isShown ? "ui.hide" : "ui.show")}
          </Button>
        </Group>
      </Group>
      {!isShown && (
        <Text size="xs" c="dimmed" mt="xs">
          {t("today.payslip.note")}
        </Text>
      )}
    </div>
  );
}
