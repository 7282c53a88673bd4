import { afterEach, vi } from "vitest";
import { resetAll } from "@/extension/basecore/state";

const { setImmediate } = globalThis;

// Test files share one process and its modules: each test leaves nothing behind, nor does what it had under way.
afterEach(async () => {
  vi.restoreAllMocks();
  resetAll();
  await new Promise((done) => setImmediate(done));
  resetAll();
});
