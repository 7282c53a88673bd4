import { UIMgr } from "@/core/manager/UIMgr";
import { BaseView } from "@/core/view/BaseView";
import { freePlace } from "@/core/view/freePlace";
import { ease } from "@/engine/ease";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { UIEventType } from "@/extension/view/ViewEnums";
import { isCelebrating } from "../common/effects/CommonEffectUtils";
import { openScreen } from "../common/openScreen";
import { type TaskAchievePopInfoVo, TaskModule } from "./TaskModule";

const STAY_SECONDS = 3;
/** Units a second. */
const SPEED = 700;

/** A notice about a task; a tap leads to it. */
@RefClass
export class TaskPopMsgSubView extends bind(BaseComponent<TaskAchievePopInfoVo>, {
  title_lb: GameLabel,
  desc_lb: GameLabel,
  icon_img: GameSprite,
}) {
  override onEnable(): void {
    this.onPress(this, () => {
      if (this.data?.open) this.data.open();
      else openScreen("TaskView");
    });
  }

  override setData(info: TaskAchievePopInfoVo): void {
    super.setData(info);
    const isReached = info.curValue >= info.maxValue;
    this.ui.title_lb.string = info.titleStr;
    this.ui.desc_lb.string = info.descStr;
    this.getComponent(GameSprite)!.source = `task/new_ui/ui/cjrw_img_${isReached ? "huangdi" : "landi"}`;
    this.ui.icon_img.source = `task/new_ui/ui/cjrw_icon_${isReached ? "gou" : "lihe"}`;
  }
}

/** Shows the notices about tasks one after the other. */
@RefClass
export class TaskPopMsgView extends bind(BaseView, { entry: TaskPopMsgSubView }) {
  static override readonly demo = (): void => {
    TaskModule.Ins.taskPopInfoQueue.add({ titleStr: i18n("任务完成"), descStr: i18n("通关第3关"), curValue: 3, maxValue: 3 });
  };

  override skinName = "task/prefabs/taskPopMsgView";
  override isBlockInputEvents = false;
  override isPlayDefaultCloseSound = false;
  private isShowing = false;

  override addEvents(): void {
    // Makes room for a screen that has opened beneath.
    this.listen(UIMgr.Ins, UIEventType.OpenAnimationDone, (_event, [name]) => {
      if (name === "StoryView") this.postpone();
      else if (name !== this.name) Object.assign(this.ui.entry.node, freePlace(this.ui.entry.node));
    });
  }

  override updateView(): void {
    if (!this.isShowing) this.next();
  }

  override onClose(): void {
    this.isShowing = false;
  }

  /** Shows the notice again after the story that has just begun. */
  private postpone(): void {
    const { node, data } = this.ui.entry;
    if (!this.isShowing || !data) return;
    stopTweens(node);
    TaskModule.Ins.taskPopInfoQueue.insert(0, data);
    this.next();
  }

  private next(): void {
    const { taskPopInfoQueue: queue } = TaskModule.Ins;
    // The other notices wait for the end of a game or a celebration.
    const info = isCelebrating() ? undefined : queue.shift();
    this.isShowing = !!info;
    if (!info) {
      this.close(true);
      if (queue.length) TaskModule.Ins.showNoticesLater();
      return;
    }
    const { entry } = this.ui;
    const { node } = entry;
    entry.data = info;
    const { x, y } = freePlace(node);
    // It comes from the nearer side of the screen, and leaves there.
    const outsideX = (Math.sign(x) || 1) * (this.root.width + node.width) / 2;
    node.setPosition(outsideX, y);
    const seconds = Math.abs(outsideX - x) / SPEED;
    tween(node)
      .to(seconds, { x }, { ease: ease.outBack })
      .delay(STAY_SECONDS)
      .to(seconds, { x: outsideX })
      .call(() => this.next())
      .start();
  }
}
