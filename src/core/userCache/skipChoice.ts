import { UserCacheMgr } from "./UserCacheMgr";

/** Whether the player has chosen to skip the animation of that name. */
export function isSkipped(name: string | undefined): boolean {
  const choice = name ? UserCacheMgr.Ins.getData<number | boolean[]>(name) : null;
  return !!(Array.isArray(choice) ? choice[0] : choice);
}

/** Saves the choice: some pages keep it as a number, others as a list like the reward pop-up. */
export function saveSkipped(name: string, skips: boolean): void {
  UserCacheMgr.Ins.saveData(name, name.includes("ToggleSkip") ? Number(skips) : [skips]);
}
