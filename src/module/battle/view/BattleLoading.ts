import { SubView } from "@/core/view/SubView";
import { Node } from "@/engine/Node";
import { GameLabel } from "@/extension/game/GameLabel";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { type ILateUpdate, UpdateMgr } from "@/extension/update/UpdateMgr";
import { bind } from "@/extension/view/ResBase";
import { LoadingBar } from "../../loading/LoadingBar";

/** Seconds between two checks whether the models have loaded. */
const RETRY = 0.05;

/** Covers a battle while it loads. */
export class BattleLoading extends bind(SubView, { bar: Node, percentText: GameLabel, tipText: GameLabel }) implements ILateUpdate {
  private progress!: LoadingBar;
  private isLoading = false;

  constructor(private readonly areModelsLoading: () => boolean) {
    super();
  }

  override init(node: Node): void {
    super.init(node);
    this.progress = new LoadingBar(this.ui);
  }

  override addEvents(): void {
    this.isLoading = true;
    this.progress.reset();
    UpdateMgr.Ins.addLateUpdateHandler(this);
    this.undo(() => this.stopProgress());
  }

  complete(): void {
    if (!this.isLoading) return;
    this.isLoading = false;
    TimeMgr.Ins.callLater(LoadingBar.EndTime, this.end, this);
  }

  stopProgress(): void {
    UpdateMgr.Ins.removeLateUpdateHandler(this);
  }

  onLateUpdate(dt: number): void {
    this.progress.step(dt, this.isLoading);
  }

  private end(): void {
    // Another load may have begun.
    if (this.isLoading || !this.root.isValid) return;
    if (this.areModelsLoading()) TimeMgr.Ins.callLater(RETRY, this.end, this);
    else this.hide();
  }
}
