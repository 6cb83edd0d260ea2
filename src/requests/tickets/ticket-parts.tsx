import { useLocalizedName } from "../../client/prefs/format";
import type { Request } from "../../contracts/requests";
import { activeStepOf } from "../request-parts";
import { useTicketCategories } from "./tickets-data";

/** What a question is about: the name of its category, which the request knows by its code. */
export function useTicketCategoryLabel() {
  const nameOf = useLocalizedName();
  const { data: categories } = useTicketCategories();
  return (code: string | null) => {
    const category = categories?.find((one) => one.code === code);
    return (category && nameOf(category)) || code || "";
  };
}
export const TicketCategoryLabel = ({ code }: { code: string | null }) => useTicketCategoryLabel()(code);

/** The latest word to the one who asked, which is never their own. */
export const answerTo = (userId: string, { comments }: Request) =>
  comments.filter(({ visibility, authorUserId }) => visibility === "requester" && authorUserId !== userId).at(-1);

export const isLate = (request: Request, now = new Date()) => {
  const dueAt = activeStepOf(request)?.dueAt;
  return dueAt != null && new Date(dueAt) < now;
};
