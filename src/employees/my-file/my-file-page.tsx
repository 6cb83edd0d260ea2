import { Button, Text } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { Suspense, useState } from "react";
import { isApiError } from "../../client/api/errors";
import { lazyPart } from "../../client/kit/lazy-part";
import { AnchorLink } from "../../client/kit/link";
import { useIsOpen } from "../../client/kit/open-pages";
import { PageShell, Section } from "../../client/kit/page";
import { EmptyState, ErrorRetry, type FailureProps, Loading, QueryView } from "../../client/kit/query-view";
import { factLine, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import type { Employee } from "../../contracts/employees";
import type { Me } from "../../contracts/me";
import { MyFileTabs } from "../../requests/my-pages-tabs";
import { EmployeeAvatar, EmploymentStateBadge, ProfileHeaderCard } from "../employee-parts";
import { type OrgNames, useOrgNames } from "../org-data";
import { PersonalTab } from "../person/personal-tab";
import { JobDescriptionCard } from "./job-description-card";
import { MyCustodyList } from "./my-custody-list";
import { myProfileQuery } from "./my-file-data";

const StoryAndTimelinePanel = lazyPart(() => import("../history/story-and-timeline-panel"), "StoryAndTimelinePanel");

export function MyFilePage() {
  const t = useT();
  const me = useMe();
  const profile = useQuery(myProfileQuery);
  if (!me) return null;
  return (
    <PageShell kind="detail" title={t("nav.items.myFile")} description={t("myPages.myFile.intro")}>
      <MyFileTabs />
      <QueryView query={profile} loading="page" isKept Failure={ProfileFailure}>
        {(employee) => <MyFile employee={employee} me={me} />}
      </QueryView>
    </PageShell>
  );
}

function ProfileFailure({ error, onRetry }: FailureProps) {
  const t = useT();
  if (!isApiError(error, "EMPLOYEE_NOT_FOUND")) return <ErrorRetry error={error} onRetry={onRetry} />;
  return <EmptyState card title={t("employees.me.notLinked")} />;
}

function MyFile({ employee, me }: { employee: Employee; me: Me }) {
  const t = useT();
  const names = useOrgNames(me);
  const name = useLocalizedName()(employee);
  const isOpen = useIsOpen();
  const { employmentState } = employee;
  return (
    <>
      <ProfileHeaderCard
        order={2}
        avatar={<EmployeeAvatar photoFileId={null} label={name} size={72} />}
        name={name}
        facts={factLine(names.jobTitle(employee.jobTitleId), names.department(employee.departmentId))}
        badges={employmentState !== "active" && <EmploymentStateBadge state={employmentState} />}
      />
      <JobDescriptionCard />
      <Section title={t("myPages.myFile.data")}>
        <PersonalTab employee={employee} canEdit={false} />
      </Section>
      {hasPermission(me, "custody.read") && (
        <Section title={t("custody.me.tab")} description={t("custody.me.intro")}>
          <MyCustodyList canConfirm={hasPermission(me, "custody.acknowledge")} />
        </Section>
      )}
      <MyStorySection names={names} />
      {isOpen("/my-exit") && (
        <Text size="sm" c="dimmed">
          {t("myPages.myFile.exitHint")} <AnchorLink to="/my-exit">{t("myPages.myFile.exit")}</AnchorLink>
        </Text>
      )}
    </>
  );
}

function MyStorySection({ names }: { names: OrgNames }) {
  const t = useT();
  const [isShown, setShown] = useState(false);
  return (
    <Section
      title={t("employees.tabs.timeline")}
      description={t("myPages.myFile.storyHint")}
      action={
        <Button variant="default" size="compact-md" aria-expanded={isShown} onClick={() => setShown(!isShown)}>
          {t(isShown ? "ui.hide" : "ui.show")}
        </Button>
      }
    >
      {isShown && (
        <Suspense fallback={<Loading />}>
          <StoryAndTimelinePanel employeeId={null} names={names} />
        </Suspense>
      )}
    </Section>
  );
}
