import { ProductMark, useTenantName } from "../client/brand/brand";
import classes from "./frame.module.css";

/** The company beside the product's mark, in the header and a phone's top bar. */
export function CompanyBrand({ compact = false }) {
  const { name } = useTenantName();
  return (
    <span className={classes.brand} data-compact={compact || undefined}>
      {name && <b>{name}</b>}
      <ProductMark />
    </span>
  );
}
