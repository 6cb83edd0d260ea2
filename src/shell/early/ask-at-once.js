// Who comes back to the home page: its calls go out before its code is there. `first-calls.ts` has remembered them.
try {
  const calls = JSON.parse(localStorage.getItem("zarnel.home-calls"));
  const isPhone = "androidBridge" in window || location.hostname === "phone.localhost"; // it has a token to bring
  const ask = (call) => fetch(`/api/v1${call}`).catch(() => null);
  if (calls && location.pathname === "/" && !isPhone)
    globalThis.earlyAnswers = new Map(["/auth/session", "/me", ...calls].map((call) => [call, ask(call)]));
} catch {
  // Storage blocked: the page asks by itself.
}
