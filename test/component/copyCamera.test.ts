import { beforeEach, expect, test } from "vitest";
import { CopyCamera } from "@/component/CopyCamera";
import { useCapture } from "@/engine/capture";
import type { Rect } from "@/engine/geometry";
import { GameSprite } from "@/extension/game/GameSprite";
import { show, step } from "../support/scene";

let seen: Rect[];
beforeEach(() => {
  seen = [];
  useCapture((_node, area) => void seen.push(area));
});

function camera(settings: object): CopyCamera {
  const scene = show({
    size: [720, 1280],
    CopyCamera: { cameraNode: { $: "eye" }, renderNode: { $: "page" }, targetNode: { $: "copy.GameSprite" }, ...settings },
    children: { eye: { size: [200, 100], at: [30, 0] }, page: { size: [400, 400], at: [100, 50], scale: 2 }, copy: { GameSprite: {} } },
  });
  return scene.getComponent(CopyCamera)!;
}

test("what the camera sees is measured on the page, and one picture serves all frames", () => {
  const one = camera({});
  step();
  const { frame } = one.node.find("copy")!.getComponent(GameSprite)!;
  step();
  expect(seen.at(-1)).toEqual({ x: -85, y: -50, width: 100, height: 50 });
  expect(one.node.find("copy")!.getComponent(GameSprite)!.frame).toBe(frame);
});

test("off, or told to wait, it takes a picture only when asked", () => {
  const one = camera({ isRealTime: false });
  step();
  expect(seen).toEqual([]);
  one.renderToSpriteOnce();
  one.isRealTime = true;
  one.enabled = false;
  step();
  expect(seen).toHaveLength(1);
});
