import { beforeEach, expect, test, vi } from "vitest";
import { newUnlockResult, UnlockMgr } from "@/core/manager/UnlockMgr";
import { Node } from "@/engine/Node";
import { GameLabel } from "@/extension/game/GameLabel";
import { message } from "@/extension/socket/fields";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { CommonModule } from "@/module/common/CommonModule";
import { NoticeImg } from "@/module/notice/NoticeImg";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { MODULE_Common_Enum as Feature, UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";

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
  for (let i = 0; i < 3; i++) UpdateMgr.Ins.onUpdate(1);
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

test.each([["within a second", [1, 10, 60], false], ["nine frames after a message of the server", [9], true]])(
  "a dot follows its question %s",
  (_when, rounds, isMessage) => {
    let isDue = false;
    const change = (): void => void (waiting[mail] = isDue);
    for (let i = 0; i < 100; i++) NoticeMgr.Ins.registerCB(NoticeType.getId(`other ${i}`), () => false);
    SocketMgr.Ins.register(1, 1, "NewsP", class extends message({}) {}, change);
    for (const frames of rounds) {
      for (isDue of [true, false]) {
        if (isMessage) SocketMgr.Ins.parserS2C(0, 0, 1, 1, false, new Uint8Array());
        else change();
        for (let i = 0; i < frames; i++) UpdateMgr.Ins.onUpdate(isMessage ? 0.01 : 1 / frames);
        expect(NoticeMgr.Ins.isNoticeShow(menu)).toBe(isDue);
      }
    }
  },
);

test("a feature's dot lights as the feature opens", () => {
  const allow = vi.spyOn(UnlockMgr.Ins, "checkPass").mockReturnValue({ ...newUnlockResult(), allow: false });
  NoticeMgr.Ins.registerCB(mail, () => true, undefined, Feature.TrialBoss);
  const isLit = (): boolean => (UpdateMgr.Ins.onUpdate(1), NoticeMgr.Ins.isNoticeShow(menu));
  expect(isLit()).toBe(false);
  allow.mockReturnValue(newUnlockResult());
  CommonModule.Ins.updateWaitShowModuleByType([UnlockType.HangUpSection]);
  expect(isLit()).toBe(true);
});
