import { beforeEach, expect, test, vi } from "vitest";
import "@/screens";
import { HangUpLO } from "@/config/hangup";
import { ConstLO } from "@/config/preload";
import { TimerManager } from "@/core/manager/TimerManager";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { Bundle } from "@/engine/Bundle";
import { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { List } from "@/extension/basecore/List";
import { GameSprite } from "@/extension/game/GameSprite";
import { BattleModule } from "@/module/battle/BattleModule";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { HangUpStage } from "@/module/hangup/HangUpStage";
import { OfflineChest } from "@/module/hangup/OfflineChest";
import { files } from "@/platform/files";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { readAsset } from "../support/client";
import { fillTable } from "../support/tables";

beforeEach(() => {
  files.use({ read: readAsset, url: (address) => address });
  HangUpLO.store.clear();
});

async function show<T extends HangUpStage | OfflineChest>(part: T): Promise<T> {
  const root = (await Bundle.asset("hangup/prefabs/hangUpView", Prefab)).instantiate();
  // Only the part is looked at: the battle beneath stays still.
  root.find("battle_layer")!.active = false;
  Stage.Ins.run(root);
  part.init(root);
  part.show();
  return part;
}

/** Sections by their numbers of rounds. */
const sections = (...rounds: number[]): void =>
  fillTable(HangUpLO, rounds.map((length, i) => ({ id: i + 1, round: List.of(Array.from({ length }, () => 1)) })));

test.each<[rounds: number[], section: number, round: number, dots: string, icon: string]>([
  [[7, 7, 7], 3, 1, "-45 -27 -9 9 27 45", "common_icon_bxg"],
  [[7, 7, 7], 3, 4, "-45* -27* -9* 9 27 45", "common_icon_bxg"],
  [[4, 4, 4, 5], 3, 1, "-45 -9 27", "common_icon_guaiwu2"],
  [[1, 1, 1, 5], 3, 1, "", "common_icon_guaiwu2"],
  [[4, 4], 2, 1, "-45 -9 27", ""],
])("of sections with %j rounds, section %i in round %i has the dots %s and ends in %s", async (rounds, sectionId, round, dots, icon) => {
  sections(...rounds);
  HangUpModule.Ins.challengeInfo = { sectionId, round } as never;
  const { ui } = await show(new HangUpStage());
  const passed = "hangup/new_ui/common_img_yd1";
  const shown = ui.pro_battle_2.children.filter(({ active }) => active);
  expect(shown.map((dot) => `${Math.round(dot.x)}${dot.getComponent(GameSprite)!.source === passed ? "*" : ""}`).join(" ")).toBe(dots);
  expect(ui.endBossIcon.source).toBe(icon && `hangup/new_ui/${icon}`);
});

test("the strip's rounds give way to the life of a boss; the section's name and the cup stay", async () => {
  sections(7, 7, 7);
  HangUpModule.Ins.challengeInfo = { sectionId: 3, round: 5 } as never;
  const part = await show(new HangUpStage());
  const shown = [5, 6, 1].map((round) => {
    HangUpModule.Ins.challengeInfo = { sectionId: 3, round } as never;
    part.challagenInfoUpdate();
    const { lb_wave, lb_wave_name, lb_boss_wave, node_reward } = part.ui;
    const names = [lb_wave_name, lb_boss_wave].filter(({ node }) => node.activeInHierarchy).map(({ string }) => string);
    return [lb_wave.node.activeInHierarchy, names, node_reward.node.parent!.activeInHierarchy];
  });
  expect(shown).toEqual([[true, ["第3关"], true], [false, ["第3关"], true], [true, ["第3关"], true]]);
});

test.each<[seconds: number, heap: string, time: string, full: boolean]>([
  [59, "", "00:00:59", false],
  [60, "ui_goupen_01", "00:01:00", false],
  [600, "ui_goupen_02", "00:10:00", false],
  [1800, "ui_goupen_03", "00:30:00", false],
  [7200, "ui_goupen_03", "02:00:00", false],
  [7201, "ui_goupen_03", "02:00:00", true],
])("after %i seconds of at most two hours the bowl shows %s and %s", async (seconds, heap, time, full) => {
  fillTable(ConstLO, [{ name: "HangUpSystemCD", valueType: 0, constValue: "60" }]);
  vi.spyOn(TimerManager.Ins, "getServerTime").mockReturnValue(10_000 + seconds);
  HangUpModule.Ins.hangupInfo = { hangUpLGDt: 10_000, hangUpLimit: 7200, hangUpRewards: new List() } as never;
  const chest = await show(new OfflineChest());
  const { sp_icon1, lb_reward_cd, img_icon_full } = chest.ui;
  expect([sp_icon1.action, lb_reward_cd.string, img_icon_full.active]).toEqual([heap, time, full]);
  chest.dispose();
});

// Some rounds of the first three sections have a report of their own. The fourth has one for its last, later ones report each win.
test.each<[section: number, round: number, report: string]>([
  [1, 2, "Challenge1_2Succ"],
  [3, 4, ""],
  [4, 1, ""],
  [4, 2, "Challenge4Succ"],
  [5, 1, "ChallengeSucc"],
])("in section %i, winning round %i reports %s", (sectionId, round, report) => {
  sections(2, 2, 4, 2, 2);
  HangUpModule.Ins.challengeInfo = { sectionId, round } as never;
  vi.spyOn(BattleModule.Ins, "getBattleByUUID").mockReturnValue({ result: Result.EBattleResultWin, entityLifeResult: [] } as never);
  const sent = vi.spyOn(SDKMgr.Ins, "nodeRecord").mockImplementation(() => {});
  HangUpModule.Ins.openResultView("");
  expect(sent.mock.calls.map(([id]) => ReportType[id]).join()).toBe(report);
});
