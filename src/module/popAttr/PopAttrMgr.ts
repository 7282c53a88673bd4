import type { Attribute } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { UIMgr } from "@/core/manager/UIMgr";
import type { Point } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import { tween } from "@/engine/Tween";
import { ins } from "@/extension/basecore/state";
import { PoolMgr } from "@/extension/pool/PoolMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { AttrTipsPopItem } from "./AttrTipsPopItem";

/** Distance between lines, and how far each rises, in pixels. */
const SPACING = 36;
const RISE = 20;

/** Short tips about gained attributes, which rise over a screen. */
export class PopAttrMgr {
  static readonly FadeinTime = 0.25;
  static readonly StayTime = 0.4;
  static readonly FadeoutTime = 0.25;
  static readonly MoveTime = this.FadeinTime + this.StayTime + this.FadeoutTime;
  /** Seconds between tips. */
  static readonly Interval = 0.14;
  static readonly CostColor = 0xff3e55;
  static readonly AttrColor = 0x00e03c;

  static get Ins(): PopAttrMgr {
    return ins(PopAttrMgr);
  }

  /** Start of the last tip, by `TimeMgr.realTime`. */
  private lastStart = -Infinity;
  /** Timers of gains that start after those before them, by the node that they rise over. */
  private readonly nextGains = new WeakMap<Node, number>();

  /** Shows a tip that rises by `rise` from a position in the world. It's removed with its screen. */
  showAttrTips(type: number, change: number, place: Point, rise = 50, scale = 1, screen = UIMgr.Ins.getLayer(UILayerType.Tooltip)): void {
    const { Interval } = PopAttrMgr;
    const now = TimeMgr.Ins.realTime;
    this.lastStart = Math.max(now, this.lastStart + Interval);
    const text = `${GeneralConfig.getAttrName(type)} ${change < 0 ? "-" : "+"}${GeneralConfig.getAttrValueStr(type, Math.abs(change))}`;
    const show = (): void => this.show(text, change < 0 ? PopAttrMgr.CostColor : PopAttrMgr.AttrColor, place, rise, scale, screen);
    if (this.lastStart > now) TimeMgr.Ins.callLater(this.lastStart - now, show);
    else show();
  }

  /** Shows gained attributes line by line over a node, if it's visible. */
  showGains(before: readonly Attribute[], now: readonly Attribute[], over: Node): void {
    if (!over.activeInHierarchy) return;
    const { x, y, width, height } = over.worldRect;
    const gains = now
      .map(([type, value]): Attribute => {
        const [, oldValue = 0] = before.find(([oldType]) => oldType === type) ?? [];
        // Screens show whole numbers: the gain is the difference between these.
        const shownGain = GeneralConfig.getAttrValue(type, value) - GeneralConfig.getAttrValue(type, oldValue);
        return [type, Math.round(shownGain * GeneralConfig.scaleRatio)];
      })
      .filter(([, gain]) => gain > 0);
    if (!gains.length) return;
    const screen = UIMgr.Ins.boxOf(over);
    const top = y + (height - RISE + SPACING * (gains.length - 1)) / 2;
    const show = (): void =>
      gains.forEach(([type, gain], i) => this.showAttrTips(type, gain, { x: x + width / 2, y: top - i * SPACING }, RISE, 1, screen));
    // Upgrades in a row bring more than there is time for: of those that still wait over a node, only the last ones are shown.
    TimeMgr.Ins.remove(this.nextGains.get(over));
    const delay = this.lastStart + PopAttrMgr.Interval - TimeMgr.Ins.realTime;
    if (delay > 0) this.nextGains.set(over, TimeMgr.Ins.callLater(delay, show));
    else show();
  }

  private show(text: string, color: number, place: Point, rise: number, scale: number, screen: Node): void {
    if (!screen.activeInHierarchy) return;
    const { FadeinTime, StayTime, FadeoutTime, MoveTime } = PopAttrMgr;
    const item = PoolMgr.Ins.impl(AttrTipsPopItem);
    item.show(text, color);
    const { node } = item;
    screen.addChild(node);
    Object.assign(node, { ...screen.toLocal(place), scale, opacity: 0 });
    tween(node).to(MoveTime, { y: node.y + rise * scale }).start();
    tween(node)
      .to(FadeinTime, { opacity: 255 })
      .delay(StayTime)
      .to(FadeoutTime, { opacity: 0 })
      .call(() => PoolMgr.Ins.recover(item))
      .start();
  }
}
