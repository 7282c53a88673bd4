import { expect, test } from "vitest";
import { audio } from "@/platform/audio";
import { flac } from "../../tools/art/flac";

test("without a sound device a sound lasts as long as its file, not counting pauses", async () => {
  const { now } = audio;
  const sound = await now.decode(flac(new Float32Array(3 * 8000), 8000));
  expect(sound.duration).toBe(3);
  const ended: string[] = [];
  const id = now.play(sound, 1, false, () => ended.push("once"));
  now.play(sound, 1, true, () => ended.push("loop"));
  now.step(2);
  now.pause(id);
  now.step(5);
  now.resume(id);
  expect(ended).toEqual([]);
  now.step(1);
  now.step(10);
  expect(ended).toEqual(["once"]);
});
