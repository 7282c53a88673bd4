import { expect, test } from "vitest";
import { ParticleEventType, ParticlePlayer2D } from "@/component/effects/ParticlePlayer";
import type { NodeData } from "@/engine/Prefab";
import { show, step } from "../support/scene";

test.each([1, 2])("an effect tells once, when the last speck of all its particles is gone; at %s times their speed", (speedRate) => {
  const specks = (life: number): NodeData => ({ Particle: { rate: 50, life: [life, 0], playOnLoad: false } });
  const scene = show({ ParticlePlayer2D: { LifeTime: 0.5, source: { speedRate } }, children: { short: specks(0.2), long: specks(1) } });
  let ends = 0;
  scene.getComponent(ParticlePlayer2D)!.addListener(ParticleEventType.End, () => ends++);
  step(0.5 + 0.7 / speedRate);
  expect(ends).toBe(0);
  step(1 / speedRate);
  expect(ends).toBe(1);
});
