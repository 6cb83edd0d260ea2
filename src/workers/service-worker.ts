import { answerOffline } from "./offline-pages";
import { wakePages } from "./outbox-sync";
import { showPushes } from "./push";

// The one worker of the site. Each of its duties has a file of its own.
answerOffline();
wakePages();
showPushes();
