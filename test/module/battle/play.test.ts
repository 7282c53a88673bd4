import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { Stage } from "@/engine/Stage";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { UILayerType } from "@/extension/view/ViewEnums";
import type { BattleEntityModel } from "@/module/battle/component/BattleEntityModel";
import { BattleBlackboard } from "@/module/battle/BattleBlackboard";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { BattleModule } from "@/module/battle/BattleModule";
import { BattleUtils } from "@/module/battle/utils/BattleUtils";
import type { BattleResultView } from "@/module/battle/view/BattleResultView";
import { openScreen } from "@/module/common/openScreen";
import { BattleScene } from "@/module/battle/BattleScene";
import { BattleUserCmdMgr } from "@/module/battle/BattleUserCmdMgr";
import { makeDemoBattle } from "@/module/battle/demoBattle";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { BattleUserCmdType } from "@/rules/battle/BattleClientDef";
import { type GameServer, startServer } from "../../../server";
import { census } from "../../support/census";
import { onScreen, startClient, until } from "../../support/client";
import { trigger } from "../../support/game";
import { enterGame } from "../../support/screens";

let server: GameServer;
beforeEach(async () => {
  server = await startServer();
});
afterEach(() => server.close());

const [TYPE, REPLAY] = [BattleType.EBattleTypeTest, BattleType.EBattleTypeBattleBack];
const fast = (type: BattleType): void => {
  const { frame } = BattleModule.Ins.getRuntime(type) ?? {};
  if (frame) frame.speed = 20;
};

test("what is seen of a battle ends with the lives that were computed; closing its result ends it", async () => {
  startClient(server, "demo");
  await enterGame(until);
  const uuid = makeDemoBattle();
  UIMgr.Ins.open("BattleShellView", UILayerType.Battle, { battleType: TYPE });
  await until(() => (fast(TYPE), UIMgr.Ins.isOpenAndShowed("BattleResultView")));
  const field = UIMgr.Ins.getView("BattleShellView")!.root.getComponentInChildren(BattleBlackboard)!;
  const { entityResults } = BattleModule.Ins.getBattleByUUID(uuid)!;
  expect(entityResults.length).toBeGreaterThan(5);
  expect(entityResults.map(({ entityId }) => field.getEntityLife(entityId!))).toEqual(entityResults.map(({ life }) => life));
  // The hits of anger skills were counted.
  expect(Number(field.hud!.hitCountBoard!.hit_label!.string)).toBeGreaterThan(0);

  const cheering = (): boolean => entityResults.some(({ entityId }) => (field.hud!.getEntity(entityId!) as BattleEntityModel)?.["cheers"]);
  expect(cheering()).toBe(true);
  trigger(UIMgr.Ins.getView("BattleResultView")!.root.find("btn_replay"));
  expect([cheering(), BattleModule.Ins.getRuntime(TYPE)!.isInBattle]).toEqual([false, true]);
  await until(() => (fast(TYPE), UIMgr.Ins.isOpenAndShowed("BattleResultView")));

  UIMgr.Ins.getView("BattleResultView")!.close();
  await until(() => !UIMgr.Ins.isOpen("BattleShellView"));
  expect(BattleModule.Ins.getBattleByUUID(uuid)).toBeUndefined();

  // A recorded one opens its own screen. The next battle is asked for once, and not before the result has opened.
  const next = vi.fn();
  Object.assign(BattleModule.Ins.getConfig(REPLAY)!, { isResultShowNextBattleBtn: () => true, resultClickNextBattleBtnHandle: next });
  makeDemoBattle(REPLAY);
  await until(() => (fast(REPLAY), UIMgr.Ins.isOpen("BattleResultView") && !!UIMgr.Ins.getView("BattleResultView")?.root));
  expect(UIMgr.Ins.isOpen("BattleReplayView")).toBe(true);
  const button = UIMgr.Ins.getView("BattleResultView")!.root.find("nextBattleBtn")!.getComponent(GameButton)!;
  const tap = (): void => button.dispatchEvent(BtnEventType.OnTouchTap);
  tap();
  expect(next).not.toHaveBeenCalled();
  await onScreen("BattleResultView");
  tap();
  tap();
  await until(() => !UIMgr.Ins.isOpen("BattleReplayView"));
  expect(next).toHaveBeenCalledOnce();
});

test("who has lost is told how to grow stronger, whoever attacked", async () => {
  startClient(server, "demo");
  await enterGame(until);
  const uuid = makeDemoBattle();
  const battle = BattleModule.Ins.getBattleByUUID(uuid)!;
  vi.spyOn(BattleUtils, "isBattleCampPosChanged").mockReturnValue(true);
  for (const [result, word, isTold] of [[Result.EBattleResultLose, "胜利", false], [Result.EBattleResultWin, "失败", true]] as const) {
    battle.result = result;
    openScreen("BattleResultView", { uuid });
    await onScreen("BattleResultView");
    const { ui } = UIMgr.Ins.getView<BattleResultView>("BattleResultView")!;
    expect([ui.lb_result.string, ui.gp_strong.active]).toEqual([word, isTold]);
  }
});

test("a battle is hurried and skipped by its buttons, and the speed is kept", async () => {
  startClient(server, "demo");
  await enterGame(until);
  makeDemoBattle();
  BattleMgr.Ins.startBattle(TYPE);
  await until(() => BattleModule.Ins.getRuntime(TYPE)?.isInBattle);
  const { frame } = BattleModule.Ins.getRuntime(TYPE)!;
  const press = (name: string): void =>
    trigger(UIMgr.Ins.getView("BattleShellView")!.root.find(name));
  press("btn_speed");
  expect([frame!.speed, BattleModule.Ins.cacheVo.speed]).toEqual([2, 2]);
  press("btn_skip");
  Stage.Ins.step(0.1);
  expect(UIMgr.Ins.isOpen("BattleResultView")).toBe(true);
});

test("one battle after the other leaves no more behind", { timeout: 180_000 }, async () => {
  startClient(server, "demo");
  await enterGame(until);
  // Of several battles the one that ended with the least still flying about.
  const nodes = async (battles: number): Promise<number> => {
    let least = Infinity;
    for (let i = 0; i < battles; i++) {
      makeDemoBattle();
      BattleModule.Ins.getConfig(TYPE)!.openResultView = () => {};
      BattleMgr.Ins.startBattle(TYPE);
      await until(() => (fast(TYPE), !UIMgr.Ins.isOpen("BattleShellView")));
      least = Math.min(least, census().Node!);
    }
    return least;
  };
  // The pools are filled by then.
  await nodes(8);
  const first = await nodes(3);
  expect(await nodes(3)).toBeLessThan(first * 1.05);
});

test.each([false, true])("a new player taps his way through the first stages, seen or not (%s)", async (isSceneless) => {
  startClient(server, "newcomer");
  BattleModule.Ins.isSceneless = isSceneless;
  await enterGame(until);
  const tap = { type: BattleUserCmdType.TORCH_ATTACK, args: { pos: { x: 0, y: 0, z: 0 } } } as const;
  await until(() => {
    // The next fight waits until what the last one brought has been seen.
    UIMgr.Ins.closeByLayerType(UILayerType.View);
    BattleUserCmdMgr.Ins.push(BattleType.EBattleTypeHangUpSystem, tap);
    // The server knows how long a fight takes.
    for (let i = 0; i < 10; i++) Stage.Ins.step(0.1);
    server.world.skipTime(1);
    return HangUpModule.Ins.sectionId > 2;
  });
  expect(!UIMgr.Ins.getView("HangUpView")!.root.getComponentInChildren(BattleScene)).toBe(isSceneless);
});
