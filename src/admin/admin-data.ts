import { type QueryClient, queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../client/api/pages";
import { path } from "../client/api/path";
import { User } from "../contracts/accounts";

/** Users, roles, flows and the audit log tell of each other: a change to one reads all of them again. */
export const adminKeys = ["admin"] as const;
export const refreshAdmin = (cache: QueryClient) => cache.invalidateQueries({ queryKey: adminKeys });

export const listAllUsers = () => fetchAllPages(path`/users`, User);
export const allUsersQuery = queryOptions({ queryKey: [...adminKeys, "users", "all"], queryFn: listAllUsers });
