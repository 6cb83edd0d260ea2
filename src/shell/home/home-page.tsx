import { Suspense } from "react";
import { Loading } from "../../client/kit/query-view";
import { lazyPart } from "../lazy-part";
import { useCurrentSpace } from "../stored-space";
import { MyTodayHome } from "./my-today-home";

// Most people never see it.
const RoleHome = lazyPart(() => import("./role-homes"), "RoleHome");

export function HomePage() {
  if (useCurrentSpace() === "mine") return <MyTodayHome />;
  return (
    <Suspense fallback={<Loading variant="page" />}>
      <RoleHome />
    </Suspense>
  );
}
