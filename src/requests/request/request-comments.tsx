import { Button, Group, SegmentedControl, Stack, Text, Textarea } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { CommandError } from "../../client/kit/form";
import { Section } from "../../client/kit/page";
import { factLine, useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { type Request, type RequestComment, requestCommentMaxLength } from "../../contracts/requests";
import { addRequestComment, refreshRequest } from "../requests-data";
import classes from "./request.module.css";

type RequestCommentsCardProps = {
  request: Request;
  /** The writer is the request's subject, or has filed it. */
  mine: boolean;
  /** The writer decides, and may say something to the other deciders alone. */
  canInternal: boolean;
  meId: string;
};

export function RequestCommentsCard({ request, meId, ...writer }: RequestCommentsCardProps) {
  const t = useT();
  return (
    <Section variant="card" title={t("requests.comments.title")}>
      {request.comments.length > 0 ? (
        request.comments.map((comment) => (
          <Comment key={comment.id} comment={comment} isMine={comment.authorUserId === meId} />
        ))
      ) : (
        <Text size="sm" c="dimmed">
          {t("requests.comments.empty")}
        </Text>
      )}
      <CommentForm requestId={request.id} {...writer} />
    </Section>
  );
}

function Comment({ comment, isMine }: { comment: RequestComment; isMine: boolean }) {
  const t = useT();
  const { moment } = useFormat();
  const facts = [
    t(isMine ? "requests.detail.you" : "requests.comments.other"),
    moment(comment.createdAt),
    comment.visibility === "internal" && t("requests.comments.internal"),
  ];
  return (
    <div>
      <Text size="xs" c="dimmed">
        {factLine(...facts)}
      </Text>
      <Text size="sm" className={classes.written}>
        <bdi>{comment.body}</bdi>
      </Text>
    </div>
  );
}

type CommentFormProps = Pick<RequestCommentsCardProps, "mine" | "canInternal"> & { requestId: string };

function CommentForm({ requestId, mine, canInternal }: CommentFormProps) {
  const t = useT();
  const [text, setText] = useState("");
  const [chosen, setChosen] = useState<RequestComment["visibility"]>("requester");
  const visibility = canInternal ? chosen : "requester";
  const body = text.trim();
  const add = useCommand({
    // A requester's own road has no internal comments: one taken there would be read by the employee.
    send: () => addRequestComment(requestId, mine && visibility === "requester" ? { body } : { body, visibility }),
    refresh: (cache) => refreshRequest(cache, requestId),
    onDone: ({ body: sent }) => setText((now) => (now.trim() === sent ? "" : now)), // something new may be there already
  });
  return (
    <form
      onSubmit={(event) => {
        event.preventDefault();
        if (body) add.run();
      }}
    >
      <Stack gap="sm">
        <Textarea
          label={t("requests.comments.add")}
          rows={2}
          maxLength={requestCommentMaxLength}
          value={text}
          onChange={(event) => setText(event.currentTarget.value)}
        />
        <CommandError command={add} />
        <Group gap="sm">
          {canInternal && (
            <SegmentedControl
              size="xs"
              data={[
                { value: "requester", label: t("requests.comments.toRequester") },
                { value: "internal", label: t("requests.comments.internalOnly") },
              ]}
              value={visibility}
              onChange={setChosen}
            />
          )}
          <Button type="submit" variant="light" ms="auto" disabled={!body} loading={add.pending}>
            {t("requests.comments.send")}
          </Button>
        </Group>
      </Stack>
    </form>
  );
}
