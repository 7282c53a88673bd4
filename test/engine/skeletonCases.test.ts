import { expect, test } from "vitest";
import { Texture } from "@/engine/assets";
import { Bytes } from "@/engine/skeleton/binary/Bytes";
import { angleOf } from "@/engine/skeleton/places";
import { Pose } from "@/engine/skeleton/Pose";
import { readRig } from "@/engine/skeleton/readRig";
import type { AnimationJson, AttachmentJson, BoneJson, SkeletonJson, SkinJson } from "@/engine/skeleton/SkeletonJson";
import { areaOf, cornersOf } from "../support/corners";

const region = (name: string, rotate: string): string =>
  `${name}\nrotate: ${rotate}\nxy: 200, 300\nsize: 60, 40\norig: 100, 50\noffset: 10, 5\n`;
const turned = ["false", "true", "180", "270"].map((turn) => region(turn, turn));
const atlas = `\npage.png\nwhole\nxy: 0, 0\nsize: 100, 50\n${turned.join("")}`;

interface Model extends Omit<SkeletonJson, "animations" | "bones" | "skins"> {
  bones?: (BoneJson | string)[];
  skins?: SkinJson[];
  /** What the default skin shows on slots of the same names. */
  shows?: Record<string, AttachmentJson>;
  moves?: AnimationJson;
}

/** Poses a skeleton. Bones begin with a root, below which they are by default. */
function pose({ bones = [], shows = {}, moves = {}, skins = [], ...json }: Model, time = 0): Pose {
  const { slots = Object.keys(shows).map((name) => ({ name, bone: "root", attachment: name })) } = json;
  const defaultSkin = { name: "default", attachments: Object.fromEntries(slots.map(({ name }) => [name, shows])) };
  const allBones = bones.map((bone) => ({ parent: "root", ...(typeof bone === "string" ? { name: bone } : bone) }));
  const file = { ...json, bones: [{ name: "root" }, ...allBones], slots, skins: [defaultSkin, ...skins], animations: { moves } };
  const result = new Pose(readRig(file, atlas, ["page.png"], [new Texture("page.png", 512, 512)]));
  for (const apply of result.rig.animations.get("moves")!.tracks) apply(result, time);
  return result;
}

const drawn = (model: Model, time?: number, skin = "default"): number[][][] => cornersOf(pose(model, time).pictures(skin));
const matrix = (model: Model, bone = -1, time?: number): readonly number[] => pose(model, time).bones().matrices.at(bone)!;
/** The origin and the angle of each bone but the root. */
const places = (model: Model, time?: number): number[][] =>
  pose(model, time).bones().matrices.slice(1).map(([a, b, , , x, y]) => [x, y, angleOf(a, b)]);
/** Where a bone's end is. */
const tip = (model: Model, length: number, time?: number): number[] => {
  const [a, b, , , x, y] = matrix(model, -1, time);
  return [a! * length + x!, b! * length + y!];
};

const turn = (...angles: number[]): Model => ({
  bones: ["arm"],
  moves: { bones: { arm: { rotate: angles.map((angle, time) => ({ time, angle })) } } },
});
/** How far a change is at three moments. */
const eased = (curve: object): number[] => {
  const model = { bones: ["a"], moves: { bones: { a: { translate: [{ ...curve }, { time: 1, x: 1 }] } } } };
  return [0.25, 0.5, 0.75].map((time) => matrix(model, -1, time)[4]!);
};

const triangle = { type: "mesh", uvs: [0, 0, 1, 0, 1, 1], triangles: [0, 1, 2], path: "whole" };
const plainTriangle = { ...triangle, vertices: [0, 0, 10, 0, 10, 10] };
const pull = { s: { m: [{ offset: 3, vertices: [4] }, { time: 1 }] } };
const order = (...offsets: [slot: string, offset: number][]): readonly number[] => {
  const slots = [..."abcd"].map((name) => ({ name, bone: "root" }));
  return pose({ slots, moves: { drawOrder: [{ offsets: offsets.map(([slot, offset]) => ({ slot, offset })) }] } }).order;
};
const modes = ["normal", "onlyTranslation", "noRotationOrReflection", "noScale", "noScaleOrReflection"] as const;
const below = (parent: Partial<BoneJson>, transform: BoneJson["transform"], rotation = 30): readonly number[] =>
  matrix({ bones: [{ name: "p", ...parent }, { name: "c", parent: "p", x: 10, rotation, transform }] });

const limb = (x: number, y: number, ik: object = {}, lower = 100): Model => ({
  bones: [{ name: "hand", x, y }, { name: "upper", length: 100 }, { name: "lower", parent: "upper", x: 100, length: lower }],
  ik: [{ name: "reach", bones: ["upper", "lower"], target: "hand", ...ik }],
});
const aim = (parent: Partial<BoneJson>, x: number, y: number, ik: object = {}): readonly number[] =>
  matrix({
    bones: [{ name: "goal", x, y }, { name: "p", ...parent }, { name: "bone", parent: "p", length: 100 }],
    ik: [{ name: "aim", bones: ["bone"], target: "goal", ...ik }],
  });
const follow = (transform: object, name = "follow") => ({ name, bones: ["bone"], target: "lead", ...transform });
const following = (transform: object, lead: Partial<BoneJson> = { x: 100, y: 20, rotation: 90 }, rotation = 10): number[] =>
  places({ bones: [{ name: "lead", ...lead }, { name: "bone", x: 10, rotation }], transform: [follow(transform)] })[1]!;
const ordered = (ik: number, transform: number): number[] =>
  places({
    bones: [{ name: "lead", rotation: 90 }, { name: "goal", x: 50, y: 50 }, "bone", { name: "b", parent: "bone", x: 50 }],
    ik: [{ name: "aim", order: ik, bones: ["b"], target: "goal" }],
    transform: [{ ...follow({ translateMix: 0 }), order: transform }],
  }).at(-1)!;
/** Two bones on a straight path upwards. */
const onPath = (path: object): Model => ({
  bones: [{ name: "a", length: 30 }, { name: "b", length: 30 }],
  shows: { line: { type: "path", vertexCount: 6, vertices: [0, 0, 0, 0, 0, 0, 0, 100, 0, 100, 0, 100] } },
  path: [{ name: "p", bones: ["a", "b"], target: "line", ...path }],
});
const bytes = (hex: string): Bytes => new Bytes(Buffer.from(hex.replaceAll(" ", ""), "hex"));

test.each<[string, unknown, unknown]>([
  [
    "a curve without some of its numbers",
    [eased({ curve: 0.25, c3: 0.75 }), eased({ curve: 0.5 })],
    [[0.182, 0.5, 0.818], [0.075, 0.278, 0.586]],
  ],
  ["turns the shorter way", [[350, 10], [0, 270], [0, 360]].map((keys) => places(turn(...keys), 0.5)[0]![2]), [0, -45, 0]],
  [
    "keys that add to the pose at rest",
    [0.2, 0.7].map((time) => {
      const moves = { bones: { a: { rotate: [{ time: 0.5, angle: 90 }], scale: [{ x: 3 }] } } };
      return matrix({ bones: [{ name: "a", rotation: 30, scaleX: 2 }], moves }, -1, time).slice(0, 2);
    }),
    [[5.196, 3], [-3, 5.196]],
  ],
  [
    "weights, known by the count of numbers",
    drawn({ shows: { m: { ...triangle, vertices: [1, 0, 0, 0, 1, 1, 0, 10, 0, 1, 1, 0, 10, 10, 1] } } }),
    [[[0, 0], [10, 0], [10, 10]]],
  ],
  [
    "a deformed mesh, and linked ones with and without its deforming",
    ["m", "linked", "own"].map((attachment) => {
      const linked = { type: "linkedmesh", parent: "m", path: "180" };
      const shows = { m: plainTriangle, linked, own: { ...linked, deform: false } };
      return drawn({ slots: [{ name: "s", bone: "root", attachment }], shows, moves: { deform: { default: pull } } }, 0.5)[0]![1];
    }),
    [[10, 2], [10, 2], [10, 0]],
  ],
  ["the drawing order", [order(["a", 2]), order(["a", 3], ["d", -3]), order()], [[1, 2, 0, 3], [3, 1, 2, 0], [0, 1, 2, 3]]],
  [
    "a picture's name, path and skin",
    [{ name: "180" }, { name: "180", path: "270" }].flatMap((hat) => {
      const hats = pose({ slots: [{ name: "s", bone: "root", attachment: "hat" }], shows: { hat }, skins: [{ name: "bare" }] });
      return ["default", "bare"].map((skin) => hats.attachment(0, skin)!.picture!.frame.width);
    }),
    [60, 60, 40, 40],
  ],
  [
    "a trimmed picture",
    [{ width: 100, height: 50 }, { width: 200, height: 100, x: 5 }].map((size) => drawn({ shows: { false: size } })[0]),
    [[[-40, -20], [-40, 20], [20, 20], [20, -20]], [[-75, -40], [-75, 40], [45, 40], [45, -40]]],
  ],
  [
    "a mesh on a picture that lies turned on its page",
    ["false", "true", "180", "270"].map((path) => {
      const model = pose({ shows: { m: { ...plainTriangle, path, uvs: [0.1, 0.1, 0.7, 0.1, 0.7, 0.9] } } });
      const { frame, mesh } = model.attachment(0, "default")!.picture!;
      return [0, 2, 4].map((i) => [frame.x + mesh!.uvs[i]! * frame.width, frame.y + mesh!.uvs[i + 1]! * frame.height]);
    }),
    [
      [[200, 300], [260, 300], [260, 340]],
      [[200, 360], [200, 300], [240, 300]],
      [[260, 340], [200, 340], [200, 300]],
      [[240, 300], [240, 360], [200, 360]],
    ],
  ],
  ["numbers of a few bytes", [bytes("ac 02").natural(), bytes("80 01").natural(), bytes("fd ff ff ff 0f").signed()], [300, 128, -3]],
  ["signs", ["ac 02", "01", "02", "80 01", "7f", "d7 04"].map((hex) => bytes(hex).zigzag()), [150, -1, 1, 64, -64, -300]],
  ["texts", ["00", "01", "03 68 69", "04 e7 8b 97"].map((hex) => bytes(hex).text()), [null, "", "hi", "狗"]],
  ["a colour above half of its range", bytes("ff 00 00 80").color(), "ff000080"],
  ["dark colours", ["ff ff ff ff", "00 ff 00 00", "00 00 00 00"].map((hex) => bytes(hex).dark()), [undefined, "ff0000", "000000"]],
  [
    "what bones take over of a turned parent",
    modes.map((mode) => below({ rotation: 90, scaleX: 2, scaleY: 2 }, mode)),
    [
      [-1, 1.732, -1.732, -1, 0, 20],
      [0.866, 0.5, -0.5, 0.866, 0, 20],
      [1.732, 1, -1, 1.732, 0, 20],
      [-0.5, 0.866, -0.866, -0.5, 0, 20],
      [-0.5, 0.866, -0.866, -0.5, 0, 20],
    ],
  ],
  [
    "what bones take over of a mirrored parent",
    modes.map((mode) => below({ scaleX: -1 }, mode)),
    [
      [-0.866, 0.5, 0.5, 0.866, -10, 0],
      [0.866, 0.5, -0.5, 0.866, -10, 0],
      [0.866, 0.5, -0.5, 0.866, -10, 0],
      [-0.866, 0.5, 0.5, 0.866, -10, 0],
      [-0.866, 0.5, -0.5, -0.866, -10, 0],
    ],
  ],
  ["uneven scale, which shears", below({ scaleX: 2 }, "normal").slice(0, 4), [1.732, 0.5, -1, 0.866]],
  [
    "the side to which a limb bends",
    [{}, { bendPositive: false }, { mix: 0.5 }].map((ik) => [places(limb(100, 100, ik))[1]![2], ...tip(limb(100, 100, ik), 100)]),
    [[0, 100, 100], [90, 100, 100], [0, 170.711, 70.711]],
  ],
  [
    "a joint beside the upper bone's line, also after another constraint and on a mirrored bone",
    [1, -1].flatMap((scaleX) =>
      [0, 0.5].map((rotateMix) => {
        const [, , , , x, y] = matrix({
          bones: [
            { name: "lead", x: 60, y: 70, rotation: 33 },
            { name: "p", rotation: 17 },
            { name: "bone", parent: "p", rotation: 10, scaleX },
            { name: "b", parent: "bone", x: 100, y: 20, length: 90 },
          ],
          transform: [follow({ rotateMix, translateMix: 0, scaleMix: 0, shearMix: 0 })],
          ik: [{ name: "reach", order: 1, bones: ["bone", "b"], target: "lead" }],
        });
        return Math.hypot(x!, y!);
      }),
    ),
    [101.98, 101.98, 101.98, 101.98],
  ],
  [
    "a target out of reach",
    [tip(limb(300, 0), 100), tip(limb(300, 0, { stretch: true }), 100), tip(limb(20, 0, {}, 60), 60)],
    [[200, 0], [300, 0], [40, 0]],
  ],
  [
    "a limb that stays as large below a larger parent",
    tip(
      {
        ...limb(0, 0),
        bones: [
          { name: "hand", x: 100, y: 100 },
          { name: "p", scaleX: 2, scaleY: 2 },
          { name: "upper", parent: "p", length: 100, transform: "noScale" },
          { name: "lower", parent: "upper", x: 100, length: 100 },
        ],
      },
      100,
    ),
    [100, 100],
  ],
  [
    "a squashed limb, which reaches farthest while it's bent",
    tip(
      {
        ...limb(0, 0),
        bones: [
          { name: "hand", x: 300 },
          { name: "upper", length: 100, scaleX: 0.5, scaleY: 2 },
          { name: "lower", parent: "upper", x: 100, length: 100 },
        ],
      },
      100,
    ),
    [206.559, 0],
  ],
  [
    "a limb that slows down before it's straight",
    [180, 190, 200, 220].map((x) => tip(limb(x, 0, { softness: 20 }), 100)[0]),
    [180, 188.75, 195, 200],
  ],
  [
    "a single bone below a turned and a mirrored parent, and a compressed one",
    [aim({ rotation: 90 }, 0, 50), aim({ scaleX: -1 }, -50, 50), aim({}, 0, 50, { compress: true })].map((all) => all.slice(0, 4)),
    [[0, 1, -1, 0], [-0.707, 0.707, 0.707, 0.707], [0, 0.5, -1, 0]],
  ],
  [
    "a bone that may stretch, below a folded one",
    matrix({
      bones: [
        { name: "goal", x: 50, y: 20 },
        { name: "folded", rotation: 80, scaleX: 0 },
        { name: "p", parent: "folded", rotation: 80 },
        { name: "bone", parent: "p", length: 100 },
      ],
      ik: [{ name: "aim", bones: ["bone"], target: "goal", stretch: true }],
    }),
    [-0.97, 0.171, -0.171, 0.03, 0, 0],
  ],
  ["halfway across 180 degrees", Math.abs(following({ rotateMix: 0.5 }, { rotation: -170 }, 170)[2]!), 180],
  ["the order of constraints", [ordered(0, 1), ordered(1, 0)], [[0, 50, 90], [0, 50, 0]]],
  [
    "bones that follow another",
    [
      following({}),
      following({ rotateMix: 0.5, translateMix: 0.5 }),
      following({ x: 5, rotation: 15 }),
      following({ relative: true }),
      following({ local: true, x: 5 }),
    ],
    [[100, 20, 90], [55, 10, 50], [100, 25, 105], [110, 20, 100], [105, 20, 90]],
  ],
  [
    "the angle that a constraint leaves, whatever the bone takes over of its parent",
    modes.map((transform) => {
      const parent = { name: "p", rotation: 90, scaleX: 2 };
      const bones = [{ name: "lead", x: 50 }, parent, { name: "bone", parent: "p", rotation: 10, transform }];
      const moves = follow({ rotateMix: 0, scaleMix: 0, shearMix: 0 });
      const shears = follow({ order: 1, local: true, rotateMix: 0, translateMix: 0, scaleMix: 0 });
      return places({ bones, transform: [moves, shears] })[2]![2];
    }),
    [95.038, 10, 19.425, 95.038, 95.038],
  ],
  [
    "bones on a path",
    [
      places(onPath({ position: 0.2 })),
      places(onPath({ position: 0.2, spacing: 10 })),
      places(onPath({ position: 0.9, spacingMode: "percent", spacing: 0.5 })),
    ],
    [[[0, 20, 90], [0, 50, 90]], [[0, 20, 90], [0, 60, 90]], [[0, 90, 90], [0, 140, 90]]],
  ],
  [
    "a chain that ends with a bone without length",
    places({ ...onPath({ rotateMode: "chain" }), bones: [{ name: "a", length: 30 }, "b"] }),
    [[0, 0, 90], [0, 30, 90]],
  ],
  ["a chain that stretches", matrix(onPath({ rotateMode: "chainScale", spacingMode: "fixed", spacing: 45 })), [0, 1.5, -1, 0, 0, 45]],
  [
    "a picture cut by an area with a dent, also if two of its corners meet",
    [[], [50, 20]].map((more) => {
      const vertices = [0, 0, 100, 0, 100, 100, 50, 20, ...more, 0, 100];
      const area = { type: "clipping", vertexCount: vertices.length / 2, vertices };
      return areaOf(pose({ shows: { area, whole: { x: 50, y: 50, width: 100, height: 20 } } }).pictures("default"));
    }),
    [1250, 1250],
  ],
  [
    "a picture behind an area that opens",
    [0, 0.5].map((scale) => {
      const slots = ["hole", "whole"].map((name) => ({ name, bone: name, attachment: name }));
      const hole = { type: "clipping", vertexCount: 4, vertices: [-50, -25, 50, -25, 50, 25, -50, 25] };
      const bones = [{ name: "hole", scaleX: scale, scaleY: scale }, "whole"];
      const pictures = pose({ bones, slots, shows: { hole, whole: {} } }).pictures("default");
      return [pictures.looks.length, areaOf(pictures)];
    }),
    [[0, 0], [1, 1250]],
  ],
  [
    "bones of a skin, with what needs them",
    ["default", "winged"].map((skin) => {
      const bird = pose({
        bones: ["body", { name: "wing", skin: true }, { name: "feather", parent: "wing" }],
        slots: [{ name: "s", bone: "feather", attachment: "whole" }],
        shows: { whole: {} },
        transform: [{ name: "follow", bones: ["body"], target: "feather", x: 5 }],
        skins: [{ name: "winged", bones: ["wing"] }],
      });
      return [bird.pictures(skin).looks.length, bird.bones(skin).matrices[1]![4]];
    }),
    [[0, 0], [1, 5]],
  ],
])("%s", (_, actual, expected) => {
  const near = (value: unknown): unknown => {
    if (Array.isArray(value)) return value.map(near);
    return typeof value === "number" ? expect.closeTo(value, 1.7) : value;
  };
  const plain = (value: unknown): unknown => (value instanceof Float32Array || Array.isArray(value) ? Array.from(value, plain) : value);
  expect(plain(actual)).toEqual(near(expected));
});
