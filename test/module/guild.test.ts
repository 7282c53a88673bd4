import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { EditBox } from "@/engine/components/EditBox";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { ChatModule } from "@/module/chat/ChatModule";
import type { ChatView } from "@/module/chat/ChatView";
import { openScreen } from "@/module/common/openScreen";
import { GuildModule } from "@/module/guild/GuildModule";
import { PlayerModule } from "@/module/player/PlayerModule";
import { EChatChannelType_Chat_Enum as Channel } from "@/proxy/proto/ChatProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import {
  CreateGuildR_Guild_S2C, EGuildActionLogType_Guild_Enum as Log, EGuildPositionType_Guild_Enum as Post,
} from "@/proxy/proto/GuildProto";
import { pushGuild } from "../../server/guild/guildNews";
import { admit, allGuilds, dismiss, guildOf } from "../../server/guild/guilds";
import type { Player } from "../../server/Player";
import { settle } from "../../server/settle";
import { onScreen, until } from "../support/client";
import { answered, closeReward, logInAgain, startGame, waitAndTap } from "../support/game";
import { tryTap } from "../support/walk";

const type = (screen: string, box: string, text: string): void => {
  UIMgr.Ins.getView(screen)!.getElm(box)!.getComponent(EditBox)!.string = text;
};

const game = startGame();
/** The guild that takes everybody; resident 310 is in it. */
const easyGuild = () => guildOf(game.server.world.findPlayer(310), game.server.world)!;

let notices: unknown[];

/** Begins anew as the same player, who reads on. */
async function begin(ready: () => unknown): Promise<void> {
  await logInAgain(ready);
  notices = [];
  const { show } = PopMgr.Ins;
  PopMgr.Ins.show = (text) => void (notices.push(text), show.call(PopMgr.Ins, text));
}

async function unlockGuilds(): Promise<Player> {
  const [player] = Object.values(game.server.world.accounts[AgentMgr.Ins.account]!.players);
  Object.assign(player!.records.HangUpSystem!, { sectionId: 18, record: 17 });
  await begin(() => UnlockMgr.Ins.checkPass(Feature.Guild).allow && GuildModule.Ins.playerGuild);
  return player!;
}

test("a newcomer looks for a guild, is told what stands in the way, joins one and signs in", async () => {
  const player = await unlockGuilds();
  const { world } = game.server;
  world.accountOf(player)!.language = "en";
  await waitAndTap("联盟");
  type("GuildApplicationView", "searchEdt", "nobody");
  await waitAndTap("searchBtn", "没有找到联盟");
  type("GuildApplicationView", "searchEdt", "");
  await waitAndTap("searchBtn", "人数已满");
  expect(notices).toContain("人数已满");
  type("GuildApplicationView", "searchEdt", "Alpha");
  await waitAndTap("searchBtn", "requireBtn");
  expect(notices).toContain("您的战力不符合需求");
  expect(allGuilds(world).some(({ applicants }) => player.playerId in applicants)).toBe(false);
  type("GuildApplicationView", "searchEdt", "Snooze");
  await waitAndTap("searchBtn", "applyBtn");
  world.skipTime(15);
  await until(() => notices.includes("Snooze Lodge谢绝了你的申请"));
  type("GuildApplicationView", "searchEdt", "fresh");
  await waitAndTap("searchBtn", "applyBtn", "取 消", "applyBtn");
  expect(GuildModule.Ins.isApplied(easyGuild().id)).toBe(true);
  const before = ChatModule.Ins.GetMessageList(Channel.EChatChannelTypeGuild).length;
  world.skipTime(15);
  await onScreen("GuildMainView");
  await until(() => !UIMgr.Ins.isOpen("GuildApplicationView"));
  await until(() => ChatModule.Ins.GetMessageList(Channel.EChatChannelTypeGuild).length > before);
  // Its wars are yet to open.
  await answered();
  expect(notices).not.toContain("功能尚未解锁");

  await waitAndTap("管理中心", "signBtn");
  await closeReward();
  await waitAndTap("signBtn");
  expect(notices).toContain("今日已签到");
  await waitAndTap("leaveBtn", "confirmBtn");
  await until(() => !GuildModule.Ins.isJoinGuild);
  expect(UIMgr.Ins.shownNames.filter((name) => name.startsWith("Guild"))).toEqual([]);
  expect(notices).not.toContain("你被踢出了联盟");
  await waitAndTap("联盟", "applyBtn");
  expect(notices).toContain("退出联盟后10分钟内无法加入其他联盟");
});

test.each(["at once", "after a lost link"])("who is thrown out of a guild is told %s, and hears what the server says", async (when) => {
  const player = await unlockGuilds();
  const { world, sessions } = game.server;
  const guild = easyGuild();
  admit(guild, player, world);
  pushGuild([player], world);
  await until(() => GuildModule.Ins.isJoinGuild);
  openScreen("ChatView", { channelType: Channel.EChatChannelTypeGuild });
  await onScreen("ChatView");
  dismiss(guild, player, world, Log.TickOut);
  if (when === "at once") pushGuild([player], world);
  else for (const session of sessions) session.close();
  await until(() => notices.includes("你被踢出了联盟"), 20);
  expect(ChatModule.Ins.curChannel).toBe(Channel.SameServer);
  expect(UIMgr.Ins.getView<ChatView>("ChatView")!.messages).toEqual(ChatModule.Ins.unblockedMessages(Channel.SameServer));
});

test("a guild is founded once, however often its button is tapped and whatever happens to the answer", async () => {
  const player = await unlockGuilds();
  const { world } = game.server;
  await waitAndTap("联盟", "createBtn", "创建联盟");
  expect([notices.at(-1), guildOf(player, world)]).toEqual(["道具不足", undefined]);
  settle(player, [], [[1, 1, 500]]);
  const { length } = allGuilds(world);
  await begin(() => GuildModule.Ins.playerGuild);
  await waitAndTap("联盟", "createBtn");
  type("GuildCreationView2", "nameEdt", "Solo Paws");
  world.faults.cut = { after: 0, times: 1, of: CreateGuildR_Guild_S2C };
  await waitAndTap("confirmBtn");
  // Another frame may have been lost before the request was sent.
  await until(() => (GuildModule.Ins.isJoinGuild && UIMgr.Ins.isOpenAndShowed("GuildMainView")) || void tryTap("confirmBtn"));
  expect([allGuilds(world).length, player.holdings.money[1]]).toEqual([length + 1, 300]);
  expect(guildOf(player, world)).toMatchObject({ name: "Solo Paws", posts: { [player.playerId]: Post.EGuildPositionTypePresident } });
  expect(PlayerModule.Ins.playerInfo!.playerId).toBe(player.playerId);
});

test("who founds a guild is told of its founding, not welcomed as a member", async () => {
  settle(await unlockGuilds(), [], [[1, 1, 500]]);
  await begin(() => GuildModule.Ins.playerGuild);
  await waitAndTap("联盟", "createBtn", "confirmBtn");
  await onScreen("GuildMainView");
  expect(notices).toEqual(["创建成功"]);
});
