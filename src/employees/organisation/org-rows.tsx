import IconArchive from "@tabler/icons-react/icons/IconArchive";
import IconCornerDownRight from "@tabler/icons-react/icons/IconCornerDownRight";
import IconFileText from "@tabler/icons-react/icons/IconFileText";
import { memo, type ReactNode } from "react";
import { type RowAction, RowActions } from "../../client/kit/actions-menu";
import { FactLine } from "../../client/kit/fact-line";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { Several } from "../../client/kit/several";
import { LtrText } from "../../client/kit/values";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { OrgKind } from "../access";
import { isMultiEntity, type OrgUnits } from "./org-fields";
import classes from "./organisation.module.css";
import type { OrgItem } from "./structure-data";
import { flattenTree } from "./tree";

export type OrgAction = "edit" | "describe" | "archive";

type RowProps = {
  kind: OrgKind;
  canManage: boolean;
  onAct: (action: OrgAction, item: OrgItem) => void;
};

/**
 * The units of a kind. A company may have hundreds, and opening a dialog draws none of them again:
 * each list of units comes as a property of its own, as the cache holds it.
 */
export const OrgRows = memo(function OrgRows({ kind, canManage, onAct, ...units }: RowProps & OrgUnits) {
  const t = useT();
  const items: OrgItem[] = units[kind];
  const rows = kind === "departments" ? flattenTree(units.departments) : items.map((item) => ({ item, depth: 0 }));
  return (
    <Several of={rows}>
      {(shown) => (
        <RowList label={t(`org.tabs.${kind}`)}>
          {shown.map(({ item, depth }) => (
            <OrgItemRow key={item.id} {...{ kind, item, depth, units, canManage, onAct }} />
          ))}
        </RowList>
      )}
    </Several>
  );
});

type OrgItemRowProps = RowProps & { item: OrgItem; depth: number; units: OrgUnits };

function OrgItemRow({ kind, item, depth, units, canManage, onAct }: OrgItemRowProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const name = nameOf(item);
  const describe: RowAction = {
    label: t("org.jd.button"),
    icon: <IconFileText size={16} />,
    onClick: () => onAct("describe", item),
  };
  const actions: (RowAction | false)[] = canManage
    ? [
        { label: t("org.actions.edit"), buttonName: t("org.editTitle", { name }), onClick: () => onAct("edit", item) },
        kind === "job-titles" && describe,
        {
          label: t("org.actions.archive"),
          icon: <IconArchive size={16} />,
          danger: true,
          onClick: () => onAct("archive", item),
        },
      ]
    : [kind === "job-titles" && { ...describe, icon: undefined, buttonName: t("org.jd.title", { name }) }];
  const shown = actions.filter((action) => action !== false);
  return (
    <RowListItem
      leading={depth > 0 && <OrgDepthIndent depth={depth} />}
      title={name}
      meta={<OrgFacts item={item} units={units} />}
      actions={shown.length > 0 && <RowActions actions={shown} />}
    />
  );
}

/** How far under the top a department lies. Beyond the fourth level a phone has no room to show it. */
const OrgDepthIndent = ({ depth }: { depth: number }) => (
  <IconCornerDownRight
    size={16}
    aria-hidden
    className={classes.indent}
    style={{ marginInlineStart: Math.min(depth, 4) * 16 }}
  />
);

function OrgFacts({ item, units }: { item: OrgItem; units: OrgUnits }) {
  const t = useT();
  const nameOf = useLocalizedName();
  const nameIn = (list: OrgItem[], id: string) => {
    const unit = list.find((one) => one.id === id);
    return unit && nameOf(unit);
  };
  const numbered = (label: string, number: string | null) =>
    number && (
      <>
        {label}: <LtrText>{number}</LtrText>
      </>
    );
  const facts: ReactNode[] = [
    "legalEntityId" in item && isMultiEntity(units) && nameIn(units["legal-entities"], item.legalEntityId),
    "branchId" in item && (item.branchId ? nameIn(units.branches, item.branchId) : t("org.allBranches")),
    "code" in item && numbered(t("org.fields.code"), item.code),
    "commercialRegisterNumber" in item &&
      numbered(t("org.fields.commercialRegisterNumber"), item.commercialRegisterNumber),
    "addressAr" in item && nameOf({ nameAr: item.addressAr, nameEn: item.addressEn }),
  ];
  return <FactLine facts={facts} />;
}
