import IconArrowBack from "@tabler/icons-react/icons/IconArrowBack";
import IconBeach from "@tabler/icons-react/icons/IconBeach";
import IconBriefcase from "@tabler/icons-react/icons/IconBriefcase";
import IconCalendar from "@tabler/icons-react/icons/IconCalendar";
import IconCash from "@tabler/icons-react/icons/IconCash";
import IconCertificate from "@tabler/icons-react/icons/IconCertificate";
import IconDoorExit from "@tabler/icons-react/icons/IconDoorExit";
import IconFileText from "@tabler/icons-react/icons/IconFileText";
import IconHistory from "@tabler/icons-react/icons/IconHistory";
import IconHourglass from "@tabler/icons-react/icons/IconHourglass";
import IconPackage from "@tabler/icons-react/icons/IconPackage";
import IconPencil from "@tabler/icons-react/icons/IconPencil";
import IconScale from "@tabler/icons-react/icons/IconScale";
import IconShieldCheck from "@tabler/icons-react/icons/IconShieldCheck";
import IconUserPlus from "@tabler/icons-react/icons/IconUserPlus";
import type { TimelineKind } from "../../contracts/activity";

const icons = {
  hire: IconUserPlus,
  exit: IconDoorExit,
  return: IconArrowBack,
  correction: IconPencil,
  position: IconBriefcase,
  salary: IconCash,
  insurance: IconShieldCheck,
  contract: IconCertificate,
  probation: IconHourglass,
  document: IconFileText,
  custody: IconPackage,
  schedule: IconCalendar,
  leave: IconBeach,
  discipline: IconScale,
} satisfies Record<TimelineKind, unknown>;

export function KindIcon({ kind }: { kind?: TimelineKind }) {
  const Icon = (kind && icons[kind]) ?? IconHistory;
  return <Icon size={18} aria-hidden />;
}
