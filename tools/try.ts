// Runs one test file: `node tools/run.mjs try test/module/mail.test.ts -t "part of a name"`. It's bundled with its imports first,
// since loading some 1,500 files one by one takes longer than most tests.
import { existsSync, rmSync } from "node:fs";
import { build } from "vite";
import { startVitest } from "vitest/node";
import { Advice } from "./Advice";
import { save } from "./files";
import pack from "./pack";

const ENTRY = "virtual:test";

export default async function tryOut([file = "", option, name]: string[]): Promise<void> {
  if (!file.endsWith(".test.ts") || !existsSync(file)) throw new Advice(`"${file}" is no test; name one, such as test/module/mail.test.ts`);
  await pack();
  const folder = `.cache/try/${process.pid}`;
  await build({
    configFile: false,
    logLevel: "error",
    resolve: { tsconfigPaths: true },
    plugins: [
      {
        name: "with-setup",
        resolveId: (id) => (id === ENTRY ? id : undefined),
        load: (id) => (id === ENTRY ? `import "/test/setup.ts"; import "/${file}";` : undefined),
      },
    ],
    build: {
      ssr: true,
      outDir: folder,
      copyPublicDir: false,
      sourcemap: true,
      rolldownOptions: { input: { whole: ENTRY }, output: { keepNames: true, codeSplitting: false } },
    },
  });
  // PixiJS needs `navigator` while loading, which Node 20 doesn't have.
  save(`${folder}/one.test.js`, 'globalThis.navigator ??= { userAgent: "" }; await import("./whole.js");');
  const run = await startVitest("test", [], {
    config: false,
    watch: false,
    include: [`${folder}/one.test.js`],
    // Without another compilation, which would take half the time.
    server: { deps: { external: [/whole\.js$/] } },
    testTimeout: 300_000,
    hookTimeout: 300_000,
    ...(option === "-t" && { testNamePattern: name }),
  });
  await run.close();
  rmSync(folder, { recursive: true });
}
