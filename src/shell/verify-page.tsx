import { Alert, Card, Stack, Text, Title } from "@mantine/core";
import IconCircleCheck from "@tabler/icons-react/icons/IconCircleCheck";
import IconCircleX from "@tabler/icons-react/icons/IconCircleX";
import IconFileText from "@tabler/icons-react/icons/IconFileText";
import IconHistory from "@tabler/icons-react/icons/IconHistory";
import { useQuery } from "@tanstack/react-query";
import { useParams } from "@tanstack/react-router";
import { isApiError } from "../client/api/errors";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { PublicFrame } from "../client/brand/public-frame";
import { KeyValueList } from "../client/kit/details";
import { Loading } from "../client/kit/query-view";
import { useFormat } from "../client/prefs/format";
import { type Language, usePrefs } from "../client/prefs/prefs";
import { useT } from "../client/prefs/translate";
import { IssuedDocumentVerification } from "../contracts/issued-documents";
import classes from "./verify-page.module.css";

export const verifyDocument = (token: string) => api.get(path`/verify/${token}`, IssuedDocumentVerification);

const verifyStatusStyles = {
  valid: { color: "success", Icon: IconCircleCheck },
  superseded: { color: "warning", Icon: IconHistory },
  voided: { color: "danger", Icon: IconCircleX },
};

/** Tells whoever holds a paper whether the company has issued it, and whether it still counts. */
export const VerifyPage = () => (
  <PublicFrame>
    <Verification />
  </PublicFrame>
);

function Verification() {
  const t = useT();
  const { token = "" } = useParams({ strict: false });
  const query = useQuery({ queryKey: ["verify", token], queryFn: () => verifyDocument(token) });
  const { data, isPending } = query;
  const error = query.isLoadingError ? query.error : null; // an answer outlives a failed second look
  const isUnknown = isApiError(error) && (error.code === "ISSUED_DOCUMENT_NOT_FOUND" || error.status === 404);
  return (
    <Stack>
      <div>
        <Title order={1} size="h2">
          {t("verify.title")}
        </Title>
        <Text size="sm" c="dimmed">
          {t("verify.intro")}
        </Text>
      </div>
      {isPending && <Loading />}
      {data && <Issued {...data} />}
      {isUnknown && (
        <Alert color="danger" role="status" icon={<IconCircleX />} title={t("verify.notFound.title")}>
          {t("verify.notFound.body")}
        </Alert>
      )}
      {error && !isUnknown && (
        <Alert color="danger" role="alert">
          {t("verify.error")}
        </Alert>
      )}
    </Stack>
  );
}

function Issued(paper: IssuedDocumentVerification) {
  const t = useT();
  const { date } = useFormat();
  const { language } = usePrefs().prefs;
  const { color, Icon } = verifyStatusStyles[paper.status] ?? { color: "neutral", Icon: IconFileText };
  const employee = language === "ar" ? paper.employeeNameAr : paper.employeeNameEn;
  const title = language === "ar" ? paper.titleAr : paper.titleEn;
  return (
    <Card role="status">
      <Stack>
        <div className={classes.status} style={{ color: `var(--zarnel-${color})` }}>
          <Icon size={28} aria-hidden />
          <Text size="lg" fw={700}>
            {t(`verify.${paper.status}`)}
          </Text>
        </div>
        <KeyValueList
          items={[
            { label: t("verify.fields.issuer"), value: issuerOf(paper, language) },
            {
              label: t("verify.fields.kind"),
              value: title ?? t.or(`verify.kinds.${paper.kind}`, t("verify.kinds.document")),
            },
            { label: t("verify.fields.reference"), value: <bdi dir="ltr">{paper.referenceNo}</bdi> },
            { label: t("verify.fields.issuedOn"), value: date(paper.issuedOn) },
            employee !== null && { label: t("verify.employee"), value: employee },
          ]}
        />
        <Text size="xs" c="dimmed">
          {t("verify.noAmounts")}
        </Text>
      </Stack>
    </Card>
  );
}

/** The legal entity before the company, and the reader's language before the Arabic name. */
export function issuerOf(paper: IssuedDocumentVerification, language: Language) {
  const arabic = paper.legalEntityNameAr ?? paper.companyNameAr;
  return (language === "en" ? (paper.legalEntityNameEn ?? paper.companyNameEn) : null) ?? arabic ?? "";
}
