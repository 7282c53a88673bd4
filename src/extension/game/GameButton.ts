import { EarlyTaps } from "@/engine/EarlyTaps";
import { inRect, type Rect } from "@/engine/geometry";
import { NodeEvent } from "@/engine/Node";
import type { TouchEvent } from "@/engine/Touch";
import { type Tween, tween } from "@/engine/Tween";
import type { Node } from "@/engine/Node";
import { AudioConfig } from "../audio/AudioConfig";
import { AudioMgr } from "../audio/AudioMgr";
import { RefClass } from "../basecore/ClassUtils";
import { port } from "../basecore/port";
import { State } from "../basecore/state";
import { BtnEventType } from "../components/BtnEventType";
import type { GrayEffect } from "../components/GrayEffect";
import type { SentRequest } from "../socket/SentRequest";
import { SocketMgr } from "../socket/SocketMgr";
import { TimeMgr } from "../time/TimeMgr";
import { ComponentListener } from "../eventListener/ComponentListener";

const PRESS_SECONDS = 0.08;
/** Seconds after a reply until the player can see what it has changed. In a row of taps he knows. */
const REACTION_SECONDS = { single: 0.4, inRow: 0.15 };

/** Shows a waiting sign if the player's request takes long. */
export const showWaiting = port((_request: SentRequest): void => {});

/** A request made by a tap was lost with the connection, and the player hasn't been told yet. */
export const hasLostRequest = new State(() => false);

/** The button whose tap is being handled. */
export const tappedButton = new State((): GameButton | undefined => undefined);

const keepTouch = (): void => {};

/** Every tappable control: shrinks while pressed, plays sounds and raises touch events. */
@RefClass
export class GameButton extends ComponentListener {
  /** Scale while pressed, relative to the size at rest. */
  Scale = 0.92;
  /** Names of sounds; empty for none. */
  ClickSound: string = AudioConfig.UI_Click_1;
  PressSound = "";
  /** Enabled while the button is disabled. */
  grayEffect: GrayEffect | null = null;
  /** Whether a tap makes the device vibrate. */
  shakeEnable = false;
  /** While set, no tap is delivered. */
  blockClickEvent = false;
  /** Whether taps are ignored until the requests of the last one have ended. */
  awaitsReplies = true;
  /** Whether players tap it in a row, as for level after level. Then the next tap counts sooner after a reply. */
  isTappedInRow = false;
  private restScale = { scaleX: 1, scaleY: 1 };
  private isPressed = false;
  /** The button's area at the start of the touch, since it may move before the end. */
  private pressedArea: Rect | undefined;
  /** Requests made by the last tap; until they end, taps are ignored. */
  private tapRequests: SentRequest[] = [];
  private scaling: Tween<Node> | undefined;

  override onLoad(): void {
    this.restScale = { scaleX: this.node.scaleX, scaleY: this.node.scaleY };
    // Also while the button is off, a tap on it isn't meant for what lies behind.
    this.node.on(NodeEvent.TouchStart, keepTouch, this);
  }

  override onDestroy(): void {
    this.node.off(NodeEvent.TouchStart, keepTouch, this);
  }

  override onEnable(): void {
    this.listen(this.node, NodeEvent.TouchStart, this.onStart);
    this.listen(this.node, NodeEvent.TouchEnd, this.onEnd);
    this.listen(this.node, NodeEvent.TouchCancel, this.onCancel);
    this.node.cursor = "pointer";
    if (this.grayEffect) this.grayEffect.enabled = false;
  }

  override onDisable(): void {
    if (this.isPressed || this.scaling) Object.assign(this.node, this.restScale);
    // `isPressed` is kept: a list that redraws removes the button only for a moment.
    this.clearTween();
    this.node.cursor = "";
    if (this.grayEffect) this.grayEffect.enabled = true;
  }

  clearTween(): void {
    this.scaling?.stop();
    this.scaling = undefined;
  }

  /** Where a tap counts, in world coordinates. */
  protected get area(): Rect {
    return this.node.worldRect;
  }

  private onStart(touch: TouchEvent): void {
    this.isPressed = false;
    // A button inside this one takes the touch alone.
    for (let node: Node | null = touch.target; node && node !== this.node; node = node.parent) {
      if (node.getComponent(GameButton)?.enabled) return;
    }
    this.isPressed = true;
    this.pressedArea = this.area;
    if (this.PressSound) AudioMgr.Ins.playSound(this.PressSound);
    this.scaleTo(this.Scale);
    this.dispatchEvent(BtnEventType.OnTouchStart, touch);
  }

  private onEnd(touch: TouchEvent): void {
    if (!this.isPressed) return;
    this.isPressed = false;
    this.scaleTo(1);
    if (!this.checkTouchIn(touch)) return;
    this.dispatchEvent(BtnEventType.OnTouchEnd, touch);
    this.tap(touch);
    if (this.shakeEnable) AudioMgr.Ins.vibrateShort();
  }

  private onCancel(touch: TouchEvent): void {
    if (!this.isPressed) return;
    this.isPressed = false;
    this.scaleTo(1);
    if (touch.simulated) return;
    // A touch that began on a part of the button may have left only that part.
    if (this.checkTouchIn(touch)) this.tap(touch);
    else this.dispatchEvent(BtnEventType.OnTouchReleaseOutSide, touch);
  }

  private tap(touch: TouchEvent): void {
    if (this.blockClickEvent || this.tapRequests.some(({ outcome }) => outcome === undefined)) return;
    this.tapRequests = [];
    if (this.ClickSound) AudioMgr.Ins.playSound(this.ClickSound);
    this.runAndAwaitReplies(() => this.dispatchEvent(BtnEventType.OnTouchTap, touch), this.area);
  }

  /** Runs the answer to a question that a tap has asked. Ignores taps until its requests have ended. */
  runAnswer(act: () => void): void {
    const requests = SocketMgr.Ins.requestsOf(act);
    if (this.awaitsReplies) this.tapRequests.push(...requests);
  }

  /** Runs `act` and ignores taps until its requests have ended, and those that follow them, such as a fight once its line-up is saved. */
  private runAndAwaitReplies(act: () => void, buttonArea: Rect): void {
    const hadOpened = EarlyTaps.Ins.hasOpened;
    tappedButton.value = this;
    const newRequests = SocketMgr.Ins.requestsOf(act);
    tappedButton.reset();
    newRequests.forEach(showWaiting);
    // The tap has opened a screen, which loads its own data: nothing to wait for.
    if (!this.awaitsReplies || (EarlyTaps.Ins.hasOpened && !hadOpened)) return;
    this.tapRequests.push(...newRequests);
    // A second tap mustn't hit what the first one has put in the button's place.
    for (const request of newRequests) {
      request.runCallbacks = (run) => this.runAndAwaitReplies(run, buttonArea);
      const blockedArea = EarlyTaps.Ins.blockArea(this.node, buttonArea);
      request.whenEnded(() => {
        // Another button may have taken its place.
        const seconds = REACTION_SECONDS[this.isTappedInRow && this.node.activeInHierarchy ? "inRow" : "single"];
        blockedArea.until = performance.now() + seconds * 1000;
        TimeMgr.Ins.callLater(seconds, () => EarlyTaps.Ins.unblockArea(blockedArea));
      });
    }
  }

  private checkTouchIn(touch: TouchEvent): boolean {
    if (this.pressedArea && inRect(touch.point, this.pressedArea)) return true;
    // Tests the size at rest, since a pressed button is smaller.
    const { scaleX, scaleY } = this.node;
    Object.assign(this.node, this.restScale);
    const inside = this.node.hit(touch.point);
    Object.assign(this.node, { scaleX, scaleY });
    return inside;
  }

  private scaleTo(share: number): void {
    this.clearTween();
    const { scaleX, scaleY } = this.restScale;
    this.scaling = tween(this.node)
      .to(PRESS_SECONDS, { scaleX: scaleX * share, scaleY: scaleY * share })
      .call(() => {
        this.scaling = undefined;
      })
      .start();
  }
}
