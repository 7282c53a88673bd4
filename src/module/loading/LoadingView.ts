import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { type IUpdate, UpdateMgr } from "@/extension/update/UpdateMgr";
import { bind } from "@/extension/view/ResBase";
import { LoadingBar } from "./LoadingBar";
import type { LoadingRequestGroupInfo } from "./LoadingModule";

/** Covers the game until a group of loads is done. */
@RefClass
export class LoadingView extends bind(BaseView, { bar: Node, percentText: GameLabel, tipText: GameLabel }) implements IUpdate {
  static override readonly demo: LoadingRequestGroupInfo = { requests: [() => {}] };
  override skinName = "login/prefabs/view/login/loadingView";
  override isPlayDefaultCloseSound = false;
  private loadingBar!: LoadingBar;
  /** Number of loads that haven't ended. */
  private loadingCount = 0;
  private readonly completes: (() => void)[] = [];

  override init(): void {
    this.loadingBar = new LoadingBar(this.ui);
  }

  override addEvents(): void {
    this.loadingBar.reset();
    UpdateMgr.Ins.addUpdateHandler(this);
    this.undo(() => UpdateMgr.Ins.removeUpdateHandler(this));
  }

  override updateView({ requests, complete }: LoadingRequestGroupInfo): void {
    if (complete) this.completes.push(complete);
    const done = (): void => {
      this.loadingCount--;
      if (!this.loadingCount) TimeMgr.Ins.callLater(LoadingBar.EndTime, this.end, this);
    };
    // Counts one more load, so that an empty group ends too.
    this.loadingCount += requests.length + 1;
    for (const request of requests) request(done);
    done();
  }

  private end(): void {
    // Another group may have begun.
    if (this.loadingCount) return;
    this.close();
    for (const complete of this.completes.splice(0)) complete();
  }

  onUpdate(dt: number): void {
    this.loadingBar.step(dt, this.loadingCount > 0);
  }
}
