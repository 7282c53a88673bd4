import { expect, test, vi } from "vitest";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { EditBox } from "@/engine/components/EditBox";
import { List } from "@/extension/basecore/List";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { BattleModule, BattleModuleEventType } from "@/module/battle/BattleModule";
import { FriendModule } from "@/module/friend/FriendModule";
import { goodsOf } from "@/module/shop/goodsOf";
import { ShopModule } from "@/module/shop/ShopModule";
import { textFields } from "@/platform/textFields";
import { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { FriendRewardGiveType_Friend_Enum as Gift } from "@/proxy/proto/FriendProto";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { areFriends, befriend, friendship, friendsOf } from "../../server/friend/friends";
import { hasHome } from "../../server/home/homes";
import { hangUp } from "../../server/modes/hangUp";
import { changeHoldings } from "../../server/Player";
import { Caller } from "../support/Caller";
import { until } from "../support/client";
import { logInAgain, startGame, waitAndTap } from "../support/game";
import { openScreen } from "../support/screens";
import { tryTap } from "../support/walk";

const isReady = () => FriendModule.Ins.friendList.length && FriendModule.Ins.goodList.length;
const game = startGame("demo", isReady);

const friends = () => FriendModule.Ins.friendList.map(({ baseInfo }) => baseInfo!.name!);
const GROCERY = 2;
const [DIAMOND, FRIENDSHIP, GIVEN_DIAMOND] = [1, 11, 23];

function search(text: string): Promise<void> {
  UIMgr.Ins.getView("FriendView")!.root.find("_bg_search")!.getComponent(EditBox)!.string = text;
  return waitAndTap("_searchBtn");
}

test("who is asked becomes a friend; hearts go out and come in once a day, and buy something", async () => {
  const { demo, server: { world } } = game;
  const before = friends().length;
  await waitAndTap("btn_left_bottom", "好友", "推荐好友", "加好友");
  const asked = FriendModule.Ins.recommendList.find(({ relation }) => relation)!.baseInfo!.name!;
  world.skipTime(10);
  await until(() => friends().includes(asked));
  // Who turns one away keeps the others who ask.
  await waitAndTap("申请列表", "btn_refuse", "全部同意");
  await until(() => friends().length === before + 2);
  const settled = friendsOf(demo, world).filter((friend) => hasHome(friend, world));
  await until(() => settled.every(({ playerId }) => FriendModule.Ins.getCanByPlayerId(playerId)));
  expect(FriendModule.Ins.requestList).toEqual([]);

  const points = (): number => demo.holdings.money[FRIENDSHIP]!;
  const had = points();
  const waiting = friendship(demo, world).hearts.length;
  world.faults.cut = { after: 0, times: 1 };
  await waitAndTap("我的好友", "一键收送");
  await until(() => {
    if (!FriendModule.Ins.friendList.length) return false;
    if (!FriendModule.Ins.hasGift()) return true;
    // Another heart may come in meanwhile.
    UIMgr.Ins.close("CommonRewardView", true);
    return void tryTap("一键收送");
  });
  const each = (points() - had) / waiting;
  expect(each).toBeGreaterThan(0);
  for (const friend of friendsOf(demo, world)) expect(friendship(friend, world).hearts).toEqual([demo.playerId]);
  world.skipTime();
  const hasHeart = ({ playerId }: { playerId: number }): boolean => FriendModule.Ins.canGetGift(playerId, Gift.Heart);
  await until(() => friendsOf(demo, world).every(hasHeart));
  // The answer that was cut off may have come after all.
  UIMgr.Ins.close("CommonRewardView", true);
  await waitAndTap("一键收送");
  await until(() => !FriendModule.Ins.hasGift());
  await until(() => tryTap("btn_close") || UIMgr.Ins.close("CommonRewardView", true));
  await waitAndTap("黑市", "杂货铺");
  const saved = points();
  const isAffordable = ([, code, price]: readonly number[]): boolean => code === FRIENDSHIP && price! <= saved;
  const gift = goodsOf(ShopModule.Ins.getLocalShopInfo(GROCERY)!).find(({ data }) => data.costs.triples.some(isAffordable))!;
  ShopModule.Ins.buyGoods(gift.alterOptiId, gift.grid, 1);
  await until(() => points() < saved);
});

test("recommendations change for diamonds, and nothing is sent without any", async () => {
  const { demo, server: { world } } = game;
  const ids = () => friendship(demo, world).recommended.join();
  await waitAndTap("btn_left_bottom", "好友", "推荐好友", "免费刷新");
  const free = ids();
  const { money } = demo.holdings;
  await waitAndTap("刷新");
  expect(ids()).not.toBe(free);
  expect(demo.holdings.money[DIAMOND]).toBe(money[DIAMOND]! - 10);

  changeHoldings(demo, { money: { ...money, [DIAMOND]: 0, [GIVEN_DIAMOND]: 0 } });
  await logInAgain(isReady);
  const shown = ids();
  await waitAndTap("btn_left_bottom", "好友", "推荐好友", "刷新");
  expect([ids(), SocketMgr.Ins.pendingRequests.length]).toEqual([shown, 0]);
});

test("who has no home yet hears which stage opens friends' dishes, and finds one at home as soon as it's reached", async () => {
  hangUp(game.demo).sectionId = 15;
  await logInAgain(isReady);
  const told = vi.spyOn(PopMgr.Ins, "show");
  await openScreen("FriendView", until);
  await waitAndTap("btn_capture");
  expect([told.mock.calls, UIMgr.Ins.isOpen("FriendCanInfoPanel")]).toEqual([[["探险通关18关解锁"]], false]);
  TestProxy.Ins.HangUpSkipLayerRequest({ section: 19 });
  await until(() => FriendModule.Ins.getMyselfCan()?.canInfo?.level);
});

test("who says yes while no list of friends is open is a neighbour from then on", async () => {
  const { demo, server: { world } } = game;
  const other = world.players.find((one) => one !== demo && hasHome(one, world) && !areFriends(one, demo))!;
  befriend(other, demo, world);
  await until(() => FriendModule.Ins.getCanByPlayerId(other.playerId));
});

test("a list of friends shows at once who comes and goes, also alone on another server", async () => {
  const { demo, server: { url, world } } = game;
  const caller = await new Caller(url, "rex").logIn(2);
  const friend = world.findPlayer(caller.playerId);
  befriend(friend, demo, world);
  for (const isOnline of [true, false, true]) {
    if (isOnline) await caller.logIn(2);
    else caller.close();
    await until(() => world.isOnline(friend) === isOnline);
    world.skipTime(3);
    await until(() => FriendModule.Ins.getFriend(friend.playerId)?.baseInfo?.offlineTime === (isOnline ? 0 : friend.offlineDt));
  }
});

test("who has searched for nothing gets back to the recommendations", async () => {
  await waitAndTap("btn_left_bottom", "好友", "推荐好友");
  await search(friends()[0]!);
  await waitAndTap("已是好友");
  await search("");
  // Nobody is left of the search before.
  expect(tryTap("已是好友")).toBe(false);
  const typing = vi.spyOn(textFields, "open");
  await waitAndTap("_close_search", "加好友");
  expect(typing).not.toHaveBeenCalled();
  expect(FriendModule.Ins.recommendList.some(({ relation }) => relation)).toBe(true);
});

test("a search finds who is meant; a friend spars, and their card closes when they part", async () => {
  const { demo, notices, server: { world } } = game;
  world.accountOf(demo)!.language = "en";
  // Each has the other for a friend.
  const mochi = world.findPlayer(103);
  friendship(mochi, world).friends.push(demo.playerId);
  await waitAndTap("btn_left_bottom", "好友", "推荐好友");
  await search("nobody at all");
  expect(notices).toContain("该玩家不存在，请重新输入");
  await search("mochi");
  expect(FriendModule.Ins.searchList.map(({ baseInfo }) => baseInfo!.playerId)).toContain(103);

  // The team fights on at home meanwhile.
  let battle = "";
  BattleModule.Ins.addListener(BattleModuleEventType.ReceiveNewBattle, (_event, [uuid]) => {
    if (BattleModule.Ins.getBattleByUUID(uuid)?.battleType === EBattleType_Battle_Enum.EBattleTypePvP) battle = uuid;
  });
  await waitAndTap("playerHead", "切磋");
  await until(() => battle && UIMgr.Ins.isOpenAndShowed("BattlePVPView"));
  BattleMgr.Ins.endBattle(battle);
  await until(() => !UIMgr.Ins.isOpen("BattlePVPView"));
  await waitAndTap("删除好友", "确 定");
  await until(() => !UIMgr.Ins.isOpen("OtherPlayerInfoPanel"));
  expect([friends().includes("Mochi"), areFriends(demo, mochi)]).toEqual([false, false]);
  await waitAndTap("加好友");
  expect(notices).toContain("申请已发送");
});

test("a list of friends stays where the player has scrolled it, until it shows others", async () => {
  await waitAndTap("btn_left_bottom", "好友", "推荐好友", "加好友");
  const [player] = FriendModule.Ins.recommendList;
  const many = Array.from({ length: 30 }, (_, i) => ({ baseInfo: { ...player!.baseInfo, playerId: 900 + i } }));
  FriendModule.Ins.updateRecommended(many);
  const list = UIMgr.Ins.getView("FriendView")!.root.getComponentInChildren(ScrollerListComponent)!;
  list.scrollToIndex(20);
  const { offsetY } = list.scrollerView;
  expect(offsetY).toBeGreaterThan(0);
  FriendModule.Ins.updateGifts();
  expect(list.scrollerView.offsetY).toBe(offsetY);
  await search(many[0]!.baseInfo.name!);
  const answer = { friendList: List.of(many) };
  FriendModule.Ins.updateSearchList(answer);
  list.scrollToIndex(20);
  FriendModule.Ins.updateSearchList(answer);
  expect(list.scrollerView.offsetY).toBe(0);
  for (const button of ["_close_search", "_btn_refresh"]) {
    list.scrollToIndex(20);
    await waitAndTap(button);
    expect(list.scrollerView.offsetY, button).toBe(0);
  }
});
