import { beforeEach, expect, test } from "vitest";
import { Stage } from "@/engine/Stage";
import { AudioEventType } from "@/extension/audio/AudioEventType";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { type Audio, audio, type Sound } from "@/platform/audio";
import { FakeFiles, loadFrame } from "../support/FakeFiles";

/** What can be heard: the names of the playing sounds with their volumes. */
class Ear implements Audio {
  private readonly playing = new Map<number, { name: string; volume: number; heard: boolean; ended: () => void }>();
  private lastId = 0;

  get heard(): Record<string, number> {
    return Object.fromEntries(
      [...this.playing.values()].filter((one) => one.heard).map((one) => [one.name, Math.round(one.volume * 100) / 100]),
    );
  }

  end(name: string): void {
    const [id, one] = [...this.playing].find(([, { name: other }]) => other === name)!;
    this.playing.delete(id);
    one.ended();
  }

  decode = async (bytes: Uint8Array) => ({ duration: 1, name: new TextDecoder().decode(bytes) });
  play(sound: Sound, volume: number, _loop: boolean, ended: () => void): number {
    this.playing.set(++this.lastId, { name: (sound as unknown as { name: string }).name, volume, heard: true, ended });
    return this.lastId;
  }
  setVolume = (id: number, volume: number) => this.change(id, { volume });
  pause = (id: number) => this.change(id, { heard: false });
  resume = (id: number) => this.change(id, { heard: true });
  stop = (id: number) => void this.playing.delete(id);
  stopAll = () => this.playing.clear();
  step = () => {};

  private change(id: number, change: object): void {
    const one = this.playing.get(id);
    if (one) Object.assign(one, change);
  }
}

const SETTINGS = { bgmEnabled: true, soundEnabled: true, bgmVolume: 0.6, soundVolume: 0.8, voiceDir: "" };
const names = ["bgm/one", "bgm/two", "sound/common/click", "sound/voices/woof", "sound/voices/yap"];
let ear: Ear;
let mgr: AudioMgr;
let contents: Record<string, string | object>;

beforeEach(() => {
  contents = { "voices/index.json": { files: { bark: "wav" }, textures: [], frames: {} }, "voices/bark.wav": "bark" };
  const index = { files: Object.fromEntries([...names, "bgm/late"].map((name) => [name, "wav"])), textures: [], frames: {} };
  contents["resources/index.json"] = index;
  for (const name of names) contents[`resources/${name}.wav`] = name.split("/").at(-1)!;
  new FakeFiles(contents);
  audio.use((ear = new Ear()));
  mgr = AudioMgr.Ins;
  mgr.init("resources/bgm", "resources/sound", SETTINGS);
  mgr.bgmVolumeWhenPlayVoice = 0.2;
});

const wait = (seconds: number) => {
  UpdateMgr.Ins.onUpdate(seconds);
  Stage.Ins.step(seconds);
};

async function music(name: string): Promise<void> {
  mgr.playBgm(name);
  await loadFrame();
  wait(2);
}

test("music fades over into other music, and the same music goes on", async () => {
  mgr.playBgm("one");
  await loadFrame();
  expect(ear.heard).toEqual({ one: 0 });
  wait(0.75);
  expect(ear.heard).toEqual({ one: 0.3 });
  wait(0.75);
  mgr.playBgm("one");
  mgr.playBgm("two");
  await loadFrame();
  wait(0.5);
  expect(ear.heard).toEqual({ one: 0.4, two: 0.2 });
  wait(1);
  expect(ear.heard).toEqual({ two: 0.6 });
  mgr.pauseBgm();
  expect(ear.heard).toEqual({});
  mgr.playBgm("two");
  expect(ear.heard).toEqual({ two: 0.6 });
  mgr.setDefaultBgm("one");
  mgr.stopBgm(true);
  await loadFrame();
  wait(2);
  expect(ear.heard).toEqual({ one: 0.6 });
});

test("music asked for while other music loads takes its place, and a pause holds while it loads", async () => {
  mgr.playBgm("one");
  mgr.playBgm("two");
  mgr.pauseBgm();
  await loadFrame();
  expect(ear.heard).toEqual({});
  mgr.resumeBgm();
  wait(2);
  expect(ear.heard).toEqual({ two: 0.6 });
});

test("music that fails to load is tried again until other music is asked for", async () => {
  await music("late");
  contents["resources/bgm/late.wav"] = "late";
  wait(8);
  await loadFrame();
  wait(2);
  expect(ear.heard).toEqual({ late: 0.6 });
});

test("music that failed to load isn't tried again once it is stopped, only when it is to go on", async () => {
  await music("late");
  mgr.stopBgm();
  contents["resources/bgm/late.wav"] = "late";
  wait(8);
  await loadFrame();
  expect(ear.heard).toEqual({});
  mgr.resumeBgm();
  await loadFrame();
  wait(2);
  expect(ear.heard).toEqual({ late: 0.6 });
});

test("the music switch silences the music and brings back what was asked for last", async () => {
  await music("one");
  mgr.bgmEnabled = false;
  mgr.resumeAll();
  await music("two");
  expect(ear.heard).toEqual({});
  mgr.bgmEnabled = true;
  await loadFrame();
  wait(2);
  expect(ear.heard).toEqual({ two: 0.6 });
});

test("while a focus voice speaks there are no sounds and the music steps back, until the last one ends in whatever way", async () => {
  await music("one");
  mgr.playSound("click");
  // Whether it stops other voices, and whether it's a focus voice.
  mgr.playVoice("woof", true, true);
  mgr.playVoice("yap", false, true);
  mgr.playSound("click");
  await loadFrame();
  wait(1);
  expect(ear.heard).toEqual({ one: 0.2, woof: 1, yap: 1 });
  ear.end("woof");
  wait(1);
  expect(ear.heard).toEqual({ one: 0.2, yap: 1 });
  mgr.stopVoice();
  wait(1);
  expect(ear.heard).toEqual({ one: 0.6 });

  // Never louder than the player set it.
  mgr.bgmVolume = 0.1;
  mgr.playVoice("missing", true, true);
  wait(1);
  expect(ear.heard).toEqual({ one: 0.1 });
  mgr.bgmVolume = 0.5;
  expect(ear.heard).toEqual({ one: 0.2 });
  await loadFrame();
  await loadFrame();
  wait(1);
  expect(ear.heard).toEqual({ one: 0.5 });
});

test("what a language has no voice for is said as in all others", async () => {
  mgr.init("", "resources/sound", { ...SETTINGS, voiceDir: "resources/sound/voices/en" });
  mgr.playVoice("bark");
  await loadFrame();
  await loadFrame();
  expect(ear.heard).toEqual({ bark: 1 });
});

test("the sound switch stops sounds and voices and is announced once", async () => {
  let events = 0;
  mgr.addListener(AudioEventType.SoundEnableupdate, () => events++);
  mgr.playSound("click");
  mgr.playVoice("woof");
  await loadFrame();
  expect(ear.heard).toEqual({ click: 0.8, woof: 1 });
  mgr.soundEnabled = false;
  mgr.soundEnabled = false;
  mgr.playSound("click");
  await loadFrame();
  expect([ear.heard, events]).toEqual([{}, 1]);
});
