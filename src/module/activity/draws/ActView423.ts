import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { firstTime } from "@/extension/basecore/firstTime";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { lanternRiddle, lanternsOf, Operation, type RiddleData } from "@/rules/activity/lanternRiddle";
import { Lantern, touchLantern } from "@/rules/lanterns";
import { RewardList } from "../../common/entites/RewardList";
import { openScreen } from "../../common/openScreen";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { NoticeType } from "../../notice/NoticeType";
import { activity } from "../ActivityConfig";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { ActView337EndView } from "../games/ActView337EndView";
import type { HeldReward } from "../HeldReward";

const SIDE = 5;
/** Seconds between two moves. */
const PAUSE = 0.5;
/** Cache key that tells whether the player has seen the page today. */
const SEEN = "ActView423";

/** A puzzle: each lantern switches together with its neighbours. */
@RefClass
export class ActView423 extends bind(ActivityBaseView<typeof lanternRiddle>, {
  lanternLayer: ListView, curLayerLb: GameLabel, btn_refresh: CommonButtonComponent, BtnPreview: CommonButtonComponent,
  getRewardSpine1: GameSpine, getRewardSpine2: GameSpine, refreshSpine: GameSpine, curRewardSp: GameSprite,
}) {
  // The result's screen already shows the reward.
  override readonly skipsRewardPopUp = true;
  /** When the last move was made, in seconds. */
  private lastMoveTime = 0;
  /** The lanterns after the last move, and the data from before it. */
  private moved: { data: object; cells: Lantern[] } | undefined;
  /** Indices of the lanterns touched while a move was on its way. */
  private nextMoves: number[] = [];

  override addEvents(): void {
    super.addEvents();
    const { lanternLayer, btn_refresh, BtnPreview } = this.ui;
    this.nextMoves = [];
    this.onPick(lanternLayer, (lantern: Lantern, i) => this.touch(lantern, i));
    this.onPress(btn_refresh, () => this.restart());
    this.onPress(BtnPreview, () => {
      openScreen("CommonRewardPreviewView", { entityList: new RewardList(this.levelOf(this.data).reward.flat()) });
    });
    UserCacheMgr.Ins.saveTodayData(SEEN, { isSkip: true });
    NoticeMgr.Ins.updateNotice(NoticeType.makeActivityType(this.code));
  }

  private get isOver(): boolean {
    return this.data.level > this.config.t_level.length;
  }

  /** Returns the level under way, or the last. */
  private levelOf({ level }: RiddleData) {
    const { t_level } = this.config;
    return t_level[Math.min(level, t_level.length) - 1]!;
  }

  override draw(): void {
    const { ui, data, isOver } = this;
    for (const { node } of [ui.getRewardSpine1, ui.getRewardSpine2, ui.refreshSpine]) node.active = false;
    ui.curLayerLb.string = i18n`第${this.levelOf(data).id}层`;
    this.showReward(isOver);
    ui.btn_refresh.color = isOver ? BTN_COLOR.GRAY : BTN_COLOR.BLUE;
    ui.lanternLayer.dataProvider = this.lanterns;
    if (this.nextMoves.length && !this.isBusy && this.moved?.data !== data) this.switchLantern(this.nextMoves.shift()!);
  }

  /** The data of a move come later than its answer: until then the lanterns are those that the move has left. */
  private get lanterns(): Lantern[] {
    const { data, moved } = this;
    return moved?.data === data ? moved.cells : lanternsOf(data);
  }

  private showReward(isOpen: boolean): void {
    this.ui.curRewardSp.source = `activity/new_ui/423/auto/yxdh_img_jh${isOpen ? 2 : 1}`;
  }

  private touch(lantern: Lantern, i: number): void {
    if (this.isOver) return PopMgr.Ins.show(i18n("已通关所有关卡"));
    const now = TimeMgr.Ins.realTime;
    if (lantern === Lantern.Blocked || now - this.lastMoveTime < PAUSE) return;
    this.lastMoveTime = now;
    this.switchLantern(i);
  }

  private switchLantern(i: number): void {
    const args = { id: Operation.Move, pos: [Math.floor(i / SIDE) + 1, (i % SIDE) + 1] };
    const request = this.operate(args, (reward) => this.whenDataArrives(reward, (_data, previousData) => {
      this.moved = { data: previousData, cells: touchLantern(lanternsOf(previousData), i) };
      this.ui.lanternLayer.dataProvider = this.moved.cells;
      AudioMgr.Ins.playSound(AudioConfig.UI_Switch);
      if (reward.loaders.length) this.celebrate(reward, previousData);
      else reward.apply();
    }));
    // Without a request, another move is still on its way.
    if (!request) this.nextMoves.push(i);
  }

  /** Keeps the board lit until the player has seen the result, then shows the next one. Leaving the page shows the result at once. */
  private celebrate(reward: HeldReward, solved: RiddleData): void {
    const { getRewardSpine1, getRewardSpine2, refreshSpine } = this.ui;
    const { id } = this.levelOf(solved);
    const isLast = solved.level >= this.config.t_level.length;
    const showResult = firstTime((onClosed?: () => void) =>
      openScreen(ActView337EndView, { reward: reward.loaders, unit: i18n`恭喜您，成功通关第${id}层`, onClosed }));
    this.undo(() => showResult());
    const showNextLevel = (): void => {
      // Touches until now were meant for the solved board.
      this.nextMoves = [];
      if (isLast) reward.apply();
      else this.undo(showOnce(refreshSpine, "ui_hd_qp", () => reward.apply()));
    };
    this.undo(showOnce(getRewardSpine1, "ui_hd_kh", () => {
      this.showReward(true);
      this.undo(showOnce(getRewardSpine2, "ui_qwpt_01"));
      showResult(showNextLevel);
    }));
  }

  private restart(): void {
    if (this.isOver) return PopMgr.Ins.show(i18n("已经通关所有关卡，无法重置"));
    this.askFirst(i18n("确定进行重置本次所有点亮的灯笼吗？重置后，恢复到初始状态！"), () => this.operate({ id: Operation.Reset }));
  }
}

activity(lanternRiddle)([Act.LanternRiddle], {
  view: ActView423, ranks: { prizes: "ActView423Reward" },
  noticeFunc: () => !UserCacheMgr.Ins.getTodayData<{ isSkip?: boolean }>(SEEN)?.isSkip,
});
