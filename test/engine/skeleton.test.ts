import { beforeEach, expect, it } from "vitest";
import { Texture } from "@/engine/assets";
import { Skeleton } from "@/engine/components/Skeleton";
import { apply } from "@/engine/geometry";
import { SkeletonData } from "@/engine/skeleton/SkeletonData";
import { Stage } from "@/engine/Stage";
import { show } from "../support/scene";

const atlas = `
page.png
size: 64,64
filter: Linear,Linear
body
  rotate: false
  xy: 2, 4
  size: 10, 20
  orig: 10, 20
  offset: 0, 0
  index: -1
lying
  rotate: true
  xy: 20, 4
  size: 10, 20
  orig: 14, 20
  offset: 4, 0
  index: -1
`;
const json = {
  bones: [
    { name: "root" },
    { name: "arm", parent: "root", x: 10, rotation: 90, scaleX: 2 },
    { name: "hand", parent: "arm", x: 5 },
    { name: "lamp", parent: "arm", x: 5, y: 1, transform: "onlyTranslation" },
    { name: "flag", parent: "arm", x: 5, transform: "noScale" },
  ],
  slots: [
    { name: "a", bone: "root", attachment: "body" },
    { name: "b", bone: "hand", attachment: "lying" },
    { name: "c", bone: "root" },
  ],
  skins: [
    { name: "default", attachments: { a: { body: {}, other: { path: "lying" } }, b: { lying: { x: 1 } } } },
    { name: "red", attachments: { a: { body: { path: "lying" } } } },
  ],
  events: { hit: { int: 3 } },
  animations: {
    turn: {
      bones: {
        arm: { rotate: [{}, { time: 1, angle: 350 }], translate: [{ x: 0, curve: "stepped" }, { time: 0.5, x: 4 }] },
        hand: { translate: [{ curve: 0.5, c2: 0, c3: 0.5, c4: 1 }, { time: 1, x: 8 }] },
      },
      slots: { a: { attachment: [{ time: 0.5, name: "other" }], color: [{ color: "ffffffff" }, { time: 1, color: "ffffff00" }] } },
      drawOrder: [{ time: 0.5, offsets: [{ slot: "a", offset: 2 }] }],
      events: [{ name: "hit" }, { time: 0.5, name: "hit", int: 4 }],
    },
    left: { bones: { arm: { rotate: [{}, { time: 0.5, angle: 100 }, { time: 1, angle: 170 }] } } },
    right: { bones: { arm: { rotate: [{}, { time: 0.5, angle: -100 }, { time: 1, angle: -170 }] } } },
    wave: { bones: { hand: { translate: [{ y: 10 }, { time: 1, y: 10 }] } } },
    blink: { duration: 0.00001 },
  },
};

let skeleton: Skeleton;
let heard: string[];
beforeEach(() => {
  skeleton = show({ children: { dog: { Skeleton: {} } } }).find("dog")!.getComponent(Skeleton)!;
  const data = new SkeletonData();
  Object.assign(data, {
    text: JSON.stringify(json),
    atlasText: atlas,
    textureNames: ["page.png"],
    textures: [new Texture("page.png", 64, 64)],
  });
  skeleton.skeletonData = data;
  heard = [];
  skeleton.setStartListener((entry) => heard.push(`start ${entry.animation.name}`));
  skeleton.setCompleteListener((entry) => heard.push(`complete ${entry.animation.name}`));
  skeleton.setEventListener((_, event) => heard.push(`${event.data.name} ${event.intValue}`));
});

const world = (name: string): number[] => {
  const { worldX, worldY } = skeleton.findBone(name)!;
  return [worldX, worldY].map((value) => Math.round(value * 100) / 100);
};

it("places bones under their parents, as much as each takes over", () => {
  expect([world("arm"), world("hand"), world("lamp")]).toEqual([[10, 0], [10, 10], [9, 10]]);
  const linear = (bone: number) => skeleton.bones.matrices[bone]!.slice(0, 4).map(Math.round);
  expect([linear(2), linear(3), linear(4)]).toEqual([[0, 2, -1, 0], [1, 0, 0, 1], [0, 1, -1, 0]]);
});

it("puts pictures where they were before the atlas cut and turned them", () => {
  const { frame, place } = skeleton.attachment(1)!;
  expect(frame).toMatchObject({ x: 20, y: 4, width: 20, height: 10 });
  // The stored picture's left edge was the top of the drawn one; 4 empty units were cut off at the left.
  expect(apply(place, { x: -10, y: 0 })).toEqual({ x: expect.closeTo(3), y: expect.closeTo(10) });
});

it("moves bones and slots by the animation's keys and curves", () => {
  skeleton.setAnimation(0, "turn");
  Stage.Ins.step(0.25);
  // The shorter way to 350 degrees is ten back.
  expect(skeleton.findBone("arm")!.rotation).toBeCloseTo(87.5);
  expect(skeleton.findBone("arm")!.x).toBe(10);
  expect(skeleton.findBone("hand")!.x - 5).toBeLessThan(2);
  Stage.Ins.step(0.25);
  expect([skeleton.findBone("arm")!.x, skeleton.findBone("hand")!.x]).toEqual([14, expect.closeTo(9, 2)]);
  expect(skeleton.pose!.order).toEqual([1, 2, 0]);
  expect([skeleton.attachment(0)!.frame.x, skeleton.slotAlpha(0)]).toEqual([20, 0.5]);
});

it("tells of starts, events and rounds", () => {
  skeleton.setAnimation(0, "turn", true);
  Stage.Ins.step(0.6);
  Stage.Ins.step(1);
  expect(heard.splice(0)).toEqual(["start turn", "hit 3", "hit 4", "complete turn", "hit 3", "hit 4"]);
  skeleton.setAnimation(0, "wave");
  Stage.Ins.step(1);
  Stage.Ins.step(1);
  expect(heard).toEqual(["start wave", "complete wave"]);
  expect(skeleton.findBone("hand")!.y).toBe(10);
  skeleton.clearTracks();
  Stage.Ins.step(0.1);
  expect(skeleton.findBone("hand")!.y).toBe(0);
});

it("completes a loop once per frame if that has next to no length", () => {
  skeleton.setAnimation(0, "blink", true);
  Stage.Ins.step(0.1);
  expect(heard).toEqual(["start blink", "complete blink"]);
});

it("lets a listener start another animation, and a loop go on from an event", () => {
  skeleton.setEventListener((entry, event) => {
    if (event.intValue !== 4) return;
    entry.animationStart = entry.trackTime;
    entry.loop = true;
  });
  const entry = skeleton.setAnimation(0, "turn")!;
  for (let i = 0; i < 11; i++) Stage.Ins.step(0.125);
  expect([heard, entry.trackTime]).toEqual([["start turn", "complete turn"], 0.875]);

  skeleton.setCompleteListener(() => skeleton.setAnimation(0, "wave"));
  Stage.Ins.step(0.25);
  expect(skeleton.animation).toBe("wave");
});

it("mixes from one animation into the next", () => {
  skeleton.setMix("wave", "turn", 0.5);
  skeleton.setAnimation(0, "wave");
  skeleton.setAnimation(0, "turn");
  Stage.Ins.step(0.125);
  expect(skeleton.findBone("hand")!.y).toBeCloseTo(7.5);
  Stage.Ins.step(0.5);
  expect(skeleton.findBone("hand")!.y).toBe(0);
});

it("doesn't jump while two animations turn away from each other", () => {
  skeleton.setMix("left", "right", 1);
  skeleton.setAnimation(0, "left");
  skeleton.setAnimation(0, "right");
  const angles = Array.from({ length: 10 }, () => {
    Stage.Ins.step(0.1);
    return skeleton.findBone("arm")!.rotation;
  });
  const steps = angles.map((angle, i) => Math.abs(angle - (angles[i - 1] ?? 90)));
  expect(Math.max(...steps)).toBeLessThan(60);
});

it("keeps skin and hidden parts to the instance", () => {
  const other = skeleton.node.parent!.getComponentInChildren(Skeleton)!.node.addComponent(Skeleton);
  other.skeletonData = skeleton.skeletonData;
  skeleton.setSkin("red");
  skeleton.setSlotOpacity("a", 51);
  skeleton.hideBone("arm");
  expect([skeleton.attachment(0)!.frame.x, skeleton.slotAlpha(0), skeleton.slotAlpha(1)]).toEqual([20, 0.2, 0]);
  expect([other.attachment(0)!.frame.x, other.slotAlpha(0), other.slotAlpha(1)]).toEqual([2, 1, 1]);
});

it("carries nodes on its bones", () => {
  const [hand] = skeleton.attachUtil.generateAttachedNodes("hand");
  const chain = [hand, hand!.parent, hand!.parent!.parent].map((node) => node!.name);
  expect(chain).toEqual(["ATTACHED_NODE:hand", "ATTACHED_NODE:arm", "ATTACHED_NODE:root"]);
  const near = (y: number) => ({ x: expect.closeTo(10), y: expect.closeTo(y) });
  expect(hand!.toWorld()).toEqual(near(10));
  skeleton.setAnimation(0, "wave");
  Stage.Ins.step(0.1);
  expect(hand!.toWorld()).toEqual({ x: expect.closeTo(0), y: expect.closeTo(10) });
});

it("tells where constraints leave a bone, and of all others as they were drawn", () => {
  const bones = [{ name: "root", scaleX: -1 }, { name: "goal", parent: "root", y: 9 }, { name: "leg", parent: "root" }];
  const text = JSON.stringify({ bones, ik: [{ name: "aim", bones: ["leg"], target: "goal" }] });
  skeleton.skeletonData = Object.assign(new SkeletonData(), { text });
  expect(skeleton.findBone("root")).toMatchObject({ rotation: 0, scaleX: -1, scaleY: 1 });
  expect([skeleton.findBone("leg")!.rotation, skeleton.attachUtil.generateAttachedNodes("leg")[0]!.angle]).toEqual([90, 90]);
});

it("plays whatever is asked of a model that nobody drew", () => {
  skeleton.skeletonData = new SkeletonData();
  skeleton.setAnimation(0, "siwang");
  for (let i = 0; i < 3; i++) Stage.Ins.step(0.5);
  expect(heard).toEqual(["start siwang", "complete siwang"]);
  expect(world("top")).toEqual([0, 255]);
});
