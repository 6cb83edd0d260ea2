/** What is wrong with a cell, a row or the file. `{name}` is filled from the issue's parameters. */
export const issueTexts = {
  NO_ROWS: { ar: "ما في ولا موظف بالملف.", en: "There is no employee in the file." },
  TOO_MANY_ROWS: { ar: "في أكتر من {max} سطر. قسّم الملف.", en: "There are more than {max} rows. Split the file." },
  TOO_MANY_COLUMNS: { ar: "في أكتر من {max} عمود.", en: "There are more than {max} columns." },
  COLUMN_MISSING: { ar: "هالعمود ناقص بالملف.", en: "The file lacks this column." },
  COLUMN_TWICE: { ar: "هالعمود موجود مرتين.", en: "This column is there twice." },
  COLUMN_UNKNOWN: {
    ar: "ما منعرف العمود «{header}»، فما قريناه.",
    en: "We do not know the column “{header}”, so we did not read it.",
  },
  REQUIRED: { ar: "هالخلية مطلوبة.", en: "This cell is required." },
  REQUIRED_WITH: { ar: "مطلوبة لأنك عبّيت «{column}».", en: "Required because “{column}” is filled in." },
  TOO_LONG: { ar: "النص أطول من {max} حرف.", en: "The text is longer than {max} characters." },
  NOT_IN_LIST: { ar: "اختار من القائمة: {choices}.", en: "Choose from the list: {choices}." },
  NOT_A_DATE: { ar: "هاد مو تاريخ. اكتبو متل 2024-05-31.", en: "This is not a date. Write it like 2024-05-31." },
  DATE_OUT_OF_RANGE: { ar: "التاريخ لازم يكون بين {from} و{to}.", en: "The date must lie between {from} and {to}." },
  NOT_A_NUMBER: { ar: "اكتب رقم، بلا حروف.", en: "Write a number, without letters." },
  NOT_WHOLE: { ar: "اكتب رقم صحيح من {min} لـ {max}.", en: "Write a whole number from {min} to {max}." },
  NOT_AN_AMOUNT: { ar: "اكتب مبلغ أكبر من صفر.", en: "Write an amount above zero." },
  NOT_A_NATIONAL_ID: { ar: "الرقم الوطني {digits} رقم.", en: "A national ID has {digits} digits." },
  NOT_A_PHONE: {
    ar: "رقم الجوال مو صحيح. اكتبو متل 0944123456.",
    en: "This is not a mobile number. Write it like 0944123456.",
  },
  NOT_AN_EMAIL: { ar: "الإيميل مو صحيح.", en: "This is not an email address." },
  TWICE_IN_FILE: { ar: "نفس القيمة موجودة بالسطر {row}.", en: "Row {row} has the same value." },
  EMPLOYEE_LEFT: { ar: "هالموظف مؤرشف. رجّعو أول.", en: "This employee is archived. Restore them first." },
  ENTITY_UNKNOWN: { ar: "ما في شركة بهالاسم.", en: "No legal entity has this name." },
  BRANCH_UNKNOWN: {
    ar: "ما في فرع بهالاسم. اختار من القائمة، وإذا الفرع جديد اكتب كيانو القانوني.",
    en: "No branch has this name. Choose from the list or, for a new branch, fill in its legal entity.",
  },
  UNIT_NEW: {
    ar: "«{name}» مو موجود عنا، فمنضيفو جديد. إذا غلط بالكتابة، صلّحو بالملف.",
    en: "We do not have “{name}” yet, so we will add it. If it is misspelt, correct it in the file.",
  },
  MANAGER_UNKNOWN: { ar: "ما في موظف بهالرقم.", en: "No employee has this code." },
  BEFORE_HIRE: { ar: "التاريخ قبل يوم التعيين.", en: "This date is before the hire date." },
  NOT_EXPECTED: { ar: "هالخلية لازم تكون فاضية مع «{value}».", en: "This cell must be empty with “{value}”." },
  SAME_NAME: { ar: "في موظف تاني بنفس الاسم، رقمو {code}.", en: "Another employee has the same name, code {code}." },
  HIRE_DATE_KEPT: {
    ar: "تاريخ التعيين بيتصلّح من ملف الموظف، فتركناه {date}.",
    en: "A hire date is corrected in the employee's file, so we leave it at {date}.",
  },
  CONTRACT_KEPT: {
    ar: "في عقد ساري، فما منغيّرو من هون.",
    en: "There is a contract in effect, which is not changed from here.",
  },
  PAY_DAY_ASKED: {
    ar: "لموظف موجود، التاريخ يلي بتختارو وقت التأكيد هو يلي بيمشي.",
    en: "For an employee who is already here, the day that you choose when confirming holds.",
  },
};
export type IssueCode = keyof typeof issueTexts;

export const needTexts = {
  always: { ar: "مطلوب", en: "Required" },
  conditional: { ar: "حسب الحالة", en: "In some cases" },
  optional: { ar: "اختياري", en: "Optional" },
};

/** What the sheet of instructions says of a column, by its key or else by its type. */
export const columnHelp: Record<string, { ar: string; en: string }> = {
  text: { ar: "نص.", en: "Text." },
  list: { ar: "اختار من القائمة.", en: "Choose from the list." },
  date: { ar: "تاريخ متل 2024-05-31.", en: "A date like 2024-05-31." },
  amount: { ar: "مبلغ شهري، رقم بس.", en: "A monthly amount, the number alone." },
  multi_select: { ar: "قيمة أو أكتر من القائمة، بيناتهن فاصلة.", en: "One or more of the list, with commas between." },
  employeeCode: {
    ar: "لموظف موجود: رقمو، لنعدّل بياناتو. لموظف جديد: اتركها فاضية ومنعطيه الرقم التالي، أو اكتب رقم جديد.",
    en: "For someone already here: their code, to update them. For someone new: leave it empty for the next code, or write a new one.",
  },
  nationalId: { ar: "11 رقم.", en: "11 digits." },
  childrenCount: { ar: "الأولاد يلي بينحسبوا بالضريبة، من 0 لـ 20.", en: "Children who count for tax, from 0 to 20." },
  mobile: { ar: "متل 0944123456، أو مع رمز البلد.", en: "Like 0944123456, or with the country's code." },
  email: { ar: "إيميل الشغل.", en: "The work email." },
  legalEntity: {
    ar: "اسم الشركة. مطلوب بس إذا الفرع جديد.",
    en: "The company's name. Required only when the branch is new.",
  },
  branch: { ar: "اسم الفرع. إذا مو موجود منضيفو.", en: "The branch's name. A new one is added." },
  department: {
    ar: "اسم القسم. إذا مو موجود منضيفو للفرع.",
    en: "The department's name. A new one is added to the branch.",
  },
  jobTitle: { ar: "المسمى الوظيفي. إذا مو موجود منضيفو.", en: "The job title. A new one is added." },
  managerCode: {
    ar: "رقم المدير، وفيه يكون بنفس الملف.",
    en: "The manager's code. They may be in the same file.",
  },
  contractEndDate: { ar: "مطلوب لعقد محدد المدة بس.", en: "For a fixed-term contract, which needs it." },
  salaryCurrency: { ar: "مطلوبة إذا كتبت راتب.", en: "Required with a salary." },
  basicSalarySyp: {
    ar: "مطلوب إذا عملة الراتب ليرة أو مقسوم.",
    en: "Required when the salary's currency is SYP or split.",
  },
  basicSalaryUsd: {
    ar: "مطلوب إذا عملة الراتب دولار أو مقسوم.",
    en: "Required when the salary's currency is USD or split.",
  },
  allowancesCurrency: { ar: "مطلوبة إذا كتبت بدل.", en: "Required with an allowance." },
  payEffectiveFrom: {
    ar: "لموظف جديد. إذا فاضية، من يوم التعيين.",
    en: "For someone new. From the hire date if empty.",
  },
  insuranceStatus: {
    ar: "مطلوبة إذا كتبت تاريخ تسجيل أو أجر مؤمّن.",
    en: "Required with a registration date or an insured wage.",
  },
  socialInsuranceNumber: { ar: "أرقام بس.", en: "Digits alone." },
  insuredWage: {
    ar: "الأجر المسجّل. مطلوب لمسجّل راتبو بالدولار بس؛ وإذا فاضي منسجّل على كامل الراتب.",
    en: "The registered wage. Required for someone insured who is paid in USD alone; if empty, the whole salary is insured.",
  },
  paymentMethod: { ar: "مطلوبة إذا كتبت حساب.", en: "Required with an account." },
  bankName: { ar: "مطلوب مع «بنك».", en: "Required with “Bank”." },
  bankAccountNumber: {
    ar: "رقم الحساب أو الآيبان. مطلوب مع «بنك».",
    en: "The account's number or IBAN. Required with “Bank”.",
  },
  shamCashWallet: { ar: "مطلوب مع «شام كاش».", en: "Required with “Sham Cash”." },
};
