import { PerformType } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { BaseView } from "@/core/view/BaseView";
import { type Node, NodeEvent } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { PowerSaveDescView } from "./PowerSaveDescView";
import { SettingModule, SettingModuleEventType } from "./SettingModule";

/** Lies invisibly over the game, and darkens the screen after the idle time from the settings. */
@RefClass
export class PowerSavePanel extends BaseView {
  override skinName = "main/prefabs/powerSavePanel";
  override isBlockInputEvents = false;
  private timer = 0;

  override init(root: Node): void {
    root.letsThrough = () => true;
    root.on(NodeEvent.TouchStart, this.restartCountdown, this);
  }

  override addEvents(): void {
    // For the whole game; 0 is the display's own rate.
    Stage.Ins.frameRate = SDKMgr.Ins.getPerformConfig(PerformType.FrameRate, 0);
    this.listen(SettingModule.Ins, SettingModuleEventType.PowerSaveIdleTimeUpdate, this.restartCountdown);
    this.listen(UIMgr.Ins, UIEventType.Close, (_event, [name]) => {
      if (name === PowerSaveDescView.name) this.restartCountdown();
    });
    this.restartCountdown();
    this.undo(() => TimeMgr.Ins.remove(this.timer));
  }

  private restartCountdown(): void {
    TimeMgr.Ins.remove(this.timer);
    const minutes = SettingModule.Ins.powerSaveIdleTime;
    if (minutes) this.timer = TimeMgr.Ins.callLater(minutes * 60, () => UIMgr.Ins.open(PowerSaveDescView, UILayerType.SideCover));
  }
}
