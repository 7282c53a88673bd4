import { ease } from "@/engine/ease";
import type { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";

const SECONDS = { into: 0.16, out: 0.3 };
const ZOOM = 1.14;
/** Idle battles are dimmed by this share only, and without a zoom, as skills follow one another quickly. */
const IDLE_SHARE = 0.5;
const BLACK_BG_ALPHA = 178;

type Point = Readonly<Record<"x" | "y", number>>;

interface Scene {
  /** Behind the fighters. */
  blackBg: Node;
  /** The whole scene. */
  view: Node;
}

interface Highlight {
  /** Duration at normal speed. */
  seconds: number;
  /** Speed of the battle. */
  speed: number;
  /** Whether it's an idle battle. */
  isIdle: boolean;
}

/** Dims the background and zooms in on a point. */
export function lightUp({ blackBg, view }: Scene, { x, y }: Point, { seconds, speed, isIdle }: Highlight): void {
  // Replaces a highlight that is still running.
  stopTweens(blackBg);
  stopTweens(view);
  const into = SECONDS.into / speed;
  const out = SECONDS.out / speed;
  const stay = seconds / speed - into - out;
  const opacity = BLACK_BG_ALPHA * (isIdle ? IDLE_SHARE : 1);
  tween(blackBg).to(into, { opacity }).delay(stay).to(out, { opacity: 0 }).start();
  if (isIdle) return;
  tween(view)
    .to(into, { scale: ZOOM, x: x * (1 - ZOOM), y: y * (1 - ZOOM) }, { ease: ease.outQuad })
    .delay(stay * 0.4)
    .to(out, { scale: 1, x: 0, y: 0 }, { ease: ease.inOutQuad })
    .start();
}

export function lightOut({ blackBg, view }: Scene): void {
  stopTweens(blackBg);
  stopTweens(view);
  blackBg.opacity = 0;
  Object.assign(view, { scale: 1, x: 0, y: 0 });
}
