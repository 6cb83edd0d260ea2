import { Stack } from "@mantine/core";
import { useInfiniteQuery, useQuery } from "@tanstack/react-query";
import { Section } from "../../client/kit/page";
import { QueryView } from "../../client/kit/query-view";
import { useT } from "../../client/prefs/translate";
import type { OrgNames } from "../org-data";
import { CursorFeed } from "./cursor-feed";
import { storyQuery, timelineQuery } from "./history-data";
import { StoryLines } from "./story-lines";
import { TimelineEntry } from "./timeline-entry";

type StoryAndTimelinePanelProps = {
  /** Null for the user's own. */
  employeeId: string | null;
  names: OrgNames;
};

/** An employment in a few sentences, and below it change by change. */
export function StoryAndTimelinePanel({ employeeId, names }: StoryAndTimelinePanelProps) {
  const t = useT();
  const story = useQuery(storyQuery(employeeId));
  const timeline = useInfiniteQuery(timelineQuery(employeeId));
  return (
    <Stack gap="lg">
      <Section variant="card" title={t("employees.story.title")}>
        <QueryView query={story} loading="inline">
          {(told) => <StoryLines story={told} names={names} />}
        </QueryView>
      </Section>
      <Section title={t("employees.timeline.title")}>
        <CursorFeed
          query={timeline}
          empty={{ title: t("employees.timeline.empty"), description: t("employees.timeline.emptyHint") }}
          label={t("employees.timeline.title")}
          render={(item, place) => <TimelineEntry key={item.id} item={item} names={names} place={place} />}
        />
      </Section>
    </Stack>
  );
}
