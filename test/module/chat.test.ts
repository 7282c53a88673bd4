import { expect, test, vi } from "vitest";
import { ListView } from "@/component/ui/list/ListView";
import { BroadcastLO } from "@/config/system";
import { GameHttp } from "@/core/http/GameHttp";
import { ModuleMgr } from "@/core/manager/ModuleMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import type { HttpParams } from "@/extension/http/HttpMgr";
import { Outcome } from "@/extension/socket/SentRequest";
import { GameRichText } from "@/extension/game/GameRichText";
import { ChatModule, type ChatMsgEntry } from "@/module/chat/ChatModule";
import { CheckedTexts } from "@/module/chat/checkedTexts";
import { ChatPmPlayerItem } from "@/module/chat/ChatPmPlayerItem";
import type { ChatPmView } from "@/module/chat/ChatPmView";
import { textFlowOf } from "@/module/chat/chatText";
import type { ChatView } from "@/module/chat/ChatView";
import type { TalkView } from "@/module/chat/TalkView";
import type { GuildChatItemComp } from "@/module/guild/GuildChatItemComp";
import type { HangUpView } from "@/module/hangup/HangUpView";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import type { OtherPlayerInfoPanel } from "@/module/player/OtherPlayerInfoPanel";
import { PlayerModule } from "@/module/player/PlayerModule";
import { EChatChannelType_Chat_Enum as Channel } from "@/proxy/proto/ChatProto";
import { SystemMessageShow_Common_Enum as Place } from "@/proxy/proto/CommonProto";
import { EGuildPositionType_Guild_Enum as Post } from "@/proxy/proto/GuildProto";
import { MailProxy } from "@/proxy/proxy/MailProxy";
import { UILayerType } from "@/extension/view/ViewEnums";
import type { Node } from "@/engine/Node";
import { ChatProxy } from "@/proxy/proxy/ChatProxy";
import { guildOf } from "../../server/guild/guilds";
import { mailbox } from "../../server/mails";
import { addLine, linesIn } from "../../server/resident/talk";
import { onScreen, until } from "../support/client";
import { outcome, skipTime, startGame, trigger } from "../support/game";
import { at, finger, step, tap, tapAtTime } from "../support/scene";
import { openScreen } from "../support/screens";
import { simplifiedSigns } from "../support/simplified";

const hasTalks = (): boolean =>
  ChatModule.Ins.GetMessageList(Channel.SameServer).length > 0 && ChatModule.Ins.GetPrivatePlayerList().length > 0;
const game = startGame("demo", hasTalks);

const view = <T>(name: string): T => UIMgr.Ins.getView(name) as T;
const lines = ({ ui }: TalkView): (string | undefined)[] =>
  ui.chat_list.dataProvider.map(({ info }: { info: { content?: string } }) => info.content);

/** Pulls the list down past its top, by a finger that is lifted below it. */
function pull({ ui: { chat_scr } }: TalkView): void {
  chat_scr.scrollToTop();
  const one = finger();
  one.down(at(chat_scr.node));
  const below = at(chat_scr.node, 0, -chat_scr.node.height);
  one.move(below);
  one.up(below);
}

function say(talk: TalkView, text: string): void {
  talk.ui.input_edt.enter(text);
  trigger(talk.ui.send_btn);
}

test("what the player says reaches everybody once, somebody answers, and who is blocked falls silent", async () => {
  await openScreen("ChatView", until);
  const chat = view<ChatView>("ChatView");
  say(chat, "hello <b>idiot</b>");
  trigger(chat.ui.send_btn);
  await until(() => lines(chat).includes("hello <b>*****</b>"));
  await until(() => !chat.ui.input_edt.string);
  say(chat, "too soon");
  const answer = lines(chat).indexOf("hello <b>*****</b>") + 1;
  game.server.world.skipTime(4);
  await until(() => lines(chat).length > answer);
  expect(lines(chat).filter((text) => text === "hello <b>*****</b>" || text === "too soon")).toHaveLength(1);
  expect(chat.ui.input_edt.string).toBe("too soon");

  const row = chat.ui.chat_list.getItemCompByIndex<GuildChatItemComp>(answer)!;
  const friend = row.data.info.fromPlayer!.playerId!;
  const strip = view<HangUpView>("HangUpView").root.find("chat_mini_list")!.getComponent(ListView)!;
  /** Whether the friend's words stand in the chat, and in the strip at home. */
  const isHeard = (): boolean[] =>
    [chat.messages, strip.dataProvider as ChatMsgEntry[]].map((all) => all.some(({ info }) => info.fromPlayer?.playerId === friend));
  expect(isHeard()).toEqual([true, true]);
  trigger(row.ui.btn_block);
  await until(() => !isHeard().includes(true));
  MailProxy.Ins.TickOutMailBlackListRequest({ blackId: friend });
  await until(() => !isHeard().includes(false));
});

test("a quick tap on a message and one on its sender's head block nobody, though the menu has come there", async () => {
  await openScreen("ChatView", until);
  step(1);
  const { chat_list } = view<ChatView>("ChatView").ui;
  const rows = chat_list.dataProvider.map((_, i) => chat_list.getItemCompByIndex<GuildChatItemComp>(i)!);
  const { playerHead_node, touchArea, btn_gp, btn_block } = rows.at(-2)!.ui;
  const blocked = vi.spyOn(MailProxy.Ins, "JoinMailBlackListRequest");
  const now = performance.now() + 1000;
  vi.spyOn(performance, "now").mockReturnValue(now);
  tapAtTime(touchArea.node, now);
  for (const one of [playerHead_node, btn_block]) tapAtTime(one.node, now + 200);
  expect([btn_gp.active, blocked.mock.calls]).toEqual([true, []]);
  tapAtTime(btn_block.node, now + 600);
  expect(blocked).toHaveBeenCalledTimes(1);
});

test("who has just written waits before the next message, also in a chat opened anew", async () => {
  await openScreen("ChatView", until);
  say(view("ChatView"), "hello");
  await until(() => !view<ChatView>("ChatView").ui.input_edt.string);
  UIMgr.Ins.close("ChatView", true);
  await openScreen("ChatView", until);
  say(view("ChatView"), "too soon");
  expect(game.notices.at(-1)).toMatch(/^口舌干燥的，请休息\d秒$/);
});

test("the chat lies before what the player was looking at, and a tap beside it leads back there", async () => {
  await openScreen("ChatView", until);
  step(1);
  const { x, y, width, height } = view<ChatView>("ChatView").root.worldRect;
  tap({ x: x + width / 2, y: y + height + 80 });
  await until(() => !UIMgr.Ins.isOpen("ChatView"));
});

test("what a guild says stays among its members, and who has blocked the player isn't written to", async () => {
  const { demo, server: { world } } = game;
  const said = (message: object) => outcome(ChatProxy.Ins.SendMessageRequest({ content: "woof", ...message }));
  vi.spyOn(world, "isOnline").mockReturnValue(true);
  const told = vi.spyOn(world, "push");
  expect(await said({ channelType: Channel.EChatChannelTypeGuild })).toBe(Outcome.Reply);
  const calls = told.mock.calls.filter(([, , push]) => (push as { message?: { content: string } }).message?.content === "woof");
  const strangers = calls.filter(([hearer]) => guildOf(hearer, world) !== guildOf(demo, world));
  expect([calls.length > 0, strangers]).toEqual([true, []]);
  const { playerId } = world.findPlayer(107);
  mailbox(world.findPlayer(107)).blackList = [demo.playerId];
  expect(await said({ channelType: Channel.EChatChannelTypePrivate, playerId })).toBe(Outcome.Refused);
});

test.each([true, false])("a guild answers a question without an error though members have left, who asked: %s", async (isAsker) => {
  const { demo, server: { world } } = game;
  const channelType = Channel.EChatChannelTypeGuild;
  const [{ posts }, lines] = [guildOf(demo, world)!, linesIn(world, demo, channelType)];
  await outcome(ChatProxy.Ins.SendMessageRequest({ content: "woof", channelType }));
  const { length } = lines;
  const leaving = Object.keys(posts).map(Number).filter((id) => (id === demo.playerId) === isAsker);
  for (const id of leaving) delete posts[id];
  posts[Number(Object.keys(posts)[0])] = Post.EGuildPositionTypePresident;
  const reported = vi.spyOn(world, "report");
  world.skipTime(4);
  expect([lines.length > length, reported.mock.calls]).toEqual([true, []]);
});

test("residents talk in the language of who plays", async () => {
  const { world } = game.server;
  const hall = linesIn(world, world.demo, Channel.SameServer);
  for (const language of ["cn", "tw", "en"]) {
    world.accountOf(world.demo)!.language = language;
    const before = hall.at(-1)!.msgId;
    const said = (): string[] => hall.filter(({ msgId, broadcastId }) => msgId > before && !broadcastId).map(({ content }) => content);
    for (let i = 1; i < 5; i++) {
      world.skipTime(80);
      await until(() => said().length >= i);
    }
    expect(said().filter((text) => /\p{Script=Han}/u.test(text))).toHaveLength(language === "en" ? 0 : said().length);
    if (language === "tw") expect(said().filter(simplifiedSigns)).toEqual([]);
  }
});

test("a private talk begins on the other player's card, is answered, and ends with its last partner", async () => {
  const [partner] = game.server.world.players.filter(({ name }) => name === "露娜");
  await openScreen("ChatView", until);
  UIMgr.Ins.open("OtherPlayerInfoPanel", UILayerType.View, { playerId: partner!.playerId });
  await onScreen("OtherPlayerInfoPanel");
  trigger(view<OtherPlayerInfoPanel>("OtherPlayerInfoPanel").ui.btn_chat);
  await onScreen("ChatPmView");
  const talk = view<ChatPmView>("ChatPmView");
  trigger(talk.ui.emoji_btn);
  trigger(talk.ui.chat_emoji_list.getItemNodeByIndex(6));
  expect([talk, view<ChatView>("ChatView")].map(({ ui }) => ui.input_edt.string), "not into the chat below").toEqual(["/07", ""]);
  say(talk, "你好 /07");
  await until(() => lines(talk).length === 1);
  game.server.world.skipTime(4);
  await until(() => lines(talk).length === 2);
  await until(() => !ChatModule.Ins.hasUnReadMsg(partner!.playerId));
  for (let left = 3; left; left--) {
    const heads = talk.ui.pm_head_list.dataProvider.length;
    trigger(talk.ui.pm_head_list.getItemByIndex(heads - 2)!.getComponent(ChatPmPlayerItem)!.ui.rm_btn);
    await until(() => !UIMgr.Ins.isOpen("ChatPmView") || talk.ui.pm_head_list.dataProvider.length < heads);
  }
  expect(UIMgr.Ins.isOpen("ChatPmView")).toBe(false);
});

test("whom the player hasn't talked to yet is named over the talk", async () => {
  const { playerId, name } = game.server.world.findPlayer(101);
  await outcome(ChatProxy.Ins.AddChatListRequest({ tPlayerId: playerId }));
  UIMgr.Ins.open("ChatPmView", UILayerType.View, { privateId: playerId });
  await onScreen("ChatPmView");
  const head = view<ChatPmView>("ChatPmView").ui.pm_head_list.getItemByIndex(0)!.getComponent(ChatPmPlayerItem)!;
  await until(() => head.ui.player_name_lb.string === name);
});

test("whoever is tapped among the heads stays in place", async () => {
  const partners = game.server.world.players.slice(0, 12).map(({ playerId }) => ({ playerId }));
  ChatModule.Ins.SetPrivateChatList(partners);
  UIMgr.Ins.open("ChatPmView", UILayerType.View, { privateId: partners[0]!.playerId });
  await onScreen("ChatPmView");
  const { pm_head_list } = view<ChatPmView>("ChatPmView").ui;
  trigger(pm_head_list.getItemByIndex(3));
  for (let frame = 0; frame < 30; frame++) step();
  expect([pm_head_list.dataProvider[3].isSelect, pm_head_list.scrollerView.offsetX]).toEqual([true, 0]);
});

test("a private talk is there whole, and pulls go back as far as it does, through pages that hold other talks only", async () => {
  const page = (playerId: number, first: number, count: number): object[] =>
    Array.from({ length: count }, (_, i) => ({ msgId: first + i, channelType: 3, content: `${first + i}`, fromPlayer: { playerId } }));
  ChatModule.Ins.SetMessageList({ channelType: Channel.EChatChannelTypePrivate }, page(107, 900, 2) as never[]);
  const pages = new Map([[900, page(103, 500, 20)], [500, page(107, 100, 30)]]);
  const asked: unknown[] = [];
  vi.spyOn(ChatProxy.Ins, "GetChatListRequest").mockImplementation((request) => {
    asked.push(request!.msgId);
    void Promise.resolve().then(() => ChatModule.Ins.SetMessageList(request!, (pages.get(request!.msgId!) ?? []) as never[]));
    return undefined as never;
  });
  ChatModule.Ins.SetPrivateChatList([{ playerId: 107 }]);
  UIMgr.Ins.open("ChatPmView", UILayerType.View, { privateId: 107 });
  await onScreen("ChatPmView");
  const talk = view<ChatPmView>("ChatPmView");
  pull(talk);
  await until(() => lines(talk).length === 32);
  expect([lines(talk)[0], asked]).toEqual(["100", [900, 500]]);
  pull(talk);
  await until(() => game.notices.includes("没有历史记录"));
  expect(asked).toEqual([900, 500, 100]);
});

test("messages that the player has pulled in stay during a look at another channel, unless the channel is loaded anew", async () => {
  const talked = Array.from({ length: 50 }, (_, i) => ({ msgId: 1e9 + i, channelType: Channel.SameServer, fromPlayer: { playerId: 103 } }));
  ChatModule.Ins.SetMessageList({ channelType: Channel.SameServer }, talked as never[]);
  await openScreen("ChatView", until);
  const chat = view<ChatView>("ChatView");
  const { tabbar } = chat.ui;
  const lookAtGuild = (meanwhile = (): void => {}): number => {
    tabbar.setIndex(1);
    meanwhile();
    tabbar.setIndex(0);
    return lines(chat).length;
  };
  expect(lines(chat)).toHaveLength(20);
  pull(chat);
  expect([lines(chat).length, lookAtGuild()]).toEqual([40, 40]);
  expect(lookAtGuild(() => ChatModule.Ins.SetMessageList({ channelType: Channel.SameServer }, []))).toBe(20);
});

test("an open chat lets go of old messages while it follows new ones, but not while the player reads them", async () => {
  await openScreen("ChatView", until);
  const chat = view<ChatView>("ChatView");
  const { chat_scr } = chat.ui;
  let said = 0;
  const hear = (count: number): number[] =>
    Array.from({ length: count }, () => {
      const news = { msgId: 2e12 + ++said, channelType: Channel.SameServer, content: `${said}`, fromPlayer: { playerId: 103 } };
      ChatModule.Ins.AddNewMsg(news as never);
      return lines(chat).length;
    });
  const distance = (): number => chat_scr.getMaxScrollOffset().y - chat_scr.offsetY;
  // Without a frame, as while the page is hidden.
  expect([Math.max(...hear(300)), lines(chat).at(-1)]).toEqual([100, "300"]);
  while (lines(chat).length < 100) hear(1);
  step(0.3);
  const { height } = chat.ui.chat_list.getItemNodeByIndex(99)!;
  expect([distance(), hear(1)]).toEqual([0, [20]]);
  expect(distance(), "the new one still glides in").toBeCloseTo(height + 8);

  pull(chat);
  const [oldest] = lines(chat);
  expect(Number(lines(chat).at(-1)) - Number(oldest)).toBe(lines(chat).length - 1);
  expect([hear(150).at(-1), lines(chat)[0]]).toEqual([lines(chat).length, oldest]);
  trigger(chat.ui.new_msg_tip);
  step(0.3);
  expect([lines(chat).length, lines(chat).at(-1), distance()]).toEqual([20, `${said}`, 0]);

  chat.ui.tabbar.setIndex(1);
  hear(150);
  chat.ui.tabbar.setIndex(0);
  expect([lines(chat).length, lines(chat).at(-1)]).toEqual([20, `${said}`]);
});

test("the head of who wrote last stands on the home screen and opens the talk, until they are blocked", async () => {
  const bubble = (): Node => view<HangUpView>("HangUpView").root.find("btn_pm")!;
  await until(() => bubble().active);
  const writer = ChatModule.Ins.lastUnread;
  trigger(bubble());
  await onScreen("ChatPmView");
  expect(view<ChatPmView>("ChatPmView").messages.at(-1)!.info.fromPlayer!.playerId).toBe(writer);
  await until(() => !bubble().active);
  UIMgr.Ins.close("ChatPmView", true);

  const say = (msgId: number): void =>
    ChatModule.Ins.AddNewMsg({ msgId, channelType: Channel.EChatChannelTypePrivate, fromPlayer: { playerId: writer } } as never);
  say(2e12);
  expect(bubble().active).toBe(true);
  MailProxy.Ins.JoinMailBlackListRequest({ blackId: writer });
  await until(() => !bubble().active);
  say(2e12 + 1);
  expect(bubble().active).toBe(false);
});

test("a talk that the player has put away is no news any more", async () => {
  await until(() => ChatModule.Ins.lastUnread);
  const writer = ChatModule.Ins.lastUnread;
  ChatProxy.Ins.RemoveChatListRequest({ tPlayerId: writer });
  await until(() => ChatModule.Ins.lastUnread !== writer);
});

test("what residents win passes over the home screen, once for each", async () => {
  const shown = (): string => (view<HangUpView>("HangUpView").root.find("broadcast_lb")!.getComponent(GameRichText)!).string;
  game.server.world.skipTime(21);
  await until(() => shown().includes("#ff8a70"));
  expect(ChatModule.Ins.broadcastPopInfoQueue.length).toBe(0);
  const told = ChatModule.Ins.GetMessageList(Channel.SameServer).getArray().filter(({ info }) => info.broadcastId);
  expect(told.map(({ textFlow }) => textFlow)).toEqual([shown()]);
  const strip = view<HangUpView>("HangUpView").root.find("chat_mini_list")!.getComponent(ListView)!;
  expect(strip.dataProvider.map(({ textFlow }: { textFlow: string }) => textFlow)).not.toContain(shown());

  // Nor do they drive away what players have said.
  const { length } = strip.dataProvider;
  for (let i = 0; i < 10; i++) {
    const news = { msgId: 3e12 + i, channelType: Channel.SameServer, fromPlayer: { playerId: 107 }, broadcastId: 1, content: "[]" };
    ChatModule.Ins.AddNewMsg(news as never);
  }
  expect([length > 0, strip.dataProvider.length]).toEqual([true, length]);

  // What is only for the chat doesn't pass by, and stands there.
  vi.spyOn(BroadcastLO, "get").mockReturnValue({ ...BroadcastLO.get(1)!, content: "今晚维护", show: Place.ChatChannel });
  ChatModule.Ins.AddNewMsg({ msgId: 4e12, channelType: Channel.SameServer, broadcastId: 1, content: "[]" } as never);
  expect(strip.dataProvider.at(-1)).toMatchObject({ textFlow: expect.stringContaining("今晚维护") as string });
});

test("new words glide into the strip at home, which shows of long ones the beginning", async () => {
  const strip = view<HangUpView>("HangUpView").root.find("chat_mini_scr")!;
  const list = strip.find("chat_mini_list")!;
  const say = (msgId: number, content: string): void =>
    ChatModule.Ins.AddNewMsg({ msgId, channelType: Channel.SameServer, fromPlayer: { playerId: 107, name: "雪糕" }, content } as never);
  /** How far the strip's edges lie from those of its last line. */
  const gaps = (): { top: number; bottom: number } => {
    const [frame, line] = [strip.worldRect, list.children.at(-1)!.worldRect];
    return { top: Math.round(frame.y + frame.height - line.y - line.height), bottom: Math.round(line.y - frame.y) };
  };
  say(2e12, "好");
  expect(gaps().bottom).toBeLessThan(0);
  await until(() => !gaps().bottom);
  say(2e12 + 1, "一起去吧".repeat(15));
  await until(() => !gaps().top);
  // Nothing of them stays above the next ones without its beginning.
  say(2e12 + 2, "好");
  expect(gaps().top).toBeGreaterThan(0);
  await until(() => !gaps().top);
});

test("what the player reads in the guild's chat isn't news on the home screen", async () => {
  const isNews = (): boolean => NoticeMgr.Ins.isNoticeShow(NoticeType.ChatHangupView);
  const say = (msgId: number): void =>
    ChatModule.Ins.AddNewMsg({ msgId, channelType: Channel.EChatChannelTypeGuild, fromPlayer: { playerId: 107 } } as never);
  say(2e12);
  expect(isNews()).toBe(true);
  UIMgr.Ins.open("ChatView", UILayerType.View, { channelType: Channel.EChatChannelTypeGuild });
  await onScreen("ChatView");
  say(2e12 + 1);
  expect(isNews()).toBe(false);
});

test("a bubble is as wide as its line, and as wide as can be around more", async () => {
  await openScreen("ChatView", until);
  const sizeOf = (content: string): number[] => {
    ChatModule.Ins.AddNewMsg({ msgId: 2e12, channelType: Channel.SameServer, fromPlayer: { playerId: 107 }, content } as never);
    const { chat_list } = view<ChatView>("ChatView").ui;
    const { content_bg, content_lb } = chat_list.getItemCompByIndex<GuildChatItemComp>(chat_list.dataProvider.length - 1)!.ui;
    const { width, height } = content_bg.node;
    return [Math.round(width - content_lb.node.width), width, height];
  };
  const [margin, , height] = sizeOf("woof");
  expect([margin, height, sizeOf("woof ".repeat(30))[1]]).toEqual([40, 42, 440]);
});

test("an own message of several lines begins at the left of its bubble", async () => {
  await openScreen("ChatView", until);
  const fromPlayer = { playerId: PlayerModule.Ins.playerId };
  const content = `woof ${"w".repeat(24)} `.repeat(2);
  ChatModule.Ins.AddNewMsg({ msgId: 2e12, channelType: Channel.SameServer, fromPlayer, content } as never);
  const { chat_list } = view<ChatView>("ChatView").ui;
  const { content_bg, content_lb } = chat_list.getItemCompByIndex<GuildChatItemComp>(chat_list.dataProvider.length - 1)!.ui;
  expect(content_lb.node.worldRect.x - content_bg.node.worldRect.x).toBeCloseTo(14);
});

test("one menu is open at a time, and each message can be reported once in five seconds", async () => {
  const reported: unknown[] = [];
  vi.spyOn(GameHttp, "get").mockImplementation((_host, params: HttpParams) => {
    const content = new Map([...params]).get("from_content");
    if (content) reported.push(content);
  });
  await openScreen("ChatView", until);
  const [first, second] = [0, 1].map((i) => view<ChatView>("ChatView").ui.chat_list.getItemCompByIndex<GuildChatItemComp>(i)!);
  trigger(first!.ui.touchArea);
  expect(first!.ui.btn_gp.active).toBe(true);
  second!.ui.touchArea.dispatchEvent(BtnEventType.OnTouchStart);
  expect(first!.ui.btn_gp.active).toBe(false);
  for (const { ui } of [first!, second!, first!]) trigger(ui.btn_jubao);
  expect(reported).toEqual([first, second].map((row) => row!.data.info.content));
  expect(game.notices).toContain("操作频繁，请稍后5s后再试");
});

test("who asks for the talk between servers before it begins is told so, and hears their own server", async () => {
  vi.spyOn(TimerManager.Ins, "getServerOpenDays").mockReturnValue(ChatModule.ServerChatOpenLimint - 1);
  const told = vi.spyOn(PopMgr.Ins, "addMidMsg");
  UIMgr.Ins.open("ChatView", UILayerType.View, { channelType: Channel.EChatChannelTypeZone });
  await onScreen("ChatView");
  expect(told.mock.calls).toEqual([["跨服聊天尚未开启"]]);
  expect(ChatModule.Ins.curChannel).toBe(Channel.SameServer);
});

test("between servers nobody says anything before those talk to each other", () => {
  const { world } = game.server;
  const hall = linesIn(world, world.demo, Channel.EChatChannelTypeZone);
  const said = [ChatModule.ServerChatOpenLimint - 1, ChatModule.ServerChatOpenLimint].map((age) => {
    vi.spyOn(world, "age", "get").mockReturnValue(age);
    const before = hall.length;
    world.skipTime(80);
    return hall.length > before;
  });
  expect(said).toEqual([false, true]);
});

test("when servers begin to talk to each other, who is there and can chat sees what was said before", async () => {
  const { world } = game.server;
  const channelType = Channel.EChatChannelTypeZone;
  const hall = linesIn(world, world.demo, channelType);
  addLine([hall], { channelType, from: world.demo.playerId, sendDt: world.now, content: "first" });
  vi.spyOn(TimerManager.Ins, "getServerOpenDays").mockReturnValue(ChatModule.ServerChatOpenLimint);
  const ask = vi.spyOn(ChatModule.Ins, "requestPage");
  const locked = { ...UnlockMgr.Ins.checkPass(ChatModule.Ins.moduleId), allow: false };
  const unlock = vi.spyOn(UnlockMgr.Ins, "checkPass").mockReturnValue(locked);
  ModuleMgr.Ins.updateData(true);
  expect(ask).not.toHaveBeenCalled();
  unlock.mockRestore();
  ModuleMgr.Ins.updateData(true);
  await until(() => [...ChatModule.Ins.GetMessageList(channelType)].some(({ info }) => info.content === "first"));
});

test("translations asked for together each get their own answer, which shows below the message", async () => {
  ZoneUtils.Ins.area = ZoneType.EN;
  const asked: string[] = [];
  SDKMgr.Ins.sdk.translateContent = ({ content }) => void asked.push(String(content));
  await openScreen("ChatView", until);
  const rows = [0, 1].map((i) => view<ChatView>("ChatView").ui.chat_list.getItemCompByIndex<GuildChatItemComp>(i)!);
  for (const { ui } of rows) trigger(ui.btn_translate);
  for (const [i, { data, ui }] of rows.entries()) {
    await until(() => asked.length === i + 1);
    SDKMgr.Ins.dispatchEvent(SDKMgrEvents.chatTranslation, { result: "0", contentTranslated: `<${i}>` });
    expect([asked[i], data.translated]).toEqual([data.info.content, `<${i}>`]);
    expect([ui.translate_bg.active, ui.btn_translate.node.active]).toEqual([true, true]);
  }
});

test("a translation shows below its message, though older ones have come in above meanwhile", async () => {
  ZoneUtils.Ins.area = ZoneType.EN;
  const translateContent = vi.fn();
  SDKMgr.Ins.sdk.translateContent = translateContent;
  await openScreen("ChatView", until);
  const { ui: { chat_list } } = view<ChatView>("ChatView");
  const messages = chat_list.dataProvider;
  const rowAt = (index: number): GuildChatItemComp => chat_list.getItemCompByIndex(index)!;
  chat_list.dataProvider = messages.slice(1);
  trigger(rowAt(0).ui.btn_translate);
  await until(() => translateContent.mock.calls.length);
  chat_list.dataProvider = messages;
  SDKMgr.Ins.dispatchEvent(SDKMgrEvents.chatTranslation, { result: "0", contentTranslated: "Hello" });
  expect([0, 1, 2].map((i) => rowAt(i).ui.translate_bg.active)).toEqual([false, true, false]);
});

test("a translation stays if another one gets no answer", async () => {
  ZoneUtils.Ins.area = ZoneType.EN;
  const translateContent = vi.fn();
  SDKMgr.Ins.sdk.translateContent = translateContent;
  await openScreen("ChatView", until);
  const rowAt = (index: number): GuildChatItemComp => view<ChatView>("ChatView").ui.chat_list.getItemCompByIndex(index)!;
  const translate = async (index: number): Promise<void> => {
    const { length } = translateContent.mock.calls;
    trigger(rowAt(index).ui.btn_translate);
    await until(() => translateContent.mock.calls.length > length);
  };
  await translate(0);
  SDKMgr.Ins.dispatchEvent(SDKMgrEvents.chatTranslation, { result: "0", contentTranslated: "Hello" });
  await skipTime(6);
  await translate(0);
  // The next one is asked for once the last one has timed out.
  await translate(1);
  expect(rowAt(0).ui.translate_bg.active).toBe(true);
});

test("who writes where the word service's address is mistyped is told each time that it failed", () => {
  vi.spyOn(SDKMgr.Ins, "getPerformConfig").mockReturnValue("https://words.example");
  const texts = new CheckedTexts();
  for (let i = 0; i < 2; i++) texts.send([{ text: "汪" }], () => undefined);
  expect(game.notices).toEqual(["请求失败，请重试", "请求失败，请重试"]);
});

test("tags that players write stay text, and only faces become pictures", () => {
  const face = (number: string): string => `<img src='chat/new_ui/emoji/bq_icon_expression${number}' width=26 height=26/>`;
  expect(textFlowOf("<on click='x'>/03/00/7 1/16", "aabbcc")).toBe(
    `<outline color=#000000 width=2><color=#aabbcc>&lt;on click=&apos;x&apos;&gt;${face("03")}/00/7 1/16</color></outline>`,
  );
});
