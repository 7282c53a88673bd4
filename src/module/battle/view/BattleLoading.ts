import { SubView } from "@/core/view/SubView";
import { Node } from "@/engine/Node";
import { GameLabel } from "@/extension/game/GameLabel";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { type ILateUpdate, UpdateMgr } from "@/extension/update/UpdateMgr";
import { bind } from "@/extension/view/ResBase";
import { LoadingBar } from "../../loading/LoadingBar";

/** Covers a battle until it has loaded and its figures stand ready. */
export class BattleLoading extends bind(SubView, { bar: Node, percentText: GameLabel, tipText: GameLabel }) implements ILateUpdate {
  private progress!: LoadingBar;
  private isLoading = false;
  private hasLoaded = false;

  constructor(private readonly isWaiting: () => boolean) {
    super();
  }

  override init(node: Node): void {
    super.init(node);
    this.progress = new LoadingBar(this.ui);
  }

  override addEvents(): void {
    this.isLoading = true;
    this.hasLoaded = false;
    this.progress.reset();
    UpdateMgr.Ins.addLateUpdateHandler(this);
    this.undo(() => this.stopProgress());
  }

  complete(): void {
    this.hasLoaded = true;
  }

  stopProgress(): void {
    UpdateMgr.Ins.removeLateUpdateHandler(this);
  }

  onLateUpdate(dt: number): void {
    if (this.isLoading && this.hasLoaded && !this.isWaiting()) {
      this.isLoading = false;
      TimeMgr.Ins.callLater(LoadingBar.EndTime, this.end, this);
    }
    this.progress.step(dt, this.isLoading);
  }

  private end(): void {
    // Another load may have begun.
    if (!this.isLoading && this.root.isValid) this.hide();
  }
}
