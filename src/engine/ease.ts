export type Ease = (t: number) => number;

const out = (f: Ease): Ease => (t) => 1 - f(1 - t);
const inOut = (f: Ease): Ease => (t) => (t < 0.5 ? f(t * 2) / 2 : 1 - f(2 - t * 2) / 2);

const sine: Ease = (t) => 1 - Math.cos((t * Math.PI) / 2);
const quad: Ease = (t) => t * t;
const cubic: Ease = (t) => t ** 3;
const circ: Ease = (t) => 1 - Math.sqrt(1 - t * t);
/** Makes a curve begin with a tenth of its way backwards. */
const BACK = 1.70158;
const overshoot: Ease = (t) => t * t * ((BACK + 1) * t - BACK);

const bounceOut: Ease = (t) => {
  const n = 7.5625;
  const d = 2.75;
  if (t < 1 / d) return n * t * t;
  if (t < 2 / d) return n * (t - 1.5 / d) ** 2 + 0.75;
  if (t < 2.5 / d) return n * (t - 2.25 / d) ** 2 + 0.9375;
  return n * (t - 2.625 / d) ** 2 + 0.984375;
};

/** The standard easing curves. */
export const ease = {
  linear: (t: number) => t,
  inSine: sine,
  outSine: out(sine),
  inOutSine: inOut(sine),
  inQuad: quad,
  outQuad: out(quad),
  inOutQuad: inOut(quad),
  inCubic: cubic,
  outCubic: out(cubic),
  inOutCubic: inOut(cubic),
  inCirc: circ,
  outCirc: out(circ),
  inBack: overshoot,
  outBack: out(overshoot),
  inOutBack: inOut(overshoot),
  outBounce: bounceOut,
} satisfies Record<string, Ease>;
