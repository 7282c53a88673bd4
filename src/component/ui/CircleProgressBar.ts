import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { GameLabel } from "@/extension/game/GameLabel";
import { Mathf } from "@/extension/utils/Mathf";
import { bind } from "@/extension/view/ResBase";

export enum Turn {
  Clockwise = 0,
  Counterclockwise = 1,
}

interface CircleRange {
  min?: number;
  max: number;
}

const HALF = 180;
/** The picture's radius. */
const RADIUS = 100;

/** A circular progress bar, made of two half arcs that turn into view. */
@RefClass
export class CircleProgressBar extends bind(BaseComponent<CircleRange>, { arc: Node, first: Node, second: Node }) {
  progressLb: GameLabel | null = null;
  /** Degrees from the top. */
  startAngle = 0;
  endAngle = 360;
  radius = RADIUS;
  clockwiseTurn = Turn.Clockwise;
  private value = 0;
  private textOf = (value: number, { max }: CircleRange): string => `${value}/${max}`;

  override onLoad(): void {
    this.draw();
  }

  override setData(range: CircleRange): void {
    super.setData(range);
    this.draw();
  }

  set curValue(value: number) {
    this.value = value;
    this.draw();
  }

  /** Turns the value into the label's text. */
  set lbFun(textOf: (value: number, range: CircleRange) => string) {
    this.textOf = textOf;
    this.draw();
  }

  private draw(): void {
    const { arc, first, second } = this.ui;
    const { value, progressLb, startAngle, endAngle, radius, clockwiseTurn, data = { max: 0 } } = this;
    const { min = 0, max } = data;
    const progress = max > min ? Mathf.clamp((value - min) / (max - min), 0, 1) : 0;
    const filledAngle = progress * (endAngle - startAngle);
    const direction = clockwiseTurn === Turn.Clockwise ? 1 : -1;
    const scale = radius / RADIUS;
    Object.assign(arc, { angle: -direction * startAngle, scaleX: direction * scale, scaleY: scale });
    first.angle = HALF - Math.min(filledAngle, HALF);
    second.angle = HALF - Math.max(filledAngle, HALF);
    if (progressLb) progressLb.string = this.textOf(value, data);
  }
}
