import { HandoffTicket } from "../../contracts/session";
import type { ApiPath } from "./path";
import { api } from "./request";

/** Lets the phone open once what no header can carry its token to: a file, the event stream. */
export const requestTicket = async (at: ApiPath) => (await api.post(at, HandoffTicket)).ticket;
