/** A form as it is sent. What its check asks for has been chosen by then. */
type BodyOf<Form> = { [Name in keyof Form]: Exclude<Form[Name], ""> };

/**
 * Everything a form holds, its texts trimmed. A field that was left empty is not sent, or sent as null to empty it in
 * the record. Take out by name what is sent in another way: `const { file, ...rest } = form`. So a field that is added
 * to the form is sent, or refused aloud; a list of what to send would forget it in silence.
 */
export function bodyOf<Form extends object>(form: Form, empty?: null) {
  const fields = Object.entries(form).map(([name, value]) => [name, typeof value === "string" ? value.trim() : value]);
  const sent = fields.map(([name, value]) => [name, value === "" ? empty : value]);
  return Object.fromEntries(sent.filter(([, value]) => value !== undefined)) as BodyOf<Form>;
}

/** What a form has changed of a record: its texts trimmed, and null where one was emptied. */
export function changedFields<Name extends string>(before: Record<Name, string>, after: Record<Name, string>) {
  const changes = (Object.keys(before) as Name[])
    .filter((name) => after[name].trim() !== before[name].trim())
    .map((name) => [name, after[name].trim() || null]);
  return Object.fromEntries(changes) as Partial<Record<Name, string | null>>;
}
