import type { Tone } from "../../src/client/kit/status-badge";
import type { Money } from "../../src/contracts/values";

export type Person = {
  id: string;
  code: string;
  nameAr: string;
  nameEn: string;
  hiredOn: string;
  net: Money;
  state: Tone;
};

const names = [
  ["رنا حداد", "Rana Haddad"],
  ["سامر خوري", "Samer Khoury"],
  ["لينا العلي", "Lina Al-Ali"],
  ["عمر درويش", "Omar Darwish"],
  ["هبة نصر", "Hiba Nasr"],
  ["يزن قباني", "Yazan Kabbani"],
] as const;
const states = ["success", "warning", "danger", "info", "neutral"] as const;

export const makePeople = (count: number): Person[] =>
  Array.from({ length: count }, (_, index) => {
    const [nameAr, nameEn] = names[index % names.length] as (typeof names)[number];
    const number = String(index + 1).padStart(4, "0");
    return {
      id: `00000000-0000-4000-8000-00000000${number}`,
      code: `E-${number}`,
      nameAr,
      nameEn,
      hiredOn: `20${String(10 + (index % 15))}-0${(index % 9) + 1}-1${index % 10}`,
      net: { amount: `${1_250_000 + index * 12_500}.0000`, currency: "SYP" },
      state: states[index % states.length] as Tone,
    };
  });

export const people = makePeople(6);
