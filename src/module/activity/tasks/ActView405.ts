import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ListView } from "@/component/ui/list/ListView";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import type { Triple } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { TimerManager } from "@/core/manager/TimerManager";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { type ActivityContext, findByCode, isClaimable } from "@/rules/activity";
import { consumer, consumerByChoice, lookOf, roundsOf, tasksOf } from "@/rules/activity/consumer";
import type { Task } from "@/rules/activity/tasks";
import { mergeAmounts } from "@/rules/costs";
import { leadTo } from "../../common/leadTo";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import type { RewardCell } from "../ActView417Comp";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import { ActivityBaseView } from "../base/ActivityBaseView";

const bannerOf = (name: string): string => `activity/new_ui/405/${name}`;

/** Rewards for spending: the next task, and the finished rounds. */
@RefClass
export class ActView405 extends bind(ActivityBaseView<typeof consumer>, {
  img_banner: GameSprite, lb_rounds: GameLabel, lb_total_tip: GameLabel, lb_total: GameLabel, rewardList: ListView, bar: commonProgressBar,
  lb_tip: GameLabel, btn_get: CommonButtonComponent, all_done: Node,
}) {
  protected _canGetReward = false;

  override addEvents(): void {
    super.addEvents();
    const { btn_get } = this.ui;
    this.onPress(btn_get, () => this.btnFun_get());
    this.undo(() => NoticeMgr.Ins.removeNoticeImg(btn_get.node));
  }

  /** Type of the tasks shown. */
  protected get type(): number {
    return this.data.consumerRewardType ?? 0;
  }

  protected get banner(): string {
    return bannerOf(lookOf(this.config, this.type).banner);
  }

  /** Texts above the total, and below the progress. */
  protected get captions(): { readonly total: string; readonly tip: string } {
    return lookOf(this.config, this.type);
  }

  override draw(): void {
    const { total, tip } = this.captions;
    this.ui.img_banner.source = this.banner;
    this.ui.lb_total_tip.string = i18n(this.getLang(total));
    this.ui.lb_tip.string = i18n(this.getLang(tip));
    this.updateProgress();
  }

  updateProgress(): void {
    const { lb_rounds, lb_total, rewardList, bar, btn_get, all_done } = this.ui;
    const { consumerRewardType: chosenType, roundNum, totalGrade } = this.data;
    const tasks = tasksOf(this.config, this.type);
    const rounds = roundsOf(this.config, this.type);
    const isDone = rounds !== undefined && roundNum >= rounds;
    const task = isDone ? tasks[0] : this.next(tasks);
    const key = this.progressOf(task);
    const target = task?.target ?? 0;
    this._canGetReward = !isDone && key > 0 && key >= target;
    lb_rounds.string = i18n`完成轮次:${roundNum}/${rounds ?? i18n("配置有问题")}`;
    lb_total.string = String(chosenType ? totalGrade : 0);
    rewardList.dataProvider = this.cellsOf(task?.rewards);
    bar.init(key, target);
    all_done.active = isDone;
    btn_get.node.active = !isDone;
    btn_get.string = this._canGetReward ? i18n("领取奖励") : i18n("立即前往");
    this.markButton(this._canGetReward);
  }

  protected markButton(isDue: boolean): void {
    NoticeMgr.Ins.setNoticeImg(this.ui.btn_get.node, isDue, { x: 118, y: 34 });
  }

  protected cellsOf(rewards?: readonly Triple[]): object[] {
    return GeneralConfig.convertRewardList(rewards);
  }

  /** Returns the task with the lowest target among those that have begun and aren't claimed; before the first deed, the first one. */
  private next(tasks: readonly Task[]): Task | undefined {
    const records = this.data.tasks;
    if (!records.length) return tasks[0];
    const openIds = records.filter(({ targeted }) => !targeted).map(({ code }) => Number(code));
    return tasks.filter(({ code }) => openIds.includes(code)).sort((a, b) => a.target - b.target)[0];
  }

  private progressOf(task: Task | undefined): number {
    return findByCode(this.data.tasks, task?.code)?.key ?? 0;
  }

  btnFun_get(): void {
    if (this._canGetReward) this.claim();
    else leadTo(lookOf(this.config, this.type).jumpId);
  }
}

/** The targets by type: the name in their picture, and their captions. */
const GOALS = [
  { picture: "zmxs", total: "累计招募", tip: "招募次数进度" },
  { picture: "bxxs", total: "累计积分", tip: "宝箱积分进度" },
  { picture: "dqxs", total: "点券消耗", tip: "点券消耗进度" },
];

/** The same for a target that the player chooses first. */
@RefClass
export class ActView352 extends bind(ActView405, { _gp_rewards: TabBarComponent }) {
  override skinName = "activity/prefabs/views/ActView352";
  private _curIndex = 0;

  override addEvents(): void {
    super.addEvents();
    this._curIndex = 0;
    this.ui._gp_rewards.onItemSelectCallback = (index) => {
      this._curIndex = index;
      this.draw();
    };
  }

  protected override get type(): number {
    return this.data.consumerRewardType || this._curIndex + 1;
  }

  protected override get captions(): (typeof GOALS)[number] {
    return GOALS[this.type - 1]!;
  }

  protected override get banner(): string {
    return `activity/new_ui/352/sjbz_bg_${this.captions.picture}`;
  }

  override draw(): void {
    const { consumerRewardType: chosen = 0 } = this.data;
    const { _gp_rewards, btn_get } = this.ui;
    _gp_rewards.node.active = !chosen;
    _gp_rewards.currentIndex = this.type - 1;
    _gp_rewards.data = GOALS.map(({ total }, index) => ({ index, text: total }));
    super.draw();
    if (chosen) return;
    btn_get.string = i18n("选择目标");
    this.markButton(true);
  }

  protected override cellsOf(rewards: readonly Triple[] = []): RewardCell[] {
    return rewards.map((reward) => ({ rewards: reward, isEffect: this._canGetReward }));
  }

  chooseTarget(): void {
    this.operate({ id: this._curIndex + 1 });
  }

  override btnFun_get(): void {
    if (this.data.consumerRewardType) super.btnFun_get();
    else this.chooseTarget();
  }
}

/** Announces the activity once. */
@RefClass
export class ActView405JumpView extends bind(ActivityBasePanel<typeof consumer>, {
  img_banner: GameSprite, rewardList: ListView, btn_go: CommonButtonComponent,
}) {
  static readonly demo = { activityCode: Act.ConsumerReward2 };
  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_go, () => {
      this.close();
      ActivityModule.Ins.openViewByCode(this.code);
    });
  }

  override draw(): void {
    this.ui.img_banner.source = bannerOf(lookOf(this.config).banner);
    const rewards = tasksOf(this.config, this.data.consumerRewardType).flatMap((task) => task.rewards);
    this.ui.rewardList.dataProvider = GeneralConfig.convertRewardList(mergeAmounts(rewards));
  }
}

@RefClass
export class ActView352JumpView extends bind(ActView405JumpView, { lb_time: GameLabel }) {
  static override readonly demo = { activityCode: Act.ConsumerReward };
  override skinName = "activity/prefabs/views/ActView352JumpView";

  override draw(): void {
    super.draw();
    this.decorateTimer(this.ui.lb_time);
  }
}

const hasBegun = ({ config }: ActivityContext<typeof consumer>): boolean => TimerManager.Ins.getServerOpenDays() >= lookOf(config).fromDay;
const noticeFunc = ({ data, rows }: ActivityContext<typeof consumer>): boolean => !data.consumerRewardType || rows.some(isClaimable);
activity(consumerByChoice)([Act.ConsumerReward], {
  view: ActView352,
  isOpen: hasBegun,
  noticeFunc,
  offer: () => ({ once: Act.ConsumerReward }),
  offerView: ActView352JumpView,
});
activity(consumer)([Act.ConsumerReward2], {
  view: ActView405,
  // Players without a type don't take part.
  isOpen: (context) => context.data.consumerRewardType !== undefined && hasBegun(context),
  noticeFunc,
  offer: ({ data }) => (data.consumerRewardType === undefined ? undefined : { once: Act.ConsumerReward2 }),
  offerView: ActView405JumpView,
});
