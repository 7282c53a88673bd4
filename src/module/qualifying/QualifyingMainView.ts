import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { followSeason } from "@/component/ui/followSeason";
import { TimerComponent } from "@/component/ui/TimerComponent";
import { QualifyingBattleTimesLO } from "@/config/arena";
import { VipLO } from "@/config/player";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { SPlayer_Qualifying_S2C } from "@/proxy/proto/QualifyingProto";
import { QualifyingProxy } from "@/proxy/proxy/QualifyingProxy";
import { QualifyingStage } from "@/rules/qualifying";
import { HOUR } from "@/rules/serverZone";
import type { BuyTimesData } from "../common/CommonBuyTimesPanel";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { PromotionState } from "./QualifyingEnum";
import { QualifyingHangUpDetailView } from "./QualifyingHangUpDetailView";
import type { ChallengeReward } from "./QualifyingMainViewChallengeRewardItem";
import { QualifyingMainViewPromotionItem } from "./QualifyingMainViewPromotionItem";
import { QualifyingMatchView } from "./QualifyingMatchView";
import { QualifyingModule, QualifyingModuleEventType } from "./QualifyingModule";
import { QualifyingRcordView } from "./QualifyingRcordView";
import { QualifyingRewardPanel, seasonRewards } from "./QualifyingRewardPanel";
import { QualifyingStageItem } from "./QualifyingStageItem";
import { QualifyingUtils } from "./QualifyingUtils";
import { QualifyHonourRankView } from "./QualifyHonourRankView";

/** Item that represents a challenge. */
const CHALLENGE = 34700001;
/** Seconds of idle income after which the chest's picture changes. */
const CHEST_CHANGES = [HOUR / 3, HOUR];
const FADE_SECONDS = 0.3;
/** Seconds from the end of a battle to the animation of its flag, and from there to the new level. */
const RESULT_DELAY = 0.4;
const DOT = { x: 34, y: 32 };

/** The ranked season: the player's level, its idle income, and the button for the next battle. */
@RefClass
export class QualifyingMainView extends bind(BaseView, {
  img_bg: GameSprite,
  bgEffect: GameSpine,
  battleEffect: GameSpine,
  lb_season: TimerComponent,
  stage: QualifyingStageItem,
  promotion: ListView,
  trainer: RoleSpine,
  hangUpGp: Node,
  chest: GameSpine,
  img_full: Node,
  lb_hangUp: GameLabel,
  hangUpBar: commonProgressBar,
  rateIcon: GameSprite,
  rateLb: GameLabel,
  btn_chest: GameButton,
  btn_match: CommonButtonComponent,
  lb_times: GameLabel,
  btn_buy: GameButton,
  btn_record: GameButton,
  btn_honour: GameButton,
  btn_rank: GameButton,
  btn_reward: GameButton,
  btn_daily: GameButton,
  dailyGp: GameButton,
  dailyList: ListView,
}) {
  override skinName = "qualifying/prefabs/qualifyingMainView";
  override isOpaque = true;
  private shownBg = "";
  /** A promotion result is shown before any other change. */
  private isFlashing = false;

  override addEvents(): void {
    const { ui } = this;
    this.onPress(ui.btn_match, this.match);
    ui.btn_match.node.pays = true;
    this.onPress(ui.btn_buy, this.buyMore);
    this.onPress(ui.btn_record, () => openScreen(QualifyingRcordView));
    this.onPress(ui.btn_honour, () => {
      openScreen(QualifyHonourRankView, { area: QualifyingModule.Ins.qualifyingArea });
    });
    this.onPress(ui.btn_rank, () => openScreen("CommonRankAndRewardPanel", { configName: "QualifyingRank" }));
    this.onPress(ui.btn_reward, this._onClickRewardBtn);
    this.onPress(ui.btn_chest, () => openScreen(QualifyingHangUpDetailView));
    this.onPress(ui.btn_daily, () => {
      ui.dailyGp.node.active = true;
    });
    this.onPress(ui.dailyGp, () => {
      ui.dailyGp.node.active = false;
    });
    this.listen(QualifyingModule.Ins, QualifyingModuleEventType.InfoUpdate, this.draw);
    this.listen(QualifyingModule.Ins, QualifyingModuleEventType.BattleOver, this.onBattleOver);
    this.every(1, () => this._updateHangUpGp());
    const addDot = (key: number, button: GameButton): void => this.undo(NoticeMgr.Ins.addNoticeListener(key, button.node, DOT));
    addDot(NoticeType.QualifyingRewardEntrance, ui.btn_reward);
    addDot(NoticeType.QualifyingAddRed, ui.btn_honour);
    addDot(NoticeType.QualifyingHangUpRewardReward, ui.btn_chest);
  }

  override updateView(): void {
    followSeason(this.ui.lb_season, () => {
      const { stage, leftEndTime, leftNextOpenTime = 0 } = QualifyingUtils.getQualifyingOpenInfo();
      return { isOpen: stage === QualifyingStage.Open, remainingSeconds: leftEndTime ?? leftNextOpenTime };
    });
    this.ui.dailyGp.node.active = this.ui.img_full.active = false;
    this.ui.battleEffect.repeat("idle");
    this.ui.trainer.source = SummonerUtils.getSummonerSkinPath();
    this.ui.trainer.playAction(ROLE_ACTION.DJ);
    this.shownBg = "";
    this.isFlashing = false;
    this.draw();
    // Others may have challenged the player.
    QualifyingModule.Ins.askData();
  }

  override onClose(): void {
    this.isFlashing = false;
    stopTweens(this.ui.img_full);
    stopTweens(this.ui.img_bg.node);
  }

  private onBattleOver(_event: number, [{ level: from = 1, promotionL }, isWon]: [SPlayer_Qualifying_S2C, boolean]): void {
    const flag = this.ui.promotion.node.getComponentsInChildren(QualifyingMainViewPromotionItem)[promotionL?.length ?? 0];
    const showLevel = (): void => {
      this.isFlashing = false;
      this.draw();
      const to = QualifyingModule.Ins.level;
      if (from !== to) openScreen("QualifyingLevelUpdateView", { from, to });
    };
    if (!flag) return showLevel();
    this.isFlashing = true;
    const afterAnimation = (): void => {
      // Skipped if the player has left meanwhile.
      if (this.isFlashing) this.after(RESULT_DELAY, showLevel);
    };
    this.after(RESULT_DELAY, () => {
      if (isWon) flag.doWinAnim(afterAnimation);
      else flag.doFailAnim(afterAnimation);
    });
  }

  private draw(): void {
    if (this.isFlashing) return;
    const season = QualifyingModule.Ins;
    const { ui } = this;
    this.drawBackground();
    ui.stage.level = season.level;
    const { promotionL, cBattleTimes = 0 } = (season.oldInfo ?? season.info) ?? {};
    const { promotioTimes = 0 } = QualifyingUtils.getLevelCfg(season.level) ?? {};
    ui.promotion.dataProvider = Array.from({ length: promotioTimes }, (_, i) => {
      const result = promotionL?.get(i);
      if (!result) return { state: PromotionState.WaitBattle };
      return { state: result === Result.EBattleResultWin ? PromotionState.Succ : PromotionState.Fail };
    });
    ui.lb_times.string = i18n`可挑战次数：${cBattleTimes}`;
    ui.dailyList.dataProvider = this.dailyRewards();
    this._updateHangUpGp();
  }

  // The background

  private drawBackground(): void {
    const name = QualifyingUtils.getLevelCfg(QualifyingModule.Ins.level)?.battleBg || "pws_img_st1";
    if (name === this.shownBg) return;
    const isFirst = !this.shownBg;
    this.shownBg = name;
    if (isFirst) this.showBackground();
    else this._playBattleBgChangeAnim();
  }

  private showBackground(): void {
    this.ui.img_bg.source = `qualifying/ui/sea/${this.shownBg}`;
  }

  /** A flash hides the change. */
  private _playBattleBgChangeAnim(): void {
    const { bgEffect, battleEffect, hangUpGp, img_bg } = this.ui;
    battleEffect.node.active = false;
    hangUpGp.opacity = 0;
    this.undo(showOnce(bgEffect, "ui_paiweisaiwtth", () => {
      battleEffect.node.active = true;
      hangUpGp.opacity = 255;
    }));
    const { node } = img_bg;
    stopTweens(node);
    tween(node).to(FADE_SECONDS, { opacity: 0 }).call(() => this.showBackground()).to(FADE_SECONDS, { opacity: 255 }).start();
  }

  // Idle income

  private _updateHangUpGp(): void {
    const season = QualifyingModule.Ins;
    const { time, maxTime, perHour, isFull } = QualifyingUtils.idleIncome(season.level, season.info?.lHangUpTargetedDt);
    const { hangUpGp, chest, img_full, lb_hangUp, hangUpBar, rateIcon, rateLb } = this.ui;
    hangUpGp.active = maxTime > 0;
    if (!maxTime) return;
    const chestNumber = isFull ? 4 : 1 + CHEST_CHANGES.filter((seconds) => time >= seconds).length;
    const name = `ui_paiweisaigjbx_${chestNumber}`;
    chest.source = `qualifying/ui/seaspine/${name}`;
    chest.repeat(name);
    if (isFull !== img_full.active) {
      img_full.active = isFull;
      stopTweens(img_full);
      if (isFull) tween(img_full).to(0.4, { scale: 1.12 }).to(0.4, { scale: 1 }).repeat().start();
    }
    lb_hangUp.string = TimerManager.Ins.getFormatBySecond1(Math.floor(time));
    hangUpBar.init(time, maxTime);
    rateIcon.source = QualifyingUtils.idleIcon(season.level);
    rateLb.string = i18n`${perHour}/小时`;
  }

  // Battles

  /** Returns whether the season is open. If it isn't, a message says so. */
  private checkOpen(): boolean {
    if (QualifyingUtils.getQualifyingOpenInfo().stage === QualifyingStage.Open) return true;
    PopMgr.Ins.show(i18n("赛季未开始"));
    return false;
  }

  private match(): void {
    if (!this.checkOpen()) return;
    if (QualifyingModule.Ins.info?.cBattleTimes) openScreen(QualifyingMatchView, { isModel: true });
    else this.buyMore();
  }

  private buyMore(): void {
    if (!this.checkOpen()) return;
    const data: BuyTimesData = {
      itemCfg: { type: Entity.EEntityTypeItem, code: CHALLENGE, num: 1 },
      moduleId: Feature.Qualifying,
      get hasBuyNum() {
        return QualifyingModule.Ins.info?.buyTimes ?? 0;
      },
      maxBuyNum: VipLO.get(PlayerModule.Ins.playerVip?.vipLevel ?? 0)?.qualifyingMaxBuyBattleTimes ?? 0,
      buyCB: (num) => QualifyingProxy.Ins.BuyBattleTimesRequest({ num }),
    };
    openScreen("CommonBuyTimesPanel", data);
  }

  private dailyRewards(): ChallengeReward[] {
    const { battleTimes = 0, battleTimesRewardL } = QualifyingModule.Ins.info ?? {};
    const dailyRewards = QualifyingBattleTimesLO.rows.map(({ id, count, rewards }) => ({
      id, count, reward: rewards.entites.get(0)!, isReached: battleTimes >= count, isClaimed: !!battleTimesRewardL?.contains(id),
    }));
    const dueRewards = dailyRewards.filter(({ isReached, isClaimed }) => isReached && !isClaimed);
    const claim = (): void => {
      for (const { id } of dueRewards) QualifyingProxy.Ins.ReceiveBattleTimesRewardRequest({ id });
    };
    return dailyRewards.map((reward) => ({ ...reward, claim }));
  }

  _onClickRewardBtn(): void {
    if (!this.checkOpen()) return;
    openScreen(QualifyingRewardPanel, { viewConfig: seasonRewards() });
  }
}
