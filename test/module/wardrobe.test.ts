import { expect, test } from "vitest";
import { SummonerDermaLO, SummonerTitleLO } from "@/config/summoner";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { GameMgr } from "@/core/manager/GameMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import type { AnyClass } from "@/extension/basecore/ClassUtils";
import { Outcome } from "@/extension/socket/SentRequest";
import { UILayerType } from "@/extension/view/ViewEnums";
import { HeroModule } from "@/module/hero/HeroModule";
import { HeroSkinPanelItem } from "@/module/hero_derma/SkinPanel";
import { SummonerModule } from "@/module/summoner/SummonerModule";
import { SummonerSkinModule } from "@/module/summoner/SummonerSkinModule";
import { SummonerSkinState as State } from "@/module/common/SummonerSkinState";
import { SummonerSkinSubView } from "@/module/summoner/SummonerSkinSubView";
import { SummonerTitleView } from "@/module/summoner/SummonerTitleView";
import { SummonerTittleModule } from "@/module/summoner/SummonerTittleModule";
import { SummonerUtils } from "@/module/summoner/SummonerUtils";
import { ActivateSummonerTitleR_SummonerTitle_S2C, PutOnSummonerTitleR_SummonerTitle_S2C } from "@/proxy/proto/SummonerTitleProto";
import { SummonerDermaProxy } from "@/proxy/proxy/SummonerDermaProxy";
import { SummonerTitleProxy } from "@/proxy/proxy/SummonerTitleProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { DAY } from "@/rules/serverZone";
import { changeHoldings } from "../../server/Player";
import { onScreen, until } from "../support/client";
import { closeReward, outcome, startGame, trigger } from "../support/game";

const game = startGame("demo", () => SummonerSkinModule.Ins.checkSkinHasGet(100002) && SummonerTittleModule.Ins.wornTittle);

const [START, WINTER, PIRATE] = [100001, 100002, 100003];
const [BEGINNER, RING, KING, CHAMPION, DRAGON] = [1, 4, 7, 8, 9];

const skin = (code: number): State => SummonerSkinModule.Ins.stateOf(SummonerDermaLO.get(code)!);
const title = (code: number): State => SummonerTittleModule.Ins.stateOf(SummonerTitleLO.get(code)!);

async function show<V extends SummonerSkinSubView | SummonerTitleView>(view: AnyClass<V> & (new () => V), data?: unknown): Promise<V> {
  UIMgr.Ins.open(view, UILayerType.View, data);
  await onScreen(view);
  return UIMgr.Ins.getView(view) as V;
}

test("a skin is paid for, introduces itself, makes heroes stronger and is worn in place of the one before", async () => {
  expect([START, WINTER, PIRATE].map(skin)).toEqual([State.weared, State.actived, State.canActive]);
  const power = HeroModule.Ins.heroList.get(0)!.fightCap!;
  const { ui, root } = await show(SummonerSkinSubView, PIRATE);
  trigger(ui.operateBtn.node);
  await until(() => UIMgr.Ins.isOpenAndShowed("HeroGetView") && HeroModule.Ins.heroList.get(0)!.fightCap! > power);
  trigger(ui.operateBtn.node);
  await until(() => skin(PIRATE) === State.weared);
  expect([skin(START), SummonerUtils.getSummonerModel()]).toEqual([State.actived, "ZZX_skin_03"]);
  const worn = (): number[] => {
    const cards = root.getComponentsInChildren(HeroSkinPanelItem);
    return cards.filter((card) => card.ui.dressedImg.active).map(({ data }) => data.entry.avatar.code);
  };
  await until(() => worn().length === 1);
  expect(worn()).toEqual([PIRATE]);
  // The list began with it, and so at its end.
  expect(ui.tips_1.opacity).toBe(0);
});

test("a title is celebrated once the server has given it, and worn in place of the one before", async () => {
  const { ui } = await show(SummonerTitleView, { titleCode: RING });
  expect([title(RING), title(CHAMPION)]).toEqual([State.canActive, State.weared]);
  trigger(ui.operateBtn.node);
  expect(ui.jihuoText.node.active).toBe(false);
  await until(() => title(RING) === State.actived);
  expect([ui.jihuoText.node.active, game.notices]).toEqual([true, ["激活成功"]]);
  expect(ui.timeNode.string).toMatch(/^(7天|6天23小时)$/);
  trigger(ui.operateBtn.node);
  await until(() => title(RING) === State.weared);
  expect(title(CHAMPION)).toBe(State.actived);
  trigger(ui.operateBtn.node);
  await until(() => !SummonerTittleModule.Ins.wornTittle);
});

test("a title can be given as soon as its item is there, also if one looks at it already", async () => {
  const { ui } = await show(SummonerTitleView, { titleCode: DRAGON });
  expect([title(DRAGON), ui.operateBtn.color]).toEqual([State.unActive, BTN_COLOR.GRAY]);
  const [, code, num] = SummonerTitleLO.get(DRAGON)!.costs[0]!;
  TestProxy.Ins.addItemRequest({ code, num });
  await closeReward();
  await until(() => ui.operateBtn.color === BTN_COLOR.BLUE, 20);
});

test("the title that is worn is marked, though the answer was lost", async () => {
  const { ui } = await show(SummonerTitleView, { titleCode: BEGINNER });
  game.server.world.faults.cut = { after: 0, times: 1, of: PutOnSummonerTitleR_SummonerTitle_S2C };
  trigger(ui.operateBtn);
  await until(() => ui.operateBtn.string === "卸下", 20);
  expect(title(BEGINNER)).toBe(State.weared);
});

test("a title that was paid for can be worn, though the answer was lost", async () => {
  const { ui } = await show(SummonerTitleView, { titleCode: RING });
  game.server.world.faults.cut = { after: 0, times: 1, of: ActivateSummonerTitleR_SummonerTitle_S2C };
  trigger(ui.operateBtn.node);
  await until(() => title(RING) === State.actived);
  await until(() => ui.operateBtn.string === "穿戴", 20);
});

test("a title that is won again has its new time, and is still worn", () => {
  const { Ins } = SummonerTittleModule;
  const before = Ins.getTittleByCode(CHAMPION)!;
  const expiredDt = before.expiredDt! + 7 * DAY;
  Ins.updateTittleRewrd({ uuid: before.uuid, code: CHAMPION, expiredDt });
  expect(Ins.getTittleByCode(CHAMPION)).toEqual({ ...before, expiredDt });
});

test("a title whose time is over is taken back, with what it gave", async () => {
  const { fightCap } = HeroModule.Ins.heroList.get(0)!;
  game.server.world.skipTime(31 * DAY);
  await until(() => title(CHAMPION) === State.unActive && HeroModule.Ins.heroList.get(0)!.fightCap! < fightCap!);
  expect([SummonerTittleModule.Ins.wornTittle, title(BEGINNER)]).toEqual([0, State.actived]);
});

test("who looks at a title as its time ends sees the titles anew, from the first", async () => {
  const { demo, server: { world } } = game;
  changeHoldings(demo, {
    titles: demo.holdings.titles!.map((one) => (one.code === CHAMPION ? { ...one, expiredDt: world.now + 2 } : one)),
  });
  await outcome(SummonerTitleProxy.Ins.GetSummonerTitleInfoRequest([]));
  const { ui } = await show(SummonerTitleView, { titleCode: CHAMPION });
  // Nothing else tells of it.
  GameMgr.Ins.stopPingSche();
  await until(() => ui.tittleItem.ui.title.string === SummonerTitleLO.get(KING)!.Name);
  // More of them follow below.
  await until(() => ui.tips_1.opacity);
});

test("the server refuses what is owned, dear, a prize or somebody else's", async () => {
  const asked = [
    SummonerDermaProxy.Ins.ActivateSummonerDermaRequest({ code: START }),
    SummonerDermaProxy.Ins.ActivateSummonerDermaRequest({ code: WINTER }),
    SummonerDermaProxy.Ins.PutOnSummonerDermaRequest({ code: PIRATE }),
    SummonerTitleProxy.Ins.ActivateSummonerTitleRequest({ id: BEGINNER }),
    SummonerTitleProxy.Ins.ActivateSummonerTitleRequest({ id: DRAGON }),
    SummonerTitleProxy.Ins.PutOnSummonerTitleRequest({ uuid: "nobody's" }),
  ];
  await until(() => asked.every(({ outcome }) => outcome !== undefined));
  expect(asked.map(({ outcome }) => outcome)).toEqual(asked.map(() => Outcome.Refused));
  game.server.world.skipTime(31 * DAY);
  await until(() => title(CHAMPION) === State.unActive);
  const prize = SummonerTitleProxy.Ins.ActivateSummonerTitleRequest({ id: CHAMPION });
  await until(() => prize.outcome !== undefined);
  expect(prize.outcome).toBe(Outcome.Refused);
  expect(SummonerModule.Ins.info?.dermaCode).toBeFalsy();
});
