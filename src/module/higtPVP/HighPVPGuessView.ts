import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import type { Dictionary } from "@/extension/basecore/Dictionary";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type {
  BattleBetInfo_EliminationArena_S2C as BetMatch, GetBetInfoR_EliminationArena_S2C as BetInfo,
} from "@/proxy/proto/EliminationArenaProto";
import type { BaseInfo_GameDef_S2C as BaseInfo } from "@/proxy/proto/GameDefProto";
import { checkResult2, KNOCKOUT_DAY, matchLength } from "@/rules/eliminationArena";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { openScreen } from "../common/openScreen";
import type { BattleRow } from "./battleRows";
import { EliminationArenaEventType as Event } from "./comp/EliminationArenaEventType";
import { HighPVPBattleListItemComp } from "./comp/HighPVPBattleListItemComp";
import { EliminationArenaModule } from "./EliminationArenaModule";
import { HighPVPGuessUseView } from "./HighPVPGuessUseView";
import { HighPVPHisGuessView } from "./HighPVPHisGuessView";
import { SERVER_DELAY } from "./SeasonCalendar";

const SIDES = ["Left", "Right"] as const;

interface Card {
  battleData: BattleRow;
  match: BetMatch;
  /** Chips staked, by player id. */
  stakes: Dictionary<number, number> | undefined;
  /** Most chips that the player can stake on it. */
  maxNum: number;
}

/** A match that one can bet on. */
@RefClass
export class HighPVPGuessItemComp extends bind(BaseComponent<Card>, {
  battleCompNode: HighPVPBattleListItemComp, progressLeft: Node, progressRight: Node, isUseNode: GameLabel,
  OddsLbLeft: GameLabel, nameLeft: GameLabel, redLeft: GameLabel, BetBtnLeft: CommonButtonComponent,
  OddsLbRight: GameLabel, nameRight: GameLabel, redRight: GameLabel, BetBtnRight: CommonButtonComponent,
}) {
  override onEnable(): void {
    this.onPress(this.ui.BetBtnLeft, () => this._betFun(0));
    this.onPress(this.ui.BetBtnRight, () => this._betFun(1));
    this.updateBetButtons();
    this.schedule(this.updateBetButtons, 1);
  }

  override setData(card: Card): void {
    super.setData(card);
    const { ui } = this;
    const { battleData, match, stakes } = card;
    ui.battleCompNode.data = battleData;
    const odds = this.players.map((id) => match.fightPlayers?.getValue(id)?.betRate ?? 0);
    const [leftOdds = 0, rightOdds = 0] = odds;
    const sum = leftOdds + rightOdds;
    // Lower odds mean the favourite, who gets the longer bar.
    const leftShare = sum ? rightOdds / sum : 0.5;
    const width = ui.progressLeft.parent!.width;
    ui.progressLeft.width = width * leftShare;
    ui.progressRight.width = width * (1 - leftShare);
    SIDES.forEach((side, i) => {
      const id = this.players[i]!;
      ui[`name${side}`].string = (i ? battleData.rightPlayer : battleData.leftPlayer)?.name ?? "";
      ui[`OddsLb${side}`].string = i18n`赔率:${odds[i]! / 100}`;
      ui[`red${side}`].string = i18n`人气:${Math.ceil(match.fightPlayers?.getValue(id)?.heatDegree ?? 0)}`;
    });
    const stakedSide = this.players.findIndex((id) => (stakes?.getValue(id) ?? 0) > 0);
    const hasStaked = stakedSide >= 0;
    ui.isUseNode.node.active = hasStaked;
    ui.isUseNode.string = hasStaked ? i18n`已押${stakes!.getValue(this.players[stakedSide]!)!}` : "";
    ui.isUseNode.node.x = (stakedSide === 0 ? -1 : 1) * Math.abs(ui.isUseNode.node.x);
  }

  private get players(): [left: number, right: number] {
    const { leftPlayer, rightPlayer } = this.data.battleData;
    return [leftPlayer?.playerId ?? 0, rightPlayer?.playerId ?? 0];
  }

  /** Why no bets are taken now; empty while they are. */
  private get closedText(): string {
    const now = TimerManager.Ins.getServerTime();
    const today = startOfServerDay(now);
    if (now <= today + KNOCKOUT_DAY.lock) return i18n("竞猜未开始");
    return now > today + KNOCKOUT_DAY.start ? i18n("竞猜已结束") : "";
  }

  private readonly updateBetButtons = (): void => {
    const color = this.closedText ? BTN_COLOR.SMALL_GREY : BTN_COLOR.SMALL_YELLOW;
    for (const button of [this.ui.BetBtnLeft, this.ui.BetBtnRight]) button.color = color;
  };

  private _betFun(side: 0 | 1): void {
    if (this.closedText) return PopMgr.Ins.show(this.closedText);
    const { match, maxNum, stakes } = this.data;
    const curNum = this.players.map((id) => stakes?.getValue(id) ?? 0).find(Boolean) ?? 1;
    const betPlayerId = this.players[side];
    const clickFun = (chip: number): void => EliminationArenaModule.Ins.betProxyPVP({ betPlayerId, uuid: match.uuid, chip });
    const isDue = (): boolean => !this.closedText;
    openScreen(HighPVPGuessUseView, { max: maxNum, curNum, isDue, endText: i18n("竞猜已结束"), clickFun });
  }
}

/** The matches of the day that one can bet on. */
@RefClass
export class HighPVPGuessView extends bind(BaseView, {
  guessNode1: HighPVPGuessItemComp, guessNode2: HighPVPGuessItemComp, haveNum: GameLabel, emptyNode: Node, haveNode: Node,
  hisGuessBtn: GameButton,
}) {
  override skinName = "highPVP/prefab/highPVPGuessView";
  /** Server time of the next refresh. */
  private nextDt = Infinity;

  override addEvents(): void {
    this.onPress(this.ui.hisGuessBtn, () => openScreen(HighPVPHisGuessView));
    this.listen(EliminationArenaModule.Ins, Event.GetGuessInfo, (_event, [info]) => this._updateInfo(info));
    this.every(1, () => {
      if (TimerManager.Ins.getServerTime() < this.nextDt || UIMgr.Ins.isOpen(HighPVPHisGuessView)) return;
      this.nextDt = Infinity;
      EliminationArenaModule.Ins.getPVPGuessInfo();
    });
  }

  override updateView(): void {
    this.ui.emptyNode.active = false;
    this.ui.haveNode.active = false;
    EliminationArenaModule.Ins.getPVPGuessInfo();
  }

  private _updateInfo({ playerInfo, betInfos, stage }: BetInfo): void {
    if (UIMgr.Ins.isOpen(HighPVPHisGuessView)) {
      // Asks again once the history has closed.
      this.nextDt = 0;
      return;
    }
    const { guessNode1, guessNode2, haveNum, emptyNode, haveNode } = this.ui;
    const matches = [...(betInfos ?? [])];
    const now = TimerManager.Ins.getServerTime();
    const today = startOfServerDay(now);
    // The next matches are known at midnight.
    const refreshTimes = [KNOCKOUT_DAY.start + matchLength(stage), DAY].map((seconds) => today + seconds + SERVER_DELAY);
    this.nextDt = refreshTimes.find((time) => time > now)!;
    const { betChip = 0, betPlayerId: stakes } = playerInfo ?? {};
    haveNum.string = `x${betChip}`;
    haveNode.active = matches.length > 0;
    emptyNode.active = !matches.length;
    const chipsOn = (player: BaseInfo | undefined): number => stakes?.getValue(player?.playerId ?? 0) ?? 0;
    [guessNode1, guessNode2].forEach((card, i) => {
      const match = matches[i];
      const hasPlayers = !!match?.battleInfo?.challenger;
      card.node.active = hasPlayers;
      if (!hasPlayers) return;
      const battleData = rowOf(match, stage);
      const maxNum = betChip + chipsOn(battleData.leftPlayer) + chipsOn(battleData.rightPlayer);
      card.data = { battleData, match, stakes, maxNum };
    });
  }
}

function rowOf({ battleInfo = {}, fightPlayers }: BetMatch, stage: number | undefined): BattleRow {
  const { challenger, beChallenger, battleDt = 0, round, heroList, teamBattleRecords } = battleInfo;
  const rankOf = (playerId = 0): number | undefined => fightPlayers?.getValue(playerId)?.rank;
  return {
    leftPlayer: challenger, rightPlayer: beChallenger, battleDt, round, stage, isGuessView: true, isNeedShowRank: true,
    teamHeroList: [...(heroList ?? [])], teamBattleRecords: [...(teamBattleRecords ?? [])], battleResult: checkResult2(teamBattleRecords),
    leftRank: rankOf(challenger?.playerId), rightRank: rankOf(beChallenger?.playerId),
  };
}
