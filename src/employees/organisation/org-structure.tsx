import { Anchor, Text } from "@mantine/core";
import IconBriefcase from "@tabler/icons-react/icons/IconBriefcase";
import IconBuilding from "@tabler/icons-react/icons/IconBuilding";
import IconBuildingStore from "@tabler/icons-react/icons/IconBuildingStore";
import IconChartPie from "@tabler/icons-react/icons/IconChartPie";
import IconHierarchy from "@tabler/icons-react/icons/IconHierarchy";
import IconMapPin from "@tabler/icons-react/icons/IconMapPin";
import { type UseQueryResult, useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { useKept } from "../../client/kit/kept";
import { Loading } from "../../client/kit/query-view";
import { TabsBar } from "../../client/kit/tabs";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Me } from "../../contracts/me";
import { canManageOrgKind, canReadOrgKind, type OrgKind, orgKinds } from "../access";
import { OrgItemDialog } from "./lazy-dialogs";
import { isMultiEntity, type OrgUnits, orgFields } from "./org-fields";
import { OrgKindSection } from "./org-kind-section";
import { type OrgItem, orgListQuery } from "./structure-data";

const icons = {
  "legal-entities": IconBuilding,
  branches: IconBuildingStore,
  departments: IconHierarchy,
  "job-titles": IconBriefcase,
  "cost-centers": IconChartPie,
  locations: IconMapPin,
};

export function OrgStructure({ me }: { me: Me }) {
  const t = useT();
  const nameOf = useLocalizedName();
  const [picked, pick] = useKept<OrgKind | null>("tab", null);
  const [addingEntity, setAddingEntity] = useState(false);
  const { queries, units } = useOrgUnits(me);
  const entities = queries["legal-entities"];

  // A single company need not know of legal entities; a list that could not be read may hold several.
  const showsEntities = isMultiEntity(units) || entities.isError;
  const kinds = orgKinds.filter((kind) => canReadOrgKind(me, kind) && (kind !== "legal-entities" || showsEntities));
  const selected = kinds.find((kind) => kind === picked) ?? kinds[0];
  if (entities.isLoading) return <Loading />; // they decide which tab is the first

  return (
    <>
      {!showsEntities && entities.data && canManageOrgKind(me, "legal-entities") && (
        <Text size="sm" c="dimmed">
          {t("org.addEntityLead")}{" "}
          <Anchor component="button" type="button" size="sm" onClick={() => setAddingEntity(true)}>
            {t("org.addEntityLink")}
          </Anchor>
        </Text>
      )}
      {selected && (
        <TabsBar
          label={t("org.tabsLabel")}
          tabs={kinds.map((kind) => {
            const Icon = icons[kind];
            return { value: kind, label: t(`org.tabs.${kind}`), icon: <Icon size={18} /> };
          })}
          value={selected}
          onChange={pick}
        >
          <OrgKindSection
            key={selected}
            kind={selected}
            query={queries[selected] as UseQueryResult<OrgItem[]>}
            units={units}
            me={me}
          />
        </TabsBar>
      )}
      {addingEntity && (
        <OrgItemDialog
          kind="legal-entities"
          item={null}
          fields={orgFields("legal-entities", units, { me, nameOf, item: null })}
          onClose={() => setAddingEntity(false)}
          onSaved={() => {
            setAddingEntity(false);
            pick("legal-entities");
          }}
        />
      )}
    </>
  );
}

const none: never[] = [];

/** Every list that the user may read; the others stay empty. */
function useOrgUnits(me: Me) {
  const queries = {
    "legal-entities": useOrgList("legal-entities", me),
    branches: useOrgList("branches", me),
    departments: useOrgList("departments", me),
    "job-titles": useOrgList("job-titles", me),
    "cost-centers": useOrgList("cost-centers", me),
    locations: useOrgList("locations", me),
  };
  const units = Object.fromEntries(orgKinds.map((kind) => [kind, queries[kind].data ?? none])) as OrgUnits;
  return { queries, units };
}

const useOrgList = <Kind extends OrgKind>(kind: Kind, me: Me) =>
  useQuery({ ...orgListQuery(kind), enabled: canReadOrgKind(me, kind) });
