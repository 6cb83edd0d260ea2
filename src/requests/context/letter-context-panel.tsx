import { Button } from "@mantine/core";
import { useState } from "react";
import { useT } from "../../client/prefs/translate";
import { textIn } from "../free-json";
import { useLetterTypeName } from "../letters/letter-parts";
import classes from "./context.module.css";
import type { ContextPanelProps } from "./request-context";
import { RequestFacts } from "./request-facts";

/** A letter: what it is for, and how it will come out. */
export function LetterContextPanel({ specific, ...props }: ContextPanelProps) {
  const t = useT();
  const typeName = useLetterTypeName();
  const [isShown, setShown] = useState(false);
  const letterTypeCode = typeName(textIn(specific.letterTypeId) ?? "") || specific.letterTypeCode;
  const preview = textIn(specific.preview);
  return (
    <>
      <RequestFacts specific={{ ...specific, letterTypeCode }} {...props} />
      {preview && (
        <>
          <div>
            <Button variant="light" size="compact-md" aria-expanded={isShown} onClick={() => setShown(!isShown)}>
              {t(isShown ? "inbox.panel.hidePreview" : "inbox.panel.showPreview")}
            </Button>
          </div>
          {isShown && (
            <iframe title={t("inbox.panel.preview")} srcDoc={preview} sandbox="" className={classes.letter} />
          )}
        </>
      )}
    </>
  );
}
