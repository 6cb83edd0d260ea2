import { build, type Plugin, type Rolldown } from "vite";

/** What opens without a network, by the name under which a device asks for it. */
const offline: Record<string, string[]> = {
  start: ["src/shell/main.tsx", "src/shell/pages.tsx"],
  ar: ["src/messages/ar.ts"],
  en: ["src/messages/en.ts"],
  punch: ["src/attendance/punch/punch-page.tsx", "node_modules/qr/decode.js"],
  station: ["src/attendance/station/station-page.tsx", "node_modules/qr/decode.js"],
};

/** Builds the service worker, which knows by name the files that those pages consist of. */
export function serviceWorker(): Plugin {
  return {
    name: "service-worker",
    apply: "build",
    generateBundle: {
      order: "post",
      async handler(_, bundle) {
        const chunks = Object.values(bundle).filter((file) => file.type === "chunk");
        const filesOf = (file: string): string[] => {
          const { imports = [], viteMetadata } = bundle[file] as Rolldown.OutputChunk;
          return [file, ...imports.flatMap(filesOf), ...(viteMetadata?.importedCss ?? [])];
        };
        const files = Object.entries(offline).map(([name, modules]) => {
          const parts = chunks.filter(({ moduleIds }) =>
            moduleIds.some((id) => modules.some((one) => id.endsWith(one))),
          );
          return [name, Array.from(new Set(parts.flatMap(({ fileName }) => filesOf(fileName))), (file) => `/${file}`)];
        });
        const loose = Object.keys(bundle).filter((file) => /before-paint|fonts.*css$|\.woff2$/.test(file));
        const { start = [], ...rest } = Object.fromEntries(files) as Record<string, string[]>;
        const entry = chunks.find((file) => file.isEntry)?.fileName;
        const built = { entry, files: { start: [...start, ...loose.map((file) => `/${file}`)], ...rest } };
        this.emitFile({ type: "asset", fileName: "service-worker.js", source: await script(built) });
      },
    },
  };
}

async function script(built: object) {
  const made = await build({
    configFile: false,
    logLevel: "warn",
    publicDir: false,
    define: { BUILT: JSON.stringify(built) },
    build: {
      write: false,
      target: "es2022",
      rolldownOptions: { input: "src/workers/service-worker.ts", output: { format: "iife" } },
    },
  });
  return (made as Rolldown.RolldownOutput).output[0].code;
}
