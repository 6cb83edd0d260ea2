import { Button } from "@mantine/core";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useState } from "react";
import { useKept } from "../../client/kit/kept";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { TabsBar } from "../../client/kit/tabs";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import type { CustodyItem } from "../../contracts/custody";
import type { Me } from "../../contracts/me";
import { ActionsHubFrame } from "../../requests/actions-hub";
import { managesAllCustody, managesAnyCustody, readsCustodyCatalogue } from "../access";
import { CustodyCategoriesSection } from "./categories-section";
import { managedCategories, useCustodyCategories } from "./custody-data";
import { CustodyItemsSection } from "./items-section";

const IssueCustodyDialog = lazyDialog(() => import("./issue-dialog"), "IssueCustodyDialog");
const CustodyItemDialog = lazyDialog(() => import("./item-dialog"), "CustodyItemDialog");

/** Everything the company hands to employees. */
export function CustodyCatalogPage() {
  const t = useT();
  const me = useMe();
  if (!me) return null;
  return readsCustodyCatalogue(me) ? (
    <Catalogue me={me} />
  ) : (
    <ActionsHubFrame description={t("custody.intro")}>
      <EmptyState compact card title={t("custody.noAccess")} />
    </ActionsHubFrame>
  );
}

function Catalogue({ me }: { me: Me }) {
  const t = useT();
  const categories = useCustodyCategories(me);
  const managed = managedCategories(me, categories.data ?? []);
  const [tab, setTab] = useKept<"items" | "categories" | null>("tab", null);
  // An item needs a category first. Decided once: whoever adds the first one may want to add another.
  if (!tab && categories.data) setTab(categories.data.length > 0 ? "items" : "categories");
  const [edited, setEdited] = useState<CustodyItem | "new" | null>(null);
  const [issued, setIssued] = useState<CustodyItem | "any" | null>(null);
  const manages = managesAnyCustody(me);
  usePreload(IssueCustodyDialog, manages);
  usePreload(CustodyItemDialog, manages);

  const add = managed.length > 0 && (() => setEdited("new"));
  const items = (
    <CustodyItemsSection
      me={me}
      categories={categories.data ?? []}
      onAdd={add}
      onEdit={setEdited}
      onIssue={setIssued}
    />
  );
  return (
    <>
      <ActionsHubFrame
        description={t("custody.intro")}
        primaryAction={
          manages && (
            <Button leftSection={<IconPlus size={18} />} onClick={() => setIssued("any")}>
              {t("custody.issue.button")}
            </Button>
          )
        }
        moreActions={[add && { label: t("custody.items.add"), onClick: add }]}
      >
        <QueryView query={categories} isKept>
          {(all) =>
            managesAllCustody(me) ? (
              <TabsBar
                label={t("custody.title")}
                tabs={[
                  { value: "items", label: t("custody.items.title") },
                  { value: "categories", label: t("custody.categories.title") },
                ]}
                value={tab ?? "items"}
                onChange={setTab}
              >
                {tab === "categories" ? <CustodyCategoriesSection me={me} categories={all} /> : items}
              </TabsBar>
            ) : (
              items
            )
          }
        </QueryView>
      </ActionsHubFrame>
      {edited && (
        <CustodyItemDialog
          item={edited === "new" ? null : edited}
          categories={managed}
          onClose={() => setEdited(null)}
        />
      )}
      {issued && (
        <IssueCustodyDialog item={issued === "any" ? undefined : issued} me={me} onClose={() => setIssued(null)} />
      )}
    </>
  );
}
