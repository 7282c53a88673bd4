import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TimerComponent } from "@/component/ui/TimerComponent";
import { FishColorLO, FishLO, FishTypeLO } from "@/config/fishing";
import type { Triple } from "@/config/table";
import type { TaskLO } from "@/config/task";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { TaskSubType_Task_Enum as When, TaskType_Task_Enum as TaskType } from "@/proxy/proto/TaskProto";
import { FishingProxy } from "@/proxy/proxy/FishingProxy";
import { TaskProxy } from "@/proxy/proxy/TaskProxy";
import { isOrder } from "@/rules/fishing";
import { askFirst } from "../../common/CommonTipsDialog";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { ResourceBarComponent } from "../../common/ResourceBarComponent";
import { TaskModule, TaskModuleEventType, type TaskVO } from "../../task/TaskModule";
import { FishingEventType, FishingModule } from "../FishingModule";

const replacementCost = (): readonly Triple[] => ConfigMgr.getConstJson<Triple[]>("FishingRefreshDailyTaskCost") ?? [];

/** Returns name and icon of the species or fish type that an order asks for. Other tasks have their own. */
function titleOf(task: TaskLO): { name: string; icon: string } {
  if (!isOrder(task)) return task;
  const { subType, map: wanted, star: lowestColor } = task;
  if ((subType as When) === When.FishingCodeOrder) {
    const { name = "", icon = "" } = FishLO.get(wanted) ?? {};
    return { name, icon };
  }
  const { name = "", taskIcon: icon = "" } = FishTypeLO.get(wanted) ?? {};
  if (lowestColor <= 1) return { name, icon };
  return { name: i18n`${FishColorLO.get(lowestColor)?.name ?? ""}以上的${name}`, icon };
}

/** Row of a task: an order for a fish, or another fishing task. */
@RefClass
export class FishingDailyTaskRenderComponent extends bind(BaseComponent<TaskVO>, {
  img_fish: GameSprite,
  lb_title: GameLabel,
  lb_desc: GameLabel,
  lb_progress: GameLabel,
  node_star: Node,
  rewardList: ListView,
  btn_getReward: CommonButtonComponent,
  btn_refresh: ColorCostBtnComponent,
}) {
  override onEnable(): void {
    this.onPress(this.ui.btn_getReward, () => {
      if (isOrder(this.data.config as TaskLO)) this.handIn();
      else this.claim();
    });
    this.onPress(this.ui.btn_refresh, this.replace);
  }

  override setData(task: TaskVO): void {
    super.setData(task);
    const { img_fish, lb_title, lb_desc, lb_progress, node_star, rewardList, btn_getReward, btn_refresh } = this.ui;
    const row = task.config as TaskLO;
    const { name, icon } = titleOf(row);
    const isForFish = isOrder(row);
    const isOver = isForFish ? task.isDone : task.isTarget;
    img_fish.source = ResPathUtils.getShuzhiPath(icon);
    lb_title.string = name;
    lb_desc.string = isForFish ? this.orderText(task) : row.desc;
    lb_progress.string = `${task.key}/${task.target}`;
    // The table counts half stars.
    const stars = Math.ceil(row.star / 2);
    node_star.children.forEach((star, i) => {
      star.active = i < stars;
    });
    rewardList.dataProvider = GeneralConfig.convertRewardList(row.rewards.triples);
    btn_getReward.enabled = !isOver;
    if (isOver) btn_getReward.string = i18n("已完成");
    else btn_getReward.string = isForFish ? i18n("交 付") : i18n("领 取");
    btn_getReward.color = FishingModule.Ins.isReady(task) ? BTN_COLOR.SMALL_YELLOW : BTN_COLOR.SMALL_GREY;
    btn_refresh.node.active = !task.isDone;
    btn_refresh.cost = replacementCost();
  }

  private orderText(task: TaskVO): string {
    if (task.isDone) return i18n("客人很满意");
    const fish = FishingModule.Ins.fishFor(task);
    if (!fish) return i18n("鱼护里还没有合适的鱼");
    return i18n`可以交出${FishLO.get(fish.code ?? 0)?.name ?? ""}`;
  }

  /** Delivers the least valuable fish that fits, after a confirmation. */
  private handIn(): void {
    const { config } = this.data;
    const { uuid, code = 0 } = FishingModule.Ins.fishFor(this.data) ?? {};
    if (!uuid) return PopMgr.Ins.show(i18n("鱼护里还没有合适的鱼"));
    const commonTips = i18n`交出一条${FishLO.get(code)?.name ?? ""}完成订单吗？`;
    const isDue = (): boolean => !!FishingModule.Ins.getFish(uuid);
    askFirst({ commonTips, cb: true, source: "FishingDailyTaskView", isDue }, () =>
      FishingProxy.Ins.FishingDailyTaskCommitRequest({ code: config.code, uuid }),
    );
  }

  private claim(): void {
    const { code } = this.data.config;
    if (FishingModule.Ins.isReady(this.data)) TaskProxy.Ins.GetTaskRewardRequest({ type: TaskType.FishingDaily, code });
    else PopMgr.Ins.show(i18n("未达成"));
  }

  private replace(): void {
    if (EntityDataLoader.Ins.checkEnough(replacementCost(), true)) TaskProxy.Ins.ReplaceFishTaskRequest({ code: this.data.config.code });
  }
}

@RefClass
export class FishingDailyTaskView extends bind(BasePanel, {
  content: ScrollerListComponent,
  lb_countDown: TimerComponent,
  resourceBar: ResourceBarComponent,
  backBtn: GameButton,
}) {
  override skinName = "fishing/prefabs/fishingDailyView";

  override addEvents(): void {
    this.onPress(this.ui.backBtn, () => this.close());
    this.listen(TaskModule.Ins, TaskModuleEventType.FishingDailyTaskInfoUpdate, this.updateView);
    this.listen(FishingModule.Ins, FishingEventType.FishingListUpdate, this.updateView);
  }

  override initRunData(): void {
    const [type, code] = replacementCost()[0] ?? [0, 0];
    this.ui.resourceBar.setData({ data: [[type, code, true]] });
  }

  /** Restarts the countdown, too, as the orders may be those of a new day. */
  override updateView(): void {
    this.ui.lb_countDown.setLeftTime(TimerManager.Ins.getLeftTime([23, 59, 59]));
    this.ui.content.replaceAll(FishingModule.Ins.orders);
  }
}
