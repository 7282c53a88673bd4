import { vi } from "vitest";

/** Waits until a check holds, as long as a busy machine may take. */
export const eventually = (check: () => unknown): Promise<unknown> => vi.waitFor(check, 60_000);
