import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { Countdown, TimerComponent } from "@/component/ui/TimerComponent";
import type { Node } from "@/engine/Node";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { HangUpModule, HangUpModuleEventType } from "../hangup/HangUpModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import type { MainBtnRow } from "./MainBtnConfig";

const HEIGHT = 100;
const HEIGHT_WITH_TIME = 130;
/** Bubbles come late, so that they're noticed. */
const BUBBLE_DELAY_SECONDS = 2;
const NOTICE_AT = { x: 30, y: 34, scale: 0.8 };

/** An entry button of the main screen: draws its row of the table. */
export class MainToolsButton {
  rootHeight = HEIGHT;
  private declare _data: MainBtnRow;
  private readonly _btn: CommonButtonComponent | null;
  private readonly _timer: TimerComponent | null;

  private bubbleTimer = 0;

  constructor(readonly root: Node) {
    this._btn = root.getComponentInChildren(CommonButtonComponent);
    this._timer = root.getComponentInChildren(TimerComponent);
  }

  /** The button without the countdown below it. */
  private get face(): Node {
    return this._btn?.node ?? this.root;
  }

  set data(row: MainBtnRow) {
    this._data = row;
    this.updateIcon();
    NoticeMgr.Ins.addNoticeListener(row.noticeType, this.face, NOTICE_AT);
  }

  /** Returns the row that it draws. */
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
      // Text without spaces would break anywhere.
      caption.wrap &&= text.includes(" ");
    }
    this.updateBubble();
    const remainingSeconds = this._data.timerFunc?.() ?? 0;
    if (remainingSeconds > 0) {
      this._timer?.showNode();
      // From a day on, only days: more would be unreadable.
      this._timer?.setLeftTime(remainingSeconds, this.onTimerEnd, this, Countdown.Days);
    } else this._timer?.hideNode();
    this.rootHeight = remainingSeconds > 0 ? HEIGHT_WITH_TIME : HEIGHT;
    this.root.height = this.rootHeight;
  }

  private updateBubble(): void {
    const bubble = this.root.find("bubble");
    const text = this._data.bubbleFunc?.() ?? "";
    if (!bubble) return;
    const hasBubble = bubble.active || !!this.bubbleTimer;
    if (hasBubble === !!text) return;
    TimeMgr.Ins.remove(this.bubbleTimer);
    this.bubbleTimer = 0;
    bubble.active = false;
    if (!text) return;
    this.bubbleTimer = TimeMgr.Ins.callLater(BUBBLE_DELAY_SECONDS, () => {
      this.bubbleTimer = 0;
      bubble.find("bubble_lb")!.getComponent(GameLabel)!.string = text;
      bubble.active = true;
    });
  }

  /** The feature may have closed. Its button can be in several groups. */
  onTimerEnd(): void {
    HangUpModule.Ins.dispatchEvent(HangUpModuleEventType.UpdateBtns);
  }

  destroy(): void {
    TimeMgr.Ins.remove(this.bubbleTimer);
    NoticeMgr.Ins.removeNoticeListener(this._data.noticeType, this.face);
    this.root.destroy();
  }
}
