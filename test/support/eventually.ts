import { vi } from "vitest";

/** Waits until a check passes, long enough for a busy machine. */
export const eventually = (check: () => unknown): Promise<unknown> => vi.waitFor(check, 60_000);
