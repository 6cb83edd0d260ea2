import { Fragment, type ReactNode } from "react";

/** What is known of a thing, in a line: `facts={[isKnown && "…", <MoneyAmount … />]}`. */
export const FactLine = ({ facts }: { facts: ReactNode[] }) =>
  facts.filter(Boolean).map((fact, place) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: they stand in a fixed order
    <Fragment key={place}>
      {place > 0 && " · "}
      {fact}
    </Fragment>
  ));
