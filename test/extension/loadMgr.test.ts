import { beforeEach, expect, test, vi } from "vitest";
import { Texture } from "@/engine/assets";
import { LoadMgr, LoadPriorityType } from "@/extension/resources/LoadMgr";
import { type LoadCallback, ResourceManager } from "@/extension/resources/ResourceManager";

let asked: string[][];
let answers: (() => void)[];

beforeEach(() => {
  [asked, answers] = [[], []];
  vi.spyOn(ResourceManager.sInstance, "loadList").mockImplementation((paths, _type, done) => {
    const all = [...paths];
    asked.push(all);
    answers.push(() => (done as LoadCallback<Texture[]>)(null, all.map((path) => new Texture(path, 8, 8))));
    return 1;
  });
});

test("packs load by their priority, so many at a time, and nothing loads twice", () => {
  const { Ins } = LoadMgr;
  Ins.init(1);
  Ins.load(["a"], Texture);
  Ins.load(["b", "c"], Texture);
  Ins.load(["a", "d"], Texture, undefined, LoadPriorityType.View);
  expect([asked, Ins.hasResList(["a"]), Ins.getTexture("a")]).toEqual([[["a"]], false, undefined]);
  answers[0]!();
  answers[1]!();
  expect(asked).toEqual([["a"], ["d"], ["b", "c"]]);
  expect([Ins.hasResList(["a", "d"]), Ins.hasResList(["a", "b"]), Ins.getTexture("a")?.width]).toEqual([true, false, 8]);
});
