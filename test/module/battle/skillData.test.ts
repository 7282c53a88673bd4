import { expect, test, vi } from "vitest";
import { PlaySoundBtNodeVo } from "@/core/behavior_tree/actions";
import { node } from "@/core/behavior_tree/BtNode";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { StreamMgr } from "@/extension/stream/StreamMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { compress } from "@/extension/zlib/compress";
import { SkillBTData, SkillBtVo } from "@/module/battle/SkillBTData";
import { SkillBTDataLoader, SkillBTDataLoaderEventType } from "@/module/battle/SkillBTDataLoader";
import { skinLooks } from "../../../data/battle/skinLooks";
import { skills } from "../../../data/battle/skills";
import skins from "../../../data/skill/skins";

test("how skills look is asked for until it can be read; skills without looks of their own share one", () => {
  const skill = (Name: string, ...Skills: number[]) => Object.assign(new SkillBtVo(), { Skills, Node: node(PlaySoundBtNodeVo, { Name }) });
  const data = Object.assign(new SkillBTData(), { Skills: [skill("own", 7, 8)], Default: skill("shared") });
  const answers = [null, new Uint8Array([1, 2, 3]), compress(StreamMgr.Ins.getBytes(data))];
  vi.spyOn(console, "error").mockImplementation(() => {});
  vi.spyOn(ResourceManager.sInstance, "loadBytes").mockImplementation((_path, callback) => {
    const bytes = answers.shift()!;
    callback(bytes ? null : new Error("no answer"), bytes);
    return 1;
  });
  const loader = SkillBTDataLoader.Ins;
  const loaded = vi.fn();
  loader.addListener(SkillBTDataLoaderEventType.Loaded, loaded);
  loader.loadConfig("resources/skills/data");
  // It asks again after 5 seconds, then after 10, or up to half later.
  UpdateMgr.Ins.onUpdate(8);
  expect([loader.isLoaded, answers.length, loader.getSkillBtVo(7)]).toEqual([false, 1, undefined]);
  UpdateMgr.Ins.onUpdate(16);
  expect(loaded).toHaveBeenCalledOnce();
  expect([7, 8, 9].map((id) => (loader.getSkillBtVo(id)!.Node as PlaySoundBtNodeVo).Name)).toEqual(["own", "own", "shared"]);
  expect(loader.getSkillBtVo(7)!.Node).toBeInstanceOf(PlaySoundBtNodeVo);
});

test("a skin's own looks belong to its hero's skills, and all are there", () => {
  const known = new Set(skills.map(({ id }) => id));
  expect([...skinLooks.keys()].filter((id) => !known.has(id))).toEqual([]);
  const looks = new Set([...skinLooks.values()].flat().map(([, look]) => String(look)));
  expect([...looks].sort()).toEqual(Object.keys(skins).sort());
});
