import type { TestSpecification } from "vitest/node";
import { defineConfig } from "vitest/config";

export default defineConfig({
  publicDir: false,
  resolve: { tsconfigPaths: true },
  // Stored records and opened views are found by their class names.
  build: { rolldownOptions: { output: { keepNames: true } } },
  plugins: [
    {
      name: "fresh-globs",
      // Which files a pattern finds isn't in the code that names it.
      configureVitest: ({ experimental_defineCacheKeyGenerator: keyed }) =>
        keyed(({ sourceCode }) => (sourceCode.includes("import.meta.glob") ? false : undefined)),
    },
    {
      name: "long-tests-first",
      // On the first run, files begin by their length. These are short but run long: as the last ones, all others would wait for them.
      async configureVitest({ vitest }) {
        const { BaseSequencer } = await import("vitest/node");
        vitest.config.sequence.sequencer = class extends BaseSequencer {
          override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
            const isLong = ({ moduleId }: TestSpecification): boolean => /\/test\/(screens|soak|module\/closingHints)\b/.test(moduleId);
            const sorted = await super.sort(files);
            return [...sorted.filter(isLong), ...sorted.filter((file) => !isLong(file))];
          }
        };
      },
    },
  ],
  test: {
    // With a browser named, the tests that play the built game in it.
    include: [process.env.TEST_BROWSER ? "test/**/*.browser.ts" : "test/**/*.test.ts"],
    globalSetup: ["test/packed.ts"],
    setupFiles: ["test/setup.ts"],
    isolate: false,
    // One for each core, since tests also wait: for files, answers and time.
    maxWorkers: "100%",
    // Tests fill the memory for new objects quickly. With more of it (in MB), it's cleared less often.
    execArgv: ["--max-semi-space-size=64"],
    // Compiled files stay for the next run.
    experimental: { fsModuleCache: true, fsModuleCachePath: ".cache/modules" },
    // Of a busy machine.
    testTimeout: 300_000,
    // Most begin with a server and a player in the game.
    hookTimeout: 300_000,
    // If the game doesn't start any more, each test waits a minute for it.
    bail: 10,
  },
});
