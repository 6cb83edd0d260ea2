type Tree = { [name: string]: unknown };
/** Some of an object's values, at any depth. */
export type Edits<Values> = { [Name in keyof Values]?: Values[Name] | Edits<Values[Name]> };

const isTree = (value: unknown): value is Tree => typeof value === "object" && value !== null && !Array.isArray(value);

/** The latest settings with what the user has changed of them: another device's changes stay. */
export function withEdits<Values extends object>(latest: Values, edits: Edits<Values>): Values {
  const changed = Object.entries(edits).map(([name, edit]) => {
    const before = (latest as Tree)[name];
    return [name, isTree(before) && isTree(edit) ? withEdits(before, edit) : edit];
  });
  return { ...latest, ...Object.fromEntries(changed) };
}
