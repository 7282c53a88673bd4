import type { Node } from "@/engine/Node";
import { Phase, Stage } from "@/engine/Stage";
import { registerGame } from "@/core/view/running";
import { BaseLog } from "@/extension/log/BaseLog";
import { IDLE_BATTLES } from "./BattleModule";
import type { BattleRuntimeData } from "./BattleRuntimeData";

/** A screen that shows battles. */
export interface IBattleShellView {
  onStartLoadResources(): void;
  /** Also called if they were loaded already. */
  onFinishLoadResources(): void;
  onBattleFrameShow(): void;
  onBattleFrameHide(): void;
}

export enum BattleShellControllerEventType { ResourceLoaded, Show, Hide }

/** Whether no opaque screen covers the node. */
const isInSight = (node: Node | null): boolean => !node || (!node.culled && isInSight(node.parent));

/** Attaches the battles of one type to a screen, and detaches them again. */
export class BattleShellController extends BaseLog {
  private view: IBattleShellView | undefined;
  /** Ends what `link` has begun. */
  private stop = (): void => {};

  constructor(private runtime: BattleRuntimeData | undefined) {
    super();
  }

  get isFocus(): boolean {
    return !!this.runtime?.isFocus;
  }

  get isLoading(): boolean {
    return !!this.runtime?.frame?.isLoading;
  }

  link(view: IBattleShellView, layer: Node): void {
    const { runtime } = this;
    if (!runtime) return;
    this.log("战斗：7 BattleShellController link 类型:", runtime.battleType);
    this.view = view;
    runtime.setLayer(layer, true);
    this.start();
    view.onBattleFrameShow();
    runtime.isFocus = true;
    this.stop();
    const stopWatching = Stage.Ins.on(Phase.LateUpdate, () => runtime.frame?.setShown(isInSight(layer)));
    const endGame = IDLE_BATTLES.includes(runtime.battleType) ? undefined : registerGame(() => runtime.isInBattle);
    this.stop = () => {
      stopWatching();
      endGame?.();
    };
  }

  /** Plays the type's next battle. */
  start(): void {
    const { runtime, view } = this;
    if (!runtime) return;
    if (runtime.isLoaded) {
      this.log("战斗：7 BattleShellController start loaded 类型:", runtime.battleType);
      this.loadComplete();
    } else {
      this.log("战斗：7 BattleShellController start loading 类型:", runtime.battleType);
      view?.onStartLoadResources();
      runtime.startLoadResource(() => this.loadComplete());
    }
  }

  loadComplete(): void {
    this.view?.onFinishLoadResources();
    this.runtime?.start();
  }

  /** Detaches the battle, which goes on under `layer`. */
  unlink(view: IBattleShellView, layer: Node): void {
    const { runtime } = this;
    if (!this.view || !runtime) return;
    this.log("战斗：9 BattleShellController unlink 类型:", runtime.battleType);
    runtime.isFocus = false;
    this.stop();
    runtime.stopLoadResource();
    runtime.setLayer(layer, false);
    view.onBattleFrameHide();
    this.view = undefined;
  }

  /** Destroys the battles; a running one only with `force`. */
  clear(force: boolean): void {
    if (!force && this.runtime?.isInBattle) return;
    this.runtime?.destory();
    this.runtime = undefined;
  }
}
