import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { type IUpdate, UpdateMgr } from "@/extension/update/UpdateMgr";
import { bind } from "@/extension/view/ResBase";
import type { LoadingRequestGroupInfo } from "./LoadingModule";

/** Seconds that each tip stays. */
const FunnyTipSwitchTime = 2.5;
/** Of the bar a second, while nobody knows how long it takes. */
const FakerSpeed = 0.35;
/** The share of the bar that this reaches. */
const FixRate = 0.85;
const ToEndTime = 0.25;
const CompleteDelayTime = 0.3;

const TIPS = ["狗将们正在系围巾", "正在给骨头打蜡", "谁又把拖鞋叼走了", "正在数尾巴摇了几下", "汪！马上就好"];

/** Stands before the game until a group of loads is done. */
@RefClass
export class LoadingView extends bind(BaseView, { bar: Node, percentText: GameLabel, tipText: GameLabel }) implements IUpdate {
  static override readonly demo: LoadingRequestGroupInfo = { requests: [() => {}] };
  override skinName = "login/prefabs/view/login/loadingView";
  override isPlayDefaultCloseSound = false;
  private width = 0;
  private progress = 0;
  /** Seconds since it began. */
  private time = 0;
  private left = 0;
  private readonly completes: (() => void)[] = [];

  override init(): void {
    this.width = this.ui.bar.width;
  }

  override addEvents(): void {
    this.progress = this.time = 0;
    this.show();
    UpdateMgr.Ins.addUpdateHandler(this);
    this.undo(() => UpdateMgr.Ins.removeUpdateHandler(this));
  }

  override updateView({ requests, complete }: LoadingRequestGroupInfo): void {
    if (complete) this.completes.push(complete);
    const done = (): void => void (--this.left || TimeMgr.Ins.callLater(ToEndTime + CompleteDelayTime, this.end, this));
    // One more, since a group without loads ends too.
    this.left += requests.length + 1;
    for (const request of requests) request(done);
    done();
  }

  private end(): void {
    // Another group may have begun.
    if (this.left) return;
    this.close();
    for (const complete of this.completes.splice(0)) complete();
  }

  onUpdate(dt: number): void {
    this.time += dt;
    this.progress = this.left ? Math.min(this.progress + dt * FakerSpeed, FixRate) : Math.min(this.progress + dt / ToEndTime, 1);
    this.show();
  }

  private show(): void {
    this.ui.bar.width = this.width * this.progress;
    this.ui.percentText.string = `${Math.floor(this.progress * 100)}%`;
    this.ui.tipText.string = i18n(TIPS[Math.floor(this.time / FunnyTipSwitchTime) % TIPS.length]!);
  }
}
