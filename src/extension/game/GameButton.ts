import { inRect, type Rect } from "@/engine/geometry";
import { NodeEvent } from "@/engine/Node";
import { TouchDispatcher, type TouchEvent } from "@/engine/Touch";
import { type Tween, tween } from "@/engine/Tween";
import type { Node } from "@/engine/Node";
import { AudioConfig } from "../audio/AudioConfig";
import { AudioMgr } from "../audio/AudioMgr";
import { RefClass } from "../basecore/ClassUtils";
import { port } from "../basecore/port";
import { State } from "../basecore/state";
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

/** What a tap has asked for went down with its connection, and the player hasn't been told. */
export const hasLostTap = new State(() => false);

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
  /** Where it was pressed: it may still move in, or make room for others. */
  private place: Rect | undefined;
  /** What its last tap asked for: until it ends, taps are ignored. */
  private asked: Asked[] = [];
  private scaling: Tween<Node> | undefined;

  override onLoad(): void {
    this.rest = { scaleX: this.node.scaleX, scaleY: this.node.scaleY };
  }

  override onEnable(): void {
    this.listen(this.node, NodeEvent.TouchStart, this.onStart);
    this.listen(this.node, NodeEvent.TouchEnd, this.onEnd);
    this.listen(this.node, NodeEvent.TouchCancel, this.onCancel);
    this.node.cursor = "pointer";
    if (this.grayEffect) this.grayEffect.enabled = false;
  }

  override onDisable(): void {
    if (this.began || this.scaling) Object.assign(this.node, this.rest);
    // A list that draws itself anew puts it back at once: the press goes on.
    this.clearTween();
    this.node.cursor = "";
    if (this.grayEffect) this.grayEffect.enabled = true;
  }

  clearTween(): void {
    this.scaling?.stop();
    this.scaling = undefined;
  }

  private onStart(touch: TouchEvent): void {
    this.began = false;
    // A button inside this one is pressed alone.
    for (let at: Node | null = touch.target; at && at !== this.node; at = at.parent) if (at.getComponent(GameButton)?.enabled) return;
    this.began = true;
    this.place = this.node.worldRect;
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
    this.asked = [];
    if (this.ClickSound) AudioMgr.Ins.playSound(this.ClickSound);
    this.awaitAnswers(() => this.dispatchEvent(BtnEventType.OnTouchTap, touch), this.node.worldRect);
  }

  /** What an act asks for, and what is asked as that ends, such as a fight once its line-up is saved. */
  private awaitAnswers(act: () => void, place: Rect): void {
    const before = SocketMgr.Ins.underWay;
    const { hasOpened } = TouchDispatcher.Ins;
    act();
    const asked = SocketMgr.Ins.underWay.filter((one) => !before.includes(one));
    asked.forEach(showWaiting);
    // What has led to a screen has done its work: that one fills itself.
    if (TouchDispatcher.Ins.hasOpened && !hasOpened) return;
    this.asked.push(...asked);
    // A second tap must not meet what the first one has put there.
    for (const one of asked) {
      one.around = (tell) => this.awaitAnswers(tell, place);
      const rest = TouchDispatcher.Ins.rest(place);
      one.ended(() => {
        rest.until = performance.now() + SEEING * 1000;
        TimeMgr.Ins.callLater(SEEING, () => TouchDispatcher.Ins.wake(rest));
      });
    }
  }

  private checkTouchIn(touch: TouchEvent): boolean {
    if (this.place && inRect(touch.point, this.place)) return true;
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
