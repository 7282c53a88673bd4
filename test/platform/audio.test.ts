import { expect, test } from "vitest";
import { audio } from "@/platform/audio";

/** A WAV file of silence: 8 bits, 8000 samples a second, with a chunk before the data. */
function wave(seconds: number): Uint8Array {
  const bytes = new Uint8Array(56 + seconds * 8000);
  const view = new DataView(bytes.buffer);
  const chunk = (at: number, name: string, size: number) => {
    bytes.set(new TextEncoder().encode(name), at);
    view.setUint32(at + 4, size, true);
  };
  chunk(0, "RIFF", bytes.length - 8);
  bytes.set(new TextEncoder().encode("WAVE"), 8);
  chunk(12, "fmt ", 16);
  view.setUint32(24, 8000, true);
  view.setUint32(28, 8000, true);
  chunk(36, "LIST", 4);
  chunk(48, "data", seconds * 8000);
  return bytes;
}

test("without a sound device a sound lasts as long as its file, not counting pauses", async () => {
  const { now } = audio;
  const sound = await now.decode(wave(3));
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
