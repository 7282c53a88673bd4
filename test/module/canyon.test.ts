import { beforeEach, expect, test, vi } from "vitest";
import { CanyonLevelLO, CanyonLO } from "@/config/pve";
import { EntranceTimeLO } from "@/config/system";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { Outcome } from "@/extension/socket/SentRequest";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { BattleModule, BattleModuleEventType } from "@/module/battle/BattleModule";
import type { CanyonBattleView } from "@/module/canyon/CanyonBattleView";
import type { CanyonBattleResultView } from "@/module/canyon/CanyonBattleResultView";
import { CanyonMainView } from "@/module/canyon/CanyonMainView";
import { CanyonModule } from "@/module/canyon/CanyonModule";
import type { CanyonSelectBuffView } from "@/module/canyon/CanyonSelectBuffView";
import { HeroModule } from "@/module/hero/HeroModule";
import { CanyonRewardType_Canyon_Enum as RewardType, CanyonStatusType_Canyon_Enum as Status } from "@/proxy/proto/CanyonProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { CanyonHeroProxy } from "@/proxy/proxy/CanyonHeroProxy";
import { CanyonProxy } from "@/proxy/proxy/CanyonProxy";
import { DAY } from "@/rules/serverZone";
import { copiesOf } from "../../server/modes/copies";
import { rows } from "../../server/tables";
import { onScreen, until } from "../support/client";
import { answered, closeReward, holdAnswers, outcome, settled, startGame, triggerOn, waitAndTap } from "../support/game";
import { step, tap, tapAtTime } from "../support/scene";
import { openScreen } from "../support/screens";
import { tryTap } from "../support/walk";

const { Reply, Refused } = Outcome;
const canyon = () => CanyonModule.Ins;

// 3 is Wednesday: on Sundays the canyon is closed.
const game = startGame("demo", () => canyon().stageInfo, undefined, 3);

let fights = 0;
/** What the player's heroes can do in the last one. */
let skills: number[][] = [];

beforeEach(() => {
  fights = 0;
  // Battles are over as soon as they come.
  BattleModule.Ins.addListener(BattleModuleEventType.ReceiveNewBattle, (_event, [uuid]) => {
    fights++;
    const [own] = BattleModule.Ins.getBattleByUUID(uuid as string)!.teams;
    skills = Array.from(own!.entities!, ({ skillIds }) => [...skillIds!]);
    BattleMgr.Ins.endBattle(uuid as string);
  });
});

const mainTeam = (): Dictionary<number, string> => {
  const formation = new Dictionary<number, string>();
  for (const { uuid = "", pos = 0 } of HeroModule.Ins.getOnPosHerosInfo()) formation.add(pos, uuid);
  return formation;
};
const enter = (): Promise<Outcome> => outcome(CanyonProxy.Ins.EnterIntoRequest({ formation: mainTeam() }));

/** Ends the day's opening hours, for the client and the server. */
function endHours(): void {
  for (const row of [EntranceTimeLO.get(Feature.Canyon)!, rows(EntranceTimeLO).get(Feature.Canyon)!]) {
    vi.spyOn(row, "timeConfig", "get").mockReturnValue([[[0, 0, 0], [0, 0, 0], [1, 6]]]);
  }
}

async function fight(): Promise<void> {
  expect(await outcome(CanyonProxy.Ins.ChallengeRequest())).toBe(Reply);
  await until(() => !canyon().challengeInfo.isFought);
}

test("a run goes on with the survivors until they fall; the next one sweeps to its best stage", async () => {
  const best = canyon().stageInfo!.hStageId!;
  const shortcut = UIMgr.Ins.getView("HangUpView")!.getElm("btn_canyon")!;
  expect([shortcut.active, await enter(), shortcut.active]).toEqual([false, Reply, true]);
  expect([canyon().isRunning, await enter()]).toEqual([true, Refused]);
  expect(canyon().sweepStageNum).toBe(best - 1);

  const gold = game.demo.holdings.money[2]!;
  expect(await outcome(CanyonProxy.Ins.SweepRequest([{ sweepStageNum: best - 1 }]))).toBe(Reply);
  expect(canyon().stageInfo!.stageId).toBe(best);
  expect(game.demo.holdings.money[2]).toBeGreaterThan(gold);
  expect(await outcome(CanyonProxy.Ins.SweepRequest())).toBe(Refused);

  expect(await outcome(CanyonProxy.Ins.ChooseBuffByOneKeyRequest())).toBe(Reply);
  const levels = [...canyon().buffList].reduce((sum, { level = 0 }) => sum + level, 0);
  expect([levels, canyon().challengeInfo.pool]).toEqual([1 + Math.floor(best / 2), undefined]);

  await openScreen("CanyonBattleView", until);
  const { stage_lb } = UIMgr.Ins.getView<CanyonBattleView>("CanyonBattleView")!.ui;
  let cleared = 0;
  while (canyon().isRunning) {
    cleared = canyon().stageInfo!.stageId! - 1;
    await fight();
  }
  expect(cleared).toBeGreaterThan(best);
  expect(cleared).toBeLessThan(20);
  expect(canyon().stageInfo).toMatchObject({ hStageId: cleared, stageId: 1, cTimes: 0 });
  await onScreen("CanyonBattleResultView");
  expect(stage_lb.string).toBe(`第${cleared + 1}关`);
  expect(UIMgr.Ins.getView<CanyonBattleResultView>("CanyonBattleResultView")!.ui.pass_stage_tip_lb.string).toBe(`恭喜你本轮通关${cleared}关`);
  expect(canyon().heroList.length).toBe(0);
});

test("who has won all stages sees the last one at the gate, and the first again on the next day", async () => {
  await enter();
  const last = CanyonLO.store.length;
  const state = game.demo.records.Canyon as { run: object; stageId: number };
  state.stageId = last;
  Object.assign(state.run, { fought: { isWon: true, lives: {} } });
  await outcome(CanyonProxy.Ins.GetCanyonInfoRequest());
  expect(await outcome(CanyonProxy.Ins.DealBattleResultRequest())).toBe(Reply);
  expect([canyon().isRunning, canyon().stageShown]).toEqual([false, last]);
  await game.passTime(DAY);
  await until(() => canyon().stageShown === 1);
});

test("one of three blessings is chosen, and what the stages have brought is paid once", async () => {
  await enter();
  const { pool } = canyon().challengeInfo;
  expect([pool!.num, pool!.buffs!.length]).toEqual([1, 3]);
  const offered = Array.from(pool!.buffs!, ({ subType }) => subType!);
  const other = [1, 2, 3, 4].find((subType) => !offered.includes(subType))!;
  expect(await outcome(CanyonProxy.Ins.ChooseBuffRequest({ subType: other }))).toBe(Refused);
  expect(await outcome(CanyonProxy.Ins.ChooseBuffRequest({ subType: offered[1] }))).toBe(Reply);
  expect(await outcome(CanyonProxy.Ins.ChooseBuffRequest({ subType: offered[1] }))).toBe(Refused);
  expect([...canyon().buffList].map(({ subType, level }) => [subType, level])).toEqual([[offered[1], 1]]);

  const take = (): Promise<Outcome> => outcome(CanyonProxy.Ins.ReceiveRewardsRequest({ type: RewardType.Stage }));
  expect(await take()).toBe(Refused);
  await fight();
  const { skill } = CanyonLevelLO.rows.find(({ subType, level }) => subType === offered[1] && level === 1)!;
  expect(skills.map((all) => all.includes(skill))).not.toContain(false);
  expect(canyon().challengeInfo.rewards!.length).toBeGreaterThan(0);
  expect([await take(), await take()]).toEqual([Reply, Refused]);
});

test("the run's heroes are copies: they line up apart, and whoever has fallen stays away", async () => {
  await enter();
  const outside = HeroModule.Ins.getUuid2BattlePosMap();
  const [first, second] = Object.keys(outside) as [string, string];
  const reserve = [...canyon().heroList].find(({ hero }) => !hero!.pos)!.hero!.uuid!;
  const place = (uuid: string): number => canyon().getHeroByUuid(uuid)!.hero!.pos ?? 0;
  const pos = place(first);
  expect(await outcome(CanyonHeroProxy.Ins.PutHeroDownRequest({ uuid: first }))).toBe(Reply);
  expect(await outcome(CanyonHeroProxy.Ins.PutHeroOnRequest({ uuid: reserve, pos }))).toBe(Reply);
  expect([place(first), place(reserve)]).toEqual([0, pos]);
  expect(HeroModule.Ins.getUuid2BattlePosMap()).toEqual(outside);
  expect(await outcome(CanyonHeroProxy.Ins.PutHeroOnRequest({ uuid: second, pos }))).toBe(Refused);

  // Survivors are well again after a battle.
  const { run } = game.demo.records.Canyon as { run: object };
  Object.assign(run, { fought: { isWon: true, lives: { [first]: 0, [second]: 5 } } });
  expect(await outcome(CanyonProxy.Ins.DealBattleResultRequest())).toBe(Reply);
  expect(copiesOf(game.demo, Feature.Canyon)!.lives).toEqual({ [first]: 0 });
  expect(await outcome(CanyonHeroProxy.Ins.PutHeroOnRequest({ uuid: first, pos }))).toBe(Refused);
});

test("the blessings of a sweep are offered once its rewards have been seen", async () => {
  await enter();
  await outcome(CanyonProxy.Ins.ChooseBuffByOneKeyRequest());
  await outcome(CanyonProxy.Ins.SweepRequest([{ sweepStageNum: canyon().sweepStageNum }]));
  const offered = (): number => canyon().challengeInfo.pool!.buffs?.length ?? 0;
  await onScreen("CommonRewardView");
  expect(offered()).toBe(0);
  UIMgr.Ins.close("CommonRewardView", true);
  await until(() => offered() === 3);
});

test.each([true, false])("the blessings of a quick choice show if the player is still in the run: %s", async (isStillThere) => {
  await enter();
  await outcome(CanyonProxy.Ins.ChooseBuffByOneKeyRequest());
  await openScreen("CanyonBattleView", until);
  await waitAndTap("扫 荡");
  await closeReward();
  await onScreen("CanyonSelectBuffView");
  const deliver = holdAnswers();
  await until(() => tryTap("一键选择"));
  if (!isStillThere) UIMgr.Ins.close("CanyonBattleView", true);
  deliver();
  await until(() => !canyon().challengeInfo.pool);
  await settled();
  expect(UIMgr.Ins.isOpenAndShowed("CanyonBuffRewardView")).toBe(isStillThere);
});

test("a tap beside the blessings puts them off until the next challenge", async () => {
  await enter();
  await openScreen("CanyonBattleView", until);
  const isOffered = (): boolean => UIMgr.Ins.isOpenAndShowed("CanyonSelectBuffView");
  await until(isOffered);
  const { x, y } = UIMgr.Ins.getLayer(UILayerType.View).worldRect;
  const tapBeside = (): void => tap({ x: x + 5, y: y + 5 });
  tapBeside();
  step(0.6);
  expect(isOffered()).toBe(true);
  tapBeside();
  await until(() => !UIMgr.Ins.isOpen("CanyonSelectBuffView"));
  await waitAndTap("challenge_btn");
  await until(isOffered);
  expect(fights).toBe(0);
});

test("who returns to the blessings before the answer takes none of the next ones unseen", async () => {
  await enter();
  Object.assign((game.demo.records.Canyon as { run: object }).run, { choices: 3 });
  await outcome(CanyonProxy.Ins.GetCanyonInfoRequest());
  await openScreen("CanyonBattleView", until);
  const deliver = holdAnswers();
  await until(() => tryTap("选 择"));
  UIMgr.Ins.close("CanyonSelectBuffView", true);
  triggerOn("CanyonBattleView", "challenge_btn");
  await until(() => tryTap("选 择"));
  const chooseAt = (time: number): void => tapAtTime(UIMgr.Ins.getView("CanyonSelectBuffView")!.getElm("sure_btn")!, time);
  chooseAt(performance.now() + 300);
  deliver();
  chooseAt(performance.now() + 100);
  await settled();
  const { num, buffs } = canyon().challengeInfo.pool!;
  expect(num).toBe(2);
  // Each offer begins with its first blessing.
  canyon().updateBuff({ pool: { num: 1, buffs: List.of([...buffs!].reverse()) } });
  expect(UIMgr.Ins.getView<CanyonSelectBuffView>("CanyonSelectBuffView")!.ui.slot_1.ui.choose_eff.active).toBe(true);
});

test.each<[when: string, buttons: string[], battles: number, stage: () => number | undefined]>([
  ["before the last one's blessing is known", ["challenge_btn"], 1, () => 2],
  ["while a sweep is under way, whose blessings come first", ["sweep_btn", "challenge_btn"], 0, () => canyon().stageInfo!.hStageId],
])("the next stage isn't fought %s", async (_when, buttons, battles, stage) => {
  await enter();
  await outcome(CanyonProxy.Ins.ChooseBuffByOneKeyRequest());
  await openScreen("CanyonBattleView", until);
  await answered();
  game.server.world.faults.delay = 50;
  for (const button of buttons) triggerOn("CanyonBattleView", button);
  await until(() => {
    if (UIMgr.Ins.isOpenAndShowed("CommonRewardView")) UIMgr.Ins.close("CommonRewardView", true);
    triggerOn("CanyonBattleView", "challenge_btn");
    return UIMgr.Ins.isOpenAndShowed("CanyonSelectBuffView");
  });
  await answered();
  expect([fights, canyon().stageInfo!.stageId]).toEqual([battles, stage()]);
});

test("the gate tells the price of another entry, and sells no more than the limit", async () => {
  await openScreen("CanyonMainView", until);
  const { buyTimes, btn_add, challenge_btn, rank_list, countdown_tip_lb } = UIMgr.Ins.getView(CanyonMainView)!.ui;
  expect(countdown_tip_lb.string).toBe("今日剩余：");
  await until(() => rank_list.dataProvider.length > 3);
  const shown = (): unknown[] => [buyTimes.string, btn_add.node.active, challenge_btn.string, challenge_btn.cost?.num];
  expect(shown()).toEqual(["进入次数：1", true, "进入闯关", undefined]);
  canyon().stageInfo = { ...canyon().stageInfo, cTimes: 0 };
  expect(shown()).toEqual(["进入次数：0", true, "再次闯关", 40]);
  endHours();
  canyon().stageInfo = { cTimes: 0, purchaseNum: 99 };
  expect([shown()[1], countdown_tip_lb.string, challenge_btn.color]).toEqual([false, "距离开启还剩：", BTN_COLOR.GRAY]);
  triggerOn("CanyonMainView", "challenge_btn");
  expect(game.notices).toEqual(["暂未开启"]);
});

test("a run whose hours end rests, and says so", async () => {
  await enter();
  endHours();
  expect(await outcome(CanyonProxy.Ins.ChallengeRequest())).toBe(Refused);
  expect([game.notices, canyon().isRunning]).toEqual([["暂未开启"], true]);
});

test("what a server leaves out of its answer is 0 or false: the run goes on, and the hero has fallen", () => {
  canyon().stageInfo = { stageId: 2, status: Status.Challenging };
  canyon().heroList = List.of([{ hero: { uuid: "one" } }]);
  expect([canyon().isRunning, canyon().hasFallen("one"), canyon().hasFallen("another")]).toEqual([true, true, false]);
});

test("entries are bought up to the limit of the VIP level", async () => {
  const before = canyon().stageInfo!.cTimes!;
  expect(await outcome(CanyonProxy.Ins.BuyCountRequest({ num: 1 }))).toBe(Reply);
  expect(canyon().stageInfo).toMatchObject({ cTimes: before + 1, purchaseNum: 1 });
  expect(await outcome(CanyonProxy.Ins.BuyCountRequest({ num: 99 }))).toBe(Refused);
  game.server.world.skipToWeekday(7);
  expect(await enter()).toBe(Refused);
});
