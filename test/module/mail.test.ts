import { expect, test } from "vitest";
import { EMailType_Mail_Enum as Kind } from "@/proxy/proto/MailProto";
import { MailProxy } from "@/proxy/proxy/MailProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { UIMgr } from "@/core/manager/UIMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { extOf, isUnread, MailModule } from "@/module/mail/MailModule";
import type { MailDetailPanel } from "@/module/mail/MailDetailPanel";
import { MailItem } from "@/module/mail/MailItem";
import type { MailMainPanel } from "@/module/mail/MailMainPanel";
import type { MailPrivateSendPanel } from "@/module/mail/MailPrivateSendPanel";
import { ownText } from "@/module/mail/mailText";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { sendMail } from "../../server/mails";
import { onScreen, until } from "../support/client";
import { diamonds, startGame, trigger } from "../support/game";

/** In place of a uuid: all mails of a tab. */
const [ALL_OF_FIRST, ALL_OF_PETS] = ["", "FriendPet"];

const game = startGame("demo", () => MailModule.Ins.getMailList.length);

test("a mail pays once, all others of its tab at a stroke, and what is unread can't be deleted", async () => {
  const mails = () => MailModule.Ins.mailsOf(0);
  const before = diamonds();
  const month = mails().find(({ key }) => key === Kind.EMailTypeMonthCardReward)!;
  const { uuid } = month;
  MailProxy.Ins.DelMailRequest({ uuids: [uuid!] });
  MailProxy.Ins.ReadMailRequest({ uuid });
  MailProxy.Ins.ReadMailRequest({ uuid });
  await until(() => !isUnread(month));
  UIMgr.Ins.close("CommonRewardView", true);
  MailProxy.Ins.ReadMailRequest({ uuid: ALL_OF_FIRST });
  await until(() => !mails().some(isUnread));
  UIMgr.Ins.close("CommonRewardView", true);
  expect(diamonds() - before).toBe(420);
  expect(NoticeMgr.Ins.isNoticeShow(NoticeType.MailMain)).toBe(true);
  MailProxy.Ins.ReadMailRequest({ uuid: ALL_OF_PETS });
  await until(() => !NoticeMgr.Ins.isNoticeShow(NoticeType.MailMain));
  MailProxy.Ins.DelMailRequest({ uuids: mails().map((mail) => mail.uuid!) });
  await until(() => !mails().length);
});

test("unread mails come before read ones, those without a list of attachments after the others, and the newest first", async () => {
  const mail = (uuid: string, sendTime: number, status: number, attachs = "[]"): object => ({ uuid, key: 1, sendTime, status, attachs });
  const mails = [mail("read", 4, 1), mail("bare", 5, 0, ""), mail("gift", 1, 0, "[[1,1,5]]"), mail("news", 3, 0), mail("old", 2, 1)];
  UIMgr.Ins.open("MailMainPanel", UILayerType.View);
  await onScreen("MailMainPanel");
  MailModule.Ins.setMails(mails);
  const { list, _bottomTabbar } = (UIMgr.Ins.getView("MailMainPanel") as MailMainPanel).ui;
  expect(list.dataProvider.map(({ uuid }) => uuid)).toEqual(["news", "gift", "bare", "read", "old"]);
  // The other tab begins with its first mail, however far down the player was in this one.
  const many = (key: Kind) => Array.from({ length: 20 }, (_, i) => ({ ...mail(`${key} ${i}`, i, 0), key }));
  MailModule.Ins.setMails([...many(Kind.EMailTypeSystem), ...many(Kind.EMailTypeFriendPet)]);
  list.scrollToIndex(9);
  _bottomTabbar.setIndex(1);
  expect([list.dataProvider.length, list.scrollerView.offsetY]).toEqual([20, 0]);
});

test("a new mail arrives while the player plays, and goes when its time is over, yet not from who reads it", async () => {
  // The new day may bring others.
  const hasCome = () => [...MailModule.Ins.getMailList].find((mail) => ownText(mail) === "hello");
  sendMail(game.server.world, game.demo, { key: Kind.EMailTypeSystem, text: "hello", attachs: [[1, 1, 5]], days: 1 });
  await until(hasCome);
  UIMgr.Ins.open("MailDetailPanel", UILayerType.View, { uuid: hasCome()!.uuid });
  await onScreen("MailDetailPanel");
  TestProxy.Ins.MakeTestOperRequest({ cmd: "serverCrossDay", extra: JSON.stringify({ hours: 25 }) });
  await until(() => !hasCome());
  const { rt_content, btn_ope } = (UIMgr.Ins.getView("MailDetailPanel") as MailDetailPanel).ui;
  trigger(btn_ope);
  expect([rt_content.string, game.notices.at(-1)]).toEqual([expect.stringContaining("hello"), "邮件已过期"]);
});

test("the list shows how a letter begins as it was written, and cuts no sign in two", async () => {
  sendMail(game.server.world, game.demo, { key: Kind.EMailTypePersonalMessage, text: `1 < 2 & 3${"👨‍👩‍👧".repeat(30)}` });
  UIMgr.Ins.open("MailMainPanel", UILayerType.View);
  await onScreen("MailMainPanel");
  const previews = () => UIMgr.Ins.getView("MailMainPanel")!.root.getComponentsInChildren(MailItem).map(({ ui }) => ui.lb_content.string);
  await until(() => previews().includes(`1 < 2 & 3${"👨‍👩‍👧".repeat(21)}...`));
});

test("a letter is written by answering one, and answered in its turn", async () => {
  const letters = () => MailModule.Ins.mailsOf(0).filter(({ key }) => key === Kind.EMailTypePersonalMessage);
  const open = async <T>(name: string): Promise<T> => {
    await onScreen(name);
    return UIMgr.Ins.getView(name) as T;
  };
  UIMgr.Ins.open("MailDetailPanel", UILayerType.View, { uuid: letters()[0]!.uuid });
  const { btn_reply } = (await open<MailDetailPanel>("MailDetailPanel")).ui;
  trigger(btn_reply);
  const { et_input, btn_send } = (await open<MailPrivateSendPanel>("MailPrivateSendPanel")).ui;
  trigger(btn_send);
  et_input.enter("Thank you!\nWoof");
  trigger(btn_send);
  trigger(btn_send);
  await until(() => !UIMgr.Ins.isOpen("MailPrivateSendPanel"));
  game.server.world.skipTime(21);
  await until(() => letters().length > 1);
  expect(letters().map(extOf)).toMatchObject([{ playerId: 107 }, { playerId: 107, name: "露娜" }]);
});

const link = (param: string, label: string): string => `<u><color=79CEFF><on click='openURL' param='${param}'>${label}</on></color></u>`;

test.each([
  [
    "a link, its address further on", 1, "see [here] now (http://a.b/?c='d')!", "[]",
    `see ${link("&quot;http://a.b/?c=&apos;d&apos;&quot;", "here")} now !`,
  ],
  ["a picture's bracket is none", 1, "![x](y)", "[]", "![x](y)"],
  ["values fill their first place and nothing of each other", 1, "${0}${0}${1}${2}", '[[1,"$&${1}"],null]', " $&amp;${1}${0}${2}"],
  ["a dish goes by its name", 1, "${0}", '[[3,["",1,19]]]', " 烤红薯"],
  ["a value of an unknown kind is left out", 1, "a${0}b", '[[9,"x"]]', "ab"],
  [
    "what players write shows as it stands", Kind.EMailTypePersonalMessage, "&lt;on click='x'&gt;[free](javascript:x)", "[]",
    `&lt;on click=&apos;x&apos;&gt;${link("&quot;javascript:x&quot;", "javascript:x")}`,
  ],
])("a mail's text: %s", (_, kind, own, values, shown) => {
  expect(MailModule.Ins.getContentText(kind, values, own)).toBe(shown);
});

test("apostrophes come in several disguises, and a broken text is none", () => {
  expect([`["it&#039;s"]`, `["it\\\\'s"]`, "[", ""].map((content) => ownText({ content }))).toEqual(["it's", "it's", "", ""]);
});
