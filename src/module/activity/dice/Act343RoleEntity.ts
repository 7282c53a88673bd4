import type { Point } from "@/engine/geometry";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { bind } from "@/extension/view/ResBase";
import { SummonerUtils } from "../../summoner/SummonerUtils";

/** Height of the figure's hops. */
const HOP = 34;

/** In units of the board per second. */
export const MoveSpeed = 290;

/** The player's trainer on the board. */
@RefClass
export class Act343RoleEntity extends bind(BaseComponent, { model: RoleSpine }) {
  /** Puts the figure at a point, facing the next one. */
  stand(at: Point, next: Point): void {
    const { model } = this.ui;
    this.stop();
    Object.assign(this.node, { x: at.x, y: at.y });
    model.source = SummonerUtils.getSummonerSkinPath();
    model.playAction(ROLE_ACTION.DJ);
    model.isFlipX = next.x < at.x;
  }

  /** Moves the figure from point to point in hops of a `height`. `reached` is called at each. */
  moveTo(points: readonly Point[], speed: number, reached: (index: number) => void, height = HOP): void {
    const { node, ui: { model } } = this;
    const walk = tween(node);
    let { x, y } = node;
    const hop = (share: number): void => {
      model.node.y = height * Math.sin(share * Math.PI);
    };
    model.playAction(ROLE_ACTION.PB);
    for (const [i, point] of points.entries()) {
      const isToTheLeft = point.x < x;
      walk
        .call(() => {
          model.isFlipX = isToTheLeft;
        })
        .to(Math.hypot(point.x - x, point.y - y) / speed, point, { onUpdate: hop })
        .call(() => reached(i));
      ({ x, y } = point);
    }
    walk.start();
  }

  /** Jumps along a curve with `over` as its control point. */
  leap(over: Point, to: Point, seconds: number, landed: () => void): void {
    this.ui.model.isFlipX = to.x < this.node.x;
    tween(this.node).bezier(seconds, [over, to]).call(landed).start();
  }

  rest(): void {
    this.ui.model.playAction(ROLE_ACTION.DJ);
  }

  stop(): void {
    stopTweens(this.node);
    this.ui.model.node.y = 0;
  }
}
