import { expect, test, vi } from "vitest";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { Stage } from "@/engine/Stage";
import { GameLabel } from "@/extension/game/GameLabel";
import { Outcome } from "@/extension/socket/SentRequest";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { BattleModule, BattleModuleEventType } from "@/module/battle/BattleModule";
import type { BattleVo } from "@/module/battle/vos/BattleVo";
import { FriendCanFormationView } from "@/module/friend/FriendCanFormationView";
import { FriendCanInfoPanel } from "@/module/friend/FriendCanInfoPanel";
import { FriendEventType, FriendModule } from "@/module/friend/FriendModule";
import { FriendHomelandMainView } from "@/module/friend/FriendHomelandMainView";
import { FriendHomelandListViewType as ListType } from "@/module/friend/FriendViewType";
import { FrientPetMailViewType as Kind, RecordWatchIdentity as Role } from "@/module/friendPet/FriendPetEnum";
import { FriendPetModule } from "@/module/friendPet/FriendPetModule";
import { FriendPetUtil } from "@/module/friendPet/FriendPetUtil";
import { MailModule } from "@/module/mail/MailModule";
import { OtherPlayerInfoPanel } from "@/module/player/OtherPlayerInfoPanel";
import { PlayerModule } from "@/module/player/PlayerModule";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { CaptureCanR_Friend_S2C, DisturbR_Friend_S2C, FriendPetMailType_Friend_Enum as LetterType } from "@/proxy/proto/FriendProto";
import { EMailType_Mail_Enum as MailKind } from "@/proxy/proto/MailProto";
import { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { DishState, dishState } from "@/rules/friend";
import { endFriendship, friendship } from "../../server/friend/friends";
import { damage, dishOf, heldDishes, homeOf, leaveDish, pushDish, takeDish } from "../../server/home/homes";
import { masterOf, petsOf } from "../../server/home/pets";
import { changeHoldings, type Player } from "../../server/Player";
import { onScreen, until } from "../support/client";
import {
  answered, closeReward, expectSameHoldings, holdAnswers, outcome, settled, startGame, triggerOn, waitAndTap, waitAndTrigger,
} from "../support/game";
import { step } from "../support/scene";
import { openScreen } from "../support/screens";
import { tryTap } from "../support/walk";

const home = () => FriendModule.Ins;
const game = startGame("demo", () => home().selfCans.length && home().getMyDisturbInfo() && FriendPetModule.Ins.mailDic.length);

const levels = () => heldDishes(game.demo).map(({ level }) => level);
const [SCOUT, RIVAL] = [115, 118];

/** The homeland of a friend, with a free dish of a level. */
async function neighbour(level: number, holder?: Player): Promise<Player> {
  const { world } = game.server;
  const owner = world.findPlayer(SCOUT);
  for (const player of world.players) homeOf(player, world).held = homeOf(player, world).held.filter((dish) => dish.owner !== SCOUT);
  Object.assign(homeOf(owner, world), { dish: { level, refreshDt: 0 }, damage: [], calmDt: 0 });
  if (holder) takeDish(holder, owner, world);
  else pushDish(owner, world);
  await until(() => {
    const { canInfo } = home().getCanByPlayerId(SCOUT) ?? {};
    return canInfo?.level === level && (canInfo.playerId ?? 0) === (holder?.playerId ?? 0);
  });
  return owner;
}

async function goTo(owner: Player): Promise<void> {
  UIMgr.Ins.open("FriendHomelandMainView", UILayerType.View, { playerId: owner.playerId });
  await until(() => home().shownHome === owner.playerId && home().homeOwner);
}

/** Taps what leads to a battle, and sees it to its end. */
async function fight(...names: string[]): Promise<Result> {
  let battle: BattleVo | undefined;
  BattleModule.Ins.addListener(BattleModuleEventType.ReceiveNewBattle, (_event, [uuid]) => {
    const come = BattleModule.Ins.getBattleByUUID(uuid);
    if ([BattleType.EBattleTypeFriendCan, BattleType.EBattleTypeFriend].includes(come!.battleType)) battle = come;
  });
  await waitAndTap(...names);
  await until(() => battle);
  BattleMgr.Ins.showBattleResulet(battle!.uuid);
  await onScreen("BattleResultView");
  UIMgr.Ins.getView("BattleResultView")!.close();
  await until(() => !UIMgr.Ins.isOpen("BattleResultView"));
  return battle!.result as Result;
}

/** Waits for the reward, closes it, and waits until it's gone. */
async function takeReward(): Promise<void> {
  await closeReward();
  await until(() => !UIMgr.Ins.isOpen("CommonRewardView"));
}

test("nobody eats in a mess: the yard is cleaned, then the ready dish eaten, and an empty place leads to the neighbours", async () => {
  const { demo, server: { world } } = game;
  await openScreen("FriendHomelandMainView", until);
  await waitAndTap("gp_can0", "确 定");
  await until(() => !homeOf(demo, world).damage.length);
  await takeReward();
  expect(levels()).toEqual([1, 4]);
  await waitAndTap("gp_can0");
  await takeReward();
  expect(levels()).toEqual([4]);
  await waitAndTap("gp_can1", "go_home_btn");
  await until(() => home().shownHome !== demo.playerId);
});

test("a dish that is ready is eaten at the neighbour's, too, without a question", async () => {
  const { demo, server: { world } } = game;
  Object.assign(homeOf(demo, world), { held: [], damage: [] });
  home().updateDisturbInfo(demo.playerId, {}, FriendEventType.DisturbInfoUpdate);
  const owner = await neighbour(2, demo);
  homeOf(demo, world).held[0]!.openDt = 0;
  pushDish(owner, world);
  await until(() => !home().getCanByPlayerId(SCOUT)!.canInfo!.openDt);
  await goTo(owner);
  await waitAndTap("left_can", "立即享用");
  await takeReward();
  expect(levels()).toEqual([]);
});

test("where nothing is cooked there's a dish, also by a clock that is a second behind", () => {
  const { demo, server: { world } } = game;
  leaveDish(demo, levels()[0]!, world, { isEaten: false });
  expect(world.players.map((owner) => dishState(dishOf(owner, world), world.now - 1))).not.toContain(DishState.Making);
});

test("a friend's dish that the list of dishes lacks is asked for", async () => {
  const owner = await neighbour(2);
  home().canList = [{ playerId: SCOUT }];
  await goTo(owner);
  await waitAndTap("left_can", "占 领");
});

test("a homeland shows its dish and its state also if the answers about them come late", async () => {
  await goTo(await neighbour(2));
  await settled();
  home().canList = [{ playerId: SCOUT }];
  const letThrough = holdAnswers();
  UIMgr.Ins.open(FriendHomelandMainView, UILayerType.View, { playerId: SCOUT });
  const { dishes, damage: yard } = UIMgr.Ins.getView(FriendHomelandMainView)!.ui;
  yard.ui.environment_pro_bar.init(0, 1);
  step(11);
  letThrough();
  await until(() => dishes.ui.left_can.node.active && yard.ui.environment_pro_bar.curValue, 20);
});

test("arrows lead to the next homeland in the list and back, past friends who have none", async () => {
  const friends = home().canList.flatMap(({ playerId = 0 }) => home().getFriend(playerId)?.baseInfo ?? []);
  const [first, homeless, second, third] = friends;
  homeless!.riskLayer = 0;
  UIMgr.Ins.open("FriendHomelandMainView", UILayerType.View, { playerId: first!.playerId, selectListType: ListType.Homeland });
  for (const [arrow, owner] of [["right_btn", second], ["right_btn", third], ["left_btn", second], ["left_btn", first]] as const) {
    await waitAndTap(arrow);
    await until(() => home().shownHome === owner!.playerId);
  }
  const { left_btn, right_btn } = UIMgr.Ins.getView(FriendHomelandMainView)!.ui.damage.ui;
  await until(() => right_btn.node.active);
  expect(left_btn.node.active).toBe(false);
});

test("a dish is offered as soon as there is energy for it", async () => {
  const { demo, server: { world } } = game;
  homeOf(demo, world).held = [];
  home().updateSelfCanList([]);
  await goTo(await neighbour(2));
  const offers = [0, 5].map((power) => {
    home().updatePowerInfo({ power, recoverDt: world.now });
    return UIMgr.Ins.getView(FriendHomelandMainView)!.ui.dishes.ui.bubble.active;
  });
  expect(offers).toEqual([false, true]);
});

test("whoever waits for a dish stays in sight as the player gets energy", async () => {
  const { world } = game.server;
  await goTo(await neighbour(2, world.findPlayer(RIVAL)));
  const { occupant } = UIMgr.Ins.getView(FriendHomelandMainView)!.ui.dishes.ui;
  await until(() => occupant.active);
  PlayerModule.Ins.clearPublicPlayerData();
  home().updatePowerInfo({ power: 5, recoverDt: world.now });
  expect(occupant.active).toBe(true);
});

test("who lines up for a free dish sees that somebody else takes it, and fights for it", async () => {
  const { notices, server: { world } } = game;
  homeOf(game.demo, world).held = [];
  const owner = await neighbour(2);
  await goTo(owner);
  await waitAndTap("left_can", "占 领");
  await onScreen("FriendCanFormationView");
  const screen = UIMgr.Ins.getView(FriendCanFormationView)!;
  expect([screen.ui.confirmBtn.string, screen.ui._lb_rightFightCap.string]).toEqual(["布 阵", "战力：???"]);
  const listed: number[] = [];
  for (const tab of ["坦克", "全部"]) {
    await waitAndTap(tab);
    listed.push(screen.ui.heroList.dataProvider.length);
  }
  expect(listed[1]).toBeGreaterThan(listed[0]!);
  takeDish(world.findPlayer(RIVAL), owner, world);
  await until(() => screen.ui.confirmBtn.string === "开 战");
  expect(notices.at(-1)).toBe("这份料理刚刚被人占领");
  await until(() => !screen.ui._lb_rightFightCap.string.includes("???"));
  // The way back leads to the dish.
  await waitAndTap("btn_close", "抢 夺");
});

async function lineUpAt(owner: Player, button = "占 领"): Promise<void> {
  await goTo(owner);
  await waitAndTap("left_can", button);
  await onScreen("FriendCanFormationView");
}

test.each<[string, (owner: Player, take: () => void) => Promise<void>]>([
  ["while the line-up opens", async ({ playerId: ownerId }, take) => {
    const { canInfo } = home().getCanByPlayerId(ownerId)!;
    take();
    await until(() => home().getDish(ownerId)!.playerId);
    UIMgr.Ins.open("FriendCanFormationView", UILayerType.View, { canInfo, ownerId });
    await onScreen("FriendCanFormationView");
  }],
  ["between two taps, while the line-up is saved,", async (owner, take) => {
    await lineUpAt(owner);
    const tap = (): void => triggerOn("FriendCanFormationView", "confirmBtn");
    const tapOnce = (): void => {
      home().removeListener(FriendEventType.CAN_UPDATE, tapOnce);
      tap();
    };
    home().addListener(FriendEventType.CAN_UPDATE, tapOnce);
    tap();
    take();
  }],
  ["from its holder, while the line-up is saved,", async (owner, take) => {
    takeDish(game.server.world.findPlayer(108), owner, game.server.world);
    await until(() => home().getDish(SCOUT)!.playerId);
    await lineUpAt(owner, "抢 夺");
    triggerOn("FriendCanFormationView", "confirmBtn");
    take();
  }],
  ["in a stranger's homeland, without any news of it", async (owner, take) => {
    endFriendship(owner, game.demo, game.server.world);
    await until(() => !home().getCanByPlayerId(SCOUT));
    await lineUpAt(owner);
    take();
    await waitAndTap("confirmBtn");
  }],
])("a dish that another player takes %s isn't fought for until the player confirms that", async (_when, lineUp) => {
  const { notices, server: { world } } = game;
  const owner = await neighbour(2);
  const asked = vi.spyOn(FriendProxy.prototype, "CaptureCanRequest");
  await lineUp(owner, () => takeDish(world.findPlayer(RIVAL), owner, world));
  await settled();
  expect([asked.mock.calls.length, notices.at(-1)]).toEqual([0, "这份料理刚刚被人占领"]);
  await waitAndTap("开 战");
  await until(() => !UIMgr.Ins.isOpen("FriendCanFormationView"));
  expect(asked).toHaveBeenCalledTimes(1);
});

test("a friendship that ends while the player lines up doesn't bring back an earlier holder of the dish", async () => {
  const owner = await neighbour(2, game.server.world.findPlayer(RIVAL));
  // As the leaderboard does.
  home().getOtherCanInfo(SCOUT, 0);
  await settled();
  await lineUpAt(await neighbour(2));
  endFriendship(owner, game.demo, game.server.world);
  await until(() => !home().getCanByPlayerId(SCOUT));
  expect(UIMgr.Ins.getView(FriendCanFormationView)!.ui.confirmBtn.string).toBe("布 阵");
  expect(game.notices).not.toContain("这份料理刚刚被人占领");
});

test("a dish that its holder gives up while the line-up is saved is taken all the same", async () => {
  const { world } = game.server;
  const holder = world.findPlayer(RIVAL);
  homeOf(holder, world).held = [];
  await lineUpAt(await neighbour(2, holder), "抢 夺");
  triggerOn("FriendCanFormationView", "confirmBtn");
  leaveDish(holder, 2, world, { isEaten: false });
  await until(() => levels().includes(2));
});

test("a dish that is finished while one lines up for it can't be taken any more", async () => {
  await goTo(await neighbour(2, game.server.world.findPlayer(RIVAL)));
  await waitAndTap("left_can", "抢 夺");
  const asked = vi.spyOn(FriendProxy.prototype, "CaptureCanRequest");
  TimerManager.Ins.shift(home().getCanByPlayerId(SCOUT)!.canInfo!.openDt! - game.server.world.now);
  await waitAndTap("confirmBtn");
  expect([game.notices.at(-1), asked.mock.calls.length]).toEqual(["午时已到，不可抢夺", 0]);
});

test("who lines up for a dish is done once it's his, though the answer was lost", async () => {
  const { world } = game.server;
  homeOf(game.demo, world).held = [];
  await goTo(await neighbour(2));
  await waitAndTap("left_can", "占 领");
  await onScreen("FriendCanFormationView");
  world.faults.cut = { after: 0, times: 1, of: CaptureCanR_Friend_S2C };
  await waitAndTap("confirmBtn");
  await until(() => !UIMgr.Ins.isOpen("FriendCanFormationView"));
  expect(home().selfCans.length).toBe(1);
});

test("who taps until the answer comes fights for a dish once, and is refused nothing", async () => {
  const { notices, server: { world } } = game;
  homeOf(game.demo, world).held = [];
  await goTo(await neighbour(2));
  await waitAndTap("left_can", "占 领");
  await onScreen("FriendCanFormationView");
  const asked = vi.spyOn(FriendProxy.prototype, "CaptureCanRequest");
  world.faults.delay = 100;
  await until(() => {
    tryTap("confirmBtn");
    return !UIMgr.Ins.isOpen("FriendCanFormationView");
  });
  await answered();
  expect([asked.mock.calls.length, notices]).toEqual([1, ["欢迎进入枫糖的家园"]]);
});

test("nothing shows who has won a dish before its battle", async () => {
  homeOf(game.demo, game.server.world).held = [];
  await goTo(await neighbour(2, game.server.world.findPlayer(RIVAL)));
  await waitAndTap("left_can", "抢 夺");
  let isPanelShown: boolean | undefined;
  UIMgr.Ins.addListener(UIEventType.Close, (_event, [name]) => {
    if (name === "FriendCanFormationView") isPanelShown = UIMgr.Ins.isOpen("FriendCanInfoPanel");
  });
  await waitAndTap("confirmBtn");
  await until(() => isPanelShown !== undefined);
  expect(isPanelShown).toBe(false);
});

test("a dish is fought for once, though its line-up is opened anew before the answers", async () => {
  const { server: { world } } = game;
  homeOf(game.demo, world).held = [];
  const { playerId: ownerId } = await neighbour(2, world.findPlayer(RIVAL));
  const { canInfo } = home().getCanByPlayerId(ownerId)!;
  const asked = vi.spyOn(FriendProxy.prototype, "CaptureCanRequest");
  const take = async (): Promise<void> => {
    UIMgr.Ins.close("FriendCanFormationView", true);
    UIMgr.Ins.open("FriendCanFormationView", UILayerType.View, { canInfo, ownerId });
    await waitAndTrigger("FriendCanFormationView", "confirmBtn");
  };
  const saved = holdAnswers();
  await take();
  await take();
  saved();
  await until(() => asked.mock.calls.length);
  const fought = holdAnswers();
  await take();
  fought();
  await until(() => !UIMgr.Ins.isOpen("FriendCanFormationView"));
  await answered();
  expect(asked).toHaveBeenCalledTimes(1);
});

test("a dish that the player waits for stays on its panel while others change, until somebody takes it", async () => {
  const { demo, server: { world } } = game;
  homeOf(demo, world).held = [];
  const owner = await neighbour(2, demo);
  FriendProxy.Ins.GetFriendPetCanInfoRequest();
  await until(() => home().selfCans.length === 1);
  await openScreen("FriendHomelandMainView", until);
  await waitAndTap("gp_can0");
  await onScreen("FriendCanInfoPanel");
  const { _btn_giveup } = UIMgr.Ins.getView(FriendCanInfoPanel)!.ui;
  home().updateFriendCanList([{ playerId: RIVAL, canInfo: { level: 3 } }]);
  expect(_btn_giveup.node.active).toBe(true);
  await waitAndTap("_btn_giveup", "取 消");
  expect(levels()).toEqual([2]);
  await waitAndTap("_btn_giveup");
  await onScreen("CommonTipsDialog");
  takeDish(world.findPlayer(RIVAL), owner, world);
  FriendProxy.Ins.GetFriendPetCanInfoRequest();
  await until(() => ["FriendCanInfoPanel", "CommonTipsDialog"].every((view) => !UIMgr.Ins.isOpen(view)));
});

test("an advertisement's answer that comes too late leaves the dishes alone", () => {
  const before = home().selfCans;
  FriendProxy.Ins.OpenCanRResponse!({ watchedAdNum: 1, watchAdTime: 5 }, []);
  expect([home().selfCans, home().watchAdNum]).toEqual([before, 1]);
});

test("a fight that nobody wins has caught nobody, and the letter says so", () => {
  const title = (result: Result) => FriendPetUtil.getMailTxt(LetterType.CatchPet1, result, Role.Pet)!.title;
  expect([Result.EBattleResultWin, Result.EBattleResultDraw].map(title)).toEqual(["你被抓捕了", "抓捕失败"]);
});

test("who leaves while the cleaning plays has the reward all the same, once", async () => {
  const { demo } = game;
  await openScreen("FriendHomelandMainView", until);
  home().addListener(FriendEventType.ClearHomeRResponse, () => UIMgr.Ins.close("FriendHomelandMainView", true));
  const before = structuredClone(demo.holdings);
  await waitAndTap("点击清理", "确 定");
  await takeReward();
  expect(demo.holdings).not.toEqual(before);
  await expectSameHoldings(demo);
});

test.each([["trouble_btn", 0], ["trouble_btn", 11], ["touch_to_clean", 11]])(
  "who taps %s once more isn't asked again after it's done, though the answer takes %i seconds",
  async (button, seconds) => {
    const owner = await neighbour(2);
    homeOf(owner, game.server.world).damage = [[1, RIVAL]];
    await goTo(owner);
    await waitAndTap(button);
    await onScreen("CommonTipsDialog");
    const deliver = holdAnswers();
    triggerOn("CommonTipsDialog", "btn_confirm");
    triggerOn("FriendHomelandMainView", button);
    for (let i = 0; i < seconds; i++) Stage.Ins.step(1);
    expect(UIMgr.Ins.isOpen("CommonTipsDialog")).toBe(true);
    deliver();
    await until(() => !UIMgr.Ins.isOpen("CommonTipsDialog"));
  },
);

test.each<[string, [number, number][]]>([["cleans the own home", [[1, RIVAL]]], ["would clean it after others", []]])(
  "who %s while at a neighbour's sees no damage there any more, though the answer comes late",
  async (_what, damage) => {
    const { demo: { playerId }, server: { world } } = game;
    await goTo(await neighbour(2));
    homeOf(game.demo, world).damage = damage;
    home().updateDisturbInfo(playerId, { beDisturbFlag: JSON.stringify([[1, RIVAL]]) }, FriendEventType.DisturbInfoUpdate);
    const deliver = holdAnswers();
    FriendProxy.Ins.ClearHomeRequest({ playerId }, [playerId]);
    for (let i = 0; i < 11; i++) Stage.Ins.step(1);
    deliver();
    await until(() => !home().getMyDisturbInfo()!.beDisturbFlagDic.length);
  },
);

test("others are helped ten times a day, and the own home can be cleaned all the same", async () => {
  const { demo, notices, server: { world } } = game;
  const owner = await neighbour(2);
  const clean = async ({ playerId }: Player): Promise<void> => {
    let isAnswered = false;
    FriendProxy.Ins.ClearHomeRequest({ playerId }, [playerId]).whenEnded(() => (isAnswered = true));
    await until(() => isAnswered);
  };
  homeOf(demo, world).cleaned = 9;
  for (const left of [0, 1]) {
    damage(owner, world.findPlayer(108), world);
    await clean(owner);
    expect(homeOf(owner, world).damage.length).toBe(left);
  }
  expect(notices.length).toBe(1);
  await clean(demo);
  expect(homeOf(demo, world).damage).toEqual([]);
});

test("a free dish is taken, a held one fought for, and another of the same level refused", async () => {
  const { demo, notices, server: { world } } = game;
  const power = friendship(demo, world).power;
  const owner = await neighbour(2);
  await goTo(owner);
  await waitAndTap("left_can", "占 领", "btn_extend", "confirmBtn");
  await until(() => levels().includes(2));
  expect([dishOf(owner, world).playerId, friendship(demo, world).power]).toEqual([demo.playerId, power - 5]);

  await neighbour(4, world.findPlayer(108));
  await waitAndTap("left_can");
  expect(notices.at(-1)).toBe("已占领满3个料理");
  home().updateSelfCanList([{ level: 4, playerId: demo.playerId, openDt: world.now + 60 }]);
  await waitAndTap("left_can");
  expect(notices.at(-1)).toBe("已占领同等级料理");
  await neighbour(5, world.findPlayer(108));
  homeOf(demo, world).held = [];
  home().updateSelfCanList([]);
  const result = await fight("left_can", "抢 夺", "开 战");
  expect(levels()).toEqual(result === Result.EBattleResultWin ? [5] : []);
  expect(home().records.length).toBe(1);

  // Nobody comes too late for what is ready.
  const holder = world.findPlayer(RIVAL);
  const { playerId } = await neighbour(1, holder);
  for (const dish of homeOf(holder, world).held) dish.openDt = world.now - 5;
  expect(await outcome(FriendProxy.Ins.CaptureCanRequest({ playerId }))).toBe(Outcome.Refused);
  pushDish(owner, world);
  await until(() => dishState(home().getCanByPlayerId(SCOUT)!.canInfo, world.now) === DishState.Ready);
  await waitAndTap("left_can", "抢 夺");
  expect(notices.at(-1)).toBe("午时已到，不可抢夺");
});

test("a mess is seen before its reward; the next one has to wait, and nobody can clean up their own", async () => {
  const { demo, notices, server: { world } } = game;
  const owner = await neighbour(2);
  await goTo(owner);
  const wasPaid: boolean[] = [];
  home().addListener(FriendEventType.DisturbRResponse, () => void wasPaid.push(UIMgr.Ins.isOpen("CommonRewardView")));
  await waitAndTap("捣乱", "确 定");
  expect([homeOf(owner, world).damage.length, wasPaid]).toEqual([1, [false]]);
  await takeReward();
  await waitAndTap("捣乱");
  expect(String(notices.at(-1))).toContain("该家园正遭到破坏");
  await waitAndTap("touch_to_clean");
  expect(notices).toContain("无法清理修复被您捣乱的家园");

  friendship(demo, world).power = 0;
  home().updatePowerInfo({ power: 0, recoverDt: world.now });
  await waitAndTap("left_can");
  await onScreen("CommonBuyTimesPanel");
});

test("nobody is asked any more whether to clean a home once only his own mess is left", async () => {
  const { demo, server: { world } } = game;
  const owner = await neighbour(2);
  for (const by of [demo, world.findPlayer(RIVAL)]) damage(owner, by, world);
  await goTo(owner);
  await waitAndTap("touch_to_clean");
  const letThrough = holdAnswers();
  triggerOn("CommonTipsDialog", "btn_confirm");
  triggerOn("FriendHomelandMainView", "touch_to_clean");
  await onScreen("CommonTipsDialog");
  letThrough();
  await until(() => !UIMgr.Ins.isOpen("CommonTipsDialog"));
  await takeReward();
});

test("the dots for another pet and another dish go with the energy that these take", async () => {
  await neighbour(2);
  home().selfCans = [];
  const { powerInfo } = home();
  home().updatePowerInfo(undefined);
  expect(home().hasCanReward()).toBe(true);
  home().updatePowerInfo(powerInfo);
  expect(home().hasCanReward()).toBe(true);
  await openScreen("FriendHomelandMainView", until);
  const dot = UIMgr.Ins.getView(FriendHomelandMainView)!.ui.pets.ui.pet_rp;
  await until(() => dot.active);
  home().updatePowerInfo({ power: 0, recoverDt: game.server.world.now });
  expect([dot.active, home().hasCanReward()]).toEqual([false, false]);
});

test("a record that the server no longer keeps leaves the others unread", async () => {
  home().records = ["old", "new"].map((uuid) => ({ uuid, dt: TimerManager.Ins.getServerTime(), isRead: false }));
  // Dates stand as the device writes them.
  vi.spyOn(Date.prototype, "toLocaleDateString").mockReturnValue("31.12.2026");
  UIMgr.Ins.open("FriendPetMailDetailPanel", UILayerType.View, { uuid: "old", type: Kind.CanRecord });
  await until(() => home().getRecordInfoByUuid("old")!.isRead);
  expect(UIMgr.Ins.getView("FriendPetMailDetailPanel")!.getElm("date")!.getComponent(GameLabel)!.string).toBe("31.12.2026");
  expect(home().getRecordInfoByUuid("new")!.isRead).toBe(false);
});

test("the card of the player's own pet doesn't offer to catch it", async () => {
  const { demo, server: { world } } = game;
  await openScreen("FriendHomelandMainView", until);
  await waitAndTap(petsOf(demo, world)[0]!.name);
  await onScreen("OtherPlayerInfoPanel");
  const { owner_name, btn_pet } = UIMgr.Ins.getView(OtherPlayerInfoPanel)!.ui.petOwner.ui;
  await until(() => owner_name.string === demo.name);
  expect(btn_pet.node.active).toBe(false);
});

test("a neighbour's pet is won, works at home and earns gold; the player rebels, and reads who has caught them", async () => {
  const { demo, server: { world } } = game;
  const others = [demo, masterOf(demo, world)];
  const master = world.players.find((player) => !others.includes(player) && petsOf(player, world).length)!;
  const [pet] = petsOf(master, world);
  for (const one of [master, masterOf(demo, world)!]) changeHoldings(one, { heroes: [{ ...one.holdings.heroes[0]!, level: 1 }] });
  await goTo(master);
  await waitAndTap(pet!.name, "formationBtn");
  await onScreen("HeroFormationView");
  UIMgr.Ins.close("HeroFormationView");
  expect(await fight("消耗体力")).toBe(Result.EBattleResultWin);
  await onScreen("FriendPetArrestSuccPanel");
  expect([masterOf(pet!, world), [...FriendPetModule.Ins.petInfos].length]).toEqual([demo, 3]);
  UIMgr.Ins.close("FriendPetArrestSuccPanel");

  await waitAndTap("回家", "master_playerHead_mask", "反叛");
  expect(await fight("反叛")).toBe(Result.EBattleResultWin);
  await until(() => !FriendPetModule.Ins.master?.baseInfo);

  UIMgr.Ins.close("FriendPetMainPanel");
  await waitAndTap("mail_box", "你被抓捕了", "删 除");
  await until(() => !UIMgr.Ins.isOpen("FriendPetMailDetailPanel"));
  expect(FriendPetModule.Ins.mailDic.length).toBe(1);

  const gold = () => MailModule.Ins.getMailList.filter(({ key }) => key === MailKind.EMailTypeFriendPet).length;
  const before = gold();
  world.skipTime();
  await until(() => gold() === before + 3);
});

test("damage done to a neighbour's home shows though the answer was lost", async () => {
  const owner = await neighbour(2);
  await goTo(owner);
  game.server.world.faults.cut = { after: 0, times: 1, of: DisturbR_Friend_S2C };
  await waitAndTap("trouble_btn", "确 定");
  const plate = UIMgr.Ins.getView("FriendHomelandMainView")!.getElm("trouble_plate")!;
  await until(() => plate.active, 20);
});
