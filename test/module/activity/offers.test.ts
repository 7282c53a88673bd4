import { beforeEach, expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { UIEventType } from "@/extension/view/ViewEnums";
import { Offers } from "@/module/activity/Offers";

beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date"], now: Date.parse("2026-03-01T10:00") });
  UserCacheMgr.Ins.login("offers");
  vi.spyOn(UIMgr.Ins, "openUnasked").mockImplementation((_of, open) => open());
});

const nextFrame = (): void => {
  for (let i = 0; i < 2; i++) UpdateMgr.Ins.onUpdate(0.1);
};
const DAILY = ["Act1", "Act2", "Act3"];

test("each login opens one offer, whose turn was longest ago; what comes by playing keeps a distance", () => {
  const opened: string[] = [];
  const consider = (offers: Offers, key: string, once: "day" | number = "day"): void =>
    offers.consider({ key, view: key, offer: { once }, isFirst: true }, () => {
      opened.push(key);
      UIMgr.Ins.dispatchEvent(UIEventType.OpenAnimationDone, key);
    });
  const login = (): Offers => {
    vi.advanceTimersByTime(300_001);
    const offers = new Offers();
    offers.startCollecting();
    for (const key of DAILY) consider(offers, key);
    offers.openNext();
    return offers;
  };
  const offers = login();
  expect(opened).toEqual(["Act1"]);
  // New data of those that have to wait open nothing. Gifts that have been won wait until the player is back on the main screen
  // after a while.
  for (const key of DAILY) consider(offers, key);
  for (const key of ["Act5", "Act6", "Act5"]) consider(offers, key, 7);
  const comeBack = (minutes: number): void => {
    vi.advanceTimersByTime(minutes * 60_000);
    UIMgr.Ins.dispatchEvent(UIEventType.Close, "BagView");
    nextFrame();
  };
  comeBack(1);
  expect(opened).toHaveLength(1);
  comeBack(5);
  comeBack(1);
  expect(opened.splice(1)).toEqual(["Act5"]);
  comeBack(5);
  comeBack(9);
  expect(opened.splice(1)).toEqual(["Act6"]);
  for (let i = 0; i < 3; i++) login();
  expect(opened.slice(1)).toEqual(["Act2", "Act3"]);
  vi.setSystemTime(Date.parse("2026-03-02T10:00"));
  login();
  expect(opened.at(-1)).toBe("Act1");
});

test("one that is asked for again before it stands doesn't come back when the player returns", () => {
  vi.setSystemTime(Date.parse("2026-03-03T10:00"));
  const offers = new Offers();
  let opened = 0;
  const consider = (): void => offers.consider({ key: "Act1", view: "Act1", offer: { once: "day" } }, () => opened++);
  offers.startCollecting();
  consider();
  offers.openNext();
  const away = vi.spyOn(UIMgr.Ins, "getTopView").mockReturnValue({ name: "BagView" } as never);
  consider();
  UIMgr.Ins.dispatchEvent(UIEventType.OpenAnimationDone, "Act1");
  away.mockRestore();
  vi.advanceTimersByTime(6 * 60_000);
  UIMgr.Ins.dispatchEvent(UIEventType.Close, "BagView");
  nextFrame();
  expect(opened).toBe(1);
});

test("what the player has opened by himself doesn't open once more", () => {
  vi.setSystemTime(Date.parse("2026-03-04T10:00"));
  const offers = new Offers();
  const opened: string[] = [];
  const away = vi.spyOn(UIMgr.Ins, "getTopView").mockReturnValue({ name: "BagView" } as never);
  for (const key of ["Act1", "Act2"]) offers.consider({ key, view: key, offer: { once: "day" } }, () => opened.push(key));
  offers.markSeen("Act1");
  away.mockRestore();
  for (let i = 0; i < 2; i++) {
    vi.advanceTimersByTime(6 * 60_000);
    UIMgr.Ins.dispatchEvent(UIEventType.Close, "BagView");
    nextFrame();
  }
  expect(opened).toEqual(["Act2"]);
});

test.each([["once for all", "Act8", false, 1], ["once each time that the game is started", "Act9", true, 2]])(
  "a gift opens %s",
  (_, key, isOfRun, times) => {
    const open = vi.fn(() => UIMgr.Ins.dispatchEvent(UIEventType.OpenAnimationDone, key));
    for (let run = 0; run < 2; run++) {
      const offers = new Offers();
      for (let i = 0; i < 2; i++) {
        vi.advanceTimersByTime(6 * 60_000);
        offers.consider({ key, view: key, offer: { once: 7, isUntilRestart: isOfRun } }, open);
        nextFrame();
      }
    }
    expect(open).toHaveBeenCalledTimes(times);
  },
);

test("a gift that is won by playing opens, though an older one on the same page has left its turn to others", () => {
  vi.setSystemTime(Date.parse("2026-03-05T10:00"));
  const offers = new Offers();
  const opened: unknown[] = [];
  const consider = (key: string, once: "day" | number): void => {
    offers.consider({ key, view: key, offer: { once, isUntilRestart: once !== "day" } }, () => {
      opened.push(once);
      UIMgr.Ins.dispatchEvent(UIEventType.OpenAnimationDone, key);
    });
  };
  offers.startCollecting();
  consider("Act10", "day");
  consider("Act11", 1);
  offers.openNext();
  for (const gift of [1, 2]) {
    vi.advanceTimersByTime(6 * 60_000);
    consider("Act11", gift);
    nextFrame();
  }
  expect(opened).toEqual(["day", 2]);
});

test("gifts of one page that come before the player does open it once, with all of them", () => {
  vi.setSystemTime(Date.parse("2026-03-06T10:00"));
  const offers = new Offers();
  const open = vi.fn(() => UIMgr.Ins.dispatchEvent(UIEventType.OpenAnimationDone, "Act12"));
  const consider = (gift: number): void => offers.consider({ key: "Act12", view: "Act12", offer: { once: gift } }, open);
  const away = vi.spyOn(UIMgr.Ins, "getTopView").mockReturnValue({ name: "BagView" } as never);
  for (const gift of [1, 2]) consider(gift);
  away.mockRestore();
  for (let i = 0; i < 2; i++) {
    vi.advanceTimersByTime(6 * 60_000);
    UIMgr.Ins.dispatchEvent(UIEventType.Close, "BagView");
    nextFrame();
    for (const gift of [1, 2]) consider(gift);
  }
  nextFrame();
  expect(open).toHaveBeenCalledTimes(1);
});
