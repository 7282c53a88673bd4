import { NodeEvent } from "@/engine/Node";
import { TouchDispatcher, type TouchEvent } from "@/engine/Touch";
import { type Tween, tween } from "@/engine/Tween";
import type { Node } from "@/engine/Node";
import { AudioConfig } from "../audio/AudioConfig";
import { AudioMgr } from "../audio/AudioMgr";
import { RefClass } from "../basecore/ClassUtils";
import { port } from "../basecore/port";
import { BtnEventType } from "../components/BtnEventType";
import type { GrayEffect } from "../components/GrayEffect";
import type { Asked } from "../socket/Asked";
import { SocketMgr } from "../socket/SocketMgr";
import { TimeMgr } from "../time/TimeMgr";
import { ComponentListener } from "../eventListener/ComponentListener";

const PRESS_TIME = 0.08;
/** Seconds until what a reply has brought can be seen. */
const SEEING = 0.4;

/** Shows that the player's request is under way, if that takes long. */
export const showWaiting = port((_asked: Asked): void => {});

/** Every tappable control: shrinks while pressed, sounds, and tells of its touches. */
@RefClass
export class GameButton extends ComponentListener {
  /** The share of its size that it shrinks to while pressed. */
  Scale = 0.92;
  /** Names of sounds; empty for none. */
  ClickSound: string = AudioConfig.UI_Click_1;
  PressSound = "";
  /** On while the button is switched off. */
  grayEffect: GrayEffect | null = null;
  shakeEnable = false;
  /** While set, no tap is delivered. */
  blockClickEvent = false;
  private rest = { scaleX: 1, scaleY: 1 };
  private began = false;
  /** What its last tap asked for: until it ends, taps are ignored. */
  private asked: Asked[] = [];
  private scaling: Tween<Node> | undefined;

  override onLoad(): void {
    this.rest = { scaleX: this.node.scaleX, scaleY: this.node.scaleY };
  }

  override onEnable(): void {
    this._undo.listen(this, this.node, NodeEvent.TouchStart, this.onStart);
    this._undo.listen(this, this.node, NodeEvent.TouchEnd, this.onEnd);
    this._undo.listen(this, this.node, NodeEvent.TouchCancel, this.onCancel);
    this.node.cursor = "pointer";
    if (this.grayEffect) this.grayEffect.enabled = false;
  }

  override onDisable(): void {
    if (this.began || this.scaling) Object.assign(this.node, this.rest);
    this.clearTween();
    this.began = false;
    this.node.cursor = "";
    if (this.grayEffect) this.grayEffect.enabled = true;
  }

  clearTween(): void {
    this.scaling?.stop();
    this.scaling = undefined;
  }

  private onStart(touch: TouchEvent): void {
    // A button inside this one is pressed alone.
    for (let at: Node | null = touch.target; at && at !== this.node; at = at.parent) if (at.getComponent(GameButton)?.enabled) return;
    this.began = true;
    if (this.PressSound) AudioMgr.Ins.playSound(this.PressSound);
    this.scaleTo(this.Scale);
    this.dispatchEvent(BtnEventType.OnTouchStart, touch);
  }

  private onEnd(touch: TouchEvent): void {
    if (!this.began) return;
    this.began = false;
    this.scaleTo(1);
    if (!this.checkTouchIn(touch)) return;
    this.dispatchEvent(BtnEventType.OnTouchEnd, touch);
    this.tap(touch);
    if (this.shakeEnable) AudioMgr.Ins.vibrateShort();
  }

  private onCancel(touch: TouchEvent): void {
    if (!this.began) return;
    this.began = false;
    this.scaleTo(1);
    if (touch.simulated) return;
    if (this.checkTouchIn(touch)) this.tap(touch);
    else this.dispatchEvent(BtnEventType.OnTouchReleaseOutSide, touch);
  }

  private tap(touch: TouchEvent): void {
    if (this.blockClickEvent || this.asked.some(({ outcome }) => outcome === undefined)) return;
    if (this.ClickSound) AudioMgr.Ins.playSound(this.ClickSound);
    const before = SocketMgr.Ins.underWay;
    const place = this.node.worldRect;
    this.dispatchEvent(BtnEventType.OnTouchTap, touch);
    this.asked = SocketMgr.Ins.underWay.filter((one) => !before.includes(one));
    // A second tap must not meet what the first one has put there.
    for (const asked of this.asked) {
      const wake = TouchDispatcher.Ins.rest(place);
      showWaiting(asked);
      asked.ended(() => void TimeMgr.Ins.callLater(SEEING, wake));
    }
  }

  private checkTouchIn(touch: TouchEvent): boolean {
    // A pressed button is smaller than it looks at rest.
    const { scaleX, scaleY } = this.node;
    Object.assign(this.node, this.rest);
    const inside = this.node.hit(touch.point);
    Object.assign(this.node, { scaleX, scaleY });
    return inside;
  }

  private scaleTo(share: number): void {
    this.clearTween();
    const { scaleX, scaleY } = this.rest;
    this.scaling = tween(this.node)
      .to(PRESS_TIME, { scaleX: scaleX * share, scaleY: scaleY * share })
      .call(() => (this.scaling = undefined))
      .start();
  }
}
