import { PerformType } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { SubView } from "@/core/view/SubView";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { SceenRecordMgr, SceenRecordMgrEvents as Event } from "../record/SceenRecordMgr";

/** Records the screen, where the platform can. */
export class RecordButton extends bind(SubView, { btn_record: GameButton, lb_recordTime: GameLabel }) {
  private timer = 0;

  override addEvents(): void {
    const { btn_record } = this.ui;
    btn_record.node.active = SDKMgr.Ins.getPerformConfig<number>(PerformType.SceneRecord, 0) === 1;
    this.onPress(btn_record, this._onBtnRecordTap);
    this.listen(SceenRecordMgr.Ins, [Event.WaitStart, Event.Start, Event.WaitEnd, Event.End, Event.Error], this.onRecordStateChange);
    this.onRecordStateChange();
    this.undo(() => TimeMgr.Ins.remove(this.timer));
  }

  private _onBtnRecordTap(): void {
    if (SceenRecordMgr.Ins.state === Event.Start) SceenRecordMgr.Ins.stop();
    else SceenRecordMgr.Ins.start();
  }

  private onRecordStateChange(): void {
    TimeMgr.Ins.remove(this.timer);
    const isRunning = SceenRecordMgr.Ins.state === Event.Start;
    this.ui.lb_recordTime.string = isRunning ? TimerManager.Ins.getFormatBySecond3(SceenRecordMgr.Ins.seconds) : "";
    if (isRunning) this.timer = TimeMgr.Ins.callLater(1, this.onRecordStateChange, this);
  }
}
