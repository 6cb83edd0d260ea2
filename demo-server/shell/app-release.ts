import type { AddWord } from "../core/control";

type Release = { versionCode: number; minVersionCode?: number };

/** The Android package that a company offers its phones. There is none until the control door is told of one. */
export function makeAppRelease(word: AddWord) {
  const content = new TextEncoder().encode("This would be the Android app.");
  let manifest: object | null = null;

  word("release", async ({ versionCode, minVersionCode = 0 }: Release) => {
    const hash = new Uint8Array(await crypto.subtle.digest("SHA-256", content));
    const sha256 = Array.from(hash, (byte) => byte.toString(16).padStart(2, "0")).join("");
    manifest = {
      versionCode,
      versionName: `${versionCode}.0`,
      minVersionCode,
      sha256,
      size: content.length,
      notes: {},
    };
  });

  const files: Record<string, () => Response> = {
    "/app/android.json": () => Response.json(manifest, { headers: { "Access-Control-Allow-Origin": "*" } }),
    "/app/zarnel-android.apk": () =>
      new Response(content, { headers: { "Content-Disposition": 'attachment; filename="zarnel-android.apk"' } }),
  };
  return (request: Request) => (manifest ? files[new URL(request.url).pathname]?.() : undefined);
}
