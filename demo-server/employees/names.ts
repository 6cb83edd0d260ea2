export type Name = { ar: string; en: string };

/** Reads "سامر Samer". */
export function readName(text: string): Name {
  const latin = text.search(/[A-Z]/);
  return { ar: text.slice(0, latin).trim(), en: text.slice(latin).trim() };
}
const names = (text: string) => text.split(",").map(readName);
const words = (text: string) => text.split(",").map((word) => word.trim());

const men = names(`
  سامر Samer, باسل Bassel, رامي Rami, زياد Ziad, وسيم Wassim, ماهر Maher, مازن Mazen, نبيل Nabil, غسان Ghassan,
  إياد Iyad, طارق Tarek, كنان Kinan, وائل Wael, هاني Hani, عامر Amer, حازم Hazem, سامي Sami, مروان Marwan,
  أيمن Ayman, يزن Yazan, بسام Bassam, عصام Issam, فراس Firas, لؤي Louay, قصي Qusai, مجد Majd, شادي Shadi,
  نضال Nidal, هيثم Haitham, أدهم Adham, كرم Karam, ربيع Rabih, عماد Imad, فادي Fadi, يوسف Youssef, نادر Nader,
  رائد Raed, رواد Rawad, جاد Jad, تامر Tamer`);
const women = names(`
  رنا Rana, لينا Lina, ريم Reem, هالة Hala, سمر Samar, نادين Nadine, دانا Dana, رشا Rasha, ديما Dima, لمى Lama,
  هبة Heba, نور Nour, مايا Maya, رولا Roula, سوسن Sawsan, هنادي Hanadi, رهف Rahaf, ميس Mais, ندى Nada, غادة Ghada,
  سلمى Salma, رزان Razan, لبنى Loubna, سحر Sahar, منال Manal, عبير Abir, مها Maha, هدى Houda, يارا Yara, سارة Sara,
  رغد Raghad, كندة Kinda, روان Rawan, علا Ola, سناء Sanaa, شذى Shaza, نسرين Nisrine, ريما Rima`);
const customaryMen = names(`
  محمد Mohamad, محمد Mohamad, محمد Mohamad, أحمد Ahmad, أحمد Ahmad, عمر Omar, خالد Khaled, عبد الرحمن Abdulrahman,
  مصطفى Mustafa, حسام Houssam, أنس Anas, بلال Bilal, محمود Mahmoud, إبراهيم Ibrahim, عبد الله Abdullah, ياسر Yasser,
  معاذ Mouaz, عدنان Adnan, عبد القادر Abdulkader, حمزة Hamza, طلال Talal, وليد Walid, براء Baraa, معتز Moutaz`);
const customaryWomen = names(`
  فاطمة Fatima, آية Aya, أسماء Asmaa, إسراء Israa, بتول Batoul, بيان Bayan, تسنيم Tasnim, آلاء Alaa, إيمان Iman,
  هديل Hadeel, أمل Amal, مروة Marwa, صفاء Safaa, رؤى Rouaa, حنين Haneen, خلود Khouloud, ولاء Walaa, سيرين Sirine`);

// The generation before: only the Arabic register asks for them.
const fathers = words(`
  عبد الغني, صبحي, فوزي, هشام, فايز, رياض, مأمون, محي الدين, عبد الحميد, سعيد, راتب, بشير, زهير, فاروق, منير, تيسير,
  صلاح, أكرم, رضوان, جميل, كمال, عبد السلام, نزيه, موفق, خير الدين, ممدوح, عبد الكريم, شفيق`);
const mothers = words(`
  هيام, نجاح, سميرة, سعاد, ابتسام, أمينة, نوال, ملك, رجاء, فدوى, ناهد, ميسون, عفاف, نهلة, منى, صباح, هناء, وداد, فريال,
  زهرة, حياة, انتصار, سهام, نزيهة, بشرى, اعتدال`);

const customary = { men: [men, customaryMen], women: [women, customaryWomen], fathers, mothers };

export type Origin = {
  /** How many of ten people in Damascus, in Aleppo and in Latakia. */
  share: [number, number, number];
  /** Birthplaces, each with its governorate's number in the civil register. */
  towns: [town: string, governorate: string][];
  /** Half of the people are named from the first list, half from the second. */
  men: Name[][];
  women: Name[][];
  fathers: string[];
  mothers: string[];
  families: Name[];
};

/** Where Syrian families come from: a name's parts fit each other, and most people work near home. */
export const origins: Origin[] = [
  {
    ...customary,
    share: [5, 0, 0],
    towns: [
      ["دمشق", "01"],
      ["دمشق", "01"],
      ["دوما", "03"],
      ["داريا", "03"],
      ["التل", "03"],
    ],
    families: names(`
      الحلبي Halabi, الصباغ Sabbagh, السمان Samman, البيطار Bitar, الخياط Khayat, الطباع Tabbaa, الحفار Haffar,
      العطار Attar, شربجي Sharbaji, سكر Sukkar, قضماني Qudmani, المهايني Mahayni, الميداني Midani, السقا Sakka,
      النحاس Nahhas, القصار Kassar, الصواف Sawaf, خباز Khabbaz, الشماع Shammaa, المالح Maleh, دياب Diab, حمزة Hamzeh,
      الجزائري Jazairi, الحكيم Hakim, المصري Masri, الشامي Shami, كحالة Kahaleh, النوري Nouri, العجلاني Ajlani, الغزي Ghazzi,
      طرابيشي Tarabishi`),
  },
  {
    ...customary,
    share: [1, 7, 0],
    towns: [
      ["حلب", "02"],
      ["حلب", "02"],
      ["حلب", "02"],
      ["الباب", "02"],
      ["إعزاز", "02"],
      ["إدلب", "07"],
    ],
    families: names(`
      كيالي Kayali, صابوني Sabouni, حلاق Hallak, عنتابي Antabi, بابلي Babili, سراج Sarraj, بيانوني Bayanouni,
      جبقجي Jabakji, زيتوني Zaitouni, قطان Kattan, عقاد Akkad, دلال Dallal, خانجي Khanji, قصبجي Kasabji, مكتبي Maktabi,
      نجار Najjar, شهابي Shihabi, بوادقجي Bawadikji, صقال Sakkal, دباغ Dabbagh, حموي Hamwi, غزال Ghazal, طحان Tahhan,
      مدراتي Madrati, حاج حسين Haj Hussein, شعبان Shaaban, مارتيني Martini, أورفلي Orfali, عجم Ajam, حريتاني Hraytani`),
  },
  {
    ...customary,
    share: [0, 0, 3],
    towns: [
      ["اللاذقية", "06"],
      ["الحفة", "06"],
    ],
    families: names(`
      هارون Haroun, شريقي Shraiki, صوفان Soufan, عجان Ajjan, الطويل Tawil, منلا Mounla, زيدان Zidan, أروادي Arwadi,
      حلوم Halloum, سعيد Said, بدور Baddour, الضابط Dabet`),
  },
  {
    share: [1, 0, 5],
    towns: [
      ["اللاذقية", "06"],
      ["جبلة", "06"],
      ["طرطوس", "10"],
      ["بانياس", "10"],
      ["صافيتا", "10"],
    ],
    men: [
      men,
      names(`
        علي Ali, علي Ali, حيدر Haidar, حسن Hassan, حسين Hussein, يعرب Yaarob, جعفر Jaafar, مضر Moudar, سومر Soumar,
        غدير Ghadir, آصف Asef, ثائر Thaer, أوس Aws, علاء Alaa, سليمان Souleiman, منذر Monzer, تمام Tammam`),
    ],
    women: [
      women,
      names(`
        زينب Zeinab, سوزان Suzan, ميساء Maissa, فاتن Faten, لجين Loujain, نغم Nagham, سلاف Soulaf, مي Mai, رباب Rabab,
        هيفاء Haifa, جمانة Joumana, عفراء Afraa, ربا Rouba, نغم Nagham, حلا Hala`),
    ],
    fathers: words(`
      منيف, كامل, حبيب, شحادة, عارف, معلا, نديم, رفيق, بديع, عزيز, اسكندر, جابر, توفيق, محسن, نعمان, ياسين, أحمد`),
    mothers: words(`
      جميلة, فوزية, رئيفة, نظيرة, نديمة, زهرة, بديعة, تميمة, سميرة, سعاد, وفيقة, هناء, نجاح, حياة, عزيزة, مريم`),
    families: names(`
      ديب Deeb, صقور Sakkour, سلمان Salman, إسماعيل Ismail, عباس Abbas, شاهين Shahin, ديوب Dayoub, محفوض Mahfoud,
      حمدان Hamdan, يونس Younes, مرهج Merhej, صبوح Sabbouh, غانم Ghanem, درويش Darwish, ميا Maya,
      رستم Rustom, اسبر Esber, خضور Khaddour, عيسى Issa, رسلان Raslan, زاهر Zaher, حسن Hassan, سليمان Souleiman,
      صالح Saleh, إبراهيم Ibrahim`),
  },
  {
    ...customary,
    share: [1, 1, 0],
    towns: [
      ["حمص", "04"],
      ["حمص", "04"],
      ["حماة", "05"],
      ["السلمية", "05"],
    ],
    families: names(`
      السباعي Sibai, الدروبي Droubi, الرفاعي Rifai, الجندلي Jandali, الحسامي Houssami, البارودي Baroudi, طليمات Tulaimat,
      الكيلاني Kilani, عرواني Arwani, الحوراني Hourani, الشققي Shakaki, رجوب Rajoub, التركماني Turkmani,
      قدور Kaddour, ميرزا Mirza`),
  },
  {
    ...customary,
    share: [1, 0, 0],
    towns: [
      ["درعا", "12"],
      ["نوى", "12"],
      ["إزرع", "12"],
      ["القنيطرة", "14"],
    ],
    families: names(`
      الزعبي Zoubi, المقداد Mekdad, المحاميد Mahamid, أبازيد Abazeid, المسالمة Masalmeh, الحريري Hariri, النصيرات Nuseirat,
      الجباوي Jabawi, العمارين Amarin, الرفاعي Rifai`),
  },
  {
    share: [1, 0, 0],
    towns: [
      ["السويداء", "13"],
      ["شهبا", "13"],
      ["جرمانا", "03"],
    ],
    men: [men, names("سلمان Salman, فارس Fares, سلطان Sultan, نشأت Nashaat, مجيد Majid, سليمان Sleiman, وئام Wiam")],
    women: [women, names("ميساء Maysaa, غصون Ghosoun, أمل Amal, هيا Haya, سلام Salam, ربى Rouba, وعد Waad")],
    fathers: words("نايف, حمد, فرحان, جميل, هايل, شبلي, عادل, نواف, يحيى, أجود, كمال"),
    mothers: words("نجاح, هند, فوزية, ابتسام, سهام, نهاد, زهية, أميرة, نوال, هيام"),
    families: names(`
      عزام Azzam, الحناوي Hinnawi, القنطار Kuntar, أبو فخر Abou Fakher, الشوفي Shoufi, زين الدين Zeineddin, نصر Nasr,
      الخطيب Khatib, بلان Ballan, الجرماني Jaramani`),
  },
  {
    ...customary,
    share: [0, 1, 0],
    towns: [
      ["دير الزور", "09"],
      ["الميادين", "09"],
      ["الرقة", "11"],
      ["الحسكة", "08"],
    ],
    families: names(`
      الخلف Khalaf, الحمود Hammoud, الجاسم Jasem, الفياض Fayyad, العكلة Okla, الهويدي Huwaidi, المحمد Mohamad,
      العبد الله Abdullah, السلامة Salameh, العاني Ani, الحسين Hussein, الشيخ Sheikh`),
  },
  {
    share: [1, 0, 1],
    towns: [
      ["دمشق", "01"],
      ["صيدنايا", "03"],
      ["حمص", "04"],
      ["محردة", "05"],
      ["اللاذقية", "06"],
    ],
    men: [
      men,
      names(`
        جورج George, إلياس Elias, طوني Tony, ميشيل Michel, حنا Hanna, بيير Pierre, جوزيف Joseph, سيمون Simon,
        نقولا Nicolas, جان Jean, فؤاد Fouad, عيسى Issa`),
    ],
    women: [
      women,
      names(`
        ماريا Maria, كريستين Christine, ريتا Rita, ماري Marie, جويل Joelle, ميرنا Mirna, كارولين Caroline,
        نانسي Nancy, ديانا Diana, تالا Tala, كارلا Carla`),
    ],
    fathers: words("جرجس, حبيب, متري, سليم, إميل, أنطون, فريد, وديع, ميخائيل, نعيم, جميل, أديب, عبد الله, موريس"),
    mothers: words("جورجيت, أنطوانيت, إيفلين, روز, سلوى, نهاد, جوليا, آمال, وداد, هيلانة, سميرة, سعاد, منى"),
    families: names(`
      خوري Khoury, حداد Haddad, سمعان Semaan, مسوح Massouh, نصور Nassour, عبود Abboud, بشور Bashour, عازار Azar,
      معلوف Maalouf, جبور Jabbour, فرح Farah, نعمة Nehmeh, قندلفت Kandalaft, دحدل Dahdal, شماس Shammas, كبابة Kababeh`),
  },
  {
    share: [0, 1, 0],
    towns: [
      ["عفرين", "02"],
      ["عين العرب", "02"],
      ["القامشلي", "08"],
    ],
    men: [men, names("آزاد Azad, شيار Shiyar, جوان Jwan, ريزان Rezan, محمد Mohamad, خليل Khalil, رشيد Rashid")],
    women: [women, names("روجين Rojin, شيرين Shirin, بيريفان Perivan, جيهان Jihan, نارين Narin, فاطمة Fatima")],
    fathers: words("حنيف, عارف, شيخموس, بكري, رشاد, عبدو, صبري, حسن, نوري, أحمد"),
    mothers: words("زليخة, أمينة, خديجة, فاطمة, حميدة, نازلية, زينب, عدلة"),
    families: names("حمو Hamo, شيخو Sheikho, عثمان Osman, بكر Bakr, إيبش Ibesh, سيدو Sido, مستو Misto, معمو Mamo"),
  },
  {
    share: [0, 1, 0],
    towns: [["حلب", "02"]],
    men: [
      names(`
        هاكوب Hagop, كارو Garo, سركيس Sarkis, هراتش Hratch, آرام Aram, نوراير Norayr, جورج George, كريكور Krikor,
        رافي Raffi, فيكين Viken, آرا Ara, سيروب Serop`),
    ],
    women: [
      names(`
        سيلفا Silva, تالين Talin, مارال Maral, آني Ani, هوري Houry, سيفان Sevan, لوسين Lucine, كارني Karni, سيتا Sita,
        ريتا Rita`),
    ],
    fathers: words("أوهانيس, هاروتيون, بوغوص, كيفورك, أرتين, كربيت, بدروس"),
    mothers: words("أراكسي, سيرفارت, شوشان, مارو, أناهيد, فارتوهي, سونا"),
    families: names(`
      كيشيشيان Keshishian, بويادجيان Boyadjian, هاكوبيان Hagopian, أرسلانيان Arslanian, دمرجيان Demirjian,
      مانوكيان Manoukian, طاشجيان Tashjian, سركيسيان Sarkissian, بالابانيان Balabanian, أباجيان Abajian,
      تشولاكيان Tcholakian`),
  },
];
