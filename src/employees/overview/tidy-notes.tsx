type TidyNotesProps = { employeeId: string; canDismiss: boolean };

export function TidyNotes(_: TidyNotesProps) {
  return null;
}
