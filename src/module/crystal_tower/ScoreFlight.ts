import { SubView } from "@/core/view/SubView";
import { copy } from "@/engine/copy";
import { ease } from "@/engine/ease";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { GameSpine } from "@/extension/game/GameSpine";
import { showOnce } from "@/extension/game/playOnce";
import { bind } from "@/extension/view/ResBase";

/** Arc on which the points stop: degrees between two of them, radius, and height of the centre. */
const FAN = { degrees: 30, radius: 250, y: 60 };
const FAN_SECONDS = { maxDelay: 0.15, flight: 0.3, pause: 0.2 };
const BAR_SECONDS = { betweenPoints: 0.12, flight: 0.26 };
const SCALE_AT_BAR = 0.75;
/** Control points of the curve to the bar. */
const TURNS = [{ x: 0, y: 55 }, { x: -212, y: 55 }];

/** Animates the points of opened crystals: they fan out around the pedestal, and later fly to the score. */
export class ScoreFlight extends bind(SubView, { drift_parent: Node, dirft_obj: Node, collectEffect: GameSpine, block_panel: Node }) {
  private readonly points: Node[] = [];
  /** Number of points waiting to fly. */
  waiting = 0;
  private stopEffect = (): void => {};

  override onClose(): void {
    this.clear();
  }

  /** Fans the points out. Calls `onLanded` once all have stopped. */
  fan(count: number, onLanded: () => void): void {
    const { drift_parent, dirft_obj, block_panel } = this.ui;
    this.clear();
    this.waiting = count;
    block_panel.active = true;
    const firstDegrees = 90 + Math.floor((FAN.degrees * (count - 1)) / 2);
    let flyingCount = count;
    const land = (): void => {
      flyingCount -= 1;
      if (!flyingCount) onLanded();
    };
    for (let i = 0; i < count; i++) {
      const point = (this.points[i] ??= copy(dirft_obj));
      const angle = ((firstDegrees - FAN.degrees * i) * Math.PI) / 180;
      drift_parent.addChild(point);
      Object.assign(point, { x: 0, y: FAN.y, scale: 0.3, opacity: 0 });
      const place = { x: Math.cos(angle) * FAN.radius, y: Math.sin(angle) * FAN.radius + FAN.y, scaleX: 1, scaleY: 1 };
      tween(point)
        .delay(Math.random() * FAN_SECONDS.maxDelay)
        .set({ opacity: 255 })
        .to(FAN_SECONDS.flight, place, { ease: ease.outBack })
        .delay(FAN_SECONDS.pause)
        .call(land)
        .start();
    }
  }

  /** Flies the points to the bar. Calls `onArrived` for each one, with the number that have arrived. */
  fly(onArrived: (count: number) => void): void {
    const { drift_parent, dirft_obj, collectEffect, block_panel } = this.ui;
    const target = drift_parent.toLocal(dirft_obj.toWorld());
    const count = this.waiting;
    this.waiting = 0;
    block_panel.active = true;
    this.points.slice(0, count).forEach((point, i) => {
      const arrive = (): void => {
        point.removeFromParent();
        this.stopEffect();
        this.stopEffect = showOnce(collectEffect, "ui_tujian_01");
        stopTweens(dirft_obj);
        tween(dirft_obj).to(0.05, { scaleX: 1.3, scaleY: 1.3 }).to(0.1, { scaleX: 1, scaleY: 1 }).start();
        if (i === count - 1) block_panel.active = false;
        onArrived(i + 1);
      };
      const delay = BAR_SECONDS.betweenPoints * i;
      tween(point).delay(delay).to(BAR_SECONDS.flight, { scaleX: SCALE_AT_BAR, scaleY: SCALE_AT_BAR }).start();
      tween(point).delay(delay).bezier(BAR_SECONDS.flight, [...TURNS, target]).call(arrive).start();
    });
  }

  private clear(): void {
    this.waiting = 0;
    this.stopEffect();
    this.ui.block_panel.active = false;
    for (const point of this.points) {
      stopTweens(point);
      point.removeFromParent();
    }
  }
}
