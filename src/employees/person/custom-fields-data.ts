import { queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { CustomField } from "../../contracts/custom-fields";

export const listCustomFields = () => fetchAllPages(path`/custom-fields`, CustomField);

/** Every field that the company has added, archived ones too. */
export const customFieldsQuery = queryOptions({ queryKey: ["custom-fields"], queryFn: listCustomFields });
