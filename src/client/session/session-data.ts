import { queryOptions, useQuery } from "@tanstack/react-query";
import { Me } from "../../contracts/me";
import type { Permission } from "../../contracts/permissions";
import { SessionWithToken } from "../../contracts/session";
import type { SignIn } from "../../contracts/session-bodies";
import { path } from "../api/path";
import { api, setCsrfToken } from "../api/request";

export const signIn = async (body: SignIn) => {
  const session = await api.post(path`/auth/login`, SessionWithToken, { body });
  setCsrfToken(session.csrfToken);
};

export const meQuery = queryOptions({ queryKey: ["me"], queryFn: () => api.get(path`/me`, Me), staleTime: 60_000 });

/** The signed-in user, or nothing while the answer is on its way. */
export const useMe = () => useQuery(meQuery).data ?? null;

export const hasPermission = (me: Me | null, permission: Permission) =>
  me?.permissions.some((grant) => grant.permission === permission) ?? false;
