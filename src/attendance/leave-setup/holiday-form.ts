import { bodyOf } from "../../client/kit/body";
import type { FormErrors } from "../../client/kit/use-form";
import type { Holiday, HolidaySuggestion } from "../../contracts/holidays";

type Start = { holiday?: Holiday; suggestion?: HolidaySuggestion };

/** An existing holiday, a suggested one, or a blank form. */
export const holidayForm = ({ holiday, suggestion }: Start) => ({
  nameAr: holiday?.nameAr ?? suggestion?.name.ar ?? "",
  nameEn: holiday?.nameEn ?? suggestion?.name.en ?? "",
  startDate: (holiday ?? suggestion)?.startDate ?? "",
  endDate: (holiday ?? suggestion)?.endDate ?? "",
  branchIds: holiday?.branchIds ?? [],
  note: holiday?.note ?? "",
});
export type HolidayForm = ReturnType<typeof holidayForm>;

export const checkHoliday = ({ nameAr, nameEn, startDate, endDate }: HolidayForm): FormErrors<HolidayForm> => ({
  nameAr: !nameAr.trim() && !nameEn.trim() && "leave.types.nameRequired",
  startDate: !startDate && "employees.form.required",
  endDate: (!startDate || !endDate || endDate < startDate) && "leave.request.datesInvalid",
});

export const bodyOfHoliday = (form: HolidayForm) => bodyOf(form, null);
