import * as v from "valibot";
import { expect, test } from "vitest";
import { ChangeAnnouncement, CreateAnnouncement } from "./announcements-bodies";
import { failures } from "./failures";

const id = "00000000-0000-0000-0000-000000000000";
const news = { titleEn: "Picnic", bodyAr: "الجمعة", audience: { kind: "company" } };
const to = (kind: string, count: number) => ({ ...news, audience: { kind, ids: Array(count).fill(id) } });

test.each([
  [CreateAnnouncement, { ...news, titleEn: null, titleAr: null }, ["titleAr REQUIRED"]],
  [CreateAnnouncement, { ...news, titleEn: "  " }, ["titleEn INVALID_VALUE"]],
  [CreateAnnouncement, { titleAr: "رحلة" }, ["bodyAr REQUIRED", "audience REQUIRED"]],
  [CreateAnnouncement, { ...news, attachmentFileIds: [id, id, id, id] }, ["attachmentFileIds TOO_BIG"]],
  [CreateAnnouncement, to("branches", 1000), []],
  [CreateAnnouncement, to("branches", 1001), ["audience.ids TOO_BIG"]],
  [CreateAnnouncement, to("branches", 0), ["audience.ids TOO_SMALL"]],
  [CreateAnnouncement, to("planets", 1), ["audience.kind INVALID_VALUE"]],
  [ChangeAnnouncement, {}, ["REQUIRED"]],
  [ChangeAnnouncement, { bodyAr: null }, ["bodyAr INVALID_VALUE"]],
])("%#: a body is refused at the right field", (schema, body, expected) => {
  expect(failures(schema, body)).toEqual(expected);
});

test("only a new announcement gets what it does not say", () => {
  expect(v.parse(CreateAnnouncement, news)).toEqual({
    ...news,
    attachmentFileIds: [],
    importance: "normal",
    requiresAck: false,
  });
  expect(v.parse(ChangeAnnouncement, { bodyEn: null })).toEqual({ bodyEn: null });
});
