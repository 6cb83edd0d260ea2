import { Button } from "@mantine/core";
import IconCircleCheck from "@tabler/icons-react/icons/IconCircleCheck";
import IconUser from "@tabler/icons-react/icons/IconUser";
import { useQuery } from "@tanstack/react-query";
import { useParams } from "@tanstack/react-router";
import { useState } from "react";
import { isApiError } from "../../client/api/errors";
import { KeyValueList } from "../../client/kit/details";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { ButtonLink } from "../../client/kit/link";
import { type LinkItem, PageShell, Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { factLine, useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import type { ExpiryAlert } from "../../contracts/expiry-alerts";
import type { Me } from "../../contracts/me";
import { useOrgNames } from "../../employees/org-data";
import { expiryAlertQuery } from "../expiry-alerts-data";
import { ExpiryStatusBadge } from "./expiry-parts";

const ResolveExpiryAlertDialog = lazyDialog(() => import("./resolve-alert-dialog"), "ResolveExpiryAlertDialog");

/** One alert, for HR or for the employee whom it is about. */
export function ExpiryAlertPage() {
  const t = useT();
  const me = useMe();
  const { expiryAlertId = "" } = useParams({ strict: false });
  const alert = useQuery(expiryAlertQuery(expiryAlertId));
  if (!me) return null;
  const back: LinkItem = hasPermission(me, "expiryAlert.resolve")
    ? { to: "/expiry-alerts", label: t("expiryAlerts.title") }
    : { to: "/zarneli", label: t("zarneli.title") };
  if (alert.data) return <AlertView key={expiryAlertId} alert={alert.data} me={me} back={back} />;
  const title = t("expiryAlerts.one");
  return (
    <PageShell kind="detail" title={title} breadcrumbs={[back, { label: title }]}>
      {isApiError(alert.error, "EXPIRY_ALERT_NOT_FOUND") ? (
        <EmptyState compact card title={t("expiryAlerts.notFound")} />
      ) : (
        <QueryView query={alert} loading="page">
          {() => null}
        </QueryView>
      )}
    </PageShell>
  );
}

function AlertView({ alert, me, back }: { alert: ExpiryAlert; me: Me; back: LinkItem }) {
  const t = useT();
  const { date } = useFormat();
  const { kind, employeeId, status, lastTouch, lastTouchedOn, resolution } = alert;
  const isMine = employeeId === me.user.employeeId;
  const names = useOrgNames(isMine ? null : me);
  const [isResolving, setResolving] = useState(false);
  const title = factLine(t(`expiryAlerts.kind.${kind}`), !isMine && names.person(employeeId));
  const canResolve = status !== "resolved" && hasPermission(me, "expiryAlert.resolve");
  const file: LinkItem | false = isMine
    ? { to: "/me", label: t("expiryAlerts.openMine") }
    : hasPermission(me, "employee.read") && {
        to: "/employees/$employeeId",
        params: { employeeId },
        label: t("expiryAlerts.openFile"),
      };
  return (
    <PageShell
      kind="detail"
      title={title}
      breadcrumbs={[back, { label: title }]}
      moreActions={[canResolve && file && { ...file, icon: <IconUser size={18} /> }]}
      primaryAction={
        canResolve ? (
          <Button leftSection={<IconCircleCheck size={18} />} onClick={() => setResolving(true)}>
            {t("expiryAlerts.resolve")}
          </Button>
        ) : (
          file && <ButtonLink {...file}>{file.label}</ButtonLink>
        )
      }
    >
      <Section variant="card" title={t("expiryAlerts.why")} description={t(`expiryAlerts.whyKind.${kind}`)}>
        <KeyValueList
          items={[
            { label: t("expiryAlerts.filterStatus"), value: <ExpiryStatusBadge status={status} /> },
            { label: t("expiryAlerts.dueColumn"), value: date(alert.dueOn) },
            {
              label: t("expiryAlerts.windowColumn"),
              value: t("expiryAlerts.window", { date: date(alert.windowStartsOn) }),
            },
            lastTouch !== null &&
              lastTouchedOn !== null && {
                label: t("expiryAlerts.lastTouchColumn"),
                value: t("expiryAlerts.lastTouch", {
                  touch: t(`expiryAlerts.touch.${lastTouch}`),
                  date: date(lastTouchedOn),
                }),
              },
            resolution && {
              label: t("expiryAlerts.resolutionColumn"),
              value: t(`expiryAlerts.resolution.${resolution}`),
            },
          ]}
        />
      </Section>
      {isResolving && <ResolveExpiryAlertDialog alert={alert} onClose={() => setResolving(false)} />}
    </PageShell>
  );
}
