import { hasPermission } from "../client/session/session-data";
import type { Me } from "../contracts/me";

export const canReadOrgChart = (me: Me | null) => hasPermission(me, "orgChart.read");
