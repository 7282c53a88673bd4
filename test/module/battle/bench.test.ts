import { expect, test } from "vitest";
import { Toggle } from "@/engine/components/Toggle";
import { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { BattleMain } from "@/module/battle/BattleMain";
import { BattleModule, BattleModuleEventType } from "@/module/battle/BattleModule";
import { startTables, until } from "../../support/client";
import { click } from "../../support/game";

test("the bench's battles end without the game's screens, and the next one follows", async () => {
  await startTables();
  const faults: unknown[] = [];
  Stage.Ins.report = (error) => void faults.push(error);
  const scene = new Node("bench");
  Stage.Ins.run(scene);
  ResourceManager.sInstance.load("battle/prefabs/debug/battle_ai_debug", Prefab, (_error, prefab) => scene.addChild(prefab!.instantiate()));
  const over: string[] = [];
  BattleModule.Ins.addListener(BattleModuleEventType.OneBattleOver, (_event, [uuid]) => void over.push(uuid));
  await until(() => scene.find("btn_play"));
  scene.find("replace")!.getComponent(Toggle)!.isChecked = true;
  click(scene.find("btn_play"));
  await until(() => (scene.getComponentInChildren(BattleMain)!.skip(), over.length === 2));
  expect([over, faults, BattleModule.Ins.getBattleByUUID("debug1")]).toEqual([["debug1", "debug2"], [], undefined]);
});
