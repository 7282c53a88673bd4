import { beforeEach, expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { newUnlockResult, UnlockMgr } from "@/core/manager/UnlockMgr";
import { Drawable } from "@/engine/components/Drawable";
import { Node } from "@/engine/Node";
import "@/extension/components/GrayEffect";
import { GameLabel } from "@/extension/game/GameLabel";
import { message } from "@/extension/socket/fields";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { UIEventType } from "@/extension/view/ViewEnums";
import { CommonModule } from "@/module/common/CommonModule";
import { NoticeImg } from "@/module/notice/NoticeImg";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { MODULE_Common_Enum as Feature, UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { FakeFiles, loadFrame } from "../support/FakeFiles";
import { show } from "../support/scene";

const [menu, other, mail, gifts] = ["menu", "other", "mail", "gifts"].map(NoticeType.getId) as [number, number, number, number];
let waiting: Record<number, boolean | number>;
const dots = (node: Node): number => node.children.filter(({ name }) => name === NoticeImg.NodeName).length;

beforeEach(() => {
  waiting = {};
  for (const key of [mail, gifts]) NoticeMgr.Ins.registerCB(key, () => waiting[key]);
  NoticeMgr.Ins.setChildType(menu, mail);
  NoticeMgr.Ins.setChildType(menu, gifts);
  NoticeMgr.Ins.setChildType(other, [mail]);
});

function checkAll(): void {
  NoticeMgr.Ins.checkSoon();
  UpdateMgr.Ins.onUpdate(1);
}

function tell(key: number, value: boolean | number): void {
  waiting[key] = value;
  NoticeMgr.Ins.updateNotice(key);
}

test("a parent's dot shows while any child's does", () => {
  const node = new Node();
  NoticeMgr.Ins.addNoticeListener(menu, node);
  const shown = () => [menu, other].map((key) => NoticeMgr.Ins.isNoticeShow(key));
  tell(mail, true);
  tell(gifts, 2);
  expect([...shown(), dots(node)]).toEqual([true, true, 1]);
  tell(mail, false);
  expect([...shown(), dots(node)]).toEqual([true, false, 1]);
  NoticeMgr.Ins.removeCB(gifts);
  expect([...shown(), dots(node)]).toEqual([false, false, 0]);
});

test("a dot whose question fails leaves the others of its frame alone, and is reported once", async () => {
  const logged = vi.spyOn(NoticeMgr.Ins, "logError").mockReturnValue();
  NoticeMgr.Ins.registerCB(mail, () => {
    throw new Error("no such hero");
  });
  NoticeMgr.Ins.registerCB(gifts, () => true);
  for (let i = 0; i < 3; i++) checkAll();
  expect([NoticeMgr.Ins.isNoticeShow(menu), logged.mock.calls.length]).toEqual([true, 1]);
});

test("a dot moves with its key's binding, counts on request, and leaves destroyed nodes alone", () => {
  const [first, second] = [new Node(), new Node()];
  tell(gifts, 3);
  NoticeMgr.Ins.addNoticeListener(gifts, first);
  NoticeMgr.Ins.addNoticeListener(gifts, second, { showNum: true });
  NoticeMgr.Ins.removeNoticeListener(gifts, first);
  expect([dots(first), dots(second)]).toEqual([0, 1]);
  expect(second.getComponentInChildren(GameLabel)!.string).toBe("3");

  second.destroy();
  tell(gifts, 0);
  NoticeMgr.Ins.addNoticeListener(gifts, first);
  tell(gifts, 1);
  expect(dots(first)).toBe(1);
});

test("a dot that was on a greyed button is red again on the next one", async () => {
  void new FakeFiles({ "resources/index.json": { files: {}, textures: [], frames: {} } });
  const [greyed, next] = show({ children: { greyed: { GrayEffect: {} }, next: {} } }).children as [Node, Node];
  await loadFrame();
  NoticeMgr.Ins.addNoticeImg(greyed);
  const looks = (node: Node): unknown[] => node.getComponentsInChildren(Drawable).map(({ material }) => material?.effect);
  expect(looks(greyed)).toContain("2d-gray-sprite");
  NoticeMgr.Ins.removeNoticeImg(greyed);
  NoticeMgr.Ins.addNoticeImg(next);
  expect(looks(next)).toEqual([undefined, undefined]);
});

test.each<[when: string, frames: number, options?: { isOnScreen?: boolean; change?(): void }]>([
  ["a message of the server", 9, { change: () => SocketMgr.Ins.parserS2C(0, 0, 1, 1, false, new Uint8Array()) }],
  ["a screen has closed", 9, { change: () => UIMgr.Ins.dispatchEvent(UIEventType.Close, "CommonRewardView") }],
  ["a second, if it's on a screen", 110, { isOnScreen: true }],
  ["some seconds, if only others follow it", 600],
])("a dot follows its question after %s", (_when, frames, { isOnScreen, change } = {}) => {
  for (let i = 0; i < 100; i++) NoticeMgr.Ins.registerCB(NoticeType.getId(`other ${i}`), () => false);
  if (isOnScreen) NoticeMgr.Ins.addNoticeListener(mail, new Node());
  SocketMgr.Ins.register(1, 1, "NewsP", class extends message({}) {}, () => {});
  for (const isDue of [true, false]) {
    UpdateMgr.Ins.onUpdate(1);
    waiting[mail] = isDue;
    change?.();
    for (let i = 0; i < frames; i++) UpdateMgr.Ins.onUpdate(0.01);
    expect(NoticeMgr.Ins.isNoticeShow(menu)).toBe(isDue);
  }
});

test("while messages come all the time, each dot is asked twice a second", () => {
  const ask = vi.fn();
  NoticeMgr.Ins.registerCB(mail, ask);
  for (let i = 0; i < 200; i++) {
    NoticeMgr.Ins.checkSoon();
    UpdateMgr.Ins.onUpdate(0.01);
  }
  expect(ask).toHaveBeenCalledTimes(4);
});

test("a feature's dot lights as the feature opens", () => {
  const allow = vi.spyOn(UnlockMgr.Ins, "checkPass").mockReturnValue({ ...newUnlockResult(), allow: false });
  NoticeMgr.Ins.registerCB(mail, () => true, undefined, Feature.TrialBoss);
  const isLit = (): boolean => (checkAll(), NoticeMgr.Ins.isNoticeShow(menu));
  expect(isLit()).toBe(false);
  allow.mockReturnValue(newUnlockResult());
  CommonModule.Ins.updateWaitShowModuleByType([UnlockType.HangUpSection]);
  expect(isLit()).toBe(true);
});
