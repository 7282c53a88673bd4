import { type Node, NodeEvent } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { State } from "@/extension/basecore/state";
import { GameButton, hasLostTap } from "@/extension/game/GameButton";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { type Asked, Outcome } from "@/extension/socket/Asked";
import { SocketEventType } from "@/extension/socket/SocketEventType";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import type { Binding } from "@/extension/view/ResBase";
import { View } from "@/extension/view/View";
import { onRenewed } from "../manager/renewal";

type Closer = (view: BaseView, flag: boolean) => void;
const closer = new State<Closer>(() => () => {});

/** The view manager tells the screens how to close themselves. */
export const useCloser = (close: Closer): void => void (closer.value = close);

/** Every screen of the game. */
@RefClass
export class BaseView extends View {
  /** What the checks and the look tool open the screen with, or what gives it. */
  static readonly demo?: unknown;

  ignoreWidgetBottomAdjust = false;
  /** Nothing beneath the view receives its touches. */
  isBlockInputEvents = true;
  /** Play the default open animation of the class. */
  useDefaultAnimation = true;
  /** Shows together all that it has been asked for: what was to come by itself comes along with what the player opens. */
  showsAll = false;

  /** Hears of every opening at once, also while the view's prefab is on its way. */
  asked(_data?: unknown): void {}

  /** Runs once per instance, when its prefab instance stands. */
  init(_root: Node): void {}

  /** Closes this view. Close buttons bind it directly, so it gets a handler's arguments too. */
  close(flag?: unknown, ..._rest: unknown[]): void {
    closer.value(this, flag === true);
  }

  /** The player leaves by the close button, or by a tap beside a panel. */
  quit(): void {
    this.close();
  }

  /** Goes on once something is done: the answer says so, be it late, or, if that was lost, what a reconnect brings. */
  protected whenDone(asked: Asked, isDone: () => boolean, then: () => void): void {
    const isUnsure = (): boolean => asked.outcome === Outcome.Lost || asked.outcome === Outcome.Timeout;
    let isOver = false;
    const look = (): void => {
      if (isOver || !isUnsure() || !isDone()) return;
      isOver = true;
      hasLostTap.reset();
      then();
    };
    this.whenUnsure(look);
    asked.ended((outcome) => outcome === Outcome.Reply && then());
  }

  /** Looks again whenever something may have been done whose answer was lost or late. */
  protected whenUnsure(look: () => void): void {
    this.undo(onRenewed(look));
    this.listen(SocketMgr.Ins, SocketEventType.LateReply, look);
  }

  /** The close button that the frame brings closes the view, unless its class binds the button itself. */
  bindClose(): void {
    const { elements = {} } = this.constructor as Partial<Binding>;
    const button = "btn_close" in elements ? null : this.getElm("btn_close")?.getComponent(GameButton);
    if (button) this.onPress(button, this.quit);
  }

  /** Runs as the view begins to close, before its animation. */
  perClose(): void {}
  onClose(): void {}
  hide(): void {}
  destroy(): void {}

  // Whoever shows the view makes and ends it with these.

  /** Makes the view's nodes, under a parent, and binds them. */
  _build(prefab: Prefab, parent: Node, prepare?: (root: Node) => void): void {
    const root = prefab.instantiate();
    prepare?.(root);
    parent.addChild(root);
    ResourceManager.sInstance.cacheAsset(prefab);
    this.prefab = prefab;
    this.setRoot(root);
    if (this.isBlockInputEvents) root.on(NodeEvent.TouchStart, () => {});
    this.init(root);
  }

  /** Ends the view for good. */
  _free(): void {
    this.destroy();
    this.onDestroy();
    this.root.destroy();
    if (this.prefab) ResourceManager.sInstance.uncacheAsset(this.prefab);
  }
}
