import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { Texture } from "@/engine/assets";
import { readBinary } from "@/engine/skeleton/binary/readBinary";
import { Pose } from "@/engine/skeleton/Pose";
import { readRig } from "@/engine/skeleton/readRig";
import { SkeletonData } from "@/engine/skeleton/SkeletonData";
import type { SkeletonJson } from "@/engine/skeleton/SkeletonJson";
import { LogMgr } from "@/extension/log/LogMgr";
import { areaOf, cornersOf } from "../support/corners";

const regions = ["arm", "card", "pictures/region", "mesh", "red/mesh"].map((name) => `${name}\nxy: 0, 0\nsize: 100, 60\n`);
const atlasText = `\npage.png\n${regions.join("")}`;
const textureNames = ["page.png"];
const textures = [new Texture("page.png", 128, 128)];
const file = (name: string): Buffer => readFileSync(`test/engine/skeletons/${name}`);

/** Returns all that a skeleton draws, in each skin, during each animation. */
function film(json: SkeletonJson) {
  const rig = readRig(json, atlasText, textureNames, textures);
  return [...rig.animations.values()].flatMap(({ tracks, duration, events }) =>
    [0, 0.25, 0.5, 1].flatMap((time) =>
      [...rig.skins.keys()].map((skin) => {
        const pose = new Pose(rig);
        for (const apply of tracks) apply(pose, time);
        const pictures = pose.pictures(skin);
        const looks = pictures.looks.map(({ slot, blend, red, green, blue, alpha, dark }) => [slot, blend, red, green, blue, alpha, dark]);
        const [area, corners, bones] = [areaOf(pictures), cornersOf(pictures), pose.bones(skin).matrices];
        return { duration, events, looks, area, corners, bones, order: pose.order };
      }),
    ),
  );
}

const near = (value: unknown): unknown => {
  if (Array.isArray(value)) return value.map(near);
  if (value && typeof value === "object") return Object.fromEntries(Object.entries(value).map(([key, part]) => [key, near(part)]));
  return typeof value === "number" ? expect.closeTo(value, 3) : value;
};

test.each([
  ["arm", "arm"],
  ["card", "card"],
  ["all", "all"],
  ["all", "all-nonessential"],
])("%s.json and %s.skel move alike", (text, binary) => {
  const json = JSON.parse(file(`${text}.json`).toString()) as SkeletonJson;
  expect(film(readBinary(file(`${binary}.skel`)))).toEqual(near(film(json)));
});

test("an arm reaches, and a card shows through a hole", () => {
  const [start, , middle, end] = film(readBinary(file("arm.skel")));
  expect([start, middle, end].map((pose) => pose!.corners[0])).toEqual(near([
    [[0, -20], [100, -20], [200, -20], [200, 20], [100, 20], [0, 20]],
    [[-6.619, -18.873], [100.615, -51.845], [166.619, 38.873], [133.381, 61.127], [89.365, -18.095], [6.619, 18.873]],
    [[0, -20], [115, -15], [120, 100], [80, 100], [90, 10], [0, 20]],
  ]));
  const card = film(readBinary(file("card.skel")));
  expect([0, 2, 3].map((at) => Math.round(card[at]!.area))).toEqual([3600, 4293, 4577]);
  expect(card[3]!.looks).toEqual([[1, "normal", 1, 0, 0, 1, [0, 0, 1]]]);
});

test.each(["arm", "card", "all", "all-nonessential"])("a broken %s.skel is noticed at once, or shown as far as that goes", (name) => {
  const bytes = file(`${name}.skel`);
  // The processor's time, as a busy machine takes longer.
  const start = process.cpuUsage();
  for (let end = 0; end < bytes.length; end++) expect(() => readBinary(bytes.subarray(0, end))).toThrow("version");
  for (let at = 0; at < bytes.length; at += 5) {
    const broken = Uint8Array.from(bytes);
    broken[at]! ^= [1, 128, 255][at % 3]!;
    try {
      film(readBinary(broken));
    } catch (error) {
      expect(error).not.toBeInstanceOf(TypeError);
    }
  }
  expect(process.cpuUsage(start).user / 1e6).toBeLessThan(20);
});

test("a model that can't be read is named with its version, and plays unseen", () => {
  const errors: string[] = [];
  LogMgr.sink = (_, values) => errors.push(values.join(" "));
  const other = Buffer.from(file("arm.skel"));
  other.write("4.1", other.indexOf("3.8"));
  // Newer files begin with eight other bytes. What follows the version may look like letters.
  const newer = Buffer.from("0102030405060708 07 342e312e3939 43480000".replaceAll(" ", ""), "hex");
  const areRead = [other, newer].map((bytes) => !Object.assign(new SkeletonData(), { _uuid: "dog.skel", bytes }).rig.isPlaceholder);
  expect([areRead, errors]).toEqual([[false, false], Array(2).fill("model dog.skel Error: version 4.1.99 can't be read, only 3.8")]);
});
