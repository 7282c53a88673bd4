import { PlayerVSAvatar } from "@/module/player/PlayerVSAvatar";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { UIMgr } from "@/core/manager/UIMgr";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { BaseView } from "@/core/view/BaseView";
import { parseColor } from "@/engine/color";
import { EarlyTaps } from "@/engine/EarlyTaps";
import { Node, NodeEvent } from "@/engine/Node";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Json } from "@/extension/basecore/Json";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import {
  EBattleResult_Battle_Enum as Result, EBattleSide_Battle_Enum as Side, EBattleType_Battle_Enum as BattleType,
} from "@/proxy/proto/BattleProto";
import { openScreen } from "../../common/openScreen";
import { QualifyingModule } from "../../qualifying/QualifyingModule";
import { QualifyingUtils } from "../../qualifying/QualifyingUtils";
import { ArenaEventType } from "../../season_arena/PointsArena";
import { SeasonArenaModule } from "../../season_arena/SeasonArenaModule";
import { ServerArenaModule } from "../../serverArena/ServerArenaModule";
import { BattleMgr } from "../BattleMgr";
import { BattleModule, BattleModuleEventType } from "../BattleModule";
import { makeDemoBattle } from "../demoBattle";
import { BattlePathUtils } from "../utils/BattlePathUtils";
import { BattleUtils } from "../utils/BattleUtils";
import type { BattleVo } from "../vos/BattleVo";
import { BattleStatisticsView } from "./BattleStatisticsView";
import { getStrongWay } from "./BattleStrongWayItem";

/** Battles between two players. */
const DUELS = [BattleType.EBattleTypeSeasonArena, BattleType.EBattleTypeServerArena, BattleType.EBattleTypeQualifying];
const GAINED = parseColor("#40E843");
const LOST = parseColor("#F94B4B");

/** How a battle ended, from the player's side. Closing it ends the battle. */
@RefClass
export class BattleResultView extends bind(BaseView, {
  black_bg_node: Node,
  content: GameSprite,
  lb_result: GameLabel,
  medal: GameSprite,
  win_eff: Node,
  lose_eff: Node,
  player_head_gp: Node,
  members: ListView,
  playerHead_l: PlayerVSAvatar,
  playerHead_r: PlayerVSAvatar,
  season_arena_grade_gp: Node,
  grade_lb_l: GameLabel,
  grade_lb_r: GameLabel,
  qualifyingLevelGp: Node,
  leftQualifyingLevel: GameLabel,
  rightQualifyingLevel: GameLabel,
  all_damage_gp: Node,
  all_damage_lb: GameLabel,
  gp_reward: Node,
  ScrollView_reward: ListView,
  gp_strong: Node,
  ScrollView_up: ListView,
  btn_statistics: CommonButtonComponent,
  btn_replay: CommonButtonComponent,
  gp_next_battle: Node,
  nextBattleBtn: CommonButtonComponent,
  gp_test: Node,
  lb_print: GameButton,
}) {
  static override readonly demo = (): object => ({ uuid: makeDemoBattle() });
  override skinName = "battle/prefabs/view/battle_result_view";
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;
  private battle: BattleVo | undefined;

  override addEvents(): void {
    const { black_bg_node, btn_statistics, btn_replay, nextBattleBtn, lb_print } = this.ui;
    this.listen(black_bg_node, NodeEvent.TouchEnd, this.quit);
    this.listen(BattleModule.Ins, BattleModuleEventType.ForceCloseBattleResultView, () => this.close());
    this.onPress(btn_statistics, this.showStatistics);
    this.onPress(btn_replay, this.onReplay);
    this.onPress(nextBattleBtn, this._onNextBattleBtnClick);
    this.onPress(lb_print, this.printlog);
    // After a skipped duel, the points may arrive later than this view.
    const arenas = [SeasonArenaModule.Ins, ServerArenaModule.Ins];
    for (const arena of arenas) this.listen(arena, ArenaEventType.serverInfoUpdate, () => this.battle && this.showDuel(this.battle));
  }

  override updateView({ uuid }: { uuid: string }): void {
    if (this.battle?.uuid !== uuid) this.end();
    const battle = BattleModule.Ins.getBattleByUUID(uuid);
    this.battle = battle;
    if (!battle) return this.close(true);
    const config = BattleModule.Ins.getConfig(battle.battleType);
    const { ui } = this;
    // The battle's result is the attacker's. A draw is neither won nor lost.
    const isDefender = BattleUtils.isBattleCampPosChanged(battle);
    const isWon = battle.result === (isDefender ? Result.EBattleResultLose : Result.EBattleResultWin);
    const isLost = battle.result === (isDefender ? Result.EBattleResultWin : Result.EBattleResultLose);
    this.showOutcome(isWon);
    this.showDuel(battle);

    ui.members.node.active = !!battle.menberInfo;
    // `isDead` doesn't include the player who has just lost.
    const loserId = isLost ? battle.teams.get(0)?.baseInfo?.playerId : undefined;
    ui.members.dataProvider = (battle.menberInfo ?? []).map(({ info, isDead }) => ({ info, isDead: isDead || info?.playerId === loserId }));

    // Replays pay nothing.
    const rewards = battle.battleType === BattleType.EBattleTypeBattleBack ? [] : battle.reward.rewardList.entites.getArray();
    ui.gp_reward.active = rewards.length > 0;
    ui.ScrollView_reward.dataProvider = rewards;
    const ways = isLost && config?.showStrongWay !== false ? getStrongWay() : [];
    ui.gp_strong.active = ways.length > 0;
    ui.ScrollView_up.dataProvider = ways;

    ui.all_damage_gp.active = battle.battleType === BattleType.EBattleTypeGuildTranscript;
    ui.all_damage_lb.string = i18n`本次累积输出伤害：${NumberFormatUtils.formatNumStyle1(damageOf(battle))}`;
    ui.gp_next_battle.active = !!config?.isResultShowNextBattleBtn?.(uuid);
    ui.btn_replay.node.active = battle.isValid;
    ui.gp_test.active = SDKMgr.Ins.hasDeveloperButtons;
    if (config?.autoNext) TimeMgr.Ins.callLater(config.autoNext, () => this.battle === battle && this.close());
  }

  override perClose(): void {
    EarlyTaps.Ins.onWindowGone();
    this.end();
  }

  /** Ends the battle when its result is closed or replaced by another. */
  private end(): void {
    const { battle } = this;
    this.battle = undefined;
    if (battle) BattleMgr.Ins.leaveResult(battle.uuid);
  }

  private showOutcome(isWon: boolean): void {
    const { lb_result, medal, win_eff, lose_eff, content } = this.ui;
    lb_result.string = isWon ? i18n("胜利") : i18n("失败");
    medal.source = BattlePathUtils.getNewUIPath(isWon ? "result/win" : "result/lose");
    content.source = BattlePathUtils.getNewUIPath(isWon ? "result/title_win" : "result/title_lose");
    win_eff.active = isWon;
    lose_eff.active = !isWon;
    AudioMgr.Ins.playSound(isWon ? AudioConfig.Battle_Win : AudioConfig.Battle_Fail);
  }

  private showDuel({ battleType, teams }: BattleVo): void {
    const { ui } = this;
    const [left, right] = teams;
    ui.player_head_gp.active = DUELS.includes(battleType);
    const isRanked = battleType === BattleType.EBattleTypeQualifying;
    const terms = { blockArrest: isRanked, blockVisit: isRanked };
    if (left?.baseInfo) Object.assign(ui.playerHead_l, { terms, data: left.baseInfo });
    if (right?.baseInfo) Object.assign(ui.playerHead_r, { terms, data: right.baseInfo });
    const points = arenaPoints(battleType);
    ui.season_arena_grade_gp.active = !!points;
    if (points) {
      showPoints(ui.grade_lb_l, points.grade);
      showPoints(ui.grade_lb_r, points.tGrade);
    }
    const records = isRanked ? QualifyingModule.Ins.info?.battleRecordL : undefined;
    const record = records?.getArray().at(-1);
    ui.qualifyingLevelGp.active = !!record;
    if (record) {
      const level = (text = ""): string =>
        QualifyingUtils.getLevelName((Json.parse(text) as { oldLevel: number } | null)?.oldLevel ?? 0);
      ui.leftQualifyingLevel.string = level(record.attackKeyStr);
      ui.rightQualifyingLevel.string = level(record.defenceKeyStr);
    }
  }

  /** Until the view has opened, taps don't count: they were meant for the battle. */
  private get isOpening(): boolean {
    return !UIMgr.Ins.isOpenAndShowed(this.name);
  }

  override quit(): void {
    if (!this.isOpening) this.close();
  }

  private _onNextBattleBtnClick(): void {
    const { battle } = this;
    if (!battle || this.isOpening) return;
    BattleModule.Ins.getConfig(battle.battleType)?.resultClickNextBattleBtnHandle?.(battle.uuid);
    this.close();
  }

  private showStatistics(): void {
    openScreen(BattleStatisticsView, { battleVo: this.battle! });
  }

  private onReplay(): void {
    const { battle } = this;
    if (!battle) return;
    // Otherwise closing would end it.
    this.battle = undefined;
    this.close(true);
    BattleMgr.Ins.replayBattle(battle.uuid);
  }

  private printlog(): void {
    if (this.battle) BattleModule.Ins.logBattle(this.battle.uuid);
  }
}

/** Returns how the last duel has changed both players' points; undefined outside of arenas. */
function arenaPoints(battleType: BattleType) {
  if (battleType === BattleType.EBattleTypeSeasonArena) return SeasonArenaModule.Ins.extInfo;
  if (battleType === BattleType.EBattleTypeServerArena) return ServerArenaModule.Ins.extInfo;
  return undefined;
}

function showPoints(label: GameLabel, points: number): void {
  label.string = i18n`积分：${points >= 0 ? `+${points}` : points}`;
  label.node.color = points > 0 ? GAINED : LOST;
}

/** Returns the life that the defenders have lost. */
function damageOf({ teams, entityResults }: BattleVo): number {
  const defenders = teams.getArray().find(({ camp }) => camp === Side.EBattleSideDefence)?.entities ?? [];
  const defendersAfter = entityResults.filter(({ entityId = 0 }) => BattleUtils.GetCampByID(entityId) === Side.EBattleSideDefence);
  return lifeOf(defenders) - lifeOf(defendersAfter);
}

const lifeOf = (entities: Iterable<{ life?: number }>): number => [...entities].reduce((sum, { life = 0 }) => sum + life, 0);
