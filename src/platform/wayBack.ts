import { isOfInputMethod } from "./textFields";

/** How often a player can go back between two touches. Browsers skip history entries that were added without a touch. */
const STEPS = 5;

/** Number of the current entry in the browser's history, from 0 for the page's own. */
const historyPlace = (): number => (history.state as { place?: number } | null)?.place ?? 0;

/** Calls `back` for the browser's back button and the escape key. Returns a function that stops it. */
export function watchBackButton(back: () => void): () => void {
  if (typeof document === "undefined") return () => {};
  let lastPlace = historyPlace();
  const fillHistory = (): void => {
    // Browsers ignore some of many changes in a row: the place may stay the same.
    for (let missing = STEPS - historyPlace(); missing > 0; missing--) {
      history.pushState({ ...history.state, place: historyPlace() + 1 }, "");
    }
    lastPlace = historyPlace();
  };
  const onPopState = (): void => {
    const isBack = historyPlace() < lastPlace;
    lastPlace = historyPlace();
    if (isBack) back();
  };
  const onKeyDown = (event: KeyboardEvent): void => {
    const { key, target } = event;
    if (key !== "Escape" || isOfInputMethod(event)) return;
    if (target instanceof HTMLElement && target !== document.body) target.blur();
    else back();
  };
  const touches = ["pointerup", "keydown"];
  for (const touch of touches) window.addEventListener(touch, fillHistory);
  window.addEventListener("popstate", onPopState);
  window.addEventListener("keydown", onKeyDown);
  return () => {
    for (const touch of touches) window.removeEventListener(touch, fillHistory);
    window.removeEventListener("popstate", onPopState);
    window.removeEventListener("keydown", onKeyDown);
  };
}

/** Goes back to the page before the game. Returns false if there was none. */
export function leavePage(): boolean {
  if (history.length <= STEPS + 1) return false;
  history.go(-historyPlace() - 1);
  return true;
}
