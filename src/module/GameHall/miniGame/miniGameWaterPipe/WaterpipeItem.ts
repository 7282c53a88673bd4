import { MinigameLO, type MiniGamePipeLevelLO } from "@/config/minigame";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { EMiniGameType_Common_Enum as Game } from "@/proxy/proto/CommonProto";
import { PipeType, placeOf, SIDES, turnOf } from "@/rules/pipes";

const ART = "miniGameWaterPipe/ui/";

/** A row of a level. */
export type PipePiece = Pick<MiniGamePipeLevelLO, "id" | "type" | "angle" | "islock" | "posion" | "correctPos" | "levelType">;

export interface WaterpipeData {
  cfg: PipePiece;
  /** The piece's current place. */
  index: number;
}

/** A hexagon with a piece of pipe. */
@RefClass
export class WaterpipeItem extends bind(BaseComponent<WaterpipeData>, {
  img_icon: GameSprite, img_end: GameSprite, img_water: GameSprite, img_reached: GameSprite, img_lock: Node,
}) {
  /** Rotation in degrees. */
  private turn = 0;

  override setData(data: WaterpipeData): void {
    super.setData(data);
    const { img_icon, img_end, img_reached, img_lock } = this.ui;
    const { type, angle, islock, levelType } = data.cfg;
    const picture = MinigameLO.rows.find((game) => game.type === (Game.MiniGamePipe as number))?.cardRes?.[type];
    img_icon.source = picture ? ART + picture : "";
    const isEnd = type === PipeType.Start || type === PipeType.End;
    img_end.source = isEnd ? `${ART}end_${type}` : "";
    img_reached.source = isEnd ? `${ART}reached_${type}` : "";
    this.turn = turnOf({ type: type as PipeType, angle, index: 0 }, levelType);
    img_icon.node.angle = this.turn;
    img_end.node.angle = -this.turn;
    img_lock.active = !!islock;
    this.settle();
    this.resetTweens();
  }

  /** Puts the piece at its place. */
  settle(): void {
    const { x, y } = placeOf(this.data.index, this.data.cfg.levelType);
    this.node.setPosition(x, y);
  }

  resetTweens(): void {
    const { img_water, img_reached: { node: reached } } = this.ui;
    stopTweens(img_water);
    stopTweens(reached);
    img_water.fillRange = reached.opacity = 0;
  }

  /** Lets water run through the piece from a connector point on, or out of a start. */
  playAction(entry: number, at: number, seconds: number): void {
    const { img_water, img_reached } = this.ui;
    const { type } = this.data.cfg;
    const point = Math.max(entry, 0);
    // The picture has the entry on top.
    img_water.source = `${ART}water_${type}_${point}`;
    img_water.node.angle = this.turn - 60 * SIDES[type]![point]!;
    const isStart = type === PipeType.Start;
    img_water.fillStart = isStart ? 0 : 1;
    tween(img_water).delay(at).to(seconds, { fillRange: isStart ? 1 : -1 }).start();
    tween(img_reached.node).delay(at).to(seconds, { opacity: 255 }).start();
  }
}
