import "../../src/shell/fonts.css";
import { createRoot } from "react-dom/client";
import { answerKitCalls } from "./answers";
import { Kit } from "./kit-page";

answerKitCalls();
createRoot(document.getElementById("root") as HTMLElement).render(<Kit />);
