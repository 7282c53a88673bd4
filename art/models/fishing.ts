// The fisher on his pier: his feet are at the root, the water where he fishes lies to the right.
import type { Model, Motion, Part } from "../../tools/art/skeleton";
import { heroes } from "../figures";
import { circle, drawEmoji, ink, path, picture, rect, star, stroke } from "../kit";
import { figure } from "../rig";

type Point = [x: number, y: number];

const edge = stroke(ink, 4);
const turned = ([x, y]: Point, angle: number): Point => {
  const [sin, cos] = [Math.sin((angle * Math.PI) / 180), Math.cos((angle * Math.PI) / 180)];
  return [x * cos - y * sin, x * sin + y * cos];
};
const sum = (...points: Point[]): Point => [points.reduce((all, [x]) => all + x, 0), points.reduce((all, [, y]) => all + y, 0)];

/** Where the float lies. */
export const WATER: Point = [372, 92];
const SEGMENT = 38;
/** How the bend of the rod spreads from the hand to the tip. */
const BENDS = [0, 0.05, 0.08, 0.12, 0.16, 0.18, 0.2, 0.21];
const LINE = 100;
const [HIP, SHOULDER, ARM]: Point[] = [[0, 44], [33, 52], [0, -42]];

/** A moment: how far he leans back, his arm, the rod and its bend towards the water, the end of the line and how slack this is. */
interface Pose {
  lean: number;
  arm: number;
  rod: number;
  bend: number;
  end: Point;
  slack: number;
}

const mix = (a: number, b: number, t: number): number => a + (b - a) * t;
function between(a: Pose, b: Pose, t: number): Pose {
  const number = (key: "lean" | "arm" | "rod" | "bend" | "slack"): number => mix(a[key], b[key], t);
  return { lean: number("lean"), arm: number("arm"), rod: number("rod"), bend: number("bend"), slack: number("slack"), end: [mix(a.end[0], b.end[0], t), mix(a.end[1], b.end[1], t)] };
}

const hand = ({ lean, arm }: Pose): Point => sum(HIP!, turned(SHOULDER!, lean), turned(ARM!, lean + arm));
function tip(pose: Pose): Point {
  let [place, angle] = [hand(pose), pose.rod];
  for (const part of BENDS) place = sum(place, turned([SEGMENT, 0], (angle -= part * pose.bend)));
  return place;
}

const PICTURES = 15;
/** Poses by time; `live` adds constant movement. */
function film(seconds: number, moments: [time: number, pose: Pose][], more: Partial<Motion>, live = (pose: Pose, _time: number): Pose => pose): Motion {
  const count = Math.round(seconds * PICTURES);
  const poses = Array.from({ length: count + 1 }, (_, i) => {
    const time = (seconds * i) / count;
    const next = moments.findIndex(([at]) => at >= time - 1e-6);
    const [[from, a], [to, b]] = [moments[Math.max(next - 1, 0)]!, moments[next] ?? moments.at(-1)!];
    const t = to > from ? (time - from) / (to - from) : 1;
    return live(between(a, b, t * t * (3 - 2 * t)), time / seconds);
  });
  const lines = poses.map((pose): { at: Point; angle: number; size: Point } => {
    const at = tip(pose);
    const [x, y] = [pose.end[0] - at[0], pose.end[1] - at[1]];
    return { at, angle: (Math.atan2(y, x) * 180) / Math.PI, size: [Math.hypot(x, y) / LINE, 0.3 + pose.slack] };
  });
  // Keep angles continuous, or lines on the left would spin around.
  for (let i = 1; i < lines.length; i++) while (lines[i]!.angle - lines[i - 1]!.angle > 180) lines[i]!.angle -= 360;
  return {
    seconds,
    even: true,
    ...more,
    turn: {
      body: poses.map(({ lean }) => lean),
      arm: poses.map(({ arm }) => arm),
      arm_back: poses.map(({ arm }) => arm + 8),
      ...Object.fromEntries(BENDS.map((part, i) => [`rod${i}`, poses.map(({ rod, bend }) => (i ? 0 : rod) - part * bend)])),
      line: lines.map(({ angle }) => angle),
      ...more.turn,
    },
    move: { rod0: poses.map(hand), line: lines.map(({ at }) => at), hook: poses.map(({ end }) => end), ...more.move },
    size: { line: lines.map(({ size }) => size), ...more.size },
  };
}

const wave = (time: number, times: number): number => Math.sin(2 * Math.PI * time * times);
const moved = (pose: Pose, change: Partial<Pose>): Pose => ({ ...pose, ...change });
const swung = (pose: Pose, x: number, y = 0): Pose => moved(pose, { end: sum(pose.end, [x, y]) });

const hanging: Pose = { lean: 0, arm: 78, rod: 66, bend: 8, end: [0, 0], slack: 0.1 };
hanging.end = sum(tip(hanging), [0, -130]);
const waiting: Pose = { lean: 0, arm: 74, rod: 48, bend: 14, end: WATER, slack: 1 };
const fighting: Pose = { lean: 16, arm: 92, rod: 84, bend: 126, end: sum(WATER, [0, -14]), slack: 0 };
const landed: Pose = { lean: 4, arm: 96, rod: 74, bend: 52, end: [0, 0], slack: 0 };
landed.end = sum(tip(landed), [0, -64]);
const snapped: Pose = { lean: 22, arm: 120, rod: 112, bend: -10, end: [0, 0], slack: 0 };
const beaten: Pose = { lean: -6, arm: 46, rod: 40, bend: 6, end: WATER, slack: 1.3 };
const empty = (pose: Pose): Pose => moved(pose, { end: sum(tip(pose), [0, -30]) });

const drops = Array.from({ length: 7 }, (_, i) => ({ name: `drop${i}`, x: (i - 3) * 26, up: 66 + ((i * 37) % 50) }));
const names = drops.map(({ name }) => name);
const each = <T>(keys: (drop: (typeof drops)[number], i: number) => T): Record<string, T> => Object.fromEntries(drops.map((drop, i) => [drop.name, keys(drop, i)]));
/** Water leaps up at a moment, given as a part of the motion. */
function splash(at: number, high = 1, count = 12): Partial<Motion> {
  const first = Math.round(at * count);
  const keys = <T>(before: T, after: T[]): T[] => Array.from({ length: count + 1 }, (_, i) => (i < first ? before : (after[i - first] ?? after.at(-1)!)));
  return {
    move: each(({ x, up }): Point[] => keys<Point>([0, 0], [[0, 0], [x * 0.5 * high, up * high], [x * 0.9 * high, up * 1.1 * high], [x * 1.2 * high, up * 0.6 * high], [x * 1.4 * high, -10], [x * 1.4 * high, -10]])),
    size: { ...each((): Point[] => keys<Point>([0, 0], [[0.6, 0.6], [1.2, 1.2], [1, 1], [0.8, 0.8], [0, 0]])), ring: keys<Point>([0, 0], [[0.3, 0.3], [0.8, 0.8], [1.3, 1.3], [1.7, 1.7], [2, 2]]) },
    fade: { ring: keys(0, [1, 0.9, 0.6, 0.3, 0]) },
  };
}
const calm: Partial<Motion> = { size: { ...each((): Point[] => [[0, 0], [0, 0]]) } };
const join = (a: Partial<Motion>, b: Partial<Motion>): Partial<Motion> => ({ ...a, ...b, turn: { ...a.turn, ...b.turn }, move: { ...a.move, ...b.move }, size: { ...a.size, ...b.size }, fade: { ...a.fade, ...b.fade }, show: { ...a.show, ...b.show } });

const sight = (eyes: string, shown: Record<string, string | null> = {}): Partial<Motion> => ({ show: { eyes: [[0, eyes]], ...Object.fromEntries(Object.entries(shown).map(([part, name]) => [part, [[0, name]] as [number, string | null][]])) } });
const blinks: Partial<Motion> = { show: { eyes: [[0, "eyes"], [1.4, "eyes_shut"], [1.52, "eyes"]] } };
const wags = { tail: [0, 16, -4, 16, 0], head: [0, 1.5, 0] };
const ripples: Partial<Motion> = { size: { ring: [[0.5, 0.5], [1, 1], [1.5, 1.5]], ...calm.size }, fade: { ring: [0.7, 0.5, 0] } };
const noRing = { fade: { ring: [0, 0] } };

const motions: Record<string, Motion> = {
  daiji: film(2.4, [[0, hanging], [2.4, hanging]], join(join(calm, noRing), join(blinks, { turn: wags })), (pose, time) => swung(moved(pose, { rod: pose.rod + wave(time, 1) }), 9 * wave(time, 1), 3 * wave(time, 2))),
  paogan: film(
    1.2,
    [
      [0, hanging], [0.34, moved(hanging, { lean: 12, arm: 150, rod: 142, bend: -18, end: [-150, 330] })], [0.42, moved(hanging, { lean: 12, arm: 150, rod: 144, bend: 10, end: [-190, 300] })],
      [0.62, moved(waiting, { lean: -10, arm: 74, rod: 30, bend: 40, end: [210, 330], slack: 0.3 })], [0.84, moved(waiting, { lean: -6, rod: 40, bend: -6, slack: 0.6 })], [1.2, waiting],
    ],
    join(join(splash(0.7, 0.7), sight("eyes")), { turn: { tail: [0, -20, 30, 0], head: [0, 6, -6, 0] } }),
  ),
  dengdai: film(2.4, [[0, waiting], [2.4, waiting]], join(join(ripples, blinks), { turn: wags }), (pose, time) => swung(moved(pose, { rod: pose.rod + wave(time, 1) }), 3 * wave(time, 1), 4 * wave(time, 2))),
  zhongyu1: film(
    0.8,
    [[0, waiting], [0.1, moved(waiting, { end: sum(WATER, [0, -26]), slack: 0.3 })], [0.2, moved(waiting, { end: sum(WATER, [0, 6]), slack: 0.6 })], [0.34, moved(waiting, { end: sum(WATER, [16, -34]), bend: 60, slack: 0 })], [0.55, fighting], [0.8, fighting]],
    join(join(splash(0.34, 1.1), { show: { eyes: [[0, "eyes"]], float: [[0, "float"], [0.3, null]], alarm: [[0.06, "alarm"], [0.74, null]] } }), { turn: { tail: [0, 40, -10, 30, 0], head: [0, 8, -4, 0] }, size: { alarm: [[0.2, 0.2], [1.5, 1.5], [1.15, 1.15], [1.25, 1.25], [1.15, 1.15], [0.4, 0.4]] } }),
  ),
  zhongyu2: film(
    1.2,
    [[0, fighting], [1.2, fighting]],
    join(join(splash(0, 0.6), { ...sight("eyes_hurt", { float: null }), fade: { ring: [0.9, 0.5, 0.9, 0.4, 0.9] } }), {
      turn: { tail: [0, 40, 0, 40, 0], head: [0, 4, -4, 4, 0] },
      size: { ring: [[0.8, 0.8], [1.3, 1.3], [0.8, 0.8], [1.3, 1.3], [0.8, 0.8]] },
    }),
    (pose, time) => swung(moved(pose, { lean: pose.lean + 4 * wave(time, 2), rod: pose.rod + 5 * wave(time, 2), bend: pose.bend + 12 * wave(time, 3) }), 54 * wave(time, 1), 5 * wave(time, 3)),
  ),
  shanggou1: film(
    1,
    [[0, fighting], [0.16, moved(fighting, { lean: 4, rod: 62, bend: 140 })], [0.42, moved(landed, { lean: 20, rod: 108, bend: 20, end: [300, 430] })], [0.66, moved(landed, { end: sum(landed.end, [30, 40]) })], [0.82, moved(landed, { bend: 66, end: sum(landed.end, [0, -16]) })], [1, landed]],
    join(join(splash(0.2, 1.9), { show: { eyes: [[0, "eyes_hurt"], [0.4, "eyes"]], float: [[0, null]] } }), { turn: { tail: [0, -20, 40, 0], head: [0, -6, 8, 0] } }),
  ),
  shanggou2: film(1.2, [[0, landed], [1.2, landed]], join(join(calm, noRing), join(sight("eyes_shut", { float: null }), { turn: { tail: [0, 44, 0, 44, 0], head: [0, 6, 0, -4, 0] } })), (pose, time) => swung(moved(pose, { bend: pose.bend + 3 * wave(time, 2) }), 10 * wave(time, 1), 3 * wave(time, 2))),
  duaxian1: film(
    0.9,
    [[0, fighting], [0.12, moved(fighting, { bend: 140 })], [0.24, empty(moved(snapped, { bend: -50 }))], [0.5, empty(snapped)], [0.9, empty(beaten)]],
    join(join(splash(0.12, 1), { show: { eyes: [[0, "eyes_hurt"]], line: [[0, "line"], [0.12, null]], float: [[0, null]] } }), { turn: { tail: [0, -40, 20, -20], head: [0, 14, -4, -10] } }),
  ),
  duaxian2: film(2, [[0, empty(beaten)], [2, empty(beaten)]], join(join(calm, noRing), join(sight("eyes_hurt", { line: null, float: null }), { turn: { tail: [-20, -14, -20], head: [-10, -13, -10] } }))),
  taotuo1: film(
    0.9,
    [[0, fighting], [0.14, moved(fighting, { bend: 140 })], [0.34, moved(waiting, { lean: 14, rod: 92, bend: -16, end: sum(WATER, [0, 46]), slack: 1.4 })], [0.56, moved(beaten, { end: sum(WATER, [0, -14]) })], [0.9, beaten]],
    join(join(splash(0.16, 0.8), { show: { eyes: [[0, "eyes_hurt"], [0.3, "eyes"]], float: [[0, null], [0.18, "float"]] } }), { turn: { tail: [0, 20, -10, -20], head: [0, 8, -2, -8] } }),
  ),
  taotuo2: film(2.4, [[0, beaten], [2.4, beaten]], join(join(ripples, sight("eyes")), { turn: { tail: [-20, -14, -20], head: [-8, -11, -8] } }), (pose, time) => swung(pose, 3 * wave(time, 1), 4 * wave(time, 2))),
};

const fisher = figure({ ...heroes[1001]!, weapon: undefined, shield: undefined, cape: undefined, hat: "cowboy" });
const { arm, ...parts } = fisher.parts;

const rod: Record<string, Part> = Object.fromEntries(
  BENDS.map((_, i): [string, Part] => {
    const thick = 11 - i;
    const grip = i ? "" : rect(2, 8 - thick / 2 - 3, 34, thick + 6, 5, "#e8b26c", edge);
    return [`rod${i}`, { ...(i && { on: `rod${i - 1}`, at: [SEGMENT, 0] as Point }), shows: picture(SEGMENT + 8, 24, `<g transform="translate(0 4)">${rect(2, 8 - thick / 2, SEGMENT + 4, thick, thick / 2, i % 3 === 2 ? "#fb5a5f" : "#a8703f", stroke(ink, 3.5)) + grip}</g>`), joint: [4, 12] }];
  }),
);

const float = picture(44, 64, path("M22 20V4", "none", stroke(ink, 8)) + path("M22 20V5", "none", stroke("#ffd24d", 4)) + circle(22, 36, 17, "#ffffff", edge) + path("M5 36A17 17 0 0 1 39 36z", "#fb5a5f", edge) + circle(15, 28, 4, "#fff", 'opacity=".8"'));
const ring = picture(120, 44, '<ellipse cx="60" cy="22" rx="54" ry="17" fill="none" stroke="#ffffff" stroke-width="5" opacity=".85"/>');
const drop = picture(26, 32, path("M13 3Q25 18 13 29Q1 18 13 3z", "#dff6ff", stroke("#6fc4f0", 3)));
const alarm = picture(60, 96, path("M18 8H42L36 60H24z", "#ffd24d", stroke(ink, 7)) + circle(30, 78, 10, "#ffd24d", stroke(ink, 7)) + path("M18 8H42L36 60H24z", "#ffd24d") + circle(30, 78, 10, "#ffd24d"));

/** Lines that rush to the middle of the screen. */
const rush = (turn: number) =>
  picture(720, 900, Array.from({ length: 22 }, (_, i) => path(`M0 -${230 + ((i * 53 + turn * 31) % 90)}L-${7 + (i % 4) * 4} -640H${7 + (i % 3) * 5}z`, "#1a1236", `opacity=".75" transform="translate(360 450) rotate(${i * 16.4 + turn * 7}) "`)).join(""));

export default {
  "fishing/spine/fisher/fisher": {
    parts: {
      ring: { at: WATER, shows: ring },
      ...Object.fromEntries(names.map((name) => [name, { at: WATER, shows: drop }])),
      ...parts,
      line: { shows: picture(LINE + 8, 44, path(`M4 4Q${LINE / 2 + 4} 44 ${LINE + 4} 4`, "none", stroke("#ffffff", 3))), joint: [4, 4] },
      ...rod,
      hook: {},
      float: { on: "hook", shows: float, joint: [22, 34] },
      arm: arm!,
      alarm: { at: [6, 330], shows: alarm, hidden: true },
    },
    motions,
  },
  "fishing/spine/speed/speed": {
    parts: { lines: { shows: { lines0: rush(0), lines1: rush(1), lines2: rush(2) } } },
    motions: { ui_diaoyu_heixian: { seconds: 0.24, show: { lines: [[0, "lines0"], [0.08, "lines1"], [0.16, "lines2"]] } } },
  },
  "fishing/spine/ui_yufushengjila/ui_yufushengjila": {
    parts: { star: { shows: star("yellow", 150) }, rod: { shows: picture(120, 120, drawEmoji("fishing-pole", 10, 10, 100, 4)) } },
    motions: { ui_yufushengjila: { seconds: 1.8, size: { star: [[0, 0], [2.4, 2.4], [2.2, 2.2], [2.3, 2.3], [0, 0]], rod: [[0, 0], [1.3, 1.3], [1, 1], [1.1, 1.1], [0, 0]] }, turn: { star: [0, 30, 60], rod: [-20, 10, 0, 0, 0] } } },
  },
} satisfies Record<string, Model>;
