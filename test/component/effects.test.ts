import { beforeEach, expect, test } from "vitest";
import type { CustomScissorEffect } from "@/component/effects/CustomScissorEffect";
import type { UvOffsetEffect } from "@/component/effects/UvOffsetEffect";
import { SpriteFrame, Texture } from "@/engine/assets";
import type { Component } from "@/engine/Component";
import { Drawable } from "@/engine/components/Drawable";
import { copy } from "@/engine/copy";
import { Material } from "@/engine/Material";
import type { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { BlackEffect } from "@/extension/components/BlackEffect";
import { GrayEffect } from "@/extension/components/GrayEffect";
import type { MaterialEffect } from "@/extension/components/MaterialEffect";
import { FakeFiles, loadFrame } from "../support/FakeFiles";
import { show, step } from "../support/scene";

import.meta.glob(["/src/component/effects/*.ts", "/src/engine/components/*.ts"], { eager: true });

beforeEach(() => void new FakeFiles({ "resources/index.json": { files: {}, textures: [], frames: {} } }));

const look = (node: Node): Material | null => node.getComponent(Drawable)!.material;
const withEffect = (effect: string, properties: object = {}): Node =>
  show({ children: { one: { size: [200, 100], Sprite: { fit: true }, [effect]: properties } } }).children[0]!;
const effectOf = <T extends Component>(node: Node, name: string): T => node.getComponent<T>(name)!;

test("a material that is no longer wanted when it arrives isn't put on; the next time it takes the values of then", async () => {
  const node = withEffect("HeroQualityRectEffect", { brightness: 1 });
  const effect = effectOf<MaterialEffect & { brightness: number }>(node, "HeroQualityRectEffect");
  effect.enabled = false;
  await loadFrame();
  expect(look(node)).toBeNull();
  effect.enabled = true;
  effect.brightness = 2;
  await loadFrame();
  expect(look(node)!.values).toEqual({ threshold_color: 0.2, brightness: 2 });
  effect.enabled = false;
  expect(look(node)).toBeNull();
});

test("each node has values of its own", async () => {
  const scene = show({ children: { one: { Sprite: {}, BlackEffect: { blackFactor: 1.5 } }, other: { Sprite: {}, BlackEffect: {} } } });
  await loadFrame();
  expect(scene.children.map((node) => look(node)!.values.factor)).toEqual([1, 0.4]);
});

test("grey covers a whole subtree, and under it what was there before stays", async () => {
  const scene = show({
    GrayEffect: {},
    children: { box: { Sprite: {}, BlackEffect: {}, children: { name: { Label: {} }, model: { Skeleton: {} } } } },
  });
  await loadFrame();
  const looks = (): (string | undefined)[] => scene.getComponentsInChildren(Drawable).map((one) => one.material?.effect);
  scene.getComponentInChildren(BlackEffect)!.enabled = false;
  expect(looks()).toEqual(["2d-gray-sprite", "2d-gray-sprite", "gray-spine"]);
  scene.getComponentInChildren(BlackEffect)!.enabled = true;
  expect(looks()).toEqual(["2d-black-sprite", "2d-black-sprite", "black-spine"]);
  expect(look(copy(scene.children[0]!))).toBeNull();
  scene.getComponent(GrayEffect)!.enabled = false;
  expect(looks()).toEqual(["2d-black-sprite", "2d-black-sprite", "black-spine"]);
  const later = new Prefab({ children: { star: { Sprite: {} } } }).instantiate("later");
  scene.find("name")!.addChild(later);
  expect(look(later.children[0]!)?.effect).toBe("2d-black-sprite");
});

const star = new SpriteFrame(new Texture("", 20, 10));

test.each([
  [
    "LightMoveEffect",
    { showLightRange: [20, 40, 10, 25], uvMoveSpeed: [20, 10], lightHeight: 20, lightSpace: 50, rotate: 120 },
    {
      showLightRange: [0.1, 0.8, 0.1, 0.75],
      uvMoveSpeed: [-0.1, 0.1],
      lightHeight: 0.2,
      lightSpace: 0.5,
      rotate: 90,
      lightColor: [1, 1, 1, 20 / 255],
    },
  ],
  [
    "UvRepeatEffect",
    { detailImgGap: [10, 5], detailImgScale: [2, 1], detailImgOffset: [10, 20] },
    { uvRange: [0.25, 0.15], showUvRange: [0.2, 0.1], rowUvOffset: [0.05, 0.1], showTextureRange: [0, 1, 0, 1] },
  ],
  [
    "CustomScissorEffect",
    { scissorType: 2, scissorRadiusH: 50, roundedRadius: 10 },
    { scissorType: 2, scissorRadiusH: 0.5, scissorRadiusV: 0, roundedRadius: 0.1, uvRatio: 2 },
  ],
])("%s measures its lengths against its node", async (name, properties, values) => {
  const node = withEffect(name, properties);
  const effect = effectOf(node, name);
  if ("detailImg" in effect) {
    await loadFrame();
    expect(look(node)).toBeNull();
    effect.detailImg = star;
  }
  await loadFrame();
  expect(look(node)!.values).toMatchObject(values);
});

test("a cut picture keeps its shape on the canvas when its node is scaled or sized", async () => {
  const node = withEffect("CustomScissorEffect", { scissorRadiusH: 50 } satisfies Partial<CustomScissorEffect>);
  await loadFrame();
  node.scale = 2;
  expect(look(node)!.values.scissorRadiusH).toBe(0.25);
  node.height = 50;
  expect(look(node)!.values).toMatchObject({ scissorRadiusH: 0.5, uvRatio: 4 });
});

test("colours pulse between their two ends", async () => {
  const node = withEffect("ColorOffsetEffect", { minFactor: -3, maxFactor: 1, cycleTime: 2 });
  await loadFrame();
  const seen = Array.from({ length: 5 }, () => (step(1), look(node)!.values.colorFactor as number));
  // Adding 0 makes -0 a 0.
  expect(seen.map((factor) => Math.round(factor * 10) / 10 + 0)).toEqual([1, 0, -1, 0, 1]);
});

test("a label in two colours keeps its own, also through a refresh", async () => {
  const node = show({
    color: "#123456",
    Label: { string: "犬", outlineColor: "#00ff00", outlineWidth: 2 },
    LabelColorGradualEffect: { beginColor: "#ff000080" },
  });
  await loadFrame();
  const effect = effectOf<MaterialEffect & { refreshOutLineState(): void; forceUpdateMaterialState(): void }>(
    node,
    "LabelColorGradualEffect",
  );
  effect.refreshOutLineState();
  effect.forceUpdateMaterialState();
  expect(look(node)!.values).toEqual({
    beginColor: [1, 0, 0, 128 / 255],
    endColor: [1, 1, 1, 1],
    useVertical: 1,
    outLineColor: [0, 1, 0, 1],
  });
  effect.enabled = false;
  expect(node.color).toBe(0x123456);
});

test("a picture scrolls with one material, which a later load doesn't replace", async () => {
  const node = withEffect("UvOffsetEffect", { speed: 50 });
  await loadFrame();
  const material = look(node);
  step(1);
  step(1);
  expect((material!.values.uvOffset as number[])[0]).toBeCloseTo(-0.5);
  const effect = effectOf<UvOffsetEffect>(node, "UvOffsetEffect");
  effect._matLoadComplete(null, [new Material("color-offset")]);
  expect(look(node)).toBe(material);
  effect.isValidity = false;
  expect(look(node)).toBeNull();
});
