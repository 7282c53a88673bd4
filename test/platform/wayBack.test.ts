import { expect, test, vi } from "vitest";
import { watchBackButton } from "@/platform/wayBack";

test("a touch goes on while the browser ignores changes of its history", () => {
  const touches = new Map<string, () => void>();
  vi.stubGlobal("document", {});
  vi.stubGlobal("window", { addEventListener: (name: string, listener: () => void) => touches.set(name, listener) });
  const pushState = vi.fn(() => {
    if (pushState.mock.calls.length > 100) throw new Error("endless");
  });
  vi.stubGlobal("history", { state: null, pushState });
  watchBackButton(() => {});
  expect(touches.get("pointerup")).not.toThrow();
});
