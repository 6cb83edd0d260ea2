import { hasPermission, hasPermissionBeyondSelf } from "../../client/session/session-data";
import type { Me } from "../../contracts/me";
import { payrollOutputKinds, payrollOutputPermissions } from "../../contracts/payroll-outputs";

/** The files that the user may have made of a run. */
export const outputKindsFor = (me: Me | null) =>
  payrollOutputKinds.filter((kind) => {
    const { permission, extra } = payrollOutputPermissions[kind];
    return hasPermission(me, permission) && extra.every((each) => hasPermissionBeyondSelf(me, each));
  });
