import { editableSettings, TenantSettings } from "../../src/contracts/company-settings";
import { ChangeTenantSettings } from "../../src/contracts/company-settings-bodies";
import type { Company } from "../company";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import type { Settings } from "../core/settings";

const names = Object.keys(editableSettings) as (keyof typeof editableSettings)[];

export function companySettingsRoutes(route: Route, { tenant, setting, decide, audit }: Company) {
  let version = 1;
  let timezone = "Asia/Damascus";
  const current = () => {
    const { mode, ...known } = tenant;
    const settings = Object.fromEntries(names.map((name) => [name, setting(name)])) as Pick<
      Settings,
      (typeof names)[number]
    >;
    return { id: "company", ...settings, ...known, timezone, version };
  };

  route("GET /tenant/settings", { needs: "setting.read", answer: TenantSettings, handle: current });

  route("PATCH /tenant/settings", {
    needs: "setting.update",
    body: ChangeTenantSettings,
    answer: TenantSettings,
    handle: ({ asker, body, ifMatch }) => {
      if (Number.isNaN(ifMatch)) throw new Refusal("PRECONDITION_REQUIRED");
      if (ifMatch !== version) throw new Refusal("VERSION_MISMATCH");
      const { nameAr = tenant.nameAr, nameEn = tenant.nameEn } = body;
      if (!nameAr && !nameEn) throw wrongField("nameAr", "REQUIRED");
      return audit("tenancy.setting.updated", {
        by: asker,
        entityType: "tenantSetting",
        before: current(),
        change: () => {
          // Without a value of its own the company goes by the registry again.
          const changes = Object.fromEntries(
            Object.entries(body).map(([name, value]) => [
              name,
              value === null && name in editableSettings ? editableSettings[name as "tone"].default : value,
            ]),
          );
          decide(Object.fromEntries(Object.entries(changes).filter(([name]) => name in editableSettings)));
          Object.assign(tenant, Object.fromEntries(Object.entries(changes).filter(([name]) => name in tenant)));
          timezone = body.timezone ?? timezone;
          version++;
          return current();
        },
      });
    },
  });
}
