import { isOfInputMethod } from "./textFields";

/** How often a player can go back between two touches. Browsers skip history entries that were added without a touch. */
const STEPS = 5;

const place = (): number => (history.state as { place?: number } | null)?.place ?? 0;

/** Calls `back` for the browser's back button and the escape key. Returns a function that stops it. */
export function watchBackButton(back: () => void): () => void {
  if (typeof document === "undefined") return () => {};
  let at = place();
  const fillHistory = (): void => {
    while (place() < STEPS) history.pushState({ place: place() + 1 }, "");
    at = place();
  };
  const onPopState = (): void => {
    const isBack = place() < at;
    at = place();
    if (isBack) back();
  };
  const escape = (event: KeyboardEvent): void => {
    const { key, target } = event;
    if (key !== "Escape" || isOfInputMethod(event)) return;
    if (target instanceof HTMLElement && target !== document.body) target.blur();
    else back();
  };
  const touches = ["pointerup", "keydown"];
  for (const touch of touches) window.addEventListener(touch, fillHistory);
  window.addEventListener("popstate", onPopState);
  window.addEventListener("keydown", escape);
  return () => {
    for (const touch of touches) window.removeEventListener(touch, fillHistory);
    window.removeEventListener("popstate", onPopState);
    window.removeEventListener("keydown", escape);
  };
}

/** Goes back to the page before the game. Returns false if there was none. */
export function leavePage(): boolean {
  if (history.length <= STEPS + 1) return false;
  history.go(-place() - 1);
  return true;
}
