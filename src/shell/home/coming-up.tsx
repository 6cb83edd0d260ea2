import { useQuery } from "@tanstack/react-query";
import { useIsOpen } from "../../client/kit/open-pages";
import { Section } from "../../client/kit/page";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { expiryAlertsQueryKey, listMyExpiryAlerts } from "../../requests/expiry-alerts-data";

/** What of the employee's own papers runs out soon. */
export function ComingUp() {
  const t = useT();
  const { date } = useFormat();
  const isOpen = useIsOpen();
  const { data: alerts = [] } = useQuery({
    queryKey: [...expiryAlertsQueryKey, "mine"],
    queryFn: listMyExpiryAlerts,
    select: (list) => list.filter(({ status }) => status !== "resolved").slice(0, 3),
  });
  if (alerts.length === 0) return null;
  return (
    <Section title={t("today.coming.title")}>
      <RowList label={t("today.coming.title")}>
        {alerts.map(({ id, kind, dueOn }) => (
          <RowListItem
            key={id}
            title={t(`expiryAlerts.kind.${kind}`)}
            meta={date(dueOn)}
            link={
              isOpen("/expiry-alerts/$expiryAlertId")
                ? { to: "/expiry-alerts/$expiryAlertId", params: { expiryAlertId: id } }
                : undefined
            }
          />
        ))}
      </RowList>
    </Section>
  );
}
