import * as v from "valibot";
import { trimmed } from "./body";
import { offerDeclineReasons } from "./recruitment-reasons";
import { matching, oneOf, record, wrong } from "./values";

/** Ends an offer's public link. */
export const publicOfferToken = matching(/^[\w-]{43}$/);

export const AcceptPublicOffer = record({ confirm: v.literal(true, wrong("INVALID_VALUE")), fullName: trimmed(120) });
export type AcceptPublicOffer = v.InferInput<typeof AcceptPublicOffer>;

export const DeclinePublicOffer = record({ reasonCode: oneOf(offerDeclineReasons) });
export type DeclinePublicOffer = v.InferInput<typeof DeclinePublicOffer>;
