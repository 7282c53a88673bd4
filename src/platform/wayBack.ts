import { isChoosing } from "./textFields";

/** Steps back that a player can take without touching the page: browsers skip those that a page made by itself. */
const STEPS = 5;

const place = (): number => (history.state as { place?: number } | null)?.place ?? 0;

/** Has the browser's way back, and the escape key, tell the game instead of leaving it; gives the way to stop. */
export function watchWayBack(back: () => void): () => void {
  if (typeof document === "undefined") return () => {};
  let at = place();
  const makeRoom = (): void => {
    while (place() < STEPS) history.pushState({ place: place() + 1 }, "");
    at = place();
  };
  const moved = (): void => {
    const isBack = place() < at;
    at = place();
    if (isBack) back();
  };
  const escape = (event: KeyboardEvent): void => {
    const { key, target } = event;
    if (key !== "Escape" || isChoosing(event)) return;
    if (target instanceof HTMLElement && target !== document.body) target.blur();
    else back();
  };
  const touches = ["pointerup", "keydown"];
  for (const touch of touches) window.addEventListener(touch, makeRoom);
  window.addEventListener("popstate", moved);
  window.addEventListener("keydown", escape);
  return () => {
    for (const touch of touches) window.removeEventListener(touch, makeRoom);
    window.removeEventListener("popstate", moved);
    window.removeEventListener("keydown", escape);
  };
}

/** Leaves for the page before the game; false when there was none. */
export function leavePage(): boolean {
  if (history.length <= STEPS + 1) return false;
  history.go(-place() - 1);
  return true;
}
