import { angleTo, type Point } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { TimerManager } from "@/core/manager/TimerManager";

export enum GuildFortressMapMoveLineType {
  Enemy = 0,
  Teammate = 1,
  Myself = 2,
}

export interface MoveLine {
  /** In the map's units. */
  originPos: Point;
  targetPos: Point;
  startDt: number;
  endDt: number;
  /** Seconds of the whole march. */
  costTime: number;
  type: GuildFortressMapMoveLineType;
  color: number;
}

const LINE_GAPS = { atGoal: 17, atBothEnds: 35 };
const RUNNER = "guildFortress/new_ui/spine/xinshi_01/xinshi_01";
const RING = "guildFortress/new_ui/auto/blz_img_quan";

/** Line from a marching fighter to the destination. */
@RefClass
export class GuildFortressMapMoveLineComp extends bind(BaseComponent<MoveLine>, {
  lineImg: GameSprite, curPosNode: Node, curPosImg: GameSprite, curPosEffect: GameSpine, targetPosImg: GameSprite,
}) {
  override onEnable(): void {
    if (this.data) this.setData(this.data);
  }

  override setData(line: MoveLine): void {
    super.setData(line);
    if (!this.enabledInHierarchy) return;
    const { originPos: from, targetPos: to, type, color } = line;
    const { lineImg, curPosNode, curPosImg, curPosEffect, targetPosImg } = this.ui;
    const angle = (angleTo(from, to) + 270) % 360;
    this.node.setPosition(to.x, to.y);
    this.node.angle = angle;
    curPosNode.angle = -angle;
    lineImg.node.y = -LINE_GAPS.atGoal;
    const isMine = type === GuildFortressMapMoveLineType.Myself;
    curPosImg.source = isMine ? "" : RING;
    curPosEffect.source = isMine ? RUNNER : "";
    curPosEffect.repeat("daiji");
    // The model faces right.
    curPosEffect.node.scaleX = angle > 180 ? 1 : -1;
    for (const picture of [curPosImg, lineImg, targetPosImg]) picture.node.color = color;
    this.show();
  }

  /** Uses the clock, as no frames run while the page is hidden. */
  override update(): void {
    if (this.data && this.node.height > 0) this.show();
  }

  private show(): void {
    const { originPos: from, targetPos: to, endDt, costTime } = this.data;
    const remainingSeconds = Math.max(endDt - TimerManager.Ins.now, 0);
    const length = costTime > 0 ? (Math.hypot(to.x - from.x, to.y - from.y) / costTime) * remainingSeconds : 0;
    this.node.height = length;
    this.ui.lineImg.node.height = Math.max(length - LINE_GAPS.atBothEnds, 0);
    this.ui.curPosNode.y = -length;
  }
}
