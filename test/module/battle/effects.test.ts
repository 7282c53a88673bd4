import { expect, test, vi } from "vitest";
import { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { SkillBaseLO } from "@/config/battle";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { TimerManager } from "@/core/manager/TimerManager";
import { BattleEffectPool } from "@/module/battle/effect/BattleEffectPool";
import { EffectManager } from "@/module/battle/effect/EffectManager";
import { YellSkillEffect } from "@/module/battle/effect/YellSkillEffect";
import { BezierMotion, MotionEventTypes, ParabolicMotion, UniformlinearMotion } from "@/module/battle/effect/motions";
import { step } from "../../support/scene";
import { fillTable } from "../../support/tables";

const at = (x: number, y: number) => ({ x, y, z: 0 });

function scene(): EffectManager {
  const node = new Node();
  const effects = node.addComponent(EffectManager);
  effects.effectLayer = new Node();
  node.addChild(effects.effectLayer);
  Stage.Ins.run(node);
  return effects;
}

test("effects leave the scene when they end, and the next ones use them again", () => {
  const effects = scene();
  const spark = effects.add("a/spark", at(10, 20), { scale: 2, direction: -1, angle: 30 })!;
  const aura = effects.add("a/aura", at(0, 0), { isLoop: true })!;
  expect([spark.Root.scaleX, spark.Root.scaleY, spark.Root.angle, effects.getEffectPos(spark.id)]).toEqual([-2, 2, -30, { x: 10, y: 20 }]);
  step(6);
  expect(effects.effectLayer!.children).toEqual([aura.Root]);
  expect(effects.getEffectPos(spark.id)).toBeUndefined();

  const next = effects.add("a/spark", at(0, 0))!;
  expect([next, next.Root.scaleX, next.Root.angle]).toEqual([spark, 1, 0]);
  effects.clear();
  expect(BattleEffectPool.Ins.size).toBe(2);
  const now = TimerManager.Ins.getServerTime();
  vi.spyOn(TimerManager.Ins, "getServerTime").mockReturnValue(now + BattleEffectPool.EFFECT_EXCEED_TIME + 1);
  effects.remove(effects.add("a/aura", at(0, 0)));
  expect([BattleEffectPool.Ins.size, spark.Root.isValid]).toEqual([1, false]);

  effects.isBackground = true;
  expect(effects.add("a/aura", at(0, 0))).toBeUndefined();
});

test("an effect keeps the speed it was made with, at the speed of the battle", () => {
  const effects = scene();
  effects.timeScale = 2;
  const effect = effects.add("a/spark", at(0, 0), { configSpeedRate: 1.2 })!;
  const spine = effect.Root.getComponentInChildren(GameSpine)!;
  expect(spine.timeScale).toBe(2.4);
  effects.pause();
  expect(spine.paused).toBe(true);
  effects.play();
  expect([spine.paused, spine.timeScale]).toEqual([false, 2.4]);
});

test.each([
  ["in a line", () => new UniformlinearMotion(7, at(0, 0), at(30, 40), 50), [15, 20, 0]],
  ["in a curve", () => new BezierMotion(7, at(0, 0), at(30, 40), 1, at(15, 120)), [15, 70, 0]],
  ["as thrown", () => new ParabolicMotion(7, at(0, 0), at(30, 40), 1, 100), [15, 20, 100]],
])("what moves %s tells where it is and when it has come", (_how, make, half) => {
  const motion = make();
  const told: unknown[] = [];
  motion.addListener(MotionEventTypes.Update, (_event, [key, { x, y, z }]) => void told.push([key, x, y, z]));
  motion.addListener(MotionEventTypes.Complete, (_event, [key]) => void told.push(key));
  expect([motion.advance(0.5), motion.advance(0.6)]).toEqual([false, true]);
  expect(told).toEqual([[7, ...half], [7, 30, 40, 0], 7]);
});

test("a skill's name slides in and out at the pace of the battle", () => {
  const effects = scene();
  const words = { skill_name: { GameLabel: {} }, skill_icon: { GameSprite: {} }, gp_shell: { children: { role: { GameSpine: {} } } } };
  vi.spyOn(ResourceManager.sInstance, "load").mockImplementation((_path, _type, done) => {
    done(null, new Prefab({ children: words }) as never);
    return 0;
  });
  fillTable(SkillBaseLO, [{ id: 7, name: "bite" }, { id: 8, name: "" }]);
  const call = (skillId: number) => {
    const yell = effects.add("a/yell", at(0, 0), { direction: -1 }, YellSkillEffect)!;
    Object.assign(yell, { skillId, duration: 2, timeScale: 2 }).updateResState();
    return yell;
  };
  const yell = call(7);
  const label = yell.Root.find("skill_name")!;
  const content = label.parent!;
  // Its picture looks the other way, its words don't.
  expect([label.getComponent(GameLabel)!.string, yell.Root.scaleX * label.scaleX]).toEqual(["bite", 1]);
  for (const seconds of [0.16, 0.7]) {
    step(seconds);
    expect([content.x, content.opacity]).toEqual([80, 255]);
  }
  step(0.12);
  expect(content.x).toBeGreaterThan(80);
  step(0.1);
  expect(effects.effectLayer!.children).toEqual([]);
  expect(call(8).Root.find("skill_name")!.getComponent(GameLabel)!.string).toBe("占位技能名");
});
