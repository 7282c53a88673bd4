import { UserCacheMgr } from "./UserCacheMgr";

/** Whether the player wants to be spared the show of that name. */
export function isSkipped(name: string | undefined): boolean {
  const kept = name ? UserCacheMgr.Ins.getData<number | boolean[]>(name) : null;
  return !!(typeof kept === "object" ? kept?.[0] : kept);
}

/** Some pages keep a number, the others a list as the reward pop-up does. */
export function keepSkipped(name: string, skips: boolean): void {
  UserCacheMgr.Ins.saveData(name, name.includes("ToggleSkip") ? Number(skips) : [skips]);
}
