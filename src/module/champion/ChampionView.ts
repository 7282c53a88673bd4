import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListView } from "@/component/ui/list/ListView";
import { TimerComponent } from "@/component/ui/TimerComponent";
import { ChampionLO } from "@/config/arena";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BaseView } from "@/core/view/BaseView";
import { ScrollView } from "@/engine/components/ScrollView";
import type { Point } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { UIEventType } from "@/extension/view/ViewEnums";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { ChampionProxy } from "@/proxy/proxy/ChampionProxy";
import { creepsOf } from "@/rules/battle/creeps";
import { CHALLENGES, TO_BUY } from "@/rules/gloryTower";
import { ActivityModule, ActivityModuleEventType } from "../activity/ActivityModule";
import { afterBattle } from "../battle/afterBattle";
import { BattleModule, BattleModuleEventType } from "../battle/BattleModule";
import type { BuyTimesData } from "../common/CommonBuyTimesPanel";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { SummonerModule, SummonerModuleEventType } from "../summoner/SummonerModule";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { type FloorEntry, placeOn } from "./ChampionFloorItemComp";
import { ChampionModule, ChampionModuleEventType } from "./ChampionModule";

const TOWER_DISTANCE = 1680;
const RUN_UP = 380;
const SECONDS = { climb: 0.6, runUp: 0.8, leap: 2, landing: 1 };
const LEAP_HEIGHT = 800;
/** Share of the view above the trainer. */
const SHARE_ABOVE = 0.55;
/** Item that represents a challenge. */
const CHALLENGE = 30000123;

/** The tower on which the trainer stands. */
@RefClass
export class ChampionView extends bind(BaseView, {
  sl_root: ScrollView,
  world: Node,
  towerContent: ListView,
  nextTower: ListView,
  playerModel: RoleSpine,
  btn_rank: GameButton,
  btn_order: GameButton,
  btn_add: GameButton,
  buyTimes: GameLabel,
  lb_recover: TimerComponent,
  challengeBtn: ColorCostBtnComponent,
}) {
  override skinName = "champion/prefabs/championView";
  override isOpaque = true;
  /** The trainer's current movement, from 0 to 1. */
  private readonly movement = { progress: 0 };
  private isMoving = false;
  /** The trainer leaps once the reward is closed. */
  private willLeap = false;

  override addEvents(): void {
    const { btn_rank, btn_order, btn_add, challengeBtn } = this.ui;
    this.onPress(btn_rank, () => openScreen("CommonRankAndRewardPanel", { configName: "ChampionRank" }));
    this.onPress(btn_order, () => ActivityModule.Ins.openViewByCode(Act.ChampionWarOrder));
    this.onPress(btn_add, () => this._buyCount());
    this.onPress(challengeBtn, () => this._onClickChallengeBtn());
    this.listen(ChampionModule.Ins, ChampionModuleEventType.ChampionInfoUpdate, afterBattle(this, this._updataChallengeTimesInfo));
    this.listen(ChampionModule.Ins, ChampionModuleEventType.ShowNextTower, () => {
      this.stop();
      this.willLeap = true;
      // The box's reward may open first.
      tween(this.movement).delay(0.1).call(() => this.leapOnceSeen()).start();
    });
    this.listen(UIMgr.Ins, UIEventType.Close, this.leapOnceSeen);
    this.listen(ChampionModule.Ins, ChampionModuleEventType.InfoRenewed, () => {
      if (!this.isMoving && !this.willLeap) this.updateView();
    });
    this.listen(BattleModule.Ins, BattleModuleEventType.BattleViewClose, (_event, [{ battleType, result }]) => {
      if (battleType === BattleType.EBattleTypeChampion && result === Result.EBattleResultWin) this._doChallengeAction();
    });
    // The player may change skins from a reward's preview.
    this.listen(SummonerModule.Ins, SummonerModuleEventType.SummonerInfoUpdate, this.updateModel);
    this.listen(ActivityModule.Ins, ActivityModuleEventType.DATA_UPDATE, this._updateOrderBtnShow);
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.makeActivityType(Act.ChampionWarOrder), btn_order.node, { scale: 0.6 }));
  }

  override removeEvents(): void {
    this.stop();
  }

  override updateView(): void {
    this.stop();
    const { world, towerContent, nextTower, playerModel } = this.ui;
    towerContent.dataProvider = this.entries();
    nextTower.dataProvider = [];
    world.x = 0;
    this.updateModel();
    playerModel.playAction(ROLE_ACTION.DJ);
    const { x, y } = this.placeAt(this.slot);
    playerModel.node.setPosition(x, y);
    this.follow();
    this._updateOrderBtnShow();
    this._updataChallengeTimesInfo();
  }

  private updateModel(): void {
    this.ui.playerModel.source = SummonerUtils.getSummonerSkinPath();
  }

  private _updateOrderBtnShow(): void {
    this.ui.btn_order.node.active = ActivityModule.Ins.isOpen(Act.ChampionWarOrder);
  }

  /** Returns the tower's parts from the top. */
  private entries(): FloorEntry[] {
    const floors = ChampionModule.Ins.tower.map((cfg): FloorEntry => ({ cfg })).reverse();
    const entries = [{ ...floors[0], isTop: true }, ...floors, {}];
    this.ui.world.height = entries.length * this.ui.towerContent.itemHeight;
    return entries;
  }

  /** Returns the trainer's place, counted from the ground: the floor to fight for, or the roof. */
  private get slot(): number {
    const { tower, floor } = ChampionModule.Ins;
    return floor - tower[0]!.id + 1;
  }

  private placeAt(slot: number): Point {
    const { world, towerContent } = this.ui;
    const { x, y } = placeOn(slot);
    return { x, y: y + (slot + 0.5) * towerContent.itemHeight - world.height / 2 };
  }

  // Movement

  private stop(): void {
    stopTweens(this.movement);
    this.isMoving = this.willLeap = false;
    this.ui.sl_root.enabled = true;
  }

  /** Scrolls to the trainer. On his way to another tower also sideways, from `startX`. */
  private follow(startX?: number): void {
    const { world, sl_root, playerModel } = this.ui;
    const { x, y } = playerModel.node;
    if (startX !== undefined) world.x = startX - x;
    sl_root.offsetY = world.height / 2 - y - SHARE_ABOVE * sl_root.node.height;
  }

  /** Moves the trainer, on an arc if it has a height. `startX` is that of `follow`. */
  private moveTo(
    to: Point, seconds: number, onEnd: () => void, { startX, arcHeight = 0 }: { startX?: number; arcHeight?: number } = {},
  ): void {
    const { node } = this.ui.playerModel;
    const { x, y } = node;
    const { movement } = this;
    movement.progress = 0;
    this.isMoving = true;
    this.ui.sl_root.enabled = false;
    const onUpdate = (): void => {
      const { progress } = movement;
      node.setPosition(x + (to.x - x) * progress, y + (to.y - y) * progress + 2 * arcHeight * progress * (1 - progress));
      this.follow(startX);
    };
    tween(movement).to(seconds, { progress: 1 }, { onUpdate }).call(onEnd).start();
  }

  /** Climbs to the next floor after a win. */
  private _doChallengeAction(): void {
    this.stop();
    this.ui.towerContent.dataProvider = this.entries();
    this.moveTo(this.placeAt(this.slot), SECONDS.climb, () => this.stop());
  }

  private leapOnceSeen(): void {
    if (this.willLeap && !UIMgr.Ins.isOpen("CommonRewardView")) this._showNextTower();
  }

  private _showNextTower(): void {
    this.stop();
    if (ChampionModule.Ins.isPassAllFloor) return this.updateView();
    const { sl_root, nextTower, playerModel } = this.ui;
    const { x, y } = playerModel.node;
    const onNextTower = (slot: number): Point => ({ x: this.placeAt(slot).x + TOWER_DISTANCE, y: this.placeAt(slot).y });
    const run = (): void => playerModel.playAction(ROLE_ACTION.PB);
    nextTower.dataProvider = this.entries();
    const walk = (): void => {
      UIUtils.shake(sl_root.node, 0.5, 20, 4, 2).start();
      run();
      this.moveTo(onNextTower(1), SECONDS.landing, () => this.updateView(), { startX: x });
    };
    const leap = (): void => {
      playerModel.playAction(ROLE_ACTION.DJ);
      this.moveTo(onNextTower(0), SECONDS.leap, walk, { startX: x, arcHeight: LEAP_HEIGHT });
    };
    run();
    this.moveTo({ x: x + RUN_UP, y }, SECONDS.runUp, leap, { startX: x });
  }

  // Challenges

  private _updataChallengeTimesInfo(): void {
    const { buyTimes, lb_recover, towerContent, challengeBtn } = this.ui;
    const { challenges, championRecoveryCD } = ChampionModule.Ins;
    buyTimes.string = `${challenges.power}/${CHALLENGES.limit}`;
    lb_recover.node.active = championRecoveryCD > 0;
    if (championRecoveryCD) lb_recover.setLeftTime(championRecoveryCD, this._updataChallengeTimesInfo, this);
    // The box may have been opened.
    towerContent.updateOneItem(0);
    const canClaimBox = ChampionModule.Ins.checkCurLayerCanGet();
    challengeBtn.string = canClaimBox ? i18n("领取奖励") : i18n("挑 战");
    challengeBtn.color = canClaimBox ? BTN_COLOR.GREEN : BTN_COLOR.YELLOW;
    if (canClaimBox) challengeBtn.cost = null;
    else challengeBtn.showCondition("x1", EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeItem, CHALLENGE)?.icon);
  }

  private _onClickChallengeBtn(): void {
    const { isPassAllFloor, floor, challenges } = ChampionModule.Ins;
    if (this.isMoving) return;
    if (ChampionModule.Ins.checkCurLayerCanGet()) {
      ChampionModule.Ins.claimBox();
      return;
    }
    if (isPassAllFloor) return PopMgr.Ins.show(i18n("已通关"));
    if (!challenges.power) return this._buyCount();
    const cfg = ChampionLO.get(floor)!;
    openScreen("CommonStageInfoView", {
      title: cfg.name,
      creeps: creepsOf(cfg).map((enemy, i) => [i + 1, JSON.stringify(enemy)]),
      rewardList: GeneralConfig.convertRewardList(cfg.passReward),
      fightCapacity: cfg.fightCapacity,
      isShowFormationBtn: true,
      moduleId: Feature.Champion,
      challengeCB() {
        // The floor may have been won in a battle whose reply was lost.
        if (cfg.id === ChampionModule.Ins.floor) ChampionModule.Ins.challenge();
        return true;
      },
    });
  }

  private _buyCount(): void {
    const data: BuyTimesData = {
      itemCfg: { type: Entity.EEntityTypeItem, code: CHALLENGE, num: 1 },
      moduleId: Feature.Champion,
      get hasBuyNum() {
        return ChampionModule.Ins.championInfo?.challengeInfo?.buyCount ?? 0;
      },
      maxBuyNum: TO_BUY,
      buyCB: (num) => ChampionProxy.Ins.BuyChallengeCountRequest({ num }),
    };
    openScreen("CommonBuyTimesPanel", data);
  }
}
