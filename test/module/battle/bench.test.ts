import { expect, test, vi } from "vitest";
import { EditBox } from "@/engine/components/EditBox";
import { Toggle } from "@/engine/components/Toggle";
import { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { BattleMain } from "@/module/battle/BattleMain";
import { BattleModule, BattleModuleEventType } from "@/module/battle/BattleModule";
import { BattleScene } from "@/module/battle/BattleScene";
import { SkillBTDataLoader } from "@/module/battle/SkillBTDataLoader";
import { startTables, until } from "../../support/client";

test("the bench's battles begin by themselves, anew for another stage, end without the game's screens, and are followed", async () => {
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
  const main = scene.getComponentInChildren(BattleMain)!;
  await until(() => main.battleUUID === "debug1" && SkillBTDataLoader.Ins.isLoaded);
  scene.find("passID")!.getComponent(EditBox)!.enter("12");
  await until(() => (main.skip(), over.length === 2));
  expect([over, faults, BattleModule.Ins.getBattleByUUID("debug2")]).toEqual([["debug2", "debug3"], [], undefined]);
});

test("without repeating, the bench plays the skill of each hero that is entered once", async () => {
  await startTables();
  const scene = new Node("bench");
  Stage.Ins.run(scene);
  const cast = vi.spyOn(BattleScene.prototype, "playAction");
  ResourceManager.sInstance.load("battle/prefabs/debug/battle_debug", Prefab, (_error, prefab) => scene.addChild(prefab!.instantiate()));
  await until(() => cast.mock.calls.length);
  scene.find("replace")!.getComponent(Toggle)!.isChecked = false;
  for (const hero of [41000101, 41000201]) {
    scene.find("playerCode")!.getComponent(EditBox)!.enter(String(hero));
    cast.mockClear();
    await until(() => cast.mock.calls.length);
  }
  for (let i = 0; i < 200; i++) Stage.Ins.step(0.1);
  expect(cast).toHaveBeenCalledOnce();
});
