/**
 * After a new build, this page would ask for ever for files that are gone. Called when something could not be downloaded
 * and is tried again: when the server has another build than this one, the page of it is opened.
 */
export async function openNewBuild() {
  const running = document.querySelector<HTMLScriptElement>("script[type=module][src]")?.src;
  const page = await fetch("/", { cache: "no-store" }).catch(() => null);
  if (!running || !page?.ok) return;
  if (!(await page.text()).includes(new URL(running).pathname)) location.reload();
}
