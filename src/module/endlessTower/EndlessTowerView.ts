import { BaseItem } from "@/component/ui/item/BaseItem";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { StaircaseTowerLO } from "@/config/pve";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import type { Point } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { List } from "@/extension/basecore/List";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { MODEL_QUALITY } from "@/extension/game/GameSpine";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { Outcome } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { CommonRankItem_GameDef_S2C as RankItem } from "@/proxy/proto/GameDefProto";
import { RankingSubType_Ranking_Enum as SubType, RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { EndlessTowerProxy } from "@/proxy/proxy/EndlessTowerProxy";
import { enemiesIn } from "@/rules/battle/creeps";
import { toReward } from "@/rules/costs";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleModule, BattleModuleEventType } from "../battle/BattleModule";
import type { BattleVo } from "../battle/vos/BattleVo";
import { CommonModule } from "../common/CommonModule";
import { stageCreeps } from "../common/CommonStageInfoView";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { RankModule } from "../rank/RankModule";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { EndlessTowerItemComp } from "./EndlessTowerItemComp";
import { EndlessTowerEventType, EndlessTowerModule } from "./EndlessTowerModule";

const TRAINER_SCALE = 0.56;
const WALK_SECONDS = 0.9;
/** Pixels per second. */
const VIEW_SPEED = 1000;
const DOT = { x: 40, y: 30 };
/** Places whose players are shown. */
const PLACES = [1, 2, 3];

/** Returns the trainer's position from the floor's middle. At level 0 he stands at the foot of the first floor. */
function trainerPlace(level: number): Point {
  if (!level) return { x: -250, y: -100 };
  return level % 2 ? { x: 230, y: 130 } : { x: -220, y: 140 };
}

/** The tower. The trainer stands on the highest cleared floor. */
@RefClass
export class EndlessTowerView extends bind(BaseView, {
  content: ScrollerListComponent,
  btn_close: GameButton,
  lookRankBtn: GameButton,
  rankNameUse: GameLabel,
  challengeBtn: CommonButtonComponent,
  rewardBtn: GameButton,
  rewBtnUseIcon: BaseItem,
  achieveLb: GameLabel,
  dayRewBtn: GameButton,
  summonerModel: RoleSpine,
  widYNode: Node,
}) {
  override skinName = "endlessTower/prefab/endlessTowerView";
  override isOpaque = true;
  /** The trainer is walking or fighting. */
  private isBusy = false;

  override addEvents(): void {
    const { btn_close, lookRankBtn, challengeBtn, rewardBtn, dayRewBtn } = this.ui;
    this.onPress(btn_close, this._closeFun);
    this.onPress(lookRankBtn, () => openScreen("CommonRankAndRewardPanel", { configName: "EndlessTower" }));
    this.onPress(challengeBtn, this._moveToBossChallenge);
    this.onPress(rewardBtn, () => openScreen("EndlessTowerLevelRewView"));
    this.onPress(dayRewBtn, this._dayRewBtnFun);
    this.listen(EndlessTowerModule.Ins, EndlessTowerEventType.updateAchievement, this._updateAchieveIcon);
    this.listen(BattleModule.Ins, BattleModuleEventType.BattleViewClose, this._onCloseBattleResultView);
    this.undo(BattleMgr.Ins.onMissedBattle(BattleType.EBattleTypeEndlessTower, () => this.updateView()));
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.EndlessTowerAchievement, rewardBtn.node, DOT));
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.EndlessTowerDayRew, dayRewBtn.node, DOT));
  }

  override removeEvents(): void {
    this.stopMoves();
  }

  override updateView(): void {
    this.stopMoves();
    this._updateTowerList();
    this._updateRank();
    this._updateAchieveIcon();
  }

  private get level(): number {
    return EndlessTowerModule.Ins.level;
  }

  private stopMoves(): void {
    const { summonerModel, content } = this.ui;
    for (const moving of [this.root, summonerModel.node, content.content]) stopTweens(moving);
    this.isBusy = false;
  }

  _closeFun(): void {
    CommonModule.Ins.switchMainState(Feature.Campaign, true);
    this.close();
  }

  private _updateTowerList(): void {
    const { content } = this.ui;
    const floors = StaircaseTowerLO.rows.sort((a, b) => b.id - a.id);
    content.dataProvider = floors.map((levelConfig) => ({ levelConfig }));
    // The trainer is placed by the floors' nodes.
    content.isSetChild = true;
    const scrollToLevel = (): void => content.scrollToIndex(Math.max(floors.length - this.level - 1, 0));
    tween(this.root).delay(0.1).call(scrollToLevel).delay(0.1).call(() => this.placeTrainer()).start();
  }

  /** Places the trainer without a walk. */
  private placeTrainer(): void {
    this._updateModel();
    this.checkPosition(0.1);
  }

  private floorNode(floor: number): Node | null {
    const { content } = this.ui;
    return content.getItemByIndex(content.dataProvider.length - floor);
  }

  /** Converts a point on a floor to the trainer's coordinates, if the floor is in view. */
  private placeOn(floor: number, point: Point): Point | undefined {
    const node = this.floorNode(floor);
    return node ? this.ui.summonerModel.node.parent!.toLocal(node.toWorld(point)) : undefined;
  }

  private _updateModel(): void {
    const { level } = this;
    const { summonerModel } = this.ui;
    stopTweens(summonerModel.node);
    summonerModel.qualityLevel = MODEL_QUALITY.HIGH;
    summonerModel.source = SummonerUtils.getSummonerSkinPath();
    summonerModel.playAction(ROLE_ACTION.DJ);
    const scaleX = level % 2 ? -TRAINER_SCALE : TRAINER_SCALE;
    Object.assign(summonerModel.node, { scaleX, scaleY: TRAINER_SCALE }, this.placeOn(level || 1, trainerPlace(level)));
  }

  /** Scrolls the tower so that the trainer is at his usual height. The player can't scroll it. */
  private checkPosition(seconds?: number): void {
    const { content, summonerModel, widYNode } = this.ui;
    const { scrollerView: view, content: floors } = content;
    view.enabled = false;
    const distance = Math.min(summonerModel.node.y - widYNode.y, view.offsetY);
    stopTweens(floors);
    stopTweens(summonerModel.node);
    const duration = seconds ?? Math.abs(distance) / VIEW_SPEED;
    const finish = (): void => {
      this.isBusy = false;
    };
    tween(floors).by(duration, { y: -distance }, { onUpdate: () => content.onScrollerChange() }).start();
    tween(summonerModel.node).by(duration, { y: -distance }).call(finish).start();
  }

  private walkTo(place: Point, onArrived: () => void): void {
    const { summonerModel } = this.ui;
    const arrive = (): void => {
      summonerModel.playAction(ROLE_ACTION.DJ);
      onArrived();
    };
    stopTweens(summonerModel.node);
    summonerModel.playAction(ROLE_ACTION.PB);
    tween(summonerModel.node).to(WALK_SECONDS, { x: place.x, y: place.y }).call(arrive).start();
  }

  _moveToBossChallenge(): void {
    if (this.isBusy) return;
    const nextFloor = StaircaseTowerLO.get(this.level + 1);
    if (!nextFloor) return PopMgr.Ins.show(i18n("已通关"));
    const boss = this.floorNode(nextFloor.id)?.getComponent(EndlessTowerItemComp)?.ui.bossSpine.node;
    const place = boss && this.placeOn(nextFloor.id, { x: boss.x + (this.level % 2 ? 60 : -60), y: boss.y - 20 });
    if (!place) return;
    this.isBusy = true;
    this.walkTo(place, () => this._openChallengeView(nextFloor));
  }

  private _openChallengeView({ id, creep, fightCapacity }: StaircaseTowerLO): void {
    openScreen("CommonStageInfoView", {
      title: i18n`第${id}层`,
      creeps: stageCreeps(enemiesIn(creep)),
      rewardList: EndlessTowerModule.Ins.getPassRewByLevel(id)?.map(toReward),
      fightCapacity,
      challengeCB: () => {
        EndlessTowerProxy.Ins.EndlessTowerBattleRequest().whenEnded((outcome) => {
          if (outcome !== Outcome.Reply) this.stepBack();
        });
        return true;
      },
      isShowFormationBtn: true,
      moduleId: Feature.EndlessTower,
      viewCloseFun: () => this.stepBack(),
    });
  }

  private stepBack(): void {
    this._updateModel();
    this.isBusy = false;
  }

  _onCloseBattleResultView(_event: number, [battle]: [BattleVo]): void {
    if (battle.battleType !== BattleType.EBattleTypeEndlessTower) return;
    if (battle.result !== Result.EBattleResultWin) return this.stepBack();
    this.floorNode(this.level)?.getComponent(EndlessTowerItemComp)?.passFun();
    this._levelPassMove();
    this._updateAchieveIcon();
    this._updateRank();
  }

  private _levelPassMove(): void {
    const place = this.placeOn(this.level, trainerPlace(this.level));
    if (!place) return this._updateTowerList();
    this.walkTo(place, () => {
      this.ui.summonerModel.node.scaleX = this.level % 2 ? -TRAINER_SCALE : TRAINER_SCALE;
      this.checkPosition();
    });
  }

  private _updateRank(): void {
    const showNames = (ranks?: List<RankItem>): void => {
      const names = PLACES.map((place) => ranks?.get(place - 1)?.playerBaseInfo?.name ?? i18n("虚位以待"));
      this.ui.rankNameUse.string = names.join("\n");
    };
    showNames();
    RankModule.Ins.getRankList(RankType.RankingTypeEndlessTower, SubType.Zero, 0, ({ err, ranks }) => {
      if (!err) showNames(ranks);
    });
  }

  /** Shows the reward to claim, or the next one. */
  _updateAchieveIcon(): void {
    const { rewBtnUseIcon, achieveLb } = this.ui;
    const tower = EndlessTowerModule.Ins;
    const achievements = [...tower.getAllAchievement()];
    const unclaimed = achievements.find(([floor]) => !tower.isAchievementClaimed(floor));
    const [floor = 0, rewards] = unclaimed ?? achievements.at(-1) ?? [];
    rewBtnUseIcon.data = rewards ? toReward(rewards[0]!) : null;
    if (!unclaimed) achieveLb.string = i18n("达标奖励");
    else achieveLb.string = floor <= tower.level ? i18n("可领取") : i18n`差${floor - tower.level}层`;
  }

  _dayRewBtnFun(): void {
    const { challengeInfo, level, getDayRewByLevel } = EndlessTowerModule.Ins;
    const { dailyReward } = challengeInfo ?? {};
    if (dailyReward && level && getDayRewByLevel(dailyReward.level || level)) openScreen("EndlessTowerDayRewView");
    else PopMgr.Ins.show(i18n("暂无可领取奖励"));
  }
}
