import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { CmdType, SDKMgr } from "@/core/utils/SDKMgr";
import { ins } from "@/extension/basecore/state";
import { Listener } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { CommonModule, CommonModuleEventType } from "../common/CommonModule";
import { openScreen } from "../common/openScreen";

export enum SceenRecordMgrEvents {
  WaitStart = 0,
  Start = 1,
  WaitEnd = 2,
  End = 3,
  Error = 4,
}
const { WaitStart, Start, WaitEnd, End, Error: Failed } = SceenRecordMgrEvents;

/** Records the screen through the platform, and shares the recording. */
export class SceenRecordMgr extends Listener {
  static get Ins(): SceenRecordMgr {
    return ins(SceenRecordMgr);
  }

  /** The last event; `End` if none is running. */
  state = End;
  /** When the recording began. */
  private startTime = 0;

  constructor() {
    super();
    // The next player shouldn't be recorded.
    CommonModule.Ins.addListener(CommonModuleEventType.BeforeRestart, () => {
      if (this.state === Start) SDKMgr.Ins.sdk.cmd({ type: CmdType.StopRecord });
    });
  }

  /** Seconds since the recording began. */
  get seconds(): number {
    return [Start, WaitEnd].includes(this.state) ? TimeMgr.Ins.realTime - this.startTime : 0;
  }

  start(): void {
    if (![End, Failed].includes(this.state)) return;
    this.sendCommand(CmdType.StartRecord, WaitStart, () => {
      this.startTime = TimeMgr.Ins.realTime;
      this.setState(Start);
      UIMgr.Ins.open("ScreenRecordView", UILayerType.SideCover);
    });
  }

  stop(): void {
    if (this.state !== Start) return;
    this.sendCommand(CmdType.StopRecord, WaitEnd, () => {
      this.setState(End);
      openScreen("ScreenRecordSharePanel");
    });
  }

  share(): void {
    SDKMgr.Ins.sdk.cmd({ type: CmdType.ShareRecord });
  }

  private sendCommand(type: CmdType, waitingState: SceenRecordMgrEvents, done: () => void): void {
    this.setState(waitingState);
    SDKMgr.Ins.sdk.cmd({ type }, ({ result }) => {
      // The platform answers again if a recording breaks off.
      const hasBrokenOff = type === CmdType.StartRecord && this.state === Start && result !== "success";
      if (this.state !== waitingState && !hasBrokenOff) return;
      if (result === "success") return done();
      this.setState(Failed);
      PopMgr.Ins.show(i18n("录制失败"));
    });
  }

  private setState(state: SceenRecordMgrEvents): void {
    this.state = state;
    if ([End, Failed].includes(state)) UIMgr.Ins.close("ScreenRecordView");
    this.dispatchEvent(state);
  }
}
