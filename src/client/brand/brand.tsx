import { SegmentedControl, Text } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useLocalizedName } from "../prefs/format";
import { isLanguage, languages, usePrefs } from "../prefs/prefs";
import { useT } from "../prefs/translate";
import { tenantQuery } from "../session/company-data";
import classes from "./brand.module.css";
import lockupAr from "./zarnel-lockup-ar.svg";
import lockupArReverse from "./zarnel-lockup-ar-reverse.svg";
import lockupEn from "./zarnel-lockup-en.svg";
import lockupEnReverse from "./zarnel-lockup-en-reverse.svg";
import mark from "./zarnel-mark.svg";
import markReverse from "./zarnel-mark-reverse.svg";

const lockups = { ar: [lockupAr, lockupArReverse], en: [lockupEn, lockupEnReverse] };

/** Both pictures stand there and the style sheet shows one: the scheme is known before any script runs. */
const Picture = ({ sources, height, alt }: { sources: string[]; height: number; alt: string }) =>
  ["light", "dark"].map((scheme, index) => (
    <img key={scheme} src={sources[index]} height={height} alt={alt} className={classes.picture} data-scheme={scheme} />
  ));

export const ProductLockup = ({ height = 56 }) => (
  <Picture sources={lockups[usePrefs().prefs.language]} height={height} alt="زرنال Zarnel" />
);

export const ProductMark = ({ size = 24 }) => (
  <Picture sources={[mark, markReverse]} height={size} alt={useT()("app.name")} />
);

export function useTenantName() {
  const nameOf = useLocalizedName();
  const query = useQuery(tenantQuery);
  return { ...query, name: (query.data && nameOf(query.data)) || null };
}

/** The company's name beside the product's mark; until it is known, or without one, the product's own lockup. */
export function BrandLockup({ size = "md" }: { size?: "md" | "lg" }) {
  const { name } = useTenantName();
  const isLarge = size === "lg";
  return (
    <div className={classes.lockup} data-size={size}>
      {name ? (
        <>
          <Text fw={700} size={isLarge ? "xl" : "md"} className={classes.company}>
            {name}
          </Text>
          <span aria-hidden className={classes.divider} />
          <ProductMark size={isLarge ? 28 : 24} />
        </>
      ) : (
        <ProductLockup height={isLarge ? 48 : 32} />
      )}
    </div>
  );
}

export function LanguageSwitch() {
  const t = useT();
  const { prefs, setPrefs } = usePrefs();
  return (
    <SegmentedControl
      size="xs"
      aria-label={t("settings.language.label")}
      data={languages.map((language) => ({ value: language, label: t(`settings.language.${language}`) }))}
      value={prefs.language}
      onChange={(language) => isLanguage(language) && setPrefs({ language })}
    />
  );
}

export function ViaMark() {
  const t = useT();
  return (
    <div className={classes.via}>
      <ProductMark size={16} />
      <Text size="xs" c="dimmed">
        {t("auth.public.via")}
      </Text>
    </div>
  );
}
