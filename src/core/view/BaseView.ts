import { type Node, NodeEvent } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { State } from "@/extension/basecore/state";
import { GameButton, hasLostRequest } from "@/extension/game/GameButton";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";
import { SocketEventType } from "@/extension/socket/SocketEventType";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import type { Binding } from "@/extension/view/ResBase";
import { View } from "@/extension/view/View";
import { onReconnected } from "../manager/reconnect";

type Closer = (view: BaseView, skipAnimation: boolean) => void;
const closer = new State<Closer>(() => () => {});

/** Sets the function that closes screens. The view manager provides it. */
export function useCloser(close: Closer): void {
  closer.value = close;
}

/** Base of all screens. */
@RefClass
export class BaseView extends View {
  /** Data to open the screen with in tests and `npm run look`, or a function that returns them. */
  static readonly demo?: unknown;

  ignoreWidgetBottomAdjust = false;
  /** Whether the view keeps its touches from everything beneath. */
  isBlockInputEvents = true;
  /** Whether the view opens with its class's default animation. */
  useDefaultAnimation = true;
  /** Whether the view, when the player opens it, also shows what still waited to open it by itself. */
  showsAll = false;

  /** Called at every opening, even while the view's prefab is loading. */
  onOpening(_data?: unknown): void {}

  /** Called once per instance, after its nodes have been created. */
  init(_root: Node): void {}

  /** Closes this view, with `true` without its animation. Close buttons call it directly, so it may get an event's arguments too. */
  close(skipAnimation?: unknown, ..._rest: unknown[]): void {
    closer.value(this, skipAnimation === true);
  }

  /** Called when the player uses the close button or the back key, or taps beside a panel. */
  quit(): void {
    this.close();
  }

  /** Calls back once a request has taken effect. The answer tells that, or `isDone` if the answer is late or lost. */
  protected whenDone(request: SentRequest, isDone: () => boolean, callback: () => void): void {
    const isUnsure = (): boolean => request.outcome === Outcome.Lost || request.outcome === Outcome.Timeout;
    let isOver = false;
    this.onLateReply(() => {
      if (isOver || !isUnsure() || !isDone()) return;
      isOver = true;
      hasLostRequest.reset();
      callback();
    });
    request.whenEnded((outcome) => {
      if (outcome === Outcome.Reply) callback();
    });
  }

  /** Calls `check` after a late answer or a reconnect, as a request may have taken effect unnoticed. */
  protected onLateReply(check: () => void): void {
    this.undo(onReconnected(check));
    this.listen(SocketMgr.Ins, SocketEventType.LateReply, check);
  }

  /** Lets the frame's close button close the view, unless the class binds that button itself. */
  bindClose(): void {
    const { elements = {} } = this.constructor as Partial<Binding>;
    const button = "btn_close" in elements ? null : this.getElm("btn_close")?.getComponent(GameButton);
    if (button) this.onPress(button, this.quit);
  }

  /** Called before the close animation. */
  perClose(): void {}
  onClose(): void {}
  hide(): void {}
  destroy(): void {}

  // Called by the view's owner

  /** Creates the view's nodes under a parent, and binds them. */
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

  /** Destroys the view. */
  _free(): void {
    this.destroy();
    this.onDestroy();
    this.root.destroy();
    if (this.prefab) ResourceManager.sInstance.uncacheAsset(this.prefab);
  }
}
