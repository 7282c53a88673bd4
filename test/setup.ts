import { afterEach, vi } from "vitest";
import { resetAll } from "@/extension/basecore/state";

// Test files share one process and its modules: each test leaves nothing behind.
afterEach(() => {
  vi.restoreAllMocks();
  resetAll();
});
