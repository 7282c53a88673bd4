import { ListView } from "@/component/ui/list/ListView";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import { KNOCKOUT_DAY, matchLength } from "@/rules/eliminationArena";
import { startOfServerDay } from "@/rules/serverZone";
import { openScreen } from "../../common/openScreen";
import { PlayerHeadDataComponent } from "../../player/PlayerHeadDataComponent";
import { PlayerModule } from "../../player/PlayerModule";
import { type BattleRow, powerOf } from "../battleRows";
import { EliminationArenaModule } from "../EliminationArenaModule";
import { cellsOf } from "./HighPVPHeroItemComp";

/** Seconds after its start until a match's result is known. */
const SERVER_DELAY = 5;
const HERO_SCALE = 0.45;

/** From the first slot to the fifth. */
const HERO_POSITIONS = {
  left: [[-270, 16], [-176, 16], [-305, -74], [-223, -74], [-140, -74]],
  right: [[186, 16], [280, 16], [150, -74], [233, -74], [315, -74]],
} as const;

const STAGE_TITLES = ["", "小组赛", "三十二强", "十六强", "八强", "四强", "半决赛", "总决赛"];
export const stageTitle = (stage = 0): string => i18n(STAGE_TITLES[stage] ?? "");

/** Current status of a match: countdown, being fought, or over with a replay. */
interface MatchStatus {
  caption?: string;
  time?: string;
  canReplay: boolean;
}

function matchStatus({ battleDt, stage }: BattleRow, now: number, receivedDt: number): MatchStatus {
  // A countdown stands at zero until the server has fought the match.
  const countdownEnd = receivedDt < battleDt ? battleDt + SERVER_DELAY : battleDt;
  if (now < countdownEnd) {
    return { caption: i18n("倒计时"), time: TimerManager.Ins.getFormatBySecond1(Math.max(battleDt - now, 0)), canReplay: false };
  }
  return now < battleDt + matchLength(stage) ? { time: i18n("战斗中"), canReplay: false } : { canReplay: true };
}

/** Bets are taken until the match begins. Meanwhile its replay button is there, but grey. */
function betStatus({ stage }: BattleRow, now: number): MatchStatus {
  const today = startOfServerDay(now);
  const start = today + KNOCKOUT_DAY.start;
  if (now < today + KNOCKOUT_DAY.lock) return { caption: i18n("竞猜开启时间"), time: "18:00:00", canReplay: false };
  if (now < start) return { caption: i18n("竞猜倒计时"), time: TimerManager.Ins.getFormatBySecond1(start - now), canReplay: true };
  return { canReplay: now >= start + matchLength(stage) };
}

/** A match. Its result appears as if it were fought live. */
@RefClass
export class HighPVPBattleListItemComp extends bind(ListItemRenderComponent<BattleRow>, {
  bg1Node: Node, leftPlayer: PlayerHeadDataComponent, leftName: GameLabel, leftFight: GameLabel, leftSever: GameLabel, leftHeroes: ListView,
  bg2Node: Node, rightPlayer: PlayerHeadDataComponent, rightName: GameLabel, rightFight: GameLabel, rightSever: GameLabel,
  rightHeroes: ListView,
  leftFight2: GameLabel, rightFight2: GameLabel,
  stageDescLb: GameRichText, timeBox: Node, timeDescLb: GameLabel, timeLb: GameLabel, rePlayBtn: CommonButtonComponent,
  teamsBtn: CommonButtonComponent,
}) {
  /** The result still has to be requested. */
  private isWaiting = false;
  /** Server time when this item got its match. */
  private receivedDt = 0;

  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.rePlayBtn, () => {
      const [first] = this.data.teamBattleRecords;
      if (first) EliminationArenaModule.Ins.requestBattleReplay(first);
    });
    this.onPress(this.ui.teamsBtn, () => openScreen("HighPVPBattleRePlayView", this.data));
    this.schedule(this.tick, 1);
  }

  override setData(row: BattleRow): void {
    super.setData(row);
    this.receivedDt = TimerManager.Ins.getServerTime();
    this.isWaiting = !row.isGuessView && this.receivedDt < row.battleDt + SERVER_DELAY;
    this.showSide("left");
    this.showSide("right");
    const { stageDescLb } = this.ui;
    const isGroupMatch = row.stage === Number(Stage.GroupStage) && !row.isGuessView;
    const title = isGroupMatch ? i18n("小组积分赛") : i18n("世界淘汰赛");
    const round = isGroupMatch ? i18n`第${row.round ?? 1}轮` : stageTitle(row.stage);
    stageDescLb.string = `<outline color=#000000 width=2><color=#ffe345>${title}</color><br/><color=#26ff40>${round}</color></outline>`;
    this.tick();
  }

  private showSide(side: "left" | "right"): void {
    const { data: row, ui } = this;
    const isLeft = side === "left";
    const player = row[`${side}Player`];
    const teams = row.teamHeroList.map(({ challengerTeam, beChallengerTeam }) => (isLeft ? challengerTeam : beChallengerTeam));
    const head = ui[`${side}Player`];
    head.blockArrest = true;
    head.data = { baseInfo: player };
    ui[`${side}Heroes`].dataProvider = cellsOf(teams[0], (pos) => {
      const [x, y] = HERO_POSITIONS[side][pos - 1]!;
      return { nodePos: { x, y }, nodeScale: HERO_SCALE };
    });
    if (!player) {
      ui[`${side}Name`].string = i18n("轮空");
      for (const part of ["Sever", "Fight", "Fight2"] as const) ui[`${side}${part}`].string = "";
      return;
    }
    const { name = "", serverId = 0 } = player;
    const level = i18n`Lv.${player.level ?? 0}`;
    ui[`${side}Name`].string = isLeft ? `${name}   ${level}` : `${level}   ${name}`;
    ui[`${side}Sever`].string = i18n`【${serverId}服】`;
    ui[`${side}Fight`].string = powerText(powerOf(...teams));
    ui[`${side}Fight2`].string = row.isNeedShowRank ? i18n`排名:${row[`${side}Rank`] ?? 0}` : "";
  }

  private readonly tick = (): void => {
    const { data: row, ui } = this;
    if (!row) return;
    const now = TimerManager.Ins.getServerTime();
    const { caption = "", time, canReplay } = row.isGuessView ? betStatus(row, now) : matchStatus(row, now, this.receivedDt);
    ui.timeBox.active = !!time;
    ui.timeDescLb.string = caption;
    ui.timeDescLb.node.active = !!caption;
    ui.timeLb.string = time ?? "";
    ui.rePlayBtn.node.active = canReplay;
    ui.teamsBtn.node.active = canReplay && row.teamBattleRecords.length > 1;
    ui.rePlayBtn.enabled = row.teamBattleRecords.length > 0;
    UIUtils.setGrey(ui.rePlayBtn.node, !ui.rePlayBtn.enabled);
    const result = now - row.battleDt < matchLength(row.stage) ? undefined : row.battleResult;
    UIUtils.setGrey(ui.bg1Node, result === Result.EBattleResultLose);
    UIUtils.setGrey(ui.bg2Node, result === Result.EBattleResultWin);
    if (!this.isWaiting || now < row.battleDt + SERVER_DELAY) return;
    this.isWaiting = false;
    EliminationArenaModule.Ins.getPlayerBattleList(PlayerModule.Ins.playerId, row.stage as Stage, true);
  };
}
