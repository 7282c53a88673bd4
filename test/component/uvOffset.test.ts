import { expect, test } from "vitest";
import { UvOffsetEffect } from "@/component/effects/UvOffsetEffect";
import { Sprite } from "@/engine/components/Sprite";
import { Material } from "@/engine/Material";
import { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { FakeFiles, loadFrame } from "../support/FakeFiles";

test("the picture scrolls with a material of its own, which a later load doesn't replace", async () => {
  new FakeFiles({ "resources/index.json": { files: {}, textures: [], frames: {} } });
  const scene = new Node();
  const node = new Node();
  scene.addChild(node);
  node.setSize(200, 100);
  const sprite = node.addComponent(Sprite);
  sprite.fit = true;
  const effect = node.addComponent(UvOffsetEffect);
  effect.speed = 50;
  Stage.Ins.run(scene);
  await loadFrame();
  const { material } = sprite;
  Stage.Ins.step(1);
  Stage.Ins.step(1);
  expect(material?.values.uvOffset).toEqual([-0.5, 0]);

  effect._matLoadComplete(null, new Material("color-offset"));
  expect(sprite.material).toBe(material);
  effect.isValidity = false;
  expect(sprite.material).toBeNull();
});
