import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TimerComponent } from "@/component/ui/TimerComponent";
import { VipLO } from "@/config/player";
import { CanyonLO } from "@/config/pve";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { CommonRankItem_GameDef_S2C as RankItem } from "@/proxy/proto/GameDefProto";
import { RankingSubType_Ranking_Enum as SubType, RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { CanyonProxy } from "@/proxy/proxy/CanyonProxy";
import { pass } from "@/rules/activity/pass";
import { ActivityModule, ActivityModuleEventType } from "../activity/ActivityModule";
import type { BuyTimesData } from "../common/CommonBuyTimesPanel";
import { openScreen, stillHere } from "../common/openScreen";
import { isOpenNow, isOpenToday, periodToday } from "../entrance/PveEntranceConfig";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { stageText } from "../rank/places";
import { RankModule } from "../rank/RankModule";
import type { RankRowData } from "../rank/RnakSubViewItem";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { CanyonBattleView } from "./CanyonBattleView";
import { CanyonConfirmFormationView } from "./CanyonConfirmFormationView";
import { CanyonEventType, CanyonModule } from "./CanyonModule";

const SPEECH_SECONDS = { fade: 0.3, pause: 4 };
/** Item that represents an entry. */
const ENTRY = 34300002;

/** The way into the canyon. */
@RefClass
export class CanyonMainView extends bind(BaseView, {
  back_btn: GameButton,
  rank_btn: GameButton,
  rank_lb: GameLabel,
  rank_list: ScrollerListComponent,
  stage_lb: GameLabel,
  order_gp: Node,
  btn_order: GameButton,
  btn_level: GameLabel,
  buyTimes: GameLabel,
  btn_add: GameButton,
  challenge_btn: ColorCostBtnComponent,
  countdown_lb: TimerComponent,
  countdown_tip_lb: GameLabel,
  hero_model: RoleSpine,
  boss_model: HeroDynamicModel,
  zhujue_tip_node: Node,
  cur_stage_lb: GameLabel,
}) {
  override skinName = "canyon/prefabs/view/canyon_main_view";
  override isOpaque = true;

  override addEvents(): void {
    const { ui } = this;
    this.listen(CanyonModule.Ins, CanyonEventType.StageInfoUpdate, () => {
      this.draw();
      this.showRank();
    });
    this.listen(CanyonModule.Ins, CanyonEventType.SweepRResponse, () => {
      this.showRank();
      this.showPass();
    });
    this.listen(ActivityModule.Ins, ActivityModuleEventType.DATA_UPDATE, (_event, [code]) => {
      if (code === Act.CanyonWarOrder) this.showPass();
    });
    this.onPress(ui.back_btn, () => this.close());
    this.onPress(ui.rank_btn, () => openScreen("CommonRankAndRewardPanel", { configName: "CanyonRank" }));
    this.onPress(ui.btn_order, () => this.openPass());
    this.onPress(ui.btn_add, () => this.buyMore());
    this.onPress(ui.challenge_btn, () => this.challenge());
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.makeActivityType(Act.CanyonWarOrder), ui.btn_order.node));
    this.undo(() => stopTweens(ui.zhujue_tip_node));
  }

  override updateView(): void {
    const { hero_model, zhujue_tip_node } = this.ui;
    hero_model.source = SummonerUtils.getSummonerSkinPath();
    hero_model.playAction(ROLE_ACTION.DJ);
    stopTweens(zhujue_tip_node);
    zhujue_tip_node.opacity = 0;
    this.speak();
    this.draw();
    this.showRank();
    this.showPass();
  }

  private speak(): void {
    const { zhujue_tip_node } = this.ui;
    const { fade, pause } = SPEECH_SECONDS;
    tween(zhujue_tip_node).to(fade, { opacity: 255 }).delay(pause).to(fade, { opacity: 0 }).delay(pause).call(() => this.speak()).start();
  }

  private draw(): void {
    const { buyTimes, btn_add, challenge_btn, cur_stage_lb, stage_lb, boss_model } = this.ui;
    const { stageInfo, stageShown: stage } = CanyonModule.Ins;
    const { cTimes = 0, purchaseNum = 0, hStageId = 0 } = stageInfo ?? {};
    buyTimes.string = i18n`进入次数：${cTimes}`;
    btn_add.node.active = purchaseNum < this.buyLimit;
    const price = ConfigMgr.publicBuyCostConfig(Feature.Canyon);
    if (!cTimes && !price) return this.logError("找不到峡谷购买次数消耗配置");
    challenge_btn.cost = cTimes ? null : price!.costs.triples;
    challenge_btn.string = cTimes ? i18n("进入闯关") : i18n("再次闯关");
    cur_stage_lb.string = i18n`第${stage}关`;
    stage_lb.string = i18n`最高通关：${hStageId}`;
    boss_model.code = CanyonLO.get(stage)?.creep?.[0]?.code ?? 0;
    this.showTime();
  }

  private get buyLimit(): number {
    return VipLO.get(PlayerModule.Ins.playerVip?.vipLevel ?? 0)?.canyonBuyTimes ?? 0;
  }

  /** Shows the time left today, or the time until the canyon opens. */
  private showTime(): void {
    const { countdown_lb, countdown_tip_lb, challenge_btn } = this.ui;
    const [from, to] = periodToday(Feature.Canyon) ?? ([[24, 0, 0], [24, 0, 0]] as const);
    const isOn = isOpenNow(Feature.Canyon);
    challenge_btn.color = isOn ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY;
    countdown_tip_lb.string = isOn ? i18n("今日剩余：") : i18n("距离开启还剩：");
    countdown_lb.setLeftTime(TimerManager.Ins.getLeftTime(isOn ? to : from), () => this.draw(), this);
  }

  private showRank(): void {
    RankModule.Ins.getRankList(RankType.RankingTypeCanyon, SubType.Zero, 0, ({ selfRank, ranks }) => {
      this.ui.rank_lb.string = selfRank?.rank ? i18n`第${selfRank.rank}名` : i18n("未上榜");
      const rowOf = (rankData: RankItem): RankRowData => ({ rankData, keyString: i18n("关卡"), decorateValueFunc: stageText });
      this.ui.rank_list.replaceAll(Array.from(ranks ?? [], rowOf));
    });
  }

  // Entries

  private challenge(): void {
    const { isRunning, stageInfo } = CanyonModule.Ins;
    const isHere = stillHere();
    if (!isOpenToday(Feature.Canyon)) PopMgr.Ins.show(i18n("周一~周六开启"));
    else if (!isOpenNow(Feature.Canyon)) PopMgr.Ins.show(i18n("暂未开启"));
    else if (isRunning) openScreen(CanyonBattleView);
    else if (stageInfo?.cTimes) openScreen(CanyonConfirmFormationView);
    else {
      this.buyMore(() => {
        if (isHere()) openScreen(CanyonConfirmFormationView);
      });
    }
  }

  private buyMore(onBought?: () => void): void {
    const data: BuyTimesData = {
      itemCfg: { type: Entity.EEntityTypeItem, code: ENTRY, num: 1 },
      moduleId: Feature.Canyon,
      get hasBuyNum() {
        return CanyonModule.Ins.stageInfo?.purchaseNum ?? 0;
      },
      maxBuyNum: this.buyLimit,
      buyCB: (num) => CanyonProxy.Ins.BuyCountRequest({ num }, [onBought]),
    };
    openScreen("CommonBuyTimesPanel", data);
  }

  // The pass

  /** Stage after which the pass opens. */
  private get passStage(): number | undefined {
    return ActivityModule.Ins.configOf(Act.CanyonWarOrder, pass)?.orders[0]?.after;
  }

  private showPass(): void {
    const { order_gp, btn_level } = this.ui;
    const { passStage } = this;
    const isOpen = ActivityModule.Ins.isOpen(Act.CanyonWarOrder);
    const isLocked = passStage !== undefined && CanyonModule.Ins.passedStages < passStage;
    order_gp.active = isOpen || isLocked;
    if (!isOpen) btn_level.node.active = isLocked;
    btn_level.string = String(CanyonModule.Ins.stageInfo?.hStageId ?? 0);
  }

  private openPass(): void {
    const { passStage = 0 } = this;
    if (CanyonModule.Ins.passedStages >= passStage) ActivityModule.Ins.openViewByCode(Act.CanyonWarOrder);
    else PopMgr.Ins.show(i18n`通关${passStage}层解锁`);
  }
}
