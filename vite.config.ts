import { defineConfig } from "vitest/config";

export default defineConfig({
  publicDir: false,
  resolve: { tsconfigPaths: true },
  test: {
    include: ["test/**/*.test.ts"],
    setupFiles: ["test/setup.ts"],
    isolate: false,
  },
});
