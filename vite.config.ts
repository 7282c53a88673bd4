import { defineConfig } from "vitest/config";

export default defineConfig({
  publicDir: false,
  resolve: { tsconfigPaths: true },
  // Stored records and opened views are found by their class names.
  build: { rolldownOptions: { output: { keepNames: true } } },
  test: {
    // With a browser named, the tests that play the built game in it.
    include: [process.env.BROWSER ? "test/**/*.browser.ts" : "test/**/*.test.ts"],
    setupFiles: ["test/setup.ts"],
    isolate: false,
    // Of a busy machine.
    testTimeout: 300_000,
    // Most begin with a server and a player in the game.
    hookTimeout: 120_000,
  },
});
