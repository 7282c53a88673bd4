import { ActivityElementLO, ActivityImgLO } from "@/config/activity";
import { SummonerTitleLO } from "@/config/summoner";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { Widget } from "@/engine/components/Widget";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { listOf } from "@/rules/activity";
import { jarTasks } from "@/rules/activity/jar";
import { type Task, type TaskData, tasks } from "@/rules/activity/tasks";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { openScreen } from "../../common/openScreen";
import { TittleItemComp } from "../../summoner/TittleItemComp";
import { ActCommonListView } from "../ActCommonListView";
import { activity } from "../ActivityConfig";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { ActivityModule } from "../ActivityModule";
import type { PageButton } from "../PageButtonItem";
import { showStrip } from "./rounds";

/** Element of pages with leaderboards, in place of another activity's code. */
const HAS_BOARDS = 1;
/** Id in ActivityImgLO of the activity that explains its rounds. */
const EXPLAINED = 3013;
/** Height that the list leaves to a title's badge, in pixels. */
const BADGE = 82;

/** Tasks in rounds, with the title that all of them earn. */
@RefClass
export class ActView10 extends bind(ActCommonListView<typeof tasks>, { bigRewardShowGp: GameButton, bigRewardTitleItem: TittleItemComp }) {
  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.bigRewardShowGp, this._onBigRewardClick);
  }

  override draw(): void {
    super.draw();
    showStrip(this);
    this._checkBigRewardShow();
    const buttons = [...this._openRankView(), ...voucherButton(this.config.tasks)];
    if (buttons.length) this.showButtons(...buttons);
    const [_reward, tip] = listOf(this.config.grandPrize);
    if (this.title && tip) this.showNote(this.getLang(tip as string));
    else if (ActivityImgLO.get(this.code)?.id === EXPLAINED) this.showNote(i18n("完成全部任务可进入下一轮"));
  }

  /** Returns all finished tasks, and as many others as the config allows. */
  override getDataList(): ActivityDataItem[] {
    const tasks = super.getDataList();
    const unfinished = tasks.filter(({ status }) => status === Status.UNAVAILABLE);
    const hidden = unfinished.slice(this.config.mostOpen);
    return tasks.filter((task) => !hidden.includes(task));
  }

  private _openRankView(): PageButton[] {
    if (ActivityElementLO.get(this.code)?.element !== HAS_BOARDS) return [];
    const board = (caption: string, configName: string): PageButton => ({
      caption: i18n(caption), tap: () => openScreen("CommonRankAndRewardPanel", { configName }),
    });
    return [board("个人榜", "RankingTypeActivity10"), board("排行奖励", "RankingTypeActivity10_Rew")];
  }

  /** The title for finishing all rounds. */
  private get title(): SummonerTitleLO | undefined {
    const [reward] = listOf(this.config.grandPrize);
    const [type, code] = listOf(reward as readonly number[] | undefined);
    return type === (Entity.EEntityTypeSummonerTitle as number) ? (SummonerTitleLO.get(code!) ?? undefined) : undefined;
  }

  private _checkBigRewardShow(): void {
    const { title, ui: { list, bigRewardShowGp, bigRewardTitleItem } } = this;
    bigRewardShowGp.node.active = !!title;
    if (!title) return;
    bigRewardTitleItem.setConfig(title);
    list.getComponent(Widget)!.bottom! += BADGE;
  }

  private _onBigRewardClick(): void {
    if (UnlockMgr.Ins.checkPass(Feature.Title, true).allow) openScreen("SummonerTitleView", { titleCode: this.title!.code });
  }
}

/** Returns the button that leads to vouchers, if tasks ask for them. */
export function voucherButton(tasks: readonly Pick<Task, "when">[]): PageButton[] {
  if (ZoneUtils.Ins.area !== ZoneType.GAT || !tasks.some(({ when }) => when === When.CostRechargeGold)) return [];
  return [{ caption: i18n("获取代金券"), tap: () => ActivityModule.Ins.openThridRecharge() }];
}

/** Progress of tasks, or the number of login days. */
type Progress = Partial<TaskData & { count: number }>;

interface TaskActivity {
  code: number;
  config: { tasks: readonly Pick<Task, "code" | "target" | "when">[] };
  data: Progress;
}

/** Announces tasks that the new data finish, and rechecks the activity that displays this one's data. */
export function showFinishedTasks({ code, config: { tasks }, data }: TaskActivity, previousData: Progress = data): void {
  const previousKeys = new Map((previousData.tasks ?? []).map((task) => [task.code, task.key]));
  const previousKeyOf = (task: number): number => previousKeys.get(task) ?? previousData.count ?? 0;
  const keysByKind = new Map<When, Map<number, number>>();
  for (const { code: task, when } of tasks) {
    const keys = keysByKind.get(when) ?? new Map<number, number>();
    keysByKind.set(when, keys.set(task, previousKeyOf(task)));
  }
  const doneBefore = tasks.filter((task) => previousKeyOf(task.code) >= task.target).map((task) => task.code);
  ActivityModule.Ins.showTaskPop(code, doneBefore, keysByKind);
  const displayingActivity = ActivityElementLO.rows.find(({ element }) => element === code);
  if (displayingActivity) ActivityModule.Ins.refresh([displayingActivity.id]);
}

activity(tasks)([Act.FlashCapsuleHigh, Act.MonthCommonTask], { view: ActView10 });
activity(jarTasks)([Act.MergeServerJar], { view: ActView10, onDataUpdate: showFinishedTasks });
