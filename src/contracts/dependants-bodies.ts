import * as v from "valibot";
import { boolean, changeOf, nameChange, named } from "./body";
import { dependantRelations } from "./dependants";
import { day, oneOf } from "./values";

const dependant = {
  relation: oneOf(dependantRelations),
  birthDate: v.nullish(day),
  isWorking: v.nullish(boolean),
};

export const CreateDependant = named(dependant);
export type CreateDependant = v.InferInput<typeof CreateDependant>;
export const ChangeDependant = changeOf({ ...nameChange, ...dependant });
export type ChangeDependant = v.InferInput<typeof ChangeDependant>;
