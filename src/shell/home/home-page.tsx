import { Suspense } from "react";
import { lazyPart } from "../../client/kit/lazy-part";
import { Loading } from "../../client/kit/query-view";
import { useMe } from "../../client/session/session-data";
import { useCurrentSpace } from "../stored-space";
import { MyTodayHome } from "./my-today-home";

// Most people never see it, and so never download it.
const RoleHome = lazyPart(() => import("./role-homes"), "RoleHome");

export function HomePage() {
  const me = useMe();
  const space = useCurrentSpace();
  const loading = <Loading variant="page" />;
  if (!me || !space) return loading;
  if (space === "mine") return <MyTodayHome />;
  return (
    <Suspense fallback={loading}>
      <RoleHome me={me} />
    </Suspense>
  );
}
