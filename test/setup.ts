import { afterEach, beforeEach, vi } from "vitest";
import { resetAll } from "@/extension/basecore/state";
import { Refusal } from "@/platform/download";
import { seededRandom, seedOf } from "@/rules/random";
import "./support/clock";
import { allRead } from "./support/packedFiles";

const { fetch } = globalThis;

// What an ended test goes on loading is refused at once: tries of it would last into the next test, which may want the same.
globalThis.fetch = (address, options) => {
  const isPackaged = typeof address === "string" && !URL.canParse(address);
  return isPackaged ? Promise.reject(new Refusal(`${address}: nobody reads packaged files here`)) : fetch(address, options);
};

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
