import { Alert, Button, Container, Text } from "@mantine/core";
import IconAlertTriangle from "@tabler/icons-react/icons/IconAlertTriangle";
import IconShieldLock from "@tabler/icons-react/icons/IconShieldLock";
import { useQuery } from "@tanstack/react-query";
import { billingStatusQuery } from "../admin/billing/billing-data";
import { useCommand } from "../client/api/command";
import { ErrorAlert } from "../client/kit/error-alert";
import { AnchorLink } from "../client/kit/link";
import { useIsOpen } from "../client/kit/open-pages";
import { useFormat, useLocalizedName } from "../client/prefs/format";
import { usePrefs } from "../client/prefs/prefs";
import { useT } from "../client/prefs/translate";
import { tenantQuery, useIsCloudTenant } from "../client/session/company-data";
import { hasPermission } from "../client/session/session-data";
import type { Me } from "../contracts/me";
import type { InternalAccess } from "../contracts/session";
import classes from "./frame.module.css";
import { staffPanelUrl } from "./staff-panel-url";
import { internalLogout } from "./use-sign-out";

/** Someone of the service's maker works in this company for a while. */
export function StaffAccessBanner({ internal }: { internal: InternalAccess }) {
  const t = useT();
  const nameOf = useLocalizedName();
  const { moment } = useFormat();
  const { language } = usePrefs().prefs;
  const { data: company } = useQuery(tenantQuery);
  const leave = useCommand({
    send: internalLogout,
    refresh: async () => {},
    onDone: () => location.assign(staffPanelUrl() ?? "/login"),
  });
  const values = {
    company: company?.[language === "ar" ? "nameAr" : "nameEn"] || t("internalAccess.banner.thisCompany"),
    member: nameOf(internal),
    until: moment(internal.expiresAt),
  };
  return (
    <div className={classes.staffBanner}>
      <IconShieldLock size={20} aria-hidden />
      <p>{t("internalAccess.banner.text", values)}</p>
      <Button variant="white" size="compact-md" color="info" loading={leave.pending} onClick={() => leave.run()}>
        {t("internalAccess.banner.exit")}
      </Button>
      {leave.error && <ErrorAlert error={leave.error} />}
    </div>
  );
}

/** Tells those who see the invoices that one is late. */
export function BillingOverdueBanner({ me }: { me: Me | null }) {
  const t = useT();
  const isOpen = useIsOpen();
  const isCloud = useIsCloudTenant(hasPermission(me, "zarnelBilling.read"));
  const { data: status } = useQuery({ ...billingStatusQuery, enabled: isCloud });
  if (!status?.showBanner) return null;
  return (
    <Container size="71.25rem" px="var(--zarnel-page-inset)" pt="md">
      <Alert color="warning" icon={<IconAlertTriangle />}>
        <div className={classes.strip}>
          <Text size="sm">{t("zarnelBilling.overdue.text")}</Text>
          {isOpen("/zarnel-billing") && (
            <AnchorLink to="/zarnel-billing" size="sm" fw={500}>
              {t("zarnelBilling.overdue.link")}
            </AnchorLink>
          )}
        </div>
      </Alert>
    </Container>
  );
}
