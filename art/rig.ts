// How figures are put together and how they move.
import type { Picture } from "../tools/art/atlas";
import type { Model, Motion } from "../tools/art/skeleton";
import { arm, body, cape, faces, gear, head, leg, tail, type Figure } from "./figures";
import { move, picture } from "./kit";

const shadow = picture(120, 26, '<ellipse cx="60" cy="13" rx="58" ry="12" fill="#1f1b3d" opacity=".28"/>');

const motions: Record<string, Motion> = {
  "daiji idle": {
    seconds: 1.4,
    size: { body: [[1, 1], [1.03, 0.96], [1, 1]] },
    move: { head: [[0, 0], [0, -2], [0, 0]] },
    turn: { arm: [0, 6, 0], arm_back: [0, -6, 0], tail: [0, 16, -4, 16, 0], head: [0, 1.5, 0] },
    show: { eyes: [[0, "eyes"], [1.05, "eyes_shut"], [1.17, "eyes"]] },
  },
  "paobu run move": {
    seconds: 0.5,
    turn: { pose: [-7, -7], leg: [42, -42, 42], leg_back: [-42, 42, -42], arm: [-40, 40, -40], arm_back: [40, -40, 40], tail: [0, 24, 0, 24, 0], head: [4, 7, 4, 7, 4] },
    move: { pose: [[0, 0], [0, 12], [0, 0], [0, 12], [0, 0]] },
  },
  "gongji attack gongji3": {
    seconds: 0.6,
    turn: { body: [0, 12, -16, -10, 0], arm: [0, 105, -10, 0, 0], arm_back: [0, -20, -40, -20, 0], tail: [0, 10, -30, 0, 0] },
    move: { ground: [[0, 0], [-14, 0], [48, 0], [30, 0], [0, 0]] },
    events: { hit: 0.3 },
  },
  "gongji2 attack2": {
    seconds: 0.8,
    turn: { pose: [0, 8, 0, -14, 0], arm: [0, 110, 120, -10, 0], arm_back: [0, -60, -70, 10, 0], leg: [0, 20, 30, 0, 0], leg_back: [0, -20, -30, 0, 0] },
    move: { ground: [[0, 0], [0, 0], [30, 0], [54, 0], [0, 0]], pose: [[0, 0], [0, 50], [0, 74], [0, 0], [0, 0]] },
    events: { hit: 0.58 },
  },
  "jineng skill jineng2 skill2": {
    seconds: 1.1,
    turn: { arm: [0, 90, 112, 112, 40, 0], weapon: [0, -70, -95, -95, -40, 0], arm_back: [0, -90, -112, -112, -30, 0], head: [0, 6, 8, 8, -6, 0], tail: [0, 20, -10, 20, -10, 0] },
    move: { ground: [[0, 0], [0, 0], [0, 0], [0, 0], [26, 0], [0, 0]], pose: [[0, 0], [0, -6], [0, 34], [0, 38], [0, 0], [0, 0]] },
    size: { pose: [[1, 1], [1.06, 0.9], [1.08, 1.08], [1.1, 1.1], [1.04, 0.94], [1, 1]] },
    show: { eyes: [[0, "eyes_shut"], [0.5, "eyes"]] },
    events: { hit: 0.85 },
  },
  "shouji hit hit2": {
    seconds: 0.4,
    turn: { pose: [0, 14, 4, 0], head: [0, 12, -4, 0], arm: [0, -50, 10, 0], arm_back: [0, -50, 10, 0] },
    move: { ground: [[0, 0], [-20, 0], [-8, 0], [0, 0]] },
    show: { eyes: [[0, "eyes_hurt"], [0.34, "eyes"]] },
  },
  "siwang die": {
    seconds: 0.8,
    turn: { pose: [0, 20, 96, 88, 90], head: [0, 10, -10, 4, 0], arm: [0, -70, 40, 20, 20], arm_back: [0, -70, 30, 10, 10], tail: [0, 20, -50, -60, -60] },
    move: { ground: [[0, 0], [-14, 0], [-26, 0], [-30, 0], [-30, 0]], pose: [[0, 0], [0, 34], [60, 50], [70, 56], [70, 50]] },
    size: { shadow: [[1, 1], [1, 1], [1.5, 1], [1.6, 1], [1.6, 1]] },
    show: { eyes: [[0, "eyes_hurt"]] },
  },
  "shengli victory": {
    seconds: 0.9,
    turn: { arm: [20, 112, 100, 112, 20], weapon: [-20, -112, -80, -112, -20], arm_back: [-20, -112, -100, -112, -20], tail: [0, 30, 0, 30, 0], head: [0, 5, 0, -5, 0] },
    move: { pose: [[0, 0], [0, 44], [0, 0], [0, 6], [0, 0]] },
    size: { pose: [[1.05, 0.92], [0.98, 1.04], [1.05, 0.92], [1, 1], [1.05, 0.92]] },
    show: { eyes: [[0, "eyes_shut"]] },
  },
};

/** Someone on two legs, 250 high, who looks and strikes to the right. */
export function figure(look: Figure): Model {
  const { weapon, shield, hat } = look;
  const held = weapon && gear(weapon);
  return {
    motions,
    parts: {
      ground: {},
      shadow: { on: "ground", shows: shadow, at: [0, 4] },
      hit: { at: [0, 110] },
      top: { at: [0, 255] },
      pose: { on: "ground" },
      ...(look.cape && { cape: { on: "body", at: [-4, 62], shows: cape(look.cape), joint: [65, 14] } }),
      ...(!look.tailless && { tail: { on: "body", at: [-30, 8], shows: tail(look), joint: [62, 70] } }),
      arm_back: { on: "body", at: [-33, 52], shows: arm(look), joint: [25, 16] },
      leg_back: { on: "pose", at: [-20, 38], shows: leg(look), joint: [28, 10] },
      leg: { on: "pose", at: [21, 38], shows: leg(look), joint: [28, 10] },
      body: { on: "pose", at: [0, 44], shows: body(look), joint: [55, 80] },
      ...(shield && { shield: { on: "arm_back", at: [shield[2] ?? -4, -30 + (shield[3] ?? 0)], shows: gear(shield) } }),
      head: { on: "body", at: [0, 63], shows: head(look), joint: [90, 145] },
      ...(!look.head && { eyes: { on: "head", shows: faces(look), joint: [90, 145] } }),
      ...(hat && { hat: { on: "head", at: [hat[2] ?? 4, 118 + (hat[3] ?? 0)], shows: gear(hat) } }),
      ...(held && { weapon: { on: "arm", at: [0, -42], shows: held, joint: [held.width / 2 - (weapon[2] ?? 0), held.height / 2 + (weapon[3] ?? 0)] } }),
      arm: { on: "body", at: [33, 52], shows: arm(look), joint: [25, 16] },
    },
  };
}

/** Parts of a figure at rest, seen from the point between its feet. */
export function still(look: Figure, ...only: string[]): string {
  const { parts } = figure(look);
  const place = (name: string): [number, number] => {
    const { on, at: [x, y] = [0, 0] } = parts[name]!;
    const [px, py] = on ? place(on) : [0, 0];
    return [px + x, py + y];
  };
  return Object.entries(parts)
    .filter(([name, { shows }]) => shows && (!only.length || only.includes(name)))
    .map(([name, { shows, joint }]) => {
      const { width, height, body } = "body" in shows! ? (shows as Picture) : Object.values(shows!)[look.asleep ? 1 : 0]!;
      const [x, y] = place(name);
      return move(x - (joint?.[0] ?? width / 2), -y - (joint?.[1] ?? height / 2), body);
    })
    .join("");
}

/** The head of a figure in the middle of a square. */
export function headOf(look: Figure, size: number): string {
  return `<g transform="translate(${size / 2} ${size / 2}) scale(${size / 194}) translate(0 ${look.hat ? 186 : 180})">${still(look, "head", "eyes", "hat")}</g>`;
}
