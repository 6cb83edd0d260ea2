import IconArchive from "@tabler/icons-react/icons/IconArchive";
import IconArrowsExchange from "@tabler/icons-react/icons/IconArrowsExchange";
import IconCash from "@tabler/icons-react/icons/IconCash";
import IconDoorExit from "@tabler/icons-react/icons/IconDoorExit";
import IconFileText from "@tabler/icons-react/icons/IconFileText";
import IconGavel from "@tabler/icons-react/icons/IconGavel";
import IconPhotoOff from "@tabler/icons-react/icons/IconPhotoOff";
import IconPlane from "@tabler/icons-react/icons/IconPlane";
import { ActionsMenu } from "../../client/kit/actions-menu";
import { useIsOpen } from "../../client/kit/open-pages";
import { useT } from "../../client/prefs/translate";
import type { Permission } from "../../contracts/permissions";
import type { FileAccess } from "./file-access";

/** What is done with an employee on a page of its own. */
const pages = {
  letter: { to: "/letters", Icon: IconFileText, anyOf: ["letter.issue"] },
  mission: { to: "/missions", Icon: IconPlane, anyOf: ["mission.assign"] },
  discipline: {
    to: "/discipline",
    Icon: IconGavel,
    anyOf: ["disciplinaryAction.propose", "disciplinaryAction.manage"],
  },
  termination: { to: "/offboarding", Icon: IconDoorExit, anyOf: ["termination.manage"] },
} as const satisfies Record<string, { anyOf: Permission[]; [detail: string]: unknown }>;

type FileActionsProps = {
  access: FileAccess;
  onChange: (section: "assignments" | "pay") => void;
  onRemovePhoto: false | (() => void);
  onArchive: () => void;
};

/** The menu of the file: changes that begin in one of its sections, and what other pages do. */
export function FileActions({ access, onChange, onRemovePhoto, onArchive }: FileActionsProps) {
  const t = useT();
  const isOpen = useIsOpen();
  const { reads, mayChange } = access;
  const pageAction = (name: keyof typeof pages) => {
    const { to, Icon, anyOf } = pages[name];
    return (
      isOpen(to) &&
      anyOf.some(mayChange) && { to, label: t(`employees.profile.actions.${name}`), icon: <Icon size={18} /> }
    );
  };
  return (
    <ActionsMenu
      label={t("employees.profile.actions.button")}
      items={[
        reads("assignment.read") &&
          mayChange("assignment.manage") && {
            label: t("employees.profile.actions.assignment"),
            icon: <IconArrowsExchange size={18} />,
            onClick: () => onChange("assignments"),
          },
        reads("payProfile.read") &&
          mayChange("payProfile.update") && {
            label: t("employees.profile.actions.pay"),
            icon: <IconCash size={18} />,
            onClick: () => onChange("pay"),
          },
        pageAction("letter"),
        pageAction("mission"),
        "line",
        pageAction("discipline"),
        pageAction("termination"),
        onRemovePhoto && {
          label: t("employees.photo.remove"),
          icon: <IconPhotoOff size={18} />,
          onClick: onRemovePhoto,
        },
        mayChange("employee.archive") && {
          label: t("employees.documents.archive"),
          icon: <IconArchive size={18} />,
          danger: true,
          onClick: onArchive,
        },
      ]}
    />
  );
}
