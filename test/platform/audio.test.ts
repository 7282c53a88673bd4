import { expect, test, vi } from "vitest";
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

test("a sound that a device can't start ends within a second; one that plays on, and a loop, don't", () => {
  vi.useFakeTimers();
  const context = { currentTime: 0, state: "suspended", resume() {} };
  const part = class {
    connect(): void {}
    disconnect(): void {}
    start(): void {}
    stop(): void {}
  };
  const heard: Record<string, () => void> = {};
  vi.stubGlobal("AudioContext", function () {
    return context;
  });
  vi.stubGlobal("OfflineAudioContext", class {});
  for (const name of ["GainNode", "AudioBufferSourceNode"]) vi.stubGlobal(name, part);
  vi.stubGlobal("addEventListener", (type: string, act: () => void) => void (heard[type] = act));
  vi.stubGlobal("document", { addEventListener() {} });
  const ended: string[] = [];
  const play = (name: string, loop = false): void => void audio.now.play({ duration: 3 }, 1, loop, () => ended.push(name));
  // From its first use on it hears taps.
  void audio.now;
  heard.pointerdown!();
  play("once");
  play("loop", true);
  vi.advanceTimersByTime(1000);
  expect(ended).toEqual(["once"]);
  play("heard");
  context.currentTime = 0.9;
  vi.advanceTimersByTime(1000);
  expect(ended).toEqual(["once"]);
});
