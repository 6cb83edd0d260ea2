import { Stack, Text } from "@mantine/core";
import { FieldGrid } from "../../client/kit/form";
import { Section } from "../../client/kit/page";
import { localIsoDate } from "../../client/prefs/days";
import { usePrefs } from "../../client/prefs/prefs";
import { useT } from "../../client/prefs/translate";
import { hasPermission } from "../../client/session/session-data";
import { employeesExportFileName, employeesTemplateFileName } from "../../contracts/employee-import";
import type { Me } from "../../contracts/me";
import { DownloadButton } from "./download-button";
import { downloadImportTemplate } from "./import-data";

export function ImportTemplateCard({ me }: { me: Me }) {
  const t = useT();
  const { language } = usePrefs().prefs;
  return (
    <Section variant="card" title={t("import.template.title")} description={t("import.template.hint")}>
      <FieldGrid columns={2}>
        <DownloadButton
          label={t("import.template.empty")}
          download={() => downloadImportTemplate(language, false)}
          fileName={employeesTemplateFileName}
        />
        {hasPermission(me, "employee.export") && (
          <Stack gap="xs">
            <DownloadButton
              label={t("import.template.prefilled")}
              variant="default"
              download={() => downloadImportTemplate(language, true)}
              fileName={employeesExportFileName(localIsoDate())}
            />
            <Text size="sm" c="dimmed">
              {t("import.template.prefilledHint")}
            </Text>
          </Stack>
        )}
      </FieldGrid>
    </Section>
  );
}
