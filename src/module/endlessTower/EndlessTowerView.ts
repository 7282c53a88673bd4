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
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { MODEL_QUALITY } from "@/extension/game/GameSpine";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { Outcome } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { RankingSubType_Ranking_Enum as SubType, RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { EndlessTowerProxy } from "@/proxy/proxy/EndlessTowerProxy";
import { enemiesIn } from "@/rules/battle/creeps";
import { toReward } from "@/rules/costs";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleModule, BattleModuleEventType } from "../battle/BattleModule";
import type { BattleVo } from "../battle/vos/BattleVo";
import { CommonModule } from "../common/CommonModule";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { RankModule } from "../rank/RankModule";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { EndlessTowerItemComp } from "./EndlessTowerItemComp";
import { EndlessTowerEventType, EndlessTowerModule } from "./EndlessTowerModule";

const SCALE = 0.56;
const WALK_SECONDS = 0.9;
/** Pixels per second. */
const VIEW_SPEED = 1000;
const DOT = { x: 40, y: 30 };

/** Returns the trainer's position from the floor's middle. At level 0 he stands at the foot of the first floor. */
const restAt = (level: number): Point => (!level ? { x: -250, y: -100 } : level % 2 ? { x: 230, y: 130 } : { x: -220, y: 140 });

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
    const dots = [[NoticeType.EndlessTowerAchievement, rewardBtn.node], [NoticeType.EndlessTowerDayRew, dayRewBtn.node]] as const;
    for (const [key, node] of dots) this.undo(NoticeMgr.Ins.addNoticeListener(key, node, DOT));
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
    content.isSetChild = true;
    const show = (): void => content.scrollToIndex(Math.max(floors.length - this.level - 1, 0));
    tween(this.root).delay(0.1).call(show).delay(0.1).call(() => this.placeTrainer()).start();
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

  /** Returns a point on a floor in the trainer's coordinates, if the floor is in view. */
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
    Object.assign(summonerModel.node, { scaleX: level % 2 ? -SCALE : SCALE, scaleY: SCALE }, this.placeOn(level || 1, restAt(level)));
  }

  /** Scrolls the tower so that the trainer is at his usual height. The player can't scroll it. */
  private checkPosition(seconds?: number): void {
    const { content, summonerModel, widYNode } = this.ui;
    const { scrollerView: view, content: floors } = content;
    view.enabled = false;
    const away = Math.min(summonerModel.node.y - widYNode.y, view.offsetY);
    for (const moving of [floors, summonerModel.node]) stopTweens(moving);
    const time = seconds ?? Math.abs(away) / VIEW_SPEED;
    tween(floors).by(time, { y: -away }, { onUpdate: () => content.onScrollerChange() }).start();
    tween(summonerModel.node).by(time, { y: -away }).call(() => (this.isBusy = false)).start();
  }

  private walkTo(place: Point, arrived: () => void): void {
    const { summonerModel } = this.ui;
    const arrive = (): void => {
      summonerModel.playAction(ROLE_ACTION.DJ);
      arrived();
    };
    stopTweens(summonerModel.node);
    summonerModel.playAction(ROLE_ACTION.PB);
    tween(summonerModel.node).to(WALK_SECONDS, { x: place.x, y: place.y }).call(arrive).start();
  }

  _moveToBossChallenge(): void {
    if (this.isBusy) return;
    const next = StaircaseTowerLO.get(this.level + 1);
    if (!next) return PopMgr.Ins.show(i18n("已通关"));
    const boss = this.floorNode(next.id)?.getComponent(EndlessTowerItemComp)?.ui.bossSpine.node;
    const place = boss && this.placeOn(next.id, { x: boss.x + (this.level % 2 ? 60 : -60), y: boss.y - 20 });
    if (!place) return;
    this.isBusy = true;
    this.walkTo(place, () => this._openChallengeView(next));
  }

  private _openChallengeView({ id, creep, fightCapacity }: StaircaseTowerLO): void {
    openScreen("CommonStageInfoView", {
      title: i18n`第${id}层`,
      creeps: enemiesIn(creep).map((enemy, i) => [i + 1, JSON.stringify(enemy)]),
      rewardList: EndlessTowerModule.Ins.getPassRewByLevel(id)?.map(toReward),
      fightCapacity,
      challengeCB: () => {
        EndlessTowerProxy.Ins.EndlessTowerBattleRequest().whenEnded((outcome) => outcome === Outcome.Reply || this.stepBack());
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
    const { battleType, result } = battle as BattleVo;
    if (battleType !== BattleType.EBattleTypeEndlessTower) return;
    if (result !== Result.EBattleResultWin) return this.stepBack();
    this.floorNode(this.level)?.getComponent(EndlessTowerItemComp)?.passFun();
    this._levelPassMove();
    this._updateAchieveIcon();
    this._updateRank();
  }

  private _levelPassMove(): void {
    const place = this.placeOn(this.level, restAt(this.level));
    if (!place) return this._updateTowerList();
    this.walkTo(place, () => {
      this.ui.summonerModel.node.scaleX = this.level % 2 ? -SCALE : SCALE;
      this.checkPosition();
    });
  }

  private _updateRank(): void {
    const names = Array.from({ length: 3 }, () => i18n("虚位以待"));
    const show = (): void => void (this.ui.rankNameUse.string = names.join("\n"));
    show();
    RankModule.Ins.getRankList(RankType.RankingTypeEndlessTower, SubType.Zero, 0, ({ err, ranks }) => {
      if (err) return;
      ranks?.getArray().slice(0, names.length).forEach(({ playerBaseInfo }, i) => (names[i] = playerBaseInfo?.name ?? names[i]!));
      show();
    });
  }

  /** Shows the reward to claim, or the next one. */
  _updateAchieveIcon(): void {
    const { rewBtnUseIcon, achieveLb } = this.ui;
    const tower = EndlessTowerModule.Ins;
    const all = [...tower.getAllAchievement()];
    const next = all.find(([floor]) => !tower.isAchievementClaimed(floor));
    const [floor = 0, rewards] = next ?? all.at(-1) ?? [];
    rewBtnUseIcon.data = rewards ? toReward(rewards[0]!) : null;
    if (!next) achieveLb.string = i18n("达标奖励");
    else achieveLb.string = floor <= tower.level ? i18n("可领取") : i18n`差${floor - tower.level}层`;
  }

  _dayRewBtnFun(): void {
    const { challengeInfo, level, getDayRewByLevel } = EndlessTowerModule.Ins;
    const { dailyReward } = challengeInfo ?? {};
    if (dailyReward && level && getDayRewByLevel(dailyReward.level || level)) openScreen("EndlessTowerDayRewView");
    else PopMgr.Ins.show(i18n("暂无可领取奖励"));
  }
}
