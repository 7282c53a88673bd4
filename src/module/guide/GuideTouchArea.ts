import { inRect, type Point, type Rect } from "@/engine/geometry";

/** Area that the player should touch, in the guide screen's coordinates. */
export interface GuideTouchArea {
  /** The corner of a rectangle, the centre of a circle. */
  readonly orginPos: Point;
  touchIn(point: Point): boolean;
  getCenter(): Point;
}

export class GuideTouchAreaRect implements GuideTouchArea {
  constructor(private readonly rect: Rect) {}

  get orginPos(): Point {
    return { x: this.rect.x, y: this.rect.y };
  }

  touchIn(point: Point): boolean {
    return inRect(point, this.rect);
  }

  getCenter(): Point {
    const { x, y, width, height } = this.rect;
    return { x: x + width / 2, y: y + height / 2 };
  }
}

export class GuideTouchAreaCircle implements GuideTouchArea {
  constructor(
    readonly orginPos: Point,
    private readonly radius: number,
  ) {}

  touchIn({ x, y }: Point): boolean {
    return Math.hypot(x - this.orginPos.x, y - this.orginPos.y) <= this.radius;
  }

  getCenter(): Point {
    return this.orginPos;
  }
}
