import { BaseItem } from "@/component/ui/item/BaseItem";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { BTN_COLOR, RANKING_TASK } from "@/core/constant/ClientEnum";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { Json } from "@/extension/basecore/Json";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { TaskProxy } from "@/proxy/proxy/TaskProxy";
import type { TaskVO } from "./TaskModule";

/** Screens with tasks. They close when a task opens another screen. */
const TASK_SCREENS = ["TaskView", "HeroTransformTaskPanel", "TransformMainView"];

export interface TaskItemData {
  taskVo: TaskVO;
  /** Shows the first reward as an icon instead of a text. */
  isShowBaseItem: boolean;
}

/** A task with its progress, and a button that leads to it or claims its reward. */
@RefClass
export class TaskItem extends bind(BaseComponent<TaskItemData>, {
  item_bg: GameSprite,
  base_item_node: BaseItem,
  lb_info: GameLabel,
  progress_bar: commonProgressBar,
  gone_img: GameSprite,
  go_btn: CommonButtonComponent,
  grade_lb: GameLabel,
  grade_img: GameSprite,
  exp_lb: GameLabel,
}) {
  private isDirty = false;

  override onEnable(): void {
    this.onPress(this.ui.go_btn, this.go);
  }

  override setData(data: TaskItemData): void {
    super.setData(data);
    this.isDirty = true;
  }

  override update(): void {
    if (!this.isDirty) return;
    this.isDirty = false;
    const { taskVo, isShowBaseItem } = this.data;
    const { config, isDone, isTarget, key, target } = taskVo;
    const { item_bg, base_item_node, lb_info, progress_bar, gone_img, go_btn, grade_lb, grade_img, exp_lb } = this.ui;
    const [reward, points] = config.rewards.entites;
    base_item_node.node.active = isShowBaseItem;
    grade_img.node.active = grade_lb.node.active = !isShowBaseItem;
    if (isShowBaseItem) base_item_node.loader = reward ?? null;
    else grade_lb.string = `${reward?.name ?? ""}\n+${reward?.num ?? 0}`;
    exp_lb.string = isShowBaseItem && points && !isTarget ? i18n`积分 +${points.num}` : "";
    lb_info.string = config.desc;
    if (RANKING_TASK.includes(config.subType)) progress_bar.init(Number(isDone), 1);
    else progress_bar.init(key, target);
    const canAct = !!config.jumpModule || isDone || (config.subType as When) === When.FriendShare;
    const isReady = isDone && !isTarget;
    item_bg.source = `task/new_ui/ui/renwu_img_list${isReady ? 2 : 1}`;
    gone_img.node.active = isTarget;
    go_btn.node.active = !isTarget;
    go_btn.enabled = canAct;
    if (isReady) {
      go_btn.string = i18n("领 取");
      go_btn.color = BTN_COLOR.GREEN;
    } else if (canAct) {
      go_btn.string = i18n("前 往");
      go_btn.color = BTN_COLOR.YELLOW;
    } else {
      go_btn.string = i18n("未达成");
      go_btn.color = BTN_COLOR.GRAY;
    }
  }

  private go(): void {
    const { config, isDone } = this.data.taskVo;
    const { type, code, subType, jumpModule, jumpModuleParams } = config;
    if (isDone) {
      TaskProxy.Ins.GetTaskRewardRequest({ type, code });
    } else if ((subType as When) === When.FriendShare) {
      SDKMgr.Ins.sdk.share({ type: "FriendShare" });
    } else if (jumpModule && UnlockMgr.Ins.checkPass(jumpModule, true).allow) {
      for (const screen of TASK_SCREENS) UIMgr.Ins.close(screen);
      JumpMgr.Ins.jumpTo(jumpModule, Json.parse(jumpModuleParams));
    }
  }
}
