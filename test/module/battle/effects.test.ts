import { expect, test, vi } from "vitest";
import { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { GameSpine } from "@/extension/game/GameSpine";
import { TimerManager } from "@/core/manager/TimerManager";
import { BattleEffectPool } from "@/module/battle/effect/BattleEffectPool";
import { EffectManager } from "@/module/battle/effect/EffectManager";
import { BezierMotion, MotionEventTypes, ParabolicMotion, UniformlinearMotion } from "@/module/battle/effect/motions";
import { step } from "../../support/scene";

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
  vi.spyOn(TimerManager.Ins, "getServerTime").mockReturnValue(now + 61);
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
