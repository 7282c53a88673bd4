import { ListView } from "@/component/ui/list/ListView";
import { Countdown, TimerComponent } from "@/component/ui/TimerComponent";
import { HangUpCompetitionChapterLO, HangUpCompetitionEncounterLO, HangUpCompetitionInspireLO, HangUpCompetitionLO } from "@/config/hangup";
import type { Attribute } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { TimerManager } from "@/core/manager/TimerManager";
import { NumberFormatUtils, powerText } from "@/core/utils/NumberFormatUtils";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { HangUpCompetitionBuff_HangUpCompetition_Enum as Buff } from "@/proxy/proto/HangUpCompetitionProto";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleShellController, type IBattleShellView } from "../battle/BattleShellController";
import { CommonModule } from "../common/CommonModule";
import { openScreen } from "../common/openScreen";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { FormationType } from "../hero/formationSelecter/IFormationSelecter";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import { TeamFormationModule, TeamFormationModuleEventType } from "../teamFormation/TeamFormationModule";
import { InspireMaxView, InspireView } from "./InspireView";
import { NO_SECTION } from "./RaceBoosts";
import { RoundStrip } from "./RoundStrip";
import type { TournamentBuff } from "./TournamentBuffItem";
import { TournamentAdvView } from "./TournameAdvView";
import { TournameLevelRewardView } from "./TournameLevelRewardView";
import { TournamentModule, TournamentModuleEventType as Event, TournamentStageTimeType } from "./TournamentModule";

const SECONDS = { description: 3, announcementRise: 0.5, announcementPause: 0.5 };
const DOT = { x: 34, y: 34 };
const iconPath = (number: number): string => `Tournament/new_ui/auto/common_skill_gw_0${number}`;

/** Returns name, value and icon of an encounter's buff. */
export function buffOf(id: number): { name: string; value: string; icon: string } {
  const { buffType, effect } = HangUpCompetitionEncounterLO.get(id) ?? {};
  if (buffType === Buff.Attr) {
    const [type, value] = (effect as Attribute[])[0]!;
    return { name: i18n("全属性提升"), value: `${GeneralConfig.getAttrValue(type, value)}%`, icon: iconPath(1) };
  }
  if (buffType === Buff.Profit) return { name: i18n("关卡奖励提升"), value: `${(effect as [number])[0] / 10}%`, icon: iconPath(2) };
  return { name: "", value: "", icon: "" };
}

/** The race's screen, with its battles, the team's progress and its boosts. */
@RefClass
export class TournamentView extends bind(BaseView, {
  img_bg: GameSprite,
  battle_layer: Node,
  btn_close: GameButton,
  rankBtn: GameButton,
  rewardBtn: GameButton,
  gp_addPanel: Node,
  lb_addcoin: GameLabel,
  resourceBar: ResourceBarComponent,
  Allbuff: ListView,
  buff_btnTip: Node,
  TipLabel: GameLabel,
  hearten_btn: GameButton,
  hearten_Level: GameLabel,
  lb_countdowntime: TimerComponent,
  icons: Node,
  lb_wave_name: GameLabel,
  lb_wave: GameLabel,
  lb_fightcap: GameLabel,
  node_reward: GameButton,
  lb_reward_level: GameLabel,
  lb_reward: GameLabel,
  img_cup_red: Node,
  buff_Tip: Node,
  lb_buff_name: GameLabel,
  lb_buff_value: GameLabel,
  formationBtn: GameButton,
  adv_btn: GameButton,
}) implements IBattleShellView {
  override skinName = "Tournament/prefabs/views/TournamentView";
  override isOpaque = true;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;
  private readonly shell = new BattleShellController(BattleMgr.Ins.getRuntime(BattleType.EBattleTypeHangUpCompetition));
  private readonly strip = new RoundStrip();
  private tipY = 0;
  /** Counts the descriptions shown, so that a new one stays for its full time. */
  private tipCount = 0;

  override init(): void {
    this.strip.init(this.ui.icons);
    this.tipY = this.ui.buff_Tip.y;
  }

  override addEvents(): void {
    const { ui } = this;
    const race = TournamentModule.Ins;
    this.onPress(ui.btn_close, this.closeView);
    this.onPress(ui.rankBtn, () => openScreen("CommonRankAndRewardPanel", { configName: "TournamentRank" }));
    this.onPress(ui.rewardBtn, () => openScreen("CommonRankAndRewardPanel", { configName: "TournamentReward" }));
    this.onPress(ui.hearten_btn, this.heartenBtn);
    this.onPress(ui.node_reward, () => openScreen(TournameLevelRewardView));
    this.onPress(ui.formationBtn, () =>
      openScreen("HeroFormationView", { moduleId: Feature.HangUpCompetition, notShowUseBtn: true, formationType: FormationType.Moudle }),
    );
    this.onPress(ui.adv_btn, () => openScreen(TournamentAdvView));
    this.listen(race, Event.BattleStart, () => this.shell.start());
    this.listen(race, Event.ChallengeInfoUpdate, this.challagenInfoUpdate);
    this.listen(race, Event.updateInspireLevel, this.updateInspire);
    this.listen(race, Event.updateBuffList, this.updateBuff);
    this.listen(race, Event.showBuffTip, this.showBuffTip);
    this.listen(race, Event.CollectCoin, this.onCollectCoinEvent);
    this.listen(race, Event.buffBtnTip, this.buffBtnTip);
    this.listen(race, Event.updateAdvBtn, this._updateAdvBtn);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.PlayerFightUpdate, this.updateFightCap);
    this.listen(TeamFormationModule.Ins, TeamFormationModuleEventType.ModuleTeamInfoUpdate, this.updateFightCap);
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.TournamentInsprie, ui.hearten_btn.node, DOT));
    this.shell.link(this, ui.battle_layer);
    this.undo(() => this.shell.unlink(this, BattleMgr.Ins.liveRoot));
    this.undo(() => {
      this.strip.stop();
      stopTweens(ui.buff_Tip);
    });
    race.saveAdvTimer(false);
    race.showOfflineRewardView();
  }

  override updateView(): void {
    const { resourceBar, lb_countdowntime, buff_btnTip, buff_Tip, gp_addPanel } = this.ui;
    const [type, code] = HangUpCompetitionInspireLO.get(1)!.costs[0]!;
    const end = TournamentModule.Ins.getStageTime(TournamentStageTimeType.matchEndTime)?.getTime() ?? 0;
    for (const node of [buff_btnTip, buff_Tip, gp_addPanel]) node.active = false;
    resourceBar.setData({ data: [[type, code]] });
    lb_countdowntime.setLeftTime(end / 1000 - TimerManager.Ins.getServerTime(), undefined, undefined, Countdown.DaysAndHours);
    this.challagenInfoUpdate();
    this.updateFightCap();
    this.updateInspire();
    this.updateBuff();
  }

  override destroy(): void {
    this.shell.clear(false);
  }

  onStartLoadResources(): void {}
  onFinishLoadResources(): void {}
  onBattleFrameShow(): void {}
  onBattleFrameHide(): void {}

  /** Back to where the player came from; the race goes on. */
  private closeView(): void {
    const { state } = CommonModule.Ins;
    CommonModule.Ins.switchMainState(state === Number(Feature.Risk) ? state : Feature.Campaign, true);
    this.close();
  }

  private challagenInfoUpdate(): void {
    const { img_bg, lb_wave_name, lb_wave, lb_reward_level, lb_reward, img_cup_red } = this.ui;
    const race = TournamentModule.Ins;
    if (!race.challengeInfo) return;
    const { sectionId = 1, round = 1 } = race.challengeInfo;
    const section = HangUpCompetitionLO.get(sectionId);
    img_bg.source = ResPathUtils.getShuzhiPath(HangUpCompetitionChapterLO.get(section?.chapterID ?? 1)?.background ?? "");
    lb_wave_name.string = i18n`第${sectionId}关`;
    lb_wave.string = `${round}/${section?.round?.length ?? 1}`;
    this.strip.show(sectionId, round);
    const claimableSection = race.getMinCanProxyId();
    const canClaim = claimableSection !== NO_SECTION;
    const rewardSection = canClaim ? claimableSection : race.getMinUnPassRewId();
    const hasReward = rewardSection !== NO_SECTION;
    const rewardText = canClaim ? i18n("可领取") : i18n("未通过");
    img_cup_red.active = canClaim;
    lb_reward_level.string = hasReward ? String(rewardSection) : "";
    lb_reward.string = hasReward ? rewardText : "";
  }

  private updateFightCap(): void {
    const team = TeamFormationModule.Ins.getTeamInfoByModuleId(Feature.HangUpCompetition);
    this.ui.lb_fightcap.string = powerText(team.fightCap || (PlayerModule.Ins.playerInfo?.fightCap ?? 0));
  }

  private updateInspire(): void {
    this.ui.hearten_Level.string = i18n`Lv.${TournamentModule.Ins.InspireInfo.level ?? 0}`;
  }

  private heartenBtn(): void {
    const isTop = (TournamentModule.Ins.InspireInfo.level ?? 0) >= HangUpCompetitionInspireLO.store.length;
    openScreen(isTop ? InspireMaxView : InspireView);
  }

  private updateBuff(): void {
    const now = TimerManager.Ins.getServerTime();
    const activeBuffs = [...TournamentModule.Ins.BuffInfos].filter(({ endDt = 0 }) => endDt > now);
    this.ui.Allbuff.dataProvider = activeBuffs.map(({ id = 0, endDt = 0 }): TournamentBuff => {
      const { name, value, icon } = buffOf(id);
      return { buffid: id, icon, buffDes: name + value, timeout: endDt, buffEndFun: () => this.updateBuff() };
    });
    this._updateAdvBtn();
  }

  private showBuffTip(): void {
    const { buff_Tip, lb_buff_name, lb_buff_value } = this.ui;
    const { name, value } = buffOf(TournamentModule.Ins.Buffpedid);
    lb_buff_name.string = name;
    lb_buff_value.string = value;
    stopTweens(buff_Tip);
    Object.assign(buff_Tip, { y: this.tipY, active: true });
    tween(buff_Tip)
      .to(SECONDS.announcementRise, { y: this.tipY + 100 })
      .delay(SECONDS.announcementPause)
      .set({ active: false })
      .start();
  }

  /** Shows a tapped buff's description for a while. */
  private buffBtnTip(_event: number, [text]: [string]): void {
    const { buff_btnTip, TipLabel } = this.ui;
    this.tipCount += 1;
    const tipNumber = this.tipCount;
    buff_btnTip.active = !!text;
    TipLabel.string = text;
    this.after(SECONDS.description, () => {
      if (tipNumber === this.tipCount) buff_btnTip.active = false;
    });
  }

  private _updateAdvBtn(): void {
    this.ui.adv_btn.node.active = TournamentModule.Ins.getAdvBtnCanShow();
  }

  private onCollectCoinEvent(_event: number, [isOpen, amount = 0]: [number, number?]): void {
    this.ui.gp_addPanel.active = isOpen === 1;
    this.ui.lb_addcoin.string = NumberFormatUtils.formatNumStyle1(amount, "+");
  }
}
