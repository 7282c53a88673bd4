import type { Component } from "@/engine/Component";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { type EventIn, type HandlerOf, type Source, Undo } from "@/extension/basecore/Undo";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { BaseLog } from "@/extension/log/BaseLog";
import { bindElements, ResBase } from "@/extension/view/ResBase";

/** Drives a part of a screen on a node that exists already. */
@RefClass
export class SubView extends BaseLog {
  declare root: Node;
  declare ResBase: ResBase;
  readonly #undo = new Undo();
  #isBound = false;

  get isInit(): boolean {
    return !!this.root;
  }

  init(node: Node): void {
    this.root = node;
    this.ResBase = new ResBase(node);
    bindElements(this, node);
  }

  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  initRunData(_data?: any): void {}
  addEvents(): void {}
  removeEvents(): void {}
  onClose(): void {}

  /** Binds the events and shows the node. */
  show(): void {
    this.unbind();
    this.root.active = true;
    this.#isBound = true;
    this.addEvents();
  }

  hide(): void {
    this.unbind();
    this.root.active = false;
  }

  dispose(): void {
    this.unbind();
    this.onClose();
  }

  protected listen<S extends Source, E extends EventIn<S>>(source: S, events: E | readonly E[], handler: HandlerOf<S, E>): void {
    this.#undo.listen(this, source, events, handler);
  }

  /** Calls `act` for each tap on a button. */
  protected onPress(button: Component, act: () => void): void {
    this.listen(button.getComponent(GameButton)!, BtnEventType.OnTouchTap, () => act.call(this));
  }

  undo(undo: () => void): void {
    this.#undo.add(undo);
  }

  private unbind(): void {
    if (!this.#isBound) return;
    this.#isBound = false;
    this.removeEvents();
    this.#undo.run();
  }
}
