import { beforeEach, expect, test } from "vitest";
import { AbyssMazeEventLO } from "@/config/pve";
import { ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { CanyonModule } from "@/module/canyon/CanyonModule";
import { ChampionModule } from "@/module/champion/ChampionModule";
import { EndlessTowerModule } from "@/module/endlessTower/EndlessTowerModule";
import type { GuildTranscriptMainView } from "@/module/guild/GuildTranscriptMainView";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { HeroModule } from "@/module/hero/HeroModule";
import { MineClearanceModule } from "@/module/MineClearance/MineClearanceModule";
import type { MineClearanceView } from "@/module/MineClearance/MineClearanceView";
import { QualifyingModule } from "@/module/qualifying/QualifyingModule";
import { AbyssMazeGridType_AbyssMaze_Enum as Kind } from "@/proxy/proto/AbyssMazeProto";
import { EBattleType_Battle_Enum as BattleType, SBattleInfoP_Battle_S2C } from "@/proxy/proto/BattleProto";
import { AbyssMazeHeroProxy } from "@/proxy/proxy/AbyssMazeHeroProxy";
import { AbyssMazeProxy } from "@/proxy/proxy/AbyssMazeProxy";
import { CanyonProxy } from "@/proxy/proxy/CanyonProxy";
import { ChampionProxy } from "@/proxy/proxy/ChampionProxy";
import { FriendPetProxy } from "@/proxy/proxy/FriendPetProxy";
import { QualifyingProxy } from "@/proxy/proxy/QualifyingProxy";
import { distance, entranceOf } from "@/rules/maze";
import { CHALLENGES } from "@/rules/qualifying";
import { masterOf, petsOf } from "../../server/home/pets";
import { standingOf } from "../../server/modes/ladder";
import type { Maze } from "../../server/modes/maze";
import { changeHoldings, type Player } from "../../server/Player";
import { onScreen, until } from "../support/client";
import {
  answered, closeReward, expectSameHoldings, outcome, reconnected, settled, startGame, waitAndTap, waitAndTrigger,
} from "../support/game";

/** The canyon and the maze are open. */
const FRIDAY = 5;
const game = startGame("demo", () => CanyonModule.Ins.stageInfo && MineClearanceModule.Ins.getModuleData(), undefined, FRIDAY);
/** No idle battles: one of them would be lost in place of the one that a test loses. */
beforeEach(() => void Object.assign(HangUpModule.Ins, { areBattlesDue: false }));

/** The link breaks meanwhile, and comes back. */
async function loseLink(act: () => unknown): Promise<void> {
  const { loginCount } = SocketMgr.Ins;
  await act();
  await until(() => SocketMgr.Ins.loginCount > loginCount);
  await reconnected();
}

/** The next battle is decided, but its link breaks before the player sees it. */
const loseNext = (ask: () => unknown): Promise<void> => loseLink(() => {
  game.server.world.faults.cut = { after: 0, times: 1, of: SBattleInfoP_Battle_S2C };
  return ask();
});

test("the tower's trainer stands where the server has him, and climbs on", async () => {
  UIMgr.Ins.open("EndlessTowerView", UILayerType.FullScreen);
  await onScreen("EndlessTowerView");
  await settled();
  const { level } = EndlessTowerModule.Ins;
  await waitAndTap("challengeBtn");
  await loseNext(() => waitAndTap("btn_challenge"));
  await until(() => EndlessTowerModule.Ins.level === level + 1);
  // What it has brought is shown.
  await closeReward();
  await settled();
  await waitAndTap("challengeBtn");
  await onScreen("CommonStageInfoView");
});

test("the canyon's run goes on to the next stage", async () => {
  const formation = new Dictionary<number, string>();
  for (const { uuid = "", pos = 0 } of HeroModule.Ins.getOnPosHerosInfo()) formation.add(pos, uuid);
  await outcome(CanyonProxy.Ins.EnterIntoRequest({ formation }));
  await outcome(CanyonProxy.Ins.ChooseBuffByOneKeyRequest());
  UIMgr.Ins.open("CanyonBattleView", UILayerType.FullScreen, {});
  await onScreen("CanyonBattleView");
  const stage = CanyonModule.Ins.stageInfo!.stageId!;
  await loseNext(() => waitAndTap("challenge_btn"));
  await until(() => CanyonModule.Ins.stageInfo!.stageId === stage + 1 && !CanyonModule.Ins.challengeInfo.isFought);
});

test("the maze shows who has fallen, and lets the player go on", async () => {
  await outcome(AbyssMazeHeroProxy.Ins.ClearHeroListRequest());
  await outcome(AbyssMazeProxy.Ins.StartGameRequest({ layer: 1 }));
  const { cells } = game.demo.records.AbyssMaze as Maze;
  const guard = cells.findIndex((_, i) => distance(i + 1, entranceOf(cells.length)) === 1) + 1;
  for (const cell of cells) cell.event = 0;
  cells[guard - 1]!.event = AbyssMazeEventLO.rows.find(({ type }) => type === Kind.Enemy)!.id;
  await outcome(AbyssMazeProxy.Ins.KnockFloorRequest({ pos: guard }));
  UIMgr.Ins.open("MineClearanceView", UILayerType.FullScreen);
  await onScreen("MineClearanceView");
  const view = UIMgr.Ins.getView<MineClearanceView>("MineClearanceView")!;
  view["onTap"](guard);
  await onScreen("CommonStageInfoView");
  await loseNext(() => waitAndTap("btn_challenge"));
  await until(() => view["cells"][guard - 1]!.grid!.isDone);
});

test("a challenge of the guild's boss shows what it has brought, be its battle lost or interrupted", async () => {
  UIMgr.Ins.open("GuildTranscriptMainView", UILayerType.FullScreen);
  await onScreen("GuildTranscriptMainView");
  const { times_lb } = UIMgr.Ins.getView<GuildTranscriptMainView>("GuildTranscriptMainView")!.ui;
  const shown = times_lb.string;
  await loseNext(() => waitAndTap("challenge_btn"));
  await closeReward();
  await until(() => times_lb.string !== shown);
  await waitAndTap("challenge_btn");
  await onScreen("BattleShellView");
  await loseLink(() => game.server.sessions.forEach((session) => session.close()));
  BattleMgr.Ins.endBattle(BattleMgr.Ins.getRuntime(BattleType.EBattleTypeGuildTranscript).firstBattle());
  await closeReward();
  await expectSameHoldings(game.demo);
});

test("a challenge of the guild's boss and one for an ad, begun at once, are both paid", async () => {
  UIMgr.Ins.open("GuildTranscriptMainView", UILayerType.FullScreen);
  await waitAndTrigger("GuildTranscriptMainView", "challenge_btn");
  SDKMgr.Ins.dispatchEvent(SDKMgrEvents.AdWatchDone, { ad_position: ADV_FUNTION_NAME.GuildTranscriptChallenge });
  await answered();
  await onScreen("BattleShellView");
  // The first one has given way to the second, whose end nobody knows yet.
  expect(UIMgr.Ins.isOpen("CommonRewardView")).toBe(false);
  BattleMgr.Ins.endBattle(BattleMgr.Ins.getRuntime(BattleType.EBattleTypeGuildTranscript).firstBattle());
  await closeReward();
  await expectSameHoldings(game.demo);
});

test("who goes on from one floor to the next is back at the tower of glory, and may go on from there", async () => {
  // An unopened box would hold up the climb.
  Object.assign(game.demo.records.Champion as object, { opened: [10] });
  await outcome(ChampionProxy.Ins.ChampionRequest([]));
  const floor = ChampionModule.Ins.floor;
  UIMgr.Ins.open("ChampionView", UILayerType.FullScreen);
  await waitAndTap("挑 战", "btn_challenge");
  await onScreen("BattleShellView");
  BattleMgr.Ins.showBattleResulet(BattleMgr.Ins.getRuntime(BattleType.EBattleTypeChampion).firstBattle());
  await onScreen("BattleResultView");
  await loseNext(() => waitAndTap("nextBattleBtn"));
  await until(() => !UIMgr.Ins.isOpen("BattleShellView"));
  expect(ChampionModule.Ins.floor).toBe(floor + 2);
  await closeReward();
  await waitAndTap("挑 战", "btn_challenge");
  await onScreen("BattleShellView");
});

test("the ranked season shows at once what a battle has changed", async () => {
  const { Ins } = QualifyingModule;
  await loseNext(() => QualifyingProxy.Ins.StartMatchRequest([]));
  await until(() => !Ins.oldInfo);
  expect([Ins.info!.cBattleTimes, Ins.level]).toEqual([CHALLENGES - 1, standingOf(game.demo, game.server.world).level]);
});

test("a pet that was won is celebrated", async () => {
  const { demo, server: { world } } = game;
  const others = [demo, masterOf(demo, world)];
  const master = world.players.find((player) => !others.includes(player) && petsOf(player, world).length)!;
  changeHoldings(master, { heroes: [{ ...master.holdings.heroes[0]!, level: 1 }] });
  const [{ playerId }] = petsOf(master, world) as [Player];
  await loseNext(() => FriendPetProxy.Ins.CatchPetRequest({ playerId }));
  await onScreen("FriendPetArrestSuccPanel");
});
