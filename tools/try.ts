// Runs test files: `node tools/run.mjs try test/module/mail.test.ts test/hero -t "part of a name"`. They're bundled with their imports
// first, since loading some 1,500 files one by one takes longer than most tests.
import { rmSync } from "node:fs";
import { pathToFileURL } from "node:url";
import { build } from "vite";
import { startVitest } from "vitest/node";
import { Advice } from "./Advice";
import { list, save } from "./files";
import pack from "./pack";

const ENTRY = "virtual:test:";

export default async function tryOut(options: string[]): Promise<void> {
  const nameOption = options.indexOf("-t");
  const paths = nameOption < 0 ? options : options.slice(0, nameOption);
  const files = paths.flatMap((path) => {
    const tests = list(path).filter((file) => file.endsWith(".test.ts"));
    if (!tests.length) throw new Advice(`"${path}" is no test; name one, such as test/module/mail.test.ts`);
    return tests;
  });
  if (!files.length) throw new Advice("name a test, such as test/module/mail.test.ts");
  await pack();
  const folder = `.cache/try/${process.pid}`;
  await build({
    configFile: false,
    logLevel: "error",
    resolve: { tsconfigPaths: true },
    plugins: [
      {
        name: "with-setup",
        resolveId: (id) => (id.startsWith(ENTRY) ? id : undefined),
        // By the question mark each file gets a setup of its own. A shared one would run only before the first file.
        load(id) {
          if (!id.startsWith(ENTRY)) return undefined;
          const file = id.slice(ENTRY.length);
          return `import "/test/setup.ts?${files.indexOf(file)}"; import "/${file}";`;
        },
      },
    ],
    build: {
      ssr: true,
      outDir: folder,
      copyPublicDir: false,
      sourcemap: true,
      rolldownOptions: {
        input: Object.fromEntries(files.map((file, i) => [`bundle${i}`, ENTRY + file])),
        output: { keepNames: true, codeSplitting: files.length > 1 },
      },
    },
  });
  for (const [i, file] of files.entries()) {
    // PixiJS needs `navigator` while loading, which Node 20 doesn't have.
    const code = `globalThis.navigator ??= { userAgent: "" }; await import("${pathToFileURL(`${folder}/bundle${i}.js`).href}");`;
    save(`${folder}/${file.replace(/\.ts$/, ".js")}`, code);
  }
  const run = await startVitest("test", [], {
    config: false,
    watch: false,
    include: [`${folder}/**/*.test.js`],
    // As in the whole suite.
    isolate: false,
    // Without another compilation, which would take half the time.
    server: { deps: { external: [/bundle\d+\.js$/, /\/assets\//] } },
    testTimeout: 300_000,
    hookTimeout: 300_000,
    ...(nameOption >= 0 && { testNamePattern: options[nameOption + 1] }),
  });
  await run.close();
  rmSync(folder, { recursive: true });
}
