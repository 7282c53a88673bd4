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
  ],
  test: {
    // With a browser named, the tests that play the built game in it.
    include: [process.env.TEST_BROWSER ? "test/**/*.browser.ts" : "test/**/*.test.ts"],
    globalSetup: ["test/packed.ts"],
    setupFiles: ["test/setup.ts"],
    isolate: false,
    // Compiled files stay for the next run.
    experimental: { fsModuleCache: true, fsModuleCachePath: ".cache/modules" },
    // Of a busy machine.
    testTimeout: 300_000,
    // Most begin with a server and a player in the game.
    hookTimeout: 300_000,
  },
});
