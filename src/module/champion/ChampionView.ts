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
import { ScrollEvent, ScrollView } from "@/engine/components/ScrollView";
import type { Point } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { Mathf } from "@/extension/utils/Mathf";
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
import { stageCreeps } from "../common/CommonStageInfoView";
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
/** `rest` lies between the arrival at another tower and the climb to its first floor. */
const SECONDS = { climb: 0.6, runUp: 0.8, leap: 2, walk: 1, rest: 0.1 };
const LEAP_HEIGHT = 800;
/** Height of the sky above the roof, and of the ground below the door. */
const MARGIN = 150;
/** Share of the view above the trainer. */
const SHARE_ABOVE = 0.55;
/** Item that represents a challenge. */
const CHALLENGE = 30000123;

/** The tower on which the trainer stands. */
@RefClass
export class ChampionView extends bind(BaseView, {
  img_bg: Node,
  sl_root: ScrollView,
  world: Node,
  towerContent: ListView,
  nextTower: ListView,
  playerBottom: Node,
  playerModel: RoleSpine,
  blockNode: Node,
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
    const { btn_rank, btn_order, btn_add, challengeBtn, sl_root } = this.ui;
    this.listen(sl_root.node, ScrollEvent.Scrolling, this.moveSky);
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
    playerModel.paused = false;
    playerModel.playAction(ROLE_ACTION.DJ);
    playerModel.node.scaleX = playerModel.node.scaleY;
    this.standAt(this.placeAt(this.slot));
    this.moveSky();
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
    this.ui.world.height = entries.length * this.ui.towerContent.itemHeight + 2 * MARGIN;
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
    return { x, y: y + (slot + 0.5) * towerContent.itemHeight + MARGIN - world.height / 2 };
  }

  // Movement

  private stop(): void {
    stopTweens(this.movement);
    this.isMoving = this.willLeap = this.ui.blockNode.active = false;
    this.ui.sl_root.enabled = true;
  }

  /** Puts the trainer somewhere. On his way to another tower, of which `startX` is the start, the marker at his feet stays behind. */
  private standAt({ x, y }: Point, startX?: number): void {
    const { playerModel, playerBottom } = this.ui;
    playerModel.node.setPosition(x, y);
    if (startX === undefined) playerBottom.setPosition(x, y);
    this.follow(startX);
  }

  /** The sky is far away, and moves less than the tower. */
  private moveSky(): void {
    const { img_bg, sl_root } = this.ui;
    const hiddenHeight = img_bg.height - this.root.height;
    img_bg.y = hiddenHeight * (Mathf.clamp(sl_root.offsetY / sl_root.getMaxScrollOffset().y, 0, 1) - 0.5);
  }

  /** Scrolls to the trainer. On his way to another tower also sideways, from `startX`. */
  private follow(startX?: number): void {
    const { world, sl_root, playerModel } = this.ui;
    const { x, y } = playerModel.node;
    if (startX !== undefined) world.x = startX - x;
    sl_root.offsetY = world.height / 2 - y - SHARE_ABOVE * sl_root.node.height;
  }

  /** Moves the trainer, on a curve if it has a control point. `startX` is that of `standAt`. */
  private moveTo(to: Point, seconds: number, onEnd: () => void, { startX, control }: { startX?: number; control?: Point } = {}): void {
    const { x, y } = this.ui.playerModel.node;
    const middle = control ?? { x: (x + to.x) / 2, y: (y + to.y) / 2 };
    const { movement } = this;
    movement.progress = 0;
    this.isMoving = this.ui.blockNode.active = true;
    this.ui.sl_root.enabled = false;
    const onUpdate = (): void => this.standAt(Mathf.bezier2({ x, y }, middle, to, movement.progress), startX);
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
    const { node } = playerModel;
    const { x: startX, y: startY } = node;
    nextTower.dataProvider = this.entries();
    const ground = this.placeAt(0);
    const belowFirstFloor = { x: this.placeAt(1).x, y: ground.y };
    const onNextTower = ({ x, y }: Point): Point => ({ x: x + TOWER_DISTANCE, y });
    const climb = (): void => {
      this.updateView();
      this.standAt(belowFirstFloor);
      tween(this.movement).delay(SECONDS.rest).call(() => this._doChallengeAction()).start();
    };
    const walk = (): void => {
      UIUtils.shake(sl_root.node, 0.5, 20, 4, 2).start();
      playerModel.paused = false;
      // He lands on the right, and climbs on the left.
      node.scaleX = -node.scaleY;
      this.moveTo(onNextTower(belowFirstFloor), SECONDS.walk, climb, { startX });
    };
    const leap = (): void => {
      playerModel.paused = true;
      const to = onNextTower(ground);
      const control = { x: (node.x + to.x) / 2, y: node.y + LEAP_HEIGHT };
      this.moveTo(to, SECONDS.leap, walk, { startX, control });
    };
    playerModel.playAction(ROLE_ACTION.PB);
    this.moveTo({ x: startX + RUN_UP, y: startY }, SECONDS.runUp, leap, { startX });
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
    if (ChampionModule.Ins.checkCurLayerCanGet()) {
      ChampionModule.Ins.claimBox();
      return;
    }
    if (isPassAllFloor) return PopMgr.Ins.show(i18n("已通关"));
    if (!challenges.power) return this._buyCount();
    const cfg = ChampionLO.get(floor)!;
    openScreen("CommonStageInfoView", {
      title: cfg.name,
      creeps: stageCreeps(creepsOf(cfg)),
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
