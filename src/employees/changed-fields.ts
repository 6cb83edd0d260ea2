/** What a form has changed of a record: its texts trimmed, and null where one was emptied. */
export function changedFields<Name extends string>(before: Record<Name, string>, after: Record<Name, string>) {
  const changes = (Object.keys(before) as Name[])
    .filter((name) => after[name].trim() !== before[name].trim())
    .map((name) => [name, after[name].trim() || null]);
  return Object.fromEntries(changes) as Partial<Record<Name, string | null>>;
}
