import { Group, Text } from "@mantine/core";
import { useState } from "react";
import { Dialog } from "../client/kit/dialogs";
import { LtrText } from "../client/kit/values";
import { useFormat } from "../client/prefs/format";
import { useT } from "../client/prefs/translate";
import { asExplanationNode, useExplanationText } from "./explanation";
import classes from "./payroll.module.css";
import { PayrollMoney, WhyLink } from "./payroll-parts";

const deepest = 4;

/** Where a figure comes from: under each line, those that it is made of. */
export function PayrollExplanationTree({ explanation, depth = 0 }: { explanation: unknown; depth?: number }) {
  const textOf = useExplanationText();
  const { decimal } = useFormat();
  const node = asExplanationNode(explanation);
  if (!node) return null;
  const { value, children = [] } = node;
  return (
    <div className={classes.node} data-depth={depth}>
      <Group justify="space-between" gap="sm" wrap="nowrap" align="baseline">
        <Text size="sm" fw={depth === 0 ? 600 : undefined}>
          {textOf(node)}
        </Text>
        {value !== undefined && (
          <Text span size="sm" className={classes.nodeValue}>
            {typeof value === "number" ? <LtrText>{decimal(value, 4)}</LtrText> : <PayrollMoney value={value} />}
          </Text>
        )}
      </Group>
      {depth < deepest &&
        children.map((child, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: lines have no id, and their order is fixed
          <PayrollExplanationTree key={index} explanation={child} depth={depth + 1} />
        ))}
    </div>
  );
}

/** Opens where a figure comes from. */
export function ExplainButton({ explanation, title }: { explanation: unknown; title?: string }) {
  const t = useT();
  const [isOpen, setOpen] = useState(false);
  if (!asExplanationNode(explanation)) return null;
  return (
    <>
      <WhyLink label={title} onClick={() => setOpen(true)} />
      {isOpen && (
        <Dialog size="lg" title={title ?? t("payroll.whyTitle")} onClose={() => setOpen(false)}>
          <PayrollExplanationTree explanation={explanation} />
        </Dialog>
      )}
    </>
  );
}
