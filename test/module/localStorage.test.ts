import { expect, test } from "vitest";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { resetAll } from "@/extension/basecore/state";
import { LocalStorageModule, LocalStorageModuleEventType } from "@/module/localStorage/LocalStorageModule";

test("a player's small values survive a restart, and are nobody else's", () => {
  const enter = (player: number): LocalStorageModule => {
    resetAll({ keepsHostState: true });
    UserCacheMgr.Ins.login(player);
    LocalStorageModule.Ins.onEnterGame();
    return LocalStorageModule.Ins;
  };
  const first = enter(1);
  first.setItem("tips", 1);
  first.setItem("tips", [2, "骨头"]);
  first.setItem("gone", true);
  first.removeItem("gone");
  expect([enter(2).getItem("tips"), enter(1).getItem("tips"), LocalStorageModule.Ins.getItem("gone")]).toEqual([
    undefined,
    [2, "骨头"],
    undefined,
  ]);

  let loaded = false;
  LocalStorageModule.Ins.addListener(LocalStorageModuleEventType.Loaded, () => (loaded = true));
  LocalStorageModule.Ins.onEnterGame();
  expect(loaded).toBe(true);
});
