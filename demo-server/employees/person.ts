import type { Employee } from "../../src/contracts/employees";
import type { Currency } from "../../src/contracts/values";
import { type Name, type Origin, origins } from "./names";
import type { Title } from "./structure";

const homes = [0, 1, 2].map((branch) =>
  origins.flatMap((origin) => Array<Origin>(origin.share[branch] ?? 0).fill(origin)),
);
const neighbourhoods = [
  [
    "دمشق، المزة",
    "دمشق، الميدان",
    "دمشق، ركن الدين",
    "دمشق، المهاجرين",
    "دمشق، برزة",
    "دمشق، كفرسوسة",
    "ريف دمشق، صحنايا",
  ],
  ["حلب، الفرقان", "حلب، الحمدانية", "حلب، الجميلية", "حلب، السليمانية", "حلب، سيف الدولة", "حلب، الأعظمية"],
  ["اللاذقية، الزراعة", "اللاذقية، الصليبة", "اللاذقية، الرمل الشمالي", "اللاذقية، المشروع السابع", "جبلة، العمارة"],
];

export type Job = { place: number; title: Title; branchPlace: number; leads: boolean };
/** Somebody with a given name, who signs in as `name`@acme.example. */
export type Known = { name: string; gender: Employee["gender"]; given: Name; family: Name };

export const dayAfter = (today: string, days: number) =>
  new Date(Date.parse(today) + Math.round(days) * 86_400_000).toISOString().slice(0, 10);

/** Makes up people, one after the other, who are the same at every start. */
export function makePersonMaker(today: string) {
  const random = makeRandom(2011);
  const between = (least: number, most: number) => least + random() * (most - least);
  const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)] as Item;
  const yearsAgo = (years: number) => dayAfter(today, -years * 365.25);
  const taken = new Set<string>();

  const givenName = (origin: Origin, gender: Employee["gender"]) =>
    pick(pick(gender === "male" ? origin.men : origin.women));

  function nameSomeone(origin: Origin, gender: Employee["gender"]) {
    let given: Name;
    let family: Name;
    let tries = 0;
    do {
      given = givenName(origin, gender);
      family = pick(origin.families);
    } while (taken.has(given.ar + family.ar) && ++tries < 20);
    return { given, family };
  }

  const spouse = (origin: Origin, gender: Employee["gender"]) => {
    const [other, relation] = gender === "male" ? (["female", "الزوجة"] as const) : (["male", "الزوج"] as const);
    return [`${givenName(origin, other).ar} ${pick(origin.families).ar}`, relation] as const;
  };
  const brother = (origin: Origin, given: Name, family: Name) => {
    const others = (origin.men[0] ?? []).filter(({ ar }) => ar !== given.ar);
    return [`${pick(others).ar} ${family.ar}`, "الأخ"] as const;
  };

  /** Two people can be spelled alike in Latin letters. */
  function emailFor(name: string, place: number) {
    const own = taken.has(name) ? `${name}${place}` : name;
    taken.add(own);
    return `${own}@acme.example`;
  }

  return ({ place, title, branchPlace, leads }: Job, known?: Known) => {
    const origin =
      (known && origins.find(({ families }) => families.some(({ ar }) => ar === known.family.ar))) ??
      pick(homes[branchPlace - 1] ?? []);
    const gender = known?.gender ?? (random() * 10 < title.women ? "female" : "male");
    const { given, family } = known ?? nameSomeone(origin, gender);
    taken.add(given.ar + family.ar);

    const age = leads ? between(36, 58) : 22 + 32 * random() ** 1.3;
    const years = leads ? between(3, 15) : between(0.2, Math.min(age - 21, 13));
    const [birthPlace, governorate] = pick(origin.towns);
    const fatherNameAr = pick(origin.fathers);
    const motherNameAr = `${pick(origin.mothers)} ${pick(origin.families).ar}`;
    const maritalStatus = random() > (age - 23) / 12 ? "single" : random() < 0.94 ? "married" : "divorced";
    const [emergencyContactName, emergencyContactRelation] =
      maritalStatus === "married" ? spouse(origin, gender) : brother(origin, given, family);

    return {
      nameAr: `${given.ar} ${family.ar}`,
      nameEn: `${given.en} ${family.en}`,
      firstNameAr: given.ar,
      fatherNameAr,
      familyNameAr: family.ar,
      motherNameAr,
      gender,
      birthDate: yearsAgo(age),
      birthPlace,
      nationality: "SY",
      maritalStatus,
      nationalId: governorate + scatter(place, 9),
      socialInsuranceNumber: scatter(place, 8),
      mobile: phone(place),
      email: title.floor ? null : emailFor(known?.name ?? `${latin(given.en)}.${latin(family.en)}`, place),
      address: `${pick(neighbourhoods[branchPlace - 1] ?? [])}، بناء ${Math.ceil(random() * 40)}`,
      emergencyContactName,
      emergencyContactPhone: phone(place + 50_000),
      emergencyContactRelation,
      hireDate: yearsAgo(years),
      basicSalary: [
        ...(title.syp ? [money(title.syp * between(0.9, 1.15), 500, "SYP")] : []),
        ...(title.usd ? [money(title.usd * between(0.9, 1.15), 50, "USD")] : []),
      ],
    } satisfies Partial<Employee>;
  };
}

const money = (about: number, step: number, currency: Currency) => ({
  amount: `${Math.round(about / step) * step}.0000`,
  currency,
});
const latin = (name: string) => name.toLowerCase().replace(/[^a-z]/g, "");
/** Another number for every place, without a visible order. */
const scatter = (place: number, digits: number) => String((place * 382_729_481) % 10 ** digits).padStart(digits, "0");
/** No network has numbers that begin with 097: these ring nowhere. */
const phone = (place: number) => `+96397${scatter(place, 7)}`;

function makeRandom(seed: number) {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}
