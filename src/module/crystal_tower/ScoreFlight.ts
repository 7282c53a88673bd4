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
const OUT_SECONDS = { delay: 0.15, way: 0.3, rest: 0.2 };
/** Seconds between two points that fly to the bar, and of one flight. */
const BAR_SECONDS = { next: 0.12, way: 0.26 };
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

  fan(count: number, landed: () => void): void {
    const { drift_parent, dirft_obj, block_panel } = this.ui;
    this.clear();
    this.waiting = count;
    block_panel.active = true;
    const first = 90 + Math.floor((FAN.degrees * (count - 1)) / 2);
    let left = count;
    for (let i = 0; i < count; i++) {
      const point = (this.points[i] ??= copy(dirft_obj));
      const angle = ((first - FAN.degrees * i) * Math.PI) / 180;
      drift_parent.addChild(point);
      Object.assign(point, { x: 0, y: FAN.y, scale: 0.3, opacity: 0 });
      const rest = { x: Math.cos(angle) * FAN.radius, y: Math.sin(angle) * FAN.radius + FAN.y, scaleX: 1, scaleY: 1 };
      tween(point)
        .delay(Math.random() * OUT_SECONDS.delay)
        .set({ opacity: 255 })
        .to(OUT_SECONDS.way, rest, { ease: ease.outBack })
        .delay(OUT_SECONDS.rest)
        .call(() => --left || landed())
        .start();
    }
  }

  /** Flies the points to the bar. `arrived` gets the count with each one. */
  fly(arrived: (count: number) => void): void {
    const { drift_parent, dirft_obj, collectEffect, block_panel } = this.ui;
    const goal = drift_parent.toLocal(dirft_obj.toWorld());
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
        arrived(i + 1);
      };
      tween(point).delay(BAR_SECONDS.next * i).bezier(BAR_SECONDS.way, [...TURNS, goal]).call(arrive).start();
    });
  }

  private clear(): void {
    this.waiting = 0;
    this.stopEffect();
    this.ui.collectEffect.node.active = false;
    this.ui.block_panel.active = false;
    for (const point of this.points) {
      stopTweens(point);
      point.removeFromParent();
    }
  }
}
