import { Alert, Text } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useParams } from "@tanstack/react-router";
import { errorMessage, isApiError } from "../../client/api/errors";
import { BackLink, PageFrame } from "../../client/kit/page";
import { ErrorRetry, type FailureProps, QueryView } from "../../client/kit/query-view";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useSession } from "../../client/session/session-data";
import type { Me } from "../../contracts/me";
import type { Session } from "../../contracts/session";
import { employeeQuery } from "../employees-data";
import { EmployeeFile } from "./employee-file";

export function EmployeePage() {
  const t = useT();
  const user = useSession();
  if (user.status !== "authenticated" || !user.me) return null;
  return (
    <PageFrame>
      <BackLink to="/employees" label={t("employees.back")} />
      {hasPermission(user.me, "employee.read") ? (
        <FileOfAddress me={user.me} session={user.session} />
      ) : (
        <Text c="dimmed">{t("employees.noAccess")}</Text>
      )}
    </PageFrame>
  );
}

function FileOfAddress({ me, session }: { me: Me; session: Session }) {
  const { employeeId = "" } = useParams({ strict: false });
  const employee = useQuery(employeeQuery(employeeId));
  return (
    <QueryView query={employee} loading="page" isKept Failure={FileFailure}>
      {(found) => <EmployeeFile key={found.id} employee={found} me={me} session={session} />}
    </QueryView>
  );
}

function FileFailure({ error, onRetry }: FailureProps) {
  const t = useT();
  if (!isApiError(error, "EMPLOYEE_NOT_FOUND")) return <ErrorRetry error={error} onRetry={onRetry} />;
  return <Alert color="neutral">{errorMessage(error, t)}</Alert>;
}
