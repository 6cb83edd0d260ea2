import type { NotificationKind, summaryLineCodes } from "./notification-kinds";

// Names in braces are the notification's parameters.

type NotificationText = {
  title: string;
  body: string;
  /** For short channels, in place of the title. */
  short?: string;
};

export const notificationTexts: Record<NotificationKind, { ar: NotificationText; en: NotificationText }> = {
  "account.ready": {
    ar: { title: "حسابك بزرنال صار جاهز", body: "سجّل دخول وشوف شو عندك اليوم." },
    en: { title: "Your Zarnel account is ready", body: "Sign in and see what you have today." },
  },
  "account.locked": {
    ar: { title: "حسابك انقفل مؤقتاً", body: "انقفل بعد محاولات دخول غلط. إذا ما كنت إنت، احكي مع مدير النظام." },
    en: {
      title: "Your account is locked for now",
      body: "It was locked after failed sign-in attempts. If this was not you, contact your system admin.",
    },
  },
  "access.roleChanged": {
    ar: {
      title: "صلاحياتك بزرنال تغيّرت",
      body: "ممكن تطلعلك شاشات جديدة وتختفي غيرها. إذا ناقصك شي، احكي مع مدير النظام.",
    },
    en: {
      title: "Your access in Zarnel changed",
      body: "Some screens may be new and others gone. If you miss something, talk to your system admin.",
    },
  },
  "employee.assignmentChanged": {
    ar: { title: "تغيّر تعيين {subjectName}", body: "افتح ملف الموظف لتشوف شو الجديد." },
    en: { title: "{subjectName}'s assignment changed", body: "Open the employee's file to see what is new." },
  },
  "jobDescription.toAcknowledge": {
    ar: { title: "وصفك الوظيفي ناطر اطّلاعك", body: "اقراه وأكّد إنك اطّلعت عليه." },
    en: { title: "Your job description is ready to read", body: "Read it and confirm that you have read it." },
  },
  "contract.toSign": {
    ar: { title: "عقد عملك جاهز للتوقيع", body: "مرّ على الموارد البشرية لتقراه وتوقّعو." },
    en: { title: "Your employment contract is ready to sign", body: "Stop by HR to read it and sign it." },
  },
  "probation.decided": {
    ar: { title: "طلع قرار فترة تجربتك", body: "القرار: {status}. إذا عندك سؤال، احكي مع مديرك." },
    en: {
      title: "Your probation has been decided",
      body: "Decision: {status}. If you have a question, talk to your manager.",
    },
  },
  "custody.toAcknowledge": {
    ar: { title: "في عهدة ناطرة تأكيدك", body: "افتح «ملفي» وأكّد إنك استلمتها." },
    en: { title: "A company item waits for your confirmation", body: "Open My file and confirm that you received it." },
  },
  "custody.returnToConfirm": {
    ar: { title: "أكّد إنك رجّعت العهدة", body: "المسؤول سجّل إنها رجعت. افتح «ملفي» وأكّد إذا صحيح." },
    en: {
      title: "Confirm that you returned a company item",
      body: "The person in charge recorded the return. Open My file and confirm if that is right.",
    },
  },
  "import.validated": {
    ar: { title: "خلص فحص ملف الموظفين", body: "شوف النتيجة، وإذا كلشي تمام أكّد الاستيراد." },
    en: {
      title: "Your employee sheet has been checked",
      body: "See the result, and confirm the import if all is well.",
    },
  },
  "import.committed": {
    ar: { title: "خلص استيراد الموظفين", body: "افتح الاستيراد لتشوف مين انضاف وشو تحدّث." },
    en: { title: "The employee import is done", body: "Open the import to see who was added and what was updated." },
  },
  "import.expired": {
    ar: { title: "استيراد الموظفين ما تأكّد بالوقت", body: "انمحى الملف يلي رفعتو. ارفعو مرة تانية لتكمّل." },
    en: {
      title: "The employee import was not confirmed in time",
      body: "The file you uploaded was deleted. Upload it again to continue.",
    },
  },
  "payrollPolicy.decided": {
    ar: { title: "اقتراح سياسة الرواتب: {status}", body: "افتح إعدادات الرواتب لتشوف التفاصيل." },
    en: { title: "Payroll policy proposal: {status}", body: "Open the payroll settings for details." },
  },
  "attendance.correctionDecided": {
    ar: { title: "تصحيح دوامك بـ{date}: {status}", body: "افتح «دوامي» لتشوف التفاصيل." },
    en: { title: "Your attendance correction for {date}: {status}", body: "Open My attendance for details." },
  },
  "attendance.overtimeDecided": {
    ar: { title: "شغلك الإضافي بـ{date}: {status}", body: "افتح «دوامي» لتشوف التفاصيل." },
    en: { title: "Your overtime on {date}: {status}", body: "Open My attendance for details." },
  },
  "attendance.missingPunch": {
    ar: { title: "نسيت تبصم خروج بـ{date}؟", body: "افتح دوامك واطلب تصحيح إذا لازم." },
    en: {
      title: "Did you forget to punch out on {date}?",
      body: "Open your attendance and ask for a correction if needed.",
    },
  },
  "roster.published": {
    ar: { title: "نزلت وردياتك من {dateFrom} لـ{dateTo}", body: "افتح جدول الورديات وشوف إيمتى دوامك." },
    en: { title: "Your shifts are out: {dateFrom} to {dateTo}", body: "Open the shift roster to see when you work." },
  },
  "roster.changed": {
    ar: { title: "تغيّرت ورديتك بـ{date}", body: "افتح جدول الورديات وشوف شو تعدّل." },
    en: { title: "Your shift on {date} changed", body: "Open the shift roster to see the change." },
  },
  "shiftSwap.responded": {
    ar: { title: "وصل الرد على تبديل ورديتك: {status}", body: "افتح جدول الورديات لتشوف التفاصيل." },
    en: { title: "Your shift swap has an answer: {status}", body: "Open the shift roster for details." },
  },
  "shiftSwap.closed": {
    ar: { title: "طلب تبديل الوردية: {status}", body: "افتح جدول الورديات وتأكد من ورديتك." },
    en: { title: "Shift swap request: {status}", body: "Open the shift roster and check your shift." },
  },
  "openShift.posted": {
    ar: { title: "في وردية فاضية بـ{date}", body: "إذا بتناسبك، خبّر مديرك." },
    en: { title: "There is an open shift on {date}", body: "If it suits you, tell your manager." },
  },
  "openShift.assigned": {
    ar: { title: "صار عندك وردية بـ{date}", body: "افتح جدول الورديات لتشوف وقتها." },
    en: { title: "You were given a shift on {date}", body: "Open the shift roster to see its time." },
  },
  "device.offline": {
    ar: { title: "جهاز البصمة {deviceName} مقطوع", body: "الجهاز ما عم يتواصل. تأكد من الكهربا والشبكة." },
    en: {
      title: "Fingerprint device {deviceName} is offline",
      body: "The device is not reaching Zarnel. Check power and network.",
    },
  },
  "device.clockSkewed": {
    ar: { title: "ساعة جهاز البصمة {deviceName} غلط", body: "البصمات عم تتسجّل بوقت غلط. اضبط الساعة على الجهاز." },
    en: {
      title: "The clock of fingerprint device {deviceName} is wrong",
      body: "Punches are recorded at the wrong time. Set the clock on the device.",
    },
  },
  "device.backOnline": {
    ar: { title: "رجع اتصل جهاز البصمة {deviceName}", body: "البصمات يلي انحفظت عليه بتوصل لحالها." },
    en: {
      title: "Fingerprint device {deviceName} is back online",
      body: "The punches saved on it arrive on their own.",
    },
  },
  "leave.stepDecided": {
    ar: { title: "خطوة من طلب إجازتك انوافق عليها ({dateFrom} لـ{dateTo})", body: "الطلب لسا ماشي للخطوة الجاية." },
    en: {
      title: "A step of your leave request was approved ({dateFrom} to {dateTo})",
      body: "The request moves on to the next step.",
    },
  },
  "leave.decided": {
    ar: { title: "إجازتك من {dateFrom} لـ{dateTo}: {status}", body: "افتح الطلب لتشوف التفاصيل." },
    en: { title: "Your leave from {dateFrom} to {dateTo}: {status}", body: "Open the request for details." },
  },
  "leave.cancelled": {
    ar: { title: "انلغت إجازة {subjectName} ({dateFrom} لـ{dateTo})", body: "افتح الطلب لتشوف التفاصيل." },
    en: {
      title: "{subjectName}'s leave was cancelled ({dateFrom} to {dateTo})",
      body: "Open the request for details.",
    },
  },
  "leave.changed": {
    ar: { title: "تعدّلت إجازتك: من {dateFrom} لـ{dateTo}", body: "افتح الطلب لتشوف شو تغيّر." },
    en: { title: "Your leave was changed: {dateFrom} to {dateTo}", body: "Open the request to see what changed." },
  },
  "leave.balanceAdjusted": {
    ar: { title: "تعدّل رصيد إجازاتك", body: "افتح «إجازاتي» لتشوف الرصيد الجديد." },
    en: { title: "Your leave balance was adjusted", body: "Open My leave to see the new balance." },
  },
  "holiday.upcoming": {
    ar: { title: "في عطلة رسمية بـ{date}", body: "إذا عندك وردية بهاليوم، تأكد من جدولك." },
    en: { title: "Public holiday on {date}", body: "If you have a shift that day, check your roster." },
  },
  "expiry.document": {
    ar: {
      title: "{documentTypeName} تبع {subjectName} بتنتهي بـ{date}",
      body: "الحالة: {status}. افتح التنبيه لتجدّد.",
    },
    en: {
      title: "{subjectName}'s {documentTypeName} expires on {date}",
      body: "Status: {status}. Open the alert to renew.",
    },
  },
  "expiry.documentGeneric": {
    ar: { title: "في وثيقة لـ{subjectName} بتنتهي بـ{date}", body: "الحالة: {status}. افتح التنبيه لتجدّد." },
    en: { title: "A document of {subjectName} expires on {date}", body: "Status: {status}. Open the alert to renew." },
  },
  "expiry.myDocument": {
    ar: {
      title: "{documentTypeName}: الصلاحية بتنتهي بـ{date}",
      body: "الحالة: {status}. جدّد الوثيقة وابعت النسخة الجديدة للموارد البشرية.",
    },
    en: {
      title: "Your {documentTypeName} expires on {date}",
      body: "Status: {status}. Renew it and send HR the new copy.",
    },
  },
  "expiry.myDocumentGeneric": {
    ar: { title: "عندك وثيقة بتنتهي بـ{date}", body: "الحالة: {status}. احكي مع الموارد البشرية لتجدّدها." },
    en: { title: "One of your documents expires on {date}", body: "Status: {status}. Talk to HR about renewing it." },
  },
  "expiry.contract": {
    ar: { title: "عقد عمل {subjectName} بينتهي بـ{date}", body: "الحالة: {status}. افتح التنبيه لتجدّد العقد أو تقرر." },
    en: {
      title: "{subjectName}'s employment contract ends on {date}",
      body: "Status: {status}. Open the alert to renew it or decide.",
    },
  },
  "expiry.probation": {
    ar: { title: "فترة تجربة {subjectName} بتخلص بـ{date}", body: "الحالة: {status}. افتح التنبيه لتقرر." },
    en: { title: "{subjectName}'s probation ends on {date}", body: "Status: {status}. Open the alert to decide." },
  },
  "expiry.insurance": {
    ar: { title: "تسجيل {subjectName} بالتأمينات موعدو {date}", body: "الحالة: {status}. افتح التنبيه لتكمّل التسجيل." },
    en: {
      title: "{subjectName}'s social insurance registration is due on {date}",
      body: "Status: {status}. Open the alert to complete it.",
    },
  },
  "workItem.awaiting": {
    ar: { title: "طلب {requestTypeCode} ناطرك: {subjectName}", body: "قدّمو {actorName}. افتح صندوق زرنال لتقرر." },
    en: {
      title: "A {requestTypeCode} request awaits you: {subjectName}",
      body: "Submitted by {actorName}. Open the inbox to decide.",
    },
  },
  "workItem.overdue": {
    ar: {
      title: "تأخّر طلب {requestTypeCode}: {subjectName}",
      body: "قدّمو {actorName}. الطلب ناطر قرارك من بعد مهلتو.",
    },
    en: {
      title: "A {requestTypeCode} request is overdue: {subjectName}",
      body: "Submitted by {actorName}. It is past its due time.",
    },
  },
  "workItem.escalated": {
    ar: {
      title: "تصعيد: طلب {requestTypeCode} عن {subjectName}",
      body: "قدّمو {actorName}. ما حدا قرر بالمهلة، ووصلك.",
    },
    en: {
      title: "Escalated: {requestTypeCode} request for {subjectName}",
      body: "Submitted by {actorName}. Nobody decided in time, so it reached you.",
    },
  },
  "request.decided": {
    ar: { title: "طلب {requestTypeCode}: {status}", body: "افتح الطلب لتشوف التفاصيل." },
    en: { title: "{requestTypeCode} request: {status}", body: "Open the request for details." },
  },
  "request.commented": {
    ar: { title: "تعليق جديد من {actorName}", body: "على طلب {requestTypeCode}. افتح الطلب لتقراه وترد." },
    en: { title: "New comment from {actorName}", body: "On the {requestTypeCode} request. Open it to read and reply." },
  },
  "mission.assigned": {
    ar: { title: "انكلّفت بمهمة جديدة", body: "افتح الطلب لتشوف لوين وإيمتى." },
    en: { title: "You were assigned a new mission", body: "Open the request to see where and when." },
  },
  "letter.issued": {
    ar: { title: "كتابك الرسمي جاهز", body: "بتلاقيه بـ«كتبي»، وفيك تنزّلو من هونيك." },
    en: { title: "Your official letter is ready", body: "Find it under My letters and download it." },
  },
  "letter.stampedReady": {
    ar: { title: "النسخة المختومة من كتابك جاهزة", body: "مرّ على الموارد البشرية لتاخدها." },
    en: { title: "The stamped copy of your letter is ready", body: "Stop by HR to pick it up." },
  },
  "payslip.ready": {
    ar: { title: "قسيمة راتبك جاهزة", body: "افتح «قسائمي» لتشوفها." },
    en: { title: "Your payslip is ready", body: "Open My payslips to see it." },
  },
  "payrollOutput.failed": {
    ar: { title: "في ملف رواتب ما طلع", body: "افتح المسير، شوف السبب وأعد التوليد." },
    en: { title: "A payroll file could not be made", body: "Open the run, see the reason and generate it again." },
  },
  "summary.morning": {
    ar: {
      title: "ملخص الصباح {date}: {count} أشياء",
      body: "{summaryLines}",
      short: "عندك {count} أشياء اليوم بزرنال",
    },
    en: {
      title: "Morning summary {date}: {count} items",
      body: "{summaryLines}",
      short: "You have {count} things today on Zarnel",
    },
  },
  "announcement.published": {
    ar: { title: "إعلان جديد: {title}", body: "افتح الإعلان لتقراه." },
    en: { title: "New announcement: {title}", body: "Open the announcement to read it." },
  },
  "announcement.reminder": {
    ar: { title: "تذكير بإعلان: {title}", body: "الإعلان لسا ناطر قراءتك." },
    en: { title: "Announcement reminder: {title}", body: "The announcement still waits for you to read it." },
  },
  "announcement.audienceEmpty": {
    ar: { title: "إعلان «{title}» ما وصل لحدا", body: "ما في حدا ضمن يلي اخترتهن. افتح الإعلان وشوف لمين رايح." },
    en: {
      title: "The announcement «{title}» reached nobody",
      body: "The audience you chose is empty. Open the announcement and check who gets it.",
    },
  },
  "checkIn.received": {
    ar: { title: "{actorName}: {phraseCode}", body: "رسالة من زميلك." },
    en: { title: "{actorName}: {phraseCode}", body: "A message from your colleague." },
  },
  "notification.test": {
    ar: { title: "رسالة تجربة من زرنال", body: "إذا وصلتك هالرسالة، القناة شغّالة." },
    en: { title: "Test message from Zarnel", body: "If you got this, the channel works." },
  },
  "discipline.investigationScheduled": {
    ar: { title: "موعد تحقيق بيوم {date} الساعة {time}", body: "افتح زرنالي لتشوف التفاصيل." },
    en: { title: "Investigation set for {date} at {time}", body: "Open My Zarnel for details." },
  },
  "termination.lastWorkingDaySet": {
    ar: { title: "في جديد بملفك", body: "آخر يوم شغل إلك: {date}. شوف شو باقي من «حالة خروجي»." },
    en: {
      title: "There is news in your file",
      body: "Your last working day is {date}. See what is left under My exit status.",
    },
  },
  "recipe.reminder": {
    ar: { title: "تذكير: {phraseCode}", body: "عندك {count} أشياء لهالتذكير." },
    en: { title: "Reminder: {phraseCode}", body: "You have {count} items for this reminder." },
  },
  "vessa.keyProblem": {
    ar: { title: "مفتاح فيسا بدو مراجعة", body: "المزوّد رفضو أو خلص رصيدو. افحصو من إعدادات فيسا." },
    en: {
      title: "Vessa's key needs attention",
      body: "The provider refused it or its credit ran out. Check it in the Vessa settings.",
    },
  },
  "vessa.budgetWarning": {
    ar: { title: "فيسا قرّبت توصل لسقف الشهر", body: "إذا بدك ياها تضل شغّالة، ارفع السقف من إعدادات فيسا." },
    en: {
      title: "Vessa is close to the monthly limit",
      body: "To keep Vessa running, raise the limit in the Vessa settings.",
    },
  },
  "vessa.budgetReached": {
    ar: { title: "فيسا وصلت لسقف الشهر", body: "فيسا وقفت لحد الشهر الجاي أو لحد ما ترفعوا السقف." },
    en: {
      title: "Vessa reached the monthly limit",
      body: "Vessa is paused until next month or until you raise the limit.",
    },
  },
  "recruitment.vacancyOpened": {
    ar: { title: "انفتح شاغر: {title}", body: "من هلق فيك تستقبل تقديمات عليه." },
    en: { title: "Vacancy opened: {title}", body: "It can take applications from now on." },
  },
  "recruitment.longListUpdated": {
    ar: { title: "تحدّثت القائمة الطويلة: {title}", body: "عدد المرشحين: {count}. افتح التوظيف لتراجعهن." },
    en: { title: "Long list updated: {title}", body: "Candidates: {count}. Open Recruitment to review them." },
  },
  "recruitment.interviewAssigned": {
    ar: {
      title: "عندك مقابلة بـ{date} الساعة {time}",
      body: "إنت من المقابِلين لشاغر {title}. افتح التوظيف لتجهّز حالك.",
    },
    en: {
      title: "You have an interview on {date} at {time}",
      body: "You are on the panel for {title}. Open Recruitment to prepare.",
    },
  },
  "recruitment.interviewReminder": {
    ar: { title: "تذكير: عندك مقابلة الساعة {time}", body: "لشاغر {title}. افتح التوظيف لتجهّز حالك." },
    en: {
      title: "Reminder: you have an interview at {time}",
      body: "For the vacancy {title}. Open Recruitment to prepare.",
    },
  },
  "recruitment.internalApplicantShortlisted": {
    ar: {
      title: "في تقديم داخلي وصل للقائمة القصيرة",
      body: "{subjectName}، لشاغر {title}. خلّي الموضوع بينك وبين الموارد البشرية.",
    },
    en: {
      title: "An internal application reached the short list",
      body: "{subjectName}, for the vacancy {title}. Please keep it between you and HR.",
    },
  },
  "recruitment.myApplicationShortlisted": {
    ar: { title: "تقديمك وصل للقائمة القصيرة", body: "الشاغر: {title}. من هلق مديرك المباشر بيقدر يشوف تقديمك." },
    en: {
      title: "Your application reached the short list",
      body: "Vacancy: {title}. Your direct manager can see your application from now on.",
    },
  },
  "recruitment.myApplicationUpdated": {
    ar: { title: "في جديد على تقديمك", body: "{title}: {status}. افتح «الشواغر» لتشوف التفاصيل." },
    en: { title: "There is news on your application", body: "{title}: {status}. Open Vacancies for details." },
  },
  "recruitment.referralUpdated": {
    ar: { title: "في جديد عن الشخص يلي رشّحتو", body: "{title}: {status}. افتح «الشواغر» لتشوف إحالاتك." },
    en: { title: "There is news on your referral", body: "{title}: {status}. Open Vacancies to see your referrals." },
  },
  "recruitment.offerAccepted": {
    ar: { title: "انقبل عرض العمل: {title}", body: "افتح التوظيف وكمّل خطوات التعيين." },
    en: { title: "Job offer accepted: {title}", body: "Open Recruitment and continue with the hire." },
  },
  "recruitment.offerDeclined": {
    ar: { title: "المرشح اعتذر عن العرض: {title}", body: "افتح التوظيف وشوف باقي المرشحين." },
    en: { title: "Job offer declined: {title}", body: "Open Recruitment and look at the other candidates." },
  },
  "recruitment.newHireStarting": {
    ar: { title: "أول يوم لـ{subjectName}: {date}", body: "افتح التوظيف وتأكد إنو كلشي جاهز." },
    en: { title: "{subjectName} starts on {date}", body: "Open Recruitment and check that everything is ready." },
  },
  "recruitment.welcome": {
    ar: { title: "أهلا فيك! بتبلّش بيوم {date}", body: "{actorName} بيستقبلك. افتح زرنالي لتشوف أول خطواتك." },
    en: {
      title: "Welcome! You start on {date}",
      body: "{actorName} will welcome you. Open My Zarnel for your first steps.",
    },
  },
  "internalAccess.started": {
    ar: {
      title: "فريق زرنال فات على حساب شركتكن",
      body: "بإذن ساري منكن. فيك تشوف الجلسات وتسحب الإذن من «دخولات فريق زرنال».",
      short: "فريق زرنال فات على حساب شركتكن بإذن ساري",
    },
    en: {
      title: "The Zarnel team entered your company account",
      body: "Under a grant you gave. See the sessions or take the grant back in «Zarnel team access».",
      short: "The Zarnel team entered your company account under a valid grant",
    },
  },
  "zarnelSupport.replied": {
    ar: { title: "وصلك رد من دعم زرنال", body: "افتح التذكرة لتقراه." },
    en: { title: "Zarnel support replied to you", body: "Open the ticket to read the answer." },
  },
  "zarnelSupport.resolved": {
    ar: { title: "دعم زرنال حلّ تذكرتك", body: "إذا المشكلة لسا موجودة، ردّ على التذكرة خلال ٧ أيام." },
    en: {
      title: "Zarnel support resolved your ticket",
      body: "If the problem is still there, reply to the ticket within 7 days.",
    },
  },
  "zarnelBilling.invoiceIssued": {
    ar: { title: "فاتورة جديدة من زرنال", body: "افتح «فواتير زرنال» لتشوفها وتعرف موعدها." },
    en: { title: "New invoice from Zarnel", body: "Open Zarnel invoices to see it and when it is due." },
  },
  "onPrem.updateAvailable": {
    ar: { title: "في تحديث جاهز لزرنال: {title}", body: "فيك تحدّث من صفحة النظام، والأفضل بعد الدوام." },
    en: {
      title: "A Zarnel update is ready: {title}",
      body: "You can update from the System page, best after working hours.",
    },
  },
  "onPrem.updateResult": {
    ar: { title: "تحديث زرنال {title}: {status}", body: "افتح صفحة النظام لتشوف التفاصيل." },
    en: { title: "Zarnel update {title}: {status}", body: "Open the System page for details." },
  },
  "onPrem.backupProblem": {
    ar: { title: "النسخ الاحتياطي بدو انتباهك", body: "المشكلة: {status}. افتح صفحة النظام لتحلّها." },
    en: { title: "Backups need your attention", body: "Problem: {status}. Open the System page to solve it." },
  },
  "onPrem.diskLow": {
    ar: { title: "قرّب يخلص المكان على السيرفر", body: "المشكلة: {status}. فضّي مكان قبل ما يتأثر الشغل." },
    en: {
      title: "The server is running out of space",
      body: "Problem: {status}. Free some space before work is affected.",
    },
  },
  "onPrem.supportAccess": {
    ar: { title: "دخول دعم زرنال: {status}", body: "شوف الدخولات من صفحة النظام، وفيك تسحبها بأي وقت." },
    en: {
      title: "Zarnel support access: {status}",
      body: "See the access on the System page. You can withdraw it at any time.",
    },
  },
};

export const statusTexts = {
  approved: { ar: "انوافق", en: "approved" },
  rejected: { ar: "انرفض", en: "rejected" },
  cancelled: { ar: "انلغى", en: "cancelled" },
  completed: { ar: "خلص", en: "completed" },
  withdrawn: { ar: "انسحب", en: "withdrawn" },
  returned: { ar: "رجع للتعديل", en: "returned" },
  accepted: { ar: "انقبل", en: "accepted" },
  declined: { ar: "انرفض", en: "declined" },
  confirmed: { ar: "تثبيت", en: "confirmed" },
  extended: { ar: "تمديد", en: "extended" },
  not_confirmed: { ar: "ما في تثبيت", en: "not confirmed" },
  start: { ar: "قرّب", en: "coming up" },
  mid: { ar: "قريب", en: "soon" },
  due: { ar: "خلص اليوم", en: "due today" },
  escalation: { ar: "منتهي وما انحل", en: "expired, not resolved" },
  step_approved: { ar: "انوافقت خطوة وكمّل", en: "a step was approved" },
  draft: { ar: "مسودة", en: "draft" },
  pending: { ar: "ناطر قرار", en: "awaiting a decision" },
  done: { ar: "خلص", en: "done" },
  reassigned: { ar: "تحوّل لحدا تاني", en: "passed to someone else" },
  requested: { ar: "ناطر رد الزميل", en: "awaiting the colleague" },
  colleague_accepted: { ar: "انقبل وناطر المدير", en: "accepted, awaiting the manager" },
  upcoming: { ar: "قرّب", en: "coming up" },
  near: { ar: "قريب", en: "soon" },
  expired: { ar: "انتهى", en: "expired" },
  resolved: { ar: "انحل", en: "resolved" },
  received: { ar: "وصل", en: "received" },
  in_progress: { ar: "عم يتابعوه", en: "in progress" },
  shortlisted: { ar: "بالقائمة القصيرة", en: "on the short list" },
  offer: { ar: "في عرض", en: "offer made" },
  hired: { ar: "صار التعيين", en: "hired" },
  closed: { ar: "تسكّر", en: "closed" },
  queued: { ar: "بالانتظار", en: "waiting" },
  running: { ar: "عم يشتغل", en: "running" },
  succeeded: { ar: "نجح", en: "succeeded" },
  failed: { ar: "فشل", en: "failed" },
  rolled_back: { ar: "رجع للنسخة القديمة", en: "went back to the old version" },
  backup_overdue: { ar: "ما في نسخة ناجحة من أكتر من يومين", en: "no successful backup for more than two days" },
  backup_failed: { ar: "آخر نسخة احتياطية فشلت", en: "the last backup failed" },
  wal_archive_failing: { ar: "أرشفة سجل القاعدة عم تفشل", en: "archiving the database log is failing" },
  backup_same_disk: { ar: "النسخ على نفس قرص البيانات", en: "backups are on the data disk" },
  backup_disk_low: { ar: "قرص النسخ شبه ممتلي", en: "the backup disk is almost full" },
  export_old: { ar: "نسخة الفلاشة صارت قديمة", en: "the copy on the USB stick is old" },
  data_disk_low: { ar: "قرص البيانات شبه ممتلي", en: "the data disk is almost full" },
  status_stale: { ar: "حالة السيرفر ما تحدّثت من فترة", en: "the server status has not been updated for a while" },
  active: { ar: "شغّال", en: "active" },
  granted: { ar: "تفعّل", en: "granted" },
  opened: { ar: "انفتح", en: "opened" },
  revoked: { ar: "انسحب", en: "withdrawn" },
};

export const summaryLineTexts: Record<(typeof summaryLineCodes)[number], { ar: string; en: string }> = {
  overdue: { ar: "{count} أشياء متأخرة ناطرتك", en: "{count} overdue items wait for you" },
  awaiting: { ar: "{count} أشياء ناطرتك", en: "{count} items wait for you" },
  upcomingExpiry: { ar: "{count} وثائق وعقود بتنتهي هالأسبوع", en: "{count} documents and contracts expire this week" },
  upcomingHolidays: { ar: "{count} عطل خلال أسبوع", en: "{count} holidays within a week" },
  changes: { ar: "{count} تغييرات مبارح", en: "{count} changes yesterday" },
  teamAway: { ar: "{count} من فريقك برّا اليوم", en: "{count} of your team are away today" },
  announcements: { ar: "{count} إعلانات مهمة ناطرة قراءتك", en: "{count} important announcements wait for you" },
};
