import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { afterGame, isGameRunning } from "@/core/view/running";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import {
  EGuildPositionType_Guild_Enum as Post, GuildWarStatus_Guild_Enum as Phase, GuildWarType_Guild_Enum as Zone,
} from "@/proxy/proto/GuildProto";
import { ShopType_Shop_Enum as ShopType } from "@/proxy/proto/ShopProto";
import { GuildWarProxy } from "@/proxy/proxy/GuildWarProxy";
import { LANES, reversedResult } from "@/rules/guildWar";
import { openScreen, stillHere } from "../common/openScreen";
import { GuildModule } from "../guild/GuildModule";
import { GuildBaseView } from "../guild/guildScreens";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { ShopMgr } from "../shop/ShopMgr";
import { GuildWarBattleMgr } from "./battle/GuildWarBattleMgr";
import { GuildWarEventType as Event, GuildWarModule } from "./GuildWarModule";
import { GuildWarMainFightingInfoSubView } from "./guildWarSubView/GuildWarMainFightingInfoSubView";
import { GuildWarMainFormatBtnSubView } from "./guildWarSubView/GuildWarMainFormatBtnSubView";
import { GuildWarMainLightingSubView } from "./guildWarSubView/GuildWarMainLightingSubView";
import { GuildWarMainTopSubView } from "./guildWarSubView/GuildWarMainTopSubView";
import { PhaseNameMap } from "./types/GuildWarType";

/** Posts that can see who has signed up. */
const LEADERS: readonly number[] = [Post.EGuildPositionTypeVicePresident, Post.EGuildPositionTypePresident];
/** Seconds between the war's end and its result. */
const RESULT_DELAY = 2;

/** Main screen of the guild war: three lanes with their fighters and current duels. */
@RefClass
export class GuildWarMain2View extends bind(GuildBaseView, {
  cur_round_lb: GameLabel,
  cur_phase_lb: GameLabel,
  next_phase_lb: GameLabel,
  next_phase_count_down_lb: GameLabel,
  apply_btn: CommonButtonComponent,
  format_btn: GameButton,
  war_log_btn: GameButton,
  battle_team_btn: GameButton,
  shop_btn: GameButton,
  rank_btn: GameButton,
  reward_btn: GameButton,
  peakedness_btn: GameButton,
  preview_btn: GameButton,
  open_member_node_2: GameButton,
  field: Node,
  top_panel: Node,
  fighting_panel: Node,
  format_panel: Node,
  lighting_panel: Node,
}) {
  override skinName = "guild_war/prefabs/view/guildWarMain2View";
  override isOpaque = true;
  private readonly war = GuildWarModule.Ins;
  private readonly fights = new GuildWarMainFightingInfoSubView();
  private readonly panels = [
    new GuildWarMainTopSubView(), this.fights, new GuildWarMainFormatBtnSubView(), new GuildWarMainLightingSubView(),
  ];
  private battleMgr: GuildWarBattleMgr | undefined;

  override init(): void {
    const { top_panel, fighting_panel, format_panel, lighting_panel } = this.ui;
    [top_panel, fighting_panel, format_panel, lighting_panel].forEach((node, i) => this.panels[i]!.init(node));
  }

  override addEvents(): void {
    const { ui, war } = this;
    const showRanks = (part = ""): void => {
      const zone = war.zoneInfo?.warType === Zone.Peak ? "Peak" : "";
      openScreen("CommonRankAndRewardPanel", { configName: `GuildWarRank${zone}${part}` });
    };
    this.onPress(ui.apply_btn, this.enrol);
    this.onPress(ui.format_btn, () => openScreen("HeroFormationView", { moduleId: Feature.GuildWar }));
    this.onPress(ui.war_log_btn, this.showFights);
    this.onPress(ui.battle_team_btn, () => openScreen("GuildWarFightInfoView"));
    this.onPress(ui.shop_btn, () => ShopMgr.Ins.openByType({ shopType: ShopType.ShopTypeHonour }));
    this.onPress(ui.rank_btn, () => showRanks());
    this.onPress(ui.reward_btn, () => showRanks("Reward"));
    this.onPress(ui.peakedness_btn, () => openScreen("GuildWarPeakednessView"));
    this.onPress(ui.preview_btn, this.showMembers);
    this.onPress(ui.open_member_node_2, () => openScreen("GuildWarMemberView", { isOpponent: true }));
    this.listen(war, Event.GuildWarStatusUpdate, this.build);
    this.listen(war, Event.SelfGuildInfoUpdate, this._updateInfo);
    this.listen(war, Event.GuildWarOver, () => {
      war.isResultDue = true;
      this.awaitResult();
    });
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.GuildWarApply, ui.apply_btn.node, { x: 100, y: 28 }));
    for (const panel of this.panels) {
      panel.show();
      this.undo(() => panel.dispose());
    }
    this.every(0.5, () => {
      this.showCountdown();
      this.battleMgr?.mainLoop();
      this.fights.mainLoop();
    });
    this.undo(() => this.battleMgr?.dispose());
  }

  override updateView(): void {
    this.build();
    this.awaitResult();
  }

  /** Shows the result if one is due: after a running replay, or at the next visit if the player leaves before that. */
  private awaitResult(): void {
    const show = (): void => {
      if (this.war.isResultDue && UIMgr.Ins.isOpen(GuildWarMain2View)) this.showResult();
    };
    if (this.war.isResultDue) this.after(RESULT_DELAY, () => afterGame(show));
  }

  /** Builds the battlefield anew, as each phase needs. */
  private build(): void {
    const { ui, war } = this;
    const myPosition = GuildModule.Ins.getMemberByPlayerId(PlayerModule.Ins.playerId)?.position;
    ui.preview_btn.node.active = myPosition === undefined || LEADERS.includes(myPosition);
    this.battleMgr?.dispose();
    this.battleMgr = new GuildWarBattleMgr();
    this.battleMgr.init(ui.field);
    this.fights.mainLoop();
    if (war.getCurPhaseInfo()?.status === Phase.Battle && this.hasJustBegun && !isGameRunning()) openScreen("GuildWarBattleStartView");
    this._updateInfo();
  }

  /** Whether the battle has just begun. */
  private get hasJustBegun(): boolean {
    return TimerManager.Ins.getServerTime() - (this.war.getCurPhaseInfo()?.startDt ?? 0) < 2;
  }

  private _updateInfo(): void {
    const { ui, war } = this;
    const { status = Phase.Close } = war.getCurPhaseInfo() ?? {};
    const { apply_btn } = ui;
    apply_btn.node.active = war.isMatched;
    apply_btn.enabled = !war.self?.selfEnrolled;
    if (war.self?.selfEnrolled) {
      apply_btn.color = BTN_COLOR.BLUE;
      apply_btn.string = i18n("已报名");
    } else if (status > Phase.Adjust && !war.isEnrolledElsewhere) {
      apply_btn.color = BTN_COLOR.GRAY;
      apply_btn.string = i18n("未报名");
    } else {
      apply_btn.color = BTN_COLOR.YELLOW;
      apply_btn.string = i18n("报名");
    }
    UIUtils.setGrey(apply_btn.node, war.isEnrolledElsewhere && !war.self?.selfEnrolled);
    ui.cur_round_lb.string = i18n`第${war.curRoundPhaseTiemInfo?.roundNum ?? 1}轮`;
    ui.cur_phase_lb.string = i18n`当前${i18n(PhaseNameMap[status])}进行中`;
    this.showCountdown();
  }

  private showCountdown(): void {
    const { next_phase_lb, next_phase_count_down_lb } = this.ui;
    const next = this.war.getNextPhaseInfo();
    next_phase_lb.node.active = next_phase_count_down_lb.node.active = !!next;
    if (!next) return;
    next_phase_lb.string = i18n`进入${i18n(PhaseNameMap[next.status])}`;
    next_phase_count_down_lb.string = TimerManager.Ins.getFormatBySecond1(next.startDt - TimerManager.Ins.getServerTime());
  }

  private enrol(): void {
    const { war } = this;
    if (war.getCurPhaseInfo()?.status !== Phase.Adjust) return PopMgr.Ins.show(i18n("报名已经结束"));
    if (!war.canEnrol) return openScreen("GuildWarAdvNoticeView");
    GuildWarProxy.Ins.EnrollRequest([() => PopMgr.Ins.show(i18n("报名成功"))]);
  }

  private showFights(): void {
    const isHere = stillHere();
    GuildWarProxy.Ins.GetBattleRecordRequest([({ records }) => {
      if (!isHere()) return;
      if (![...(records ?? [])].length) return PopMgr.Ins.show(i18n("战斗还没有开始"));
      openScreen("GuildWarFightDetailView", {
        records: [...records!], leftGuildId: GuildModule.Ins.playerGuild?.guildId, rightGuildId: this.war.opponent?.guild?.id,
        isNeedCal: true, isShowLeftNum: true,
      });
    }]);
  }

  /** Lists the members who have signed up, then the others, the strongest first. */
  private showMembers(): void {
    const entities = LANES.flatMap((lane) => [...(this.war.getMyRouteInfoByRouteIndex(lane)?.entities ?? [])]);
    const enrolled = entities.filter(({ baseInfo }) => baseInfo);
    enrolled.sort((a, b) => (b.baseInfo?.fightCap ?? 0) - (a.baseInfo?.fightCap ?? 0));
    const enrolledIds = new Set(enrolled.map(({ baseInfo }) => baseInfo?.playerId));
    const members = [...GuildModule.Ins.memberList].map(({ baseInfo }) => baseInfo!);
    const notEnrolled = members.filter(({ playerId }) => !enrolledIds.has(playerId));
    notEnrolled.sort((a, b) => (b.fightCap ?? 0) - (a.fightCap ?? 0));
    openScreen("GuildWarPeviewInfoView", {
      allInfo: [...enrolled.map(({ baseInfo }) => baseInfo!), ...notEnrolled],
      allHeroList: enrolled.map(({ heroList }) => [...(heroList ?? [])]),
      joinNum: enrolled.length,
    });
  }

  private showResult(): void {
    const { war } = this;
    war.isResultDue = false;
    const results = LANES.map((lane) => war.getRouteBattleRecordByRouteIndex(lane)?.result as Result);
    const broken = results.filter((result) => result === Result.EBattleResultWin).length;
    const lost = results.filter((result) => reversedResult(result) === Result.EBattleResultWin).length;
    openScreen("GuildWarResultView", {
      myGuild: GuildModule.Ins.playerGuildDetail?.guild, enemyGuild: war.opponent?.guild, score: [broken, lost],
      result: war.getMyGuildBattleInfo()?.result, breakRouteNum: broken, unpaid: war.noRewardText,
    });
  }
}
