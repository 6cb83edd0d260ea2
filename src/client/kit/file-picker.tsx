import { type ReactNode, useRef } from "react";

type FilePickerProps = {
  /** The types on offer: "image/jpeg,image/png". */
  accept: string;
  onPick: (file: File) => void;
  /** The button, which is given what opens the picker. */
  children: (open: () => void) => ReactNode;
};

/** Lets any button choose a file. */
export function FilePicker({ accept, onPick, children }: FilePickerProps) {
  const input = useRef<HTMLInputElement>(null);
  const open = () => {
    if (!input.current) return;
    input.current.value = ""; // or the same file, chosen again, would be no change
    input.current.click();
  };
  return (
    <>
      <input
        ref={input}
        type="file"
        accept={accept}
        hidden
        onChange={({ currentTarget: { files } }) => files?.[0] && onPick(files[0])}
      />
      {children(open)}
    </>
  );
}
