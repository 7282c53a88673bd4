import { expect, test, vi } from "vitest";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { List } from "@/extension/basecore/List";
import { resetAll } from "@/extension/basecore/state";
import { LogMgr } from "@/extension/log/LogMgr";
import { storage } from "@/platform/storage";
import { isSkipped, saveSkipped } from "@/core/userCache/skipChoice";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";

@RefClass
class ToggleVo {
  name = "";
  on = false;
}

test("records come back after a restart, to their own player and on their own day", () => {
  const texts = new Map<string, string>();
  const device = {
    get: (key: string) => texts.get(key),
    set: (key: string, value: string) => !!texts.set(key, value),
    remove: (key: string) => void texts.delete(key),
  };
  const restart = (user: number, day: string): UserCacheMgr => {
    resetAll();
    storage.use(device);
    UserCacheMgr.Ins.login(user);
    UserCacheMgr.Ins.setDateStr(day);
    return UserCacheMgr.Ins;
  };

  const cache = restart(1, "2024-05-01");
  const vo = Object.assign(new ToggleVo(), { name: "狗头🐶", on: true });
  cache.saveData("vo", vo);
  cache.saveData("record", { time: 1714492800, list: new List(1, null, 3) });
  cache.saveBaseTypeData("zero", 0);
  cache.saveTodayData("seen", new List("a"));
  cache.saveGlobalData("ZoneCacheVo", vo);
  expect([...texts.keys()]).toContain("ZoneCacheVo_2");

  const later = restart(1, "2024-05-01");
  expect(later.getData("vo")).toEqual(vo);
  expect(later.getData("vo")).toBeInstanceOf(ToggleVo);
  expect(later.getData<{ time: number; list: List }>("record")).toEqual({ time: 1714492800, list: new List(1, null, 3) });
  expect(later.getBaseTypeData("zero")).toBe(0);
  expect(later.getTodayData("seen")).toEqual(new List("a"));

  later.setDateStr("2024-05-02");
  expect(later.getTodayData("seen")).toBeNull();
  later.removaData("vo");
  expect(later.getData("vo")).toBeNull();

  const other = restart(2, "2024-05-01");
  for (const key of ["record", "zero"]) expect(other.getData(key)).toBeNull();
  expect(other.getTodayData("seen")).toBeNull();
  expect(other.getGlobalData("ZoneCacheVo")).toEqual(vo);
});

test("without a player nothing is stored, and a damaged text reads as none", () => {
  LogMgr.sink = () => {};
  UserCacheMgr.Ins.saveData("key", 1);
  UserCacheMgr.Ins.login(7);
  expect(UserCacheMgr.Ins.getData("key")).toBeNull();
  storage.set("bad_2", "no base64!");
  storage.set("cut_2", "AAAA");
  expect([UserCacheMgr.Ins.getGlobalData("bad"), UserCacheMgr.Ins.getGlobalData("cut")]).toEqual([null, null]);
});

const fail = (): null => {
  throw new DOMException();
};

test.each<[string, Partial<Storage>]>([
  ["is damaged", { getItem: fail }],
  ["is full", { getItem: () => null, setItem: fail }],
])("where the browser's storage %s, records outlast a step back and a reload of the page", (_, localStorage) => {
  const history = { state: { place: 2 }, replaceState: (state: { place: number }) => void (history.state = state) };
  vi.stubGlobal("localStorage", localStorage);
  vi.stubGlobal("history", history);
  let onBack = (): void => {};
  vi.stubGlobal("addEventListener", (_name: string, listener: () => void) => (onBack = listener));
  LogMgr.sink = () => {};
  resetAll();
  UserCacheMgr.Ins.saveGlobalData("key", 1);
  history.state = { place: 1 };
  onBack();
  resetAll();
  expect([UserCacheMgr.Ins.getGlobalData("key"), history.state.place]).toEqual([1, 1]);
});

test.each([
  ["Act367ToggleText", [true], [false]],
  ["ActView414ToggleSkip", 1, 0],
])("the choice to skip an animation is kept in the record %s", (name, on, off) => {
  UserCacheMgr.Ins.login(1);
  const choose = (skips: boolean): unknown[] => {
    saveSkipped(name, skips);
    return [UserCacheMgr.Ins.getData(name), isSkipped(name)];
  };
  expect([isSkipped(name), choose(true), choose(false)]).toEqual([false, [on, true], [off, false]]);
});
