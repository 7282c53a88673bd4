// What shines around a hero who has come or grown.
import type { Model } from "../../tools/art/skeleton";
import { circle, gradient, path, picture, rays, star, type Tone, tones } from "../kit";

/** A ring that is open below, where the hero's own stars stand. */
const places = Array.from({ length: 10 }, (_, i) => ({ name: `star${i}`, x: Math.cos((i * Math.PI) / 5) * 250, y: Math.sin((i * Math.PI) / 5) * 210 }))
  .filter(({ y }) => y > -190);

/** Rays that burst open with stars, and then turn. */
function shine(tone: Tone, burst: string, turning: string): Model {
  const [light, middle] = tones[tone];
  const each = <T>(of: (place: (typeof places)[number], i: number) => T) => Object.fromEntries(places.map((place, i) => [place.name, of(place, i)]));
  return {
    parts: { rays: { shows: picture(720, 720, rays(720, light, middle, 14)) }, ...each(({ x, y }, i) => ({ at: [x, y] as [number, number], shows: star(tone, i % 2 ? 44 : 64, true) })) },
    motions: {
      [burst]: {
        seconds: 0.6,
        size: { rays: [[0, 0], [1.25, 1.25], [1, 1]], ...each(() => [[0, 0], [1.7, 1.7], [1, 1]] as [number, number][]) },
        move: each(({ x, y }) => [[-x, -y], [x * 0.2, y * 0.2], [0, 0]] as [number, number][]),
      },
      [turning]: {
        seconds: 6,
        turn: { rays: [0, 26, 0] },
        size: { rays: [[1, 1], [1.08, 1.08], [1, 1]], ...each((_, i) => (i % 2 ? [[0.5, 0.5], [1.1, 1.1], [0.5, 0.5]] : [[1.1, 1.1], [0.5, 0.5], [1.1, 1.1]]) as [number, number][]) },
      },
    },
  };
}

const beam = picture(220, 640, path("M84 0H136L214 640H6z", gradient("#ffffff", "#8b8fd0"), 'opacity=".16"') + path("M98 0H122L164 640H56z", "#fff", 'opacity=".08"'));
const glow = picture(560, 560, [270, 225, 180, 135, 90].map((radius) => circle(280, 280, radius, "#fff", 'opacity=".07"')).join(""));
const ripple = picture(560, 130, `<ellipse cx="280" cy="65" rx="268" ry="54" fill="none" stroke="#fff" stroke-width="8" opacity=".7"/>`);
const mote = picture(30, 30, circle(15, 15, 14, "#fff", 'opacity=".25"') + circle(15, 15, 7, "#fff", 'opacity=".9"'));
/** Where motes float, each with its size. */
const motes = ([[-290, -150, 0.7], [-235, 60, 1], [-180, 210, 0.6], [-120, -40, 0.5], [-60, 250, 0.9], [70, 220, 0.6], [140, 20, 0.8], [190, 170, 1], [245, -60, 0.7], [300, 90, 0.5]] as const)
  .map(([x, y, size], i) => ({ name: `mote${i}`, at: [x, y] as [number, number], size, isLate: i % 2 > 0 }));
const eachMote = <T>(of: (mote: (typeof motes)[number]) => T) => Object.fromEntries(motes.map((one) => [one.name, of(one)]));

/** Light on a stage, which takes the colour of its hero. */
const limelight: Model = {
  parts: {
    glow: { at: [0, 10], shows: glow },
    left: { at: [-150, 350], shows: beam, joint: [110, 0], angle: 10 },
    right: { at: [150, 350], shows: beam, joint: [110, 0], angle: -10 },
    ripple: { at: [0, -270], shows: ripple },
    ...eachMote(({ at }) => ({ at, shows: mote })),
  },
  motions: {
    shines: {
      seconds: 6,
      turn: { left: [0, 9, 0], right: [0, -9, 0] },
      size: { glow: [[1, 1], [1.12, 1.12], [1, 1]], ripple: [[0.6, 0.6], [1.1, 1.1], [0.6, 0.6], [1.1, 1.1]], ...eachMote(({ size }) => [[size, size], [size, size]] as [number, number][]) },
      move: eachMote(({ isLate }) => (isLate ? [[0, 50], [14, 0], [0, 50]] : [[0, 0], [-14, 60], [0, 0]]) as [number, number][]),
      fade: { ripple: [0, 0.7, 0, 0.7, 0], ...eachMote(({ isLate }) => (isLate ? [0.1, 1, 0.2, 0.9, 0.1] : [0.9, 0.1, 1, 0.2, 0.9])) },
    },
  },
};

export default {
  "hero/spine/limelight": limelight,
  "hero/new_ui/spine/ui_shengxing/ui_shengxing": shine("gold", "ui_shengxing_chuxian", "ui_shengxing_xunhuan"),
  ...Object.fromEntries(
    Object.entries({ 4: "purple", 5: "orange", 6: "red", 7: "gold" } as const).map(([quality, tone]) => [
      `hero/spine/reveal_${quality}`, shine(tone, "ui_hdxwj_jingying_chuxian_1", "ui_hdxwj_jingying_xunhuan"),
    ]),
  ),
} satisfies Record<string, Model>;
