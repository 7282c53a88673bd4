import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ListView } from "@/component/ui/list/ListView";
import { FishingExpLO } from "@/config/fishing";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { TaskType_Task_Enum as TaskType } from "@/proxy/proto/TaskProto";
import { FishingProxy } from "@/proxy/proxy/FishingProxy";
import { openScreen } from "../../common/openScreen";
import { TaskModule, TaskModuleEventType, type TaskVO } from "../../task/TaskModule";
import type { FishAttr } from "../component/FishAttrItemComponent";
import { FishingEventType, FishingModule } from "../FishingModule";

@RefClass
export class FishBreakThroughTaskItem extends bind(BaseComponent<TaskVO>, { lb_desc: GameLabel, lb_count: GameLabel, img_done: Node }) {
  override setData(task: TaskVO): void {
    super.setData(task);
    const { lb_desc, lb_count, img_done } = this.ui;
    lb_desc.string = task.config.desc;
    lb_count.string = `${task.key}/${task.target}`;
    lb_count.node.active = !task.isDone;
    img_done.active = task.isDone;
  }
}

/** The fisher's level, the bonuses of the next one, and the tasks before it. */
@RefClass
export class FishingLevelView extends bind(BasePanel, {
  lb_level: GameLabel,
  lb_name: GameLabel,
  exp_bar: commonProgressBar,
  lb_exp: GameLabel,
  attrs: ListView,
  lb_ground: GameLabel,
  breakthrough: Node,
  tasks: ListView,
  _btn_upgrade: CommonButtonComponent,
  btn_attrs: CommonButtonComponent,
}) {
  override skinName = "fishing/prefabs/fishingLevelView";

  override addEvents(): void {
    this.onPress(this.ui._btn_upgrade, this._doUpgrade);
    this.onPress(this.ui.btn_attrs, () => openScreen("FishingAttrDetailView"));
    this.listen(FishingModule.Ins, FishingEventType.FishingExpInfoUpdate, this.updateView);
    this.listen(TaskModule.Ins, TaskModuleEventType.TaskUpdate, this.updateView);
  }

  override updateView(): void {
    const fishing = FishingModule.Ins;
    const { fishingLevel = 1, fishingExp = 0 } = fishing.fishingInfo ?? {};
    const { lb_level, lb_name, exp_bar, lb_exp, attrs, lb_ground, breakthrough, tasks, _btn_upgrade } = this.ui;
    const { name = "", exp = 0, attr } = fishing.level ?? {};
    lb_level.string = i18n`Lv.${fishingLevel}`;
    lb_name.string = name;
    exp_bar.init(exp ? fishingExp : 1, exp || 1);
    lb_exp.string = exp ? `${fishingExp}/${exp}` : i18n("已满级");
    const currentAttrs = new Map(attr ?? []);
    const nextAttrs = new Map(FishingExpLO.get(fishingLevel + 1)?.attr ?? attr);
    attrs.dataProvider = Array.from(nextAttrs, ([type, nextValue]): FishAttr => {
      const value = currentAttrs.get(type) ?? 0;
      const gain = nextValue - value;
      return { type, value, toFixed: 2, directValueSuffix: gain ? `%  +${gain / 100}%` : "%", showBackgroung: true };
    });
    const nextGround = fishing.grounds.find(({ unlockLevel }) => unlockLevel > fishingLevel);
    lb_ground.string = nextGround ? i18n`${nextGround.unlockLevel}级开放${nextGround.name}` : "";
    const group = TaskModule.Ins.taskAllInfo.getValue(TaskType.FisherBreakthrough);
    const breakthroughTasks = fishing.breakthroughTasks.flatMap((code) => group?.getValue(code) ?? []);
    breakthrough.active = !!breakthroughTasks.length;
    tasks.dataProvider = breakthroughTasks;
    _btn_upgrade.color = fishing.checkFishingBreakthrough() ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY;
  }

  private _doUpgrade(): void {
    if (FishingModule.Ins.checkFishingBreakthrough()) FishingProxy.Ins.UpgradeFishingLevelRequest();
    else PopMgr.Ins.show(i18n("先完成突破任务吧"));
  }
}
