import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { DetailGrid } from "../../client/kit/details";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { useT } from "../../client/prefs/translate";
import type { Employee } from "../../contracts/employees";
import { DetailCard } from "../detail-card";
import { EditButton } from "../part-button";
import { useCustomFieldLabel, useCustomValueText } from "./custom-field-texts";
import { activeCustomFields } from "./custom-fields";
import { customFieldsQuery } from "./custom-fields-data";

const CustomFieldsEditDialog = lazyDialog(() => import("./custom-fields-edit-dialog"), "CustomFieldsEditDialog");

type CustomFieldsSectionProps = { employee: Employee; canEdit: boolean };

/** What the company keeps of its people besides. */
export function CustomFieldsSection({ employee, canEdit }: CustomFieldsSectionProps) {
  const t = useT();
  const labelOf = useCustomFieldLabel();
  const valueText = useCustomValueText();
  const definitions = useQuery(customFieldsQuery);
  const fields = activeCustomFields(definitions.data ?? []);
  const [isEditing, setEditing] = useState(false);
  usePreload(CustomFieldsEditDialog, canEdit);
  return (
    <>
      <QueryView
        query={definitions}
        isEmpty={() => fields.length === 0}
        empty={<EmptyState compact card title={t("employees.custom.noFields")} />}
      >
        {() => (
          <DetailCard
            title={t("employees.tabs.custom")}
            hideTitle
            action={canEdit && <EditButton onClick={() => setEditing(true)} />}
          >
            <DetailGrid
              rows={fields.map((field) => ({
                label: labelOf(field),
                value: valueText(field, employee.customFields[field.key]),
                ltr: field.type === "number",
              }))}
            />
          </DetailCard>
        )}
      </QueryView>
      {isEditing && <CustomFieldsEditDialog employee={employee} fields={fields} onClose={() => setEditing(false)} />}
    </>
  );
}
