import { afterEach, beforeEach, vi } from "vitest";
import { resetAll } from "@/extension/basecore/state";
import { seededRandom, seedOf } from "@/rules/random";
import "./support/clock";
import { allRead } from "./support/packedFiles";

/** Each test has its own chances and so its own ids, the same each time. SEED changes them all. */
const { SEED = "" } = process.env;
beforeEach(({ task }) => void (Math.random = seededRandom(seedOf(SEED + task.name))));

// Test files share one process and its modules: each test leaves nothing behind, nor does what it had under way.
afterEach(async () => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  vi.useRealTimers();
  resetAll();
  await allRead();
  await new Promise((done) => setImmediate(done));
  resetAll();
});
