import { Alert, Text } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { Section } from "../../client/kit/page";
import { QueryView } from "../../client/kit/query-view";
import { useT } from "../../client/prefs/translate";
import { MfaChallenge } from "../../client/session/mfa-challenge";
import type { Session } from "../../contracts/session";
import { companySettingsQuery } from "./company-settings-data";
import type { SettingsGroup } from "./settings-form";
import { SettingsGroupEditor } from "./settings-group-editor";

type CompanySettingsGroupsProps = { session: Session; canEdit: boolean; groups: SettingsGroup[] };

/** Cards of settings that stand together. Which of them was saved last shows until something is changed again. */
export function CompanySettingsGroups({ session, canEdit, groups }: CompanySettingsGroupsProps) {
  const t = useT();
  const isOwed = !session.mfaVerified && session.mfaMethods.length > 0;
  const settings = useQuery({ ...companySettingsQuery, enabled: !isOwed });
  const [saved, setSaved] = useState<SettingsGroup | null>(null);
  if (isOwed)
    return (
      <Section variant="card" title={t("settings.company.mfaTitle")}>
        <MfaChallenge session={session} />
      </Section>
    );
  return (
    <QueryView query={settings} isKept>
      {(current) => (
        <>
          {!canEdit && (
            <Alert color="info" role="status">
              <Text size="sm">{t("settings.company.readOnly")}</Text>
            </Alert>
          )}
          {groups.map((group) => (
            <SettingsGroupEditor
              key={group}
              group={group}
              settings={current}
              canEdit={canEdit}
              isSaved={saved === group}
              setSaved={setSaved}
            />
          ))}
        </>
      )}
    </QueryView>
  );
}
