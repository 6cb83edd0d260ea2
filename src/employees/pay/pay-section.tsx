import { Stack, Text } from "@mantine/core";
import IconPencil from "@tabler/icons-react/icons/IconPencil";
import { useQuery } from "@tanstack/react-query";
import { type ReactNode, useState } from "react";
import { isApiError } from "../../client/api/errors";
import { DetailGrid } from "../../client/kit/details";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { EmptyState, ErrorRetry, type FailureProps, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { MoneyAmount } from "../../client/kit/values";
import { useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { EmployeeInsurance, EmployeeTaxStatus, PayProfile } from "../../contracts/pay-profile";
import { DetailCard } from "../detail-card";
import type { FileSectionProps } from "../file/sections";
import { firstDayOfChange } from "../first-day-of-change";
import { FilePart } from "../list-section";
import { EditButton, PartButton } from "../part-button";
import { payProfileQuery } from "./pay-data";
import { PayHistoryPanel, type PayRow, PayRowVoidDialog } from "./pay-history-panel";

const PayComponentDialog = lazyDialog(() => import("./pay-component-dialog"), "PayComponentDialog");
const InsuranceDialog = lazyDialog(() => import("./insurance-dialog"), "InsuranceDialog");
const TaxStatusDialog = lazyDialog(() => import("./tax-status-dialog"), "TaxStatusDialog");

/** What an employee earns, and how they are insured and taxed. */
export function PaySection({ employee, canEdit, startChanging }: FileSectionProps) {
  const employeeId = employee.id;
  const about = { employeeId, firstDay: firstDayOfChange(employee) };
  const profile = useQuery(payProfileQuery(employeeId));
  const [dialog, setDialog] = useState<"component" | "insurance" | "tax" | null>(
    startChanging && canEdit ? "component" : null,
  );
  const [voided, setVoided] = useState<PayRow | null>(null);
  const close = () => setDialog(null);
  usePreload(PayComponentDialog, canEdit);
  return (
    <>
      <QueryView query={profile} Failure={PayFailure}>
        {({ salaryCurrency, components, insurance, taxStatus }) => (
          <Stack gap="lg">
            <PayComponents
              currency={salaryCurrency}
              components={components}
              onChange={canEdit && (() => setDialog("component"))}
            />
            <InsuranceCard
              insurance={insurance}
              action={canEdit && <EditButton onClick={() => setDialog("insurance")} />}
            />
            <TaxCard taxStatus={taxStatus} action={canEdit && <EditButton onClick={() => setDialog("tax")} />} />
            <PayHistoryPanel employeeId={employeeId} onVoid={canEdit && setVoided} />
          </Stack>
        )}
      </QueryView>
      {dialog === "component" && <PayComponentDialog {...about} onClose={close} />}
      {dialog === "insurance" && profile.data && (
        <InsuranceDialog {...about} current={profile.data.insurance} onClose={close} />
      )}
      {dialog === "tax" && profile.data && (
        <TaxStatusDialog {...about} current={profile.data.taxStatus} onClose={close} />
      )}
      {voided && <PayRowVoidDialog employeeId={employeeId} {...voided} onClose={() => setVoided(null)} />}
    </>
  );
}

/** Pay outside the reader's scope is no error. */
function PayFailure(failure: FailureProps) {
  const t = useT();
  if (!isApiError(failure.error, "EMPLOYEE_NOT_FOUND")) return <ErrorRetry {...failure} />;
  return <Text c="dimmed">{t("employees.pay.hidden")}</Text>;
}

type PayComponentsProps = {
  currency: PayProfile["salaryCurrency"];
  components: PayProfile["components"];
  onChange: false | (() => void);
};

function PayComponents({ currency, components, onChange }: PayComponentsProps) {
  const t = useT();
  const { date } = useFormat();
  const nameOf = useLocalizedName();
  const title = t("employees.pay.components");
  return (
    <FilePart
      title={title}
      hint={
        currency ? t("employees.pay.salaryCurrency", { currency: t(`employees.currencies.${currency}`) }) : undefined
      }
      action={
        onChange && (
          <PartButton Icon={IconPencil} onClick={onChange}>
            {t("employees.pay.changeComponent")}
          </PartButton>
        )
      }
    >
      {components.length === 0 ? (
        <EmptyState
          compact
          card
          title={t("employees.pay.noComponents")}
          description={t("employees.pay.noComponentsHint")}
        />
      ) : (
        <RowList label={title}>
          {components.map((component) => (
            <RowListItem
              key={component.id}
              title={nameOf(component) || component.code}
              meta={t("employees.assignments.since", { date: date(component.validFrom) })}
              actions={
                <Text span fw={600}>
                  <MoneyAmount value={component.amount} />
                </Text>
              }
            />
          ))}
        </RowList>
      )}
    </FilePart>
  );
}

function InsuranceCard({ insurance, action }: { insurance: EmployeeInsurance | null; action: ReactNode }) {
  const t = useT();
  const { date } = useFormat();
  const rows = insurance && [
    { label: t("employees.pay.insured"), value: t(insurance.insured ? "employees.yes" : "employees.no") },
    insurance.insured &&
      insurance.basis && { label: t("employees.pay.basis"), value: t(`employees.pay.bases.${insurance.basis}`) },
    insurance.insuredWage && {
      label: t("employees.pay.insuredWage"),
      value: <MoneyAmount value={insurance.insuredWage} />,
    },
    insurance.insured && { label: t("employees.pay.registeredOn"), value: date(insurance.registeredOn) },
  ];
  return (
    <DetailCard title={t("employees.pay.insurance")} action={action}>
      {rows ? (
        <DetailGrid rows={rows.filter((row) => row !== false && row !== null)} />
      ) : (
        <Text c="dimmed">{t("employees.pay.insuranceUndecided")}</Text>
      )}
    </DetailCard>
  );
}

function TaxCard({ taxStatus, action }: { taxStatus: EmployeeTaxStatus | null; action: ReactNode }) {
  const t = useT();
  const { number } = useFormat();
  return (
    <DetailCard title={t("employees.pay.tax")} action={action}>
      <DetailGrid
        rows={[
          {
            label: t("employees.pay.spouseAllowance"),
            value: t(taxStatus?.spouseAllowance ? "employees.yes" : "employees.no"),
          },
          { label: t("employees.pay.childrenCount"), value: number(taxStatus?.childrenCount ?? 0) },
          {
            label: t("employees.pay.taxBearer"),
            value: t(`employees.pay.taxBearers.${taxStatus?.taxBearer ?? "employee"}`),
          },
        ]}
      />
    </DetailCard>
  );
}
