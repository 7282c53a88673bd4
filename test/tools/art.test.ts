import { mkdtempSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { expect, onTestFinished, test } from "vitest";
import { Texture } from "@/engine/assets";
import type { BundleIndex } from "@/engine/Bundle";
import { Skeleton } from "@/engine/components/Skeleton";
import { readRig } from "@/engine/skeleton/readRig";
import { SkeletonData } from "@/engine/skeleton/SkeletonData";
import { layOut, type Picture } from "../../tools/art/atlas";
import { type Model, skeletonFiles } from "../../tools/art/skeleton";
import { digestOf, list, save } from "../../tools/files";
import { mergeBundles } from "../../tools/pack";
import { unreadableSkeletons } from "../../tools/skeletons";
import { show, step } from "../support/scene";

const square = (width: number, height: number, fill = "red"): Picture => ({
  width,
  height,
  body: `<rect width="${width}" height="${height}" fill="${fill}"/>`,
});

test("pictures share pages without touching each other, and equal ones share their place", () => {
  const pictures = new Map(
    Array.from({ length: 600 }, (_, i) => [`${i}`, square(10 + ((i * 37) % 230), 10 + ((i * 61) % 190), `#${1000 + i}`)]),
  );
  pictures.set("copy", pictures.get("7")!);
  const pages = layOut(pictures);

  expect(pages.length).toBeGreaterThan(1);
  expect(pages.flatMap(({ places }) => places.map(({ paths }) => paths))).toContainEqual(["7", "copy"]);
  expect(pages.flatMap(({ places }) => places.flatMap(({ paths }) => paths)).sort()).toEqual([...pictures.keys()].sort());
  for (const { width, height, places } of pages) {
    expect(Math.max(width, height)).toBeLessThanOrEqual(2048);
    for (const one of places) {
      expect(one.x + one.picture.width <= width && one.y + one.picture.height <= height).toBe(true);
      const near = (other: typeof one, side: "x" | "y", length: "width" | "height") =>
        one[side] <= other[side] + other.picture[length] && other[side] <= one[side] + one.picture[length];
      expect(places.filter((other) => other !== one && near(other, "x", "width") && near(other, "y", "height"))).toEqual([]);
    }
  }
});

/** The head of a JPG of 40 × 30 pixels, to be shown after a quarter turn. */
const TURNED_PHOTO = Buffer.from(
  "ffd8ffe1002245786966000049492a0008000000010012010300010000000600000000000000ffc0000b08001e002801011100",
  "hex",
);

test("what is made by hand replaces what is made here, and comes and goes with its file", () => {
  const folder = mkdtempSync(`${tmpdir()}/pack-`);
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const [made, hand, target] = ["made", "hand", "target"].map((name) => `${folder}/${name}`) as [string, string, string];
  const draw = (file: string, width: number, height: number) =>
    save(file, `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"/>`);
  const index = () => JSON.parse(readFileSync(`${target}/ui/index.json`, "utf8")) as BundleIndex;
  const names = () => [index().digests!["dog.json"], index().digests!["dog.atlas"]];

  const frames = { "btn/ok": [0, 2, 2, 20, 10, 4, 4, 4, 4], "btn/no": [0, 24, 2, 20, 10] };
  save(`${made}/ui/index.json`, JSON.stringify({ files: {}, textures: [["atlas-0.svg", 50, 20]], frames }));
  draw(`${made}/ui/atlas-0.svg`, 50, 20);
  for (const ending of ["atlas", "json", "svg"]) save(`${made}/ui/dog.${ending}`, "made");
  draw(`${hand}/ui/btn/ok.svg`, 60, 30);
  draw(`${hand}/ui/btn/no.svg`, 60, 60);
  draw(`${hand}/ui/btn/new.svg`, 40, 30);
  save(`${hand}/ui/dog.json`, "by hand");
  save(`${hand}/ui/photo.jpg`, TURNED_PHOTO);

  mergeBundles([made, hand], target);
  expect(index()).toMatchObject({
    files: { dog: "json" },
    textures: [["atlas-0.svg", 50, 20], ["btn/new.svg", 40, 30], ["btn/no.svg", 10, 10], ["btn/ok.svg", 20, 10], ["photo.jpg", 30, 40]],
    frames: { "btn/ok": [3, 0, 0, 20, 10, 4, 4, 4, 4], "btn/no": [2, 0, 0, 10, 10], "btn/new": [1, 0, 0, 40, 30] },
  });
  expect(readFileSync(`${target}/ui/dog.json`, "utf8")).toBe("by hand");
  expect(names()).toEqual([digestOf("by hand"), digestOf("made")]);

  for (const ending of ["atlas", "skel", "webp"]) save(`${hand}/ui/dog.${ending}`, "by hand");
  rmSync(`${hand}/ui/dog.json`);
  mergeBundles([made, hand], target);
  expect(index().files).toEqual({ dog: "skel" });

  rmSync(hand, { recursive: true });
  mergeBundles([made, hand], target);
  expect(index()).toMatchObject({ files: { dog: "json" }, textures: [["atlas-0.svg", 50, 20]], frames });
  expect(names()).toEqual([digestOf("made"), digestOf("made")]);
  expect(list(target)).not.toContain(`${target}/ui/btn/ok.svg`);
  expect(readFileSync(`${target}/ui/dog.json`, "utf8")).toBe("made");
});

test("packing names the hand-made models that would be invisible", () => {
  const folder = mkdtempSync(`${tmpdir()}/models-`);
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const arm = readFileSync("test/engine/skeletons/arm.skel");
  const bones = [{ name: "root" }];
  const mesh = { type: "mesh", uvs: [0, 0, 1, 0, 1, 1], vertices: [0, 0, 9, 0, 9, 9], triangles: [0, 1, 3], path: "body" };
  const models: Record<string, string | Buffer> = {
    "arm.skel": arm,
    "bare.skel": arm,
    "bent.json": JSON.stringify({ bones, slots: [{ name: "a", bone: "root" }], skins: [{ name: "red", attachments: { a: { mesh } } }] }),
    "cut.skel": arm.subarray(0, 300),
    "large.skel": arm,
    "heroBust/large.skel": arm,
    "model/large.skel": arm,
    "model/renamed.skel": arm,
    "model/trimmed.skel": arm,
    "newer.json": JSON.stringify({ skeleton: { spine: "4.1.24" }, bones }, undefined, 2),
    "renamed.skel": arm,
  };
  const page = (name: string, picture = "arm"): string => `\n${name}.png\nsize: 9, 9\n${picture}\n  xy: 0, 0\n  size: 9, 9\n`;
  const pages = page("large") + page("large2");
  const atlases: Record<string, string> = {
    "arm.skel": page("arm").trim(),
    "bare.skel": page("bare", "leg"),
    "bent.json": page("bent", "body"),
    "large.skel": pages,
    "heroBust/large.skel": pages,
    "model/large.skel": pages,
    "model/trimmed.skel": page("trimmed").trim(),
  };
  for (const [file, model] of Object.entries(models)) {
    save(`${folder}/${file}`, model);
    save(`${folder}/${file.replace(/\w+$/, "atlas")}`, atlases[file] ?? page("dog"));
  }
  const pictures = ["heroBust/large.png", "heroBust/large2.png", "model/large.png", "model/large2.png", "model/dog.webp"];
  for (const picture of pictures) save(`${folder}/${picture}`, "");
  const lines = unreadableSkeletons(folder).map((line) => line.slice(folder.length + 1).replace(" won't be shown", ""));
  expect(lines).toEqual([
    "bare.skel whole: its atlas lacks arm",
    "bent.json: a file of version 3.8 is broken: the mesh of a has triangles without corners",
    "cut.skel: a file of version 3.8.99 is broken: it ends too early",
    "large.skel: only models in assets/model may have several pages",
    "model/renamed.skel: its atlas names another page, dog.png",
    "model/trimmed.skel: its atlas doesn't begin with an empty line",
    "newer.json: version 4.1.24 can't be read, only 3.8",
    "renamed.skel: its atlas names another page, dog.png",
  ]);
});

test("a model plays as it is declared", () => {
  const model: Model = {
    parts: {
      hand: { on: "body", at: [30, 10], shows: square(8, 8), joint: [0, 8] },
      body: { at: [0, 50], shows: { calm: square(40, 60), glad: square(44, 60) } },
    },
    motions: {
      "wave greet": {
        seconds: 2,
        move: {
          hand: [[0, 0], [6, 20], [0, 0]],
          tail: [[0, 0], [9, 9]],
        },
        show: { body: [[1, "glad"]] },
        events: { hello: 1 },
      },
    },
  };
  const { json, atlas } = skeletonFiles("dog", model);
  const skeleton = show({ children: { dog: { Skeleton: {} } } })
    .find("dog")!
    .getComponent(Skeleton)!;
  skeleton.skeletonData = Object.assign(new SkeletonData(), {
    text: json,
    atlasText: atlas,
    textureNames: ["dog.png"],
    textures: [new Texture("dog.png", 64, 64)],
  });

  const heard: string[] = [];
  skeleton.setEventListener((_, event) => heard.push(event.data.name));
  skeleton.setAnimation(0, "greet", false);
  const hand = () => skeleton.findBone("hand")!;
  step(0.5);
  expect(hand().worldX).toBeCloseTo(33, 0);
  step(0.5 + 1 / 30);
  expect([hand().worldX, hand().worldY].map(Math.round)).toEqual([36, 80]);
  expect(heard).toEqual(["hello"]);
});

test("a part looks another way in each skin", () => {
  const skins = { red: square(20, 30), blue: square(20, 34, "blue") };
  const { json, atlas } = skeletonFiles("ball", { parts: { ball: { shows: skins.red, skins } }, motions: {} });
  const rig = readRig(JSON.parse(json) as Parameters<typeof readRig>[0], atlas, ["ball.png"], [new Texture("ball.png", 128, 128)]);
  const height = (skin: string) => rig.skins.get(skin)!.attachments.get("ball")!.get("ball")!.picture!.frame.height;
  expect(["default", "red", "blue"].map(height)).toEqual([60, 60, 68]);
});
