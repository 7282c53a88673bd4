import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { TimerComponent } from "@/component/ui/TimerComponent";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import type { Node } from "@/engine/Node";
import { i18n } from "@/extension/language/i18n";
import { HangUpModule, HangUpModuleEventType } from "../hangup/HangUpModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import type { MainBtnRow } from "./MainBtnConfig";

const HEIGHT = 100;
const HEIGHT_WITH_TIME = 130;
const NOTICE_AT = { x: 30, y: 34, scale: 0.8 };

/** An entry button of the main screen: draws its row of the table. */
export class MainToolsButton {
  rootHeight = HEIGHT;
  private declare _data: MainBtnRow;
  private readonly _btn: CommonButtonComponent | null;
  private readonly _timer: TimerComponent | null;

  constructor(readonly root: Node) {
    this._btn = root.getComponentInChildren(CommonButtonComponent);
    this._timer = root.getComponentInChildren(TimerComponent);
  }

  /** The picture stands at the top, whether or not a countdown follows. */
  private get face(): Node {
    return this._btn?.node ?? this.root;
  }

  set data(row: MainBtnRow) {
    this._data = row;
    this.updateIcon();
    NoticeMgr.Ins.addNoticeListener(row.noticeType, this.face, NOTICE_AT);
  }

  get(): MainBtnRow {
    return this._data;
  }

  updateIcon(): void {
    const { icon, iconFunc, label, labelFunc, iconScale = 1, effect, effectOffset, clickFunc } = this._data;
    if (this._btn) {
      const text = labelFunc?.() ?? i18n(label ?? "");
      this._btn.setData({ icon: iconFunc?.() ?? icon, text, effect, effectOffset, clickFunc });
      this._btn.icon!.node.scale = iconScale;
      const caption = this._btn.label!;
      caption.node.active = !!(label || labelFunc);
      // Chinese would break anywhere.
      caption.wrap &&= text.includes(" ");
    }
    const left = this._data.timerFunc?.() ?? 0;
    if (left > 0) {
      const western = [ZoneType.SEA, ZoneType.EN].includes(ZoneUtils.Ins.area);
      this._timer?.showNode();
      this._timer?.setLeftTime(left, this.onTimerEnd, this, western ? 1 : 2);
    } else this._timer?.hideNode();
    this.root.height = this.rootHeight = left > 0 ? HEIGHT_WITH_TIME : HEIGHT;
  }

  /** What was open for a time may have ended; such buttons stand in several groups. */
  onTimerEnd(): void {
    HangUpModule.Ins.dispatchEvent(HangUpModuleEventType.UpdateBtns);
  }

  destroy(): void {
    NoticeMgr.Ins.removeNoticeListener(this._data.noticeType, this.face);
    this.root.destroy();
  }
}
