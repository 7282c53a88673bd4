import { defineConfig } from "vitest/config";

export default defineConfig({
  publicDir: false,
  resolve: { tsconfigPaths: true },
  // Stored records and opened views are found by their class names.
  build: { rolldownOptions: { output: { keepNames: true } } },
  test: {
    include: ["test/**/*.test.ts"],
    setupFiles: ["test/setup.ts"],
    isolate: false,
  },
});
