import { queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { PayComponent } from "../../contracts/pay-components";

export const listPayComponents = () => fetchAllPages(path`/pay-components`, PayComponent);

/** The company's catalogue of what a salary is made of. */
export const payComponentsQuery = queryOptions({ queryKey: ["pay-components"], queryFn: listPayComponents });
