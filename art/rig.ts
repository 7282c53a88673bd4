// How figures are put together and how they move.
import type { Picture } from "../tools/art/atlas";
import type { Model, Motion, Part } from "../tools/art/skeleton";
import { builds, type Figure } from "./figures";
import { fire, type Gear, hats, shields, weapons } from "./gear";
import { faces, head, neck, neckOfFace } from "./heads";
import { circle, gradient, ink, path, picture, rect, stroke } from "./kit";

const edge = stroke(ink, 5);
const shadow = picture(120, 26, '<ellipse cx="60" cy="13" rx="58" ry="12" fill="#1f1b3d" opacity=".28"/>');
/** Draws a soft shape at half of its size, which motions double: it would fill half of the atlas page. */
const half = ({ width, height, body }: Picture): Picture => sized({ width, height, body }, 0.5, 0.5);
/** The trace of a blade in the air. */
const swoosh = () => half(picture(190, 260, path("M6 6C120 -6 196 84 180 172C172 214 150 240 118 254C146 200 136 84 6 6z", "#ffffff", 'opacity=".85"') + path("M50 18C130 30 180 96 172 168C168 196 156 218 138 236C158 170 136 72 50 18z", "#fff3b0", 'opacity=".9"')));
const streak = () => half(picture(190, 40, path("M0 20Q90 -6 190 20Q90 46 0 20z", "#ffffff", 'opacity=".85"') + path("M60 20Q120 10 186 20Q120 30 60 20z", "#fff3b0")));
/** Around someone who gathers strength. */
const aura = () => half(picture(260, 260, Array.from({ length: 10 }, (_, i) => path("M0 -62L-11 -122Q0 -130 11 -122z", "#fff3b0", `opacity=".75" transform="translate(130 130) rotate(${i * 36})"`)).join("") + circle(130, 130, 84, "#ffe27a", 'opacity=".32"') + circle(130, 130, 60, "#fff6c8", 'opacity=".5"')));

const body = ({ tunic, trim, light }: Figure): Picture =>
  picture(
    110,
    100,
    path("M55 6C80 6 94 26 98 56C100 82 84 94 55 94S10 82 12 56C16 26 30 6 55 6z", tunic, edge) +
      path("M55 12C68 12 76 30 76 50S68 62 55 62S34 66 34 50S42 12 55 12z", light) +
      path("M14 66Q55 82 96 66V78Q55 94 14 78z", trim) +
      rect(46, 70, 18, 16, 4, "#ffd65c", stroke(ink, 3)),
  );
const arm = ({ tunic, coat }: Figure): Picture =>
  picture(50, 70, path("M25 8C38 8 42 22 40 40H10C8 22 12 8 25 8z", tunic, edge) + path("M10 40H40C44 62 34 66 25 66S6 62 10 40z", coat, edge));
const leg = ({ light, trim }: Figure): Picture => picture(56, 50, path("M14 6H42V24H14z", trim, edge) + path("M8 44C4 30 14 22 28 22S52 30 48 44z", light, edge));
const tail = ({ coat, dark }: Figure): Picture =>
  picture(78, 86, path("M62 72C30 74 8 56 12 26", "none", stroke(ink, 25)) + path("M62 72C30 74 8 56 12 26", "none", stroke(coat, 16)) + path("M12 30V26", "none", stroke(dark, 16)));
const cape = (colour: string): Picture => picture(130, 120, path("M40 8H90L122 104Q106 92 92 108Q78 94 65 110Q52 94 38 108Q24 92 8 104z", gradient(colour, ink), edge));

const sized = ({ width, height, body }: Picture, x: number, y: number): Picture => picture(Math.ceil(width * x), Math.ceil(height * y), `<g transform="scale(${x} ${y})">${body}</g>`);

/** A blow: angles of the arms, the weapon and the body at nine keys, of which the fifth hits. */
interface Blow {
  arm: number[];
  arm_back: number[];
  weapon: number[];
  body: number[];
  /** Distance that the feet move. */
  step: number;
  trace?: "swoosh" | "streak";
  /** The weapon is missing after the throw. */
  gone?: true;
}

const blows: Record<NonNullable<Figure["fights"]> | "toss", Blow> = {
  slash: { arm: [0, 110, 165, 172, 60, 18, 10, 4, 0], weapon: [0, -70, -122, -126, -92, -100, -88, -30, 0], arm_back: [0, -30, -50, -50, 40, 44, 24, 4, 0], body: [0, 8, 14, 15, -18, -20, -14, -4, 0], step: 26, trace: "swoosh" },
  smash: { arm: [0, 120, 175, 182, 70, 36, 34, 10, 0], weapon: [0, -90, -146, -150, -88, -92, -90, -30, 0], arm_back: [0, 90, 150, 156, 66, 34, 30, 8, 0], body: [0, 10, 20, 22, -24, -26, -22, -6, 0], step: 22, trace: "swoosh" },
  thrust: { arm: [0, -30, -52, -56, 84, 88, 70, 14, 0], weapon: [0, -20, -24, -22, -160, -164, -140, -30, 0], arm_back: [0, 40, 60, 60, -50, -54, -30, 0, 0], body: [0, 8, 14, 15, -16, -18, -12, -4, 0], step: 34, trace: "streak" },
  shoot: { arm: [0, 60, 92, 94, 88, 104, 96, 40, 0], weapon: [0, -50, -76, -78, -72, -88, -80, -34, 0], arm_back: [0, 70, 100, 108, -30, -44, -20, 0, 0], body: [0, 2, 8, 10, 14, 8, 4, 0, 0], step: -14 },
  cast: { arm: [0, 70, 118, 124, 84, 88, 80, 30, 0], weapon: [0, -60, -94, -100, -118, -122, -106, -40, 0], arm_back: [0, -60, -100, -104, 60, 66, 50, 10, 0], body: [0, 6, 12, 13, -14, -14, -10, -2, 0], step: 16 },
  throw: { arm: [0, 100, 180, 196, 66, 20, 8, 4, 0], weapon: [0, 0, 0, 0, 0, 0, 0, 0, 0], arm_back: [0, 50, 70, 70, -40, -50, -24, 0, 0], body: [0, 10, 20, 22, -18, -22, -12, -2, 0], step: 26, gone: true },
  toss: { arm: [0, 90, 150, 160, 76, 40, 20, 6, 0], weapon: [0, -50, -90, -96, -84, -60, -30, -8, 0], arm_back: [0, 40, 56, 56, -36, -44, -20, 0, 0], body: [0, 8, 16, 18, -14, -16, -10, -2, 0], step: 14 },
};

function strike({ arm, arm_back, weapon, body, step, trace, gone }: Blow, seconds: number, leap = 0): Motion {
  const hit = seconds / 2;
  return {
    seconds,
    turn: { arm, arm_back, weapon, body, tail: [0, 14, 24, 26, -30, -34, -14, 4, 0], cape: [0, -4, -8, -8, 24, 18, 6, 0, 0], leg: [0, 0, -12, -12, 36, 34, 24, 8, 0], leg_back: [0, 0, 10, 10, -32, -30, -20, -6, 0] },
    move: {
      ground: [0, -0.2, -0.36, -0.4, 1, 1.06, 0.86, 0.3, 0].map((part): [number, number] => [part * step, 0]),
      pose: [0, -0.1, 0.8, 1, 0.1, 0, 0, 0, 0].map((part): [number, number] => [0, part * leap]),
    },
    size: { pose: [[1, 1], [1.06, 0.92], [0.97, 1.04], [0.97, 1.04], [1.07, 0.94], [1.08, 0.92], [1.03, 0.98], [1, 1], [1, 1]], swoosh: [[2, 2], [2.1, 2.1]], streak: [[2, 2], [2.3, 2]] },
    show: {
      ...(trace && { [trace]: [[0, null], [hit * 0.84, trace], [hit * 1.36, null]] as [number, string | null][] }),
      ...(gone && { weapon: [[hit * 0.9, null], [hit * 1.7, "weapon"]] as [number, string | null][] }),
    },
    events: { hit },
  };
}

const motions: Record<string, Motion> = {
  "daiji idle": {
    seconds: 1.4,
    size: { body: [[1, 1], [1.03, 0.96], [1, 1]] },
    move: { head: [[0, 0], [0, -2], [0, 0]] },
    turn: { arm: [0, 6, 0], arm_back: [0, -6, 0], tail: [0, 16, -4, 16, 0], cape: [0, -5, 0], head: [0, 1.5, 0] },
    show: { eyes: [[0, "eyes"], [1.05, "eyes_shut"], [1.17, "eyes"]] },
  },
  "paobu run move": {
    seconds: 0.5,
    turn: { pose: [-9, -9], leg: [48, -48, 48], leg_back: [-48, 48, -48], arm: [-44, 40, -44], arm_back: [44, -40, 44], tail: [0, 24, 0, 24, 0], cape: [-34, -26, -34, -26, -34], head: [4, 7, 4, 7, 4] },
    move: { pose: [[0, 0], [0, 14], [0, 0], [0, 14], [0, 0]] },
    size: { pose: [[1.04, 0.95], [0.98, 1.03], [1.04, 0.95], [0.98, 1.03], [1.04, 0.95]] },
  },
  "jineng skill jineng2 skill2": {
    seconds: 1.1,
    turn: { arm: [0, 70, 112, 130, 136, 60, 20, 0], weapon: [0, -60, -95, -110, -112, -90, -60, 0], arm_back: [0, -70, -112, -130, -136, 40, 20, 0], body: [0, -4, 6, 10, 12, -20, -14, 0], head: [0, -4, 6, 8, 8, -6, -4, 0], tail: [0, 20, -10, 20, -10, 20, 0, 0], cape: [0, -10, 20, -20, 20, 30, 10, 0] },
    move: { ground: [[0, 0], [0, 0], [0, 0], [0, 0], [0, 0], [40, 0], [34, 0], [0, 0]], pose: [[0, 0], [0, -6], [0, 34], [0, 48], [0, 52], [0, 0], [0, 0], [0, 0]] },
    size: { pose: [[1, 1], [1.1, 0.84], [1.04, 1.06], [1.08, 1.08], [1.1, 1.1], [1.12, 0.88], [1.03, 0.98], [1, 1]], aura: [0.6, 1.2, 2, 2.3, 2.5, 3.4, 3.4, 3.4].map((size): [number, number] => [size, size]) },
    fade: { aura: [0, 0.6, 1, 1, 1, 0.2, 0, 0] },
    show: { eyes: [[0, "eyes_shut"], [0.5, "eyes"]], aura: [[0, "aura"], [0.85, null]] },
    events: { hit: 0.8 },
  },
  "shouji hit hit2": {
    seconds: 0.4,
    turn: { pose: [0, 20, 12, 4, 0], head: [0, 16, -6, 2, 0], arm: [0, -70, -30, 10, 0], arm_back: [0, -70, -30, 10, 0], tail: [0, -30, 0, 0, 0] },
    move: { ground: [[0, 0], [-26, 0], [-18, 0], [-6, 0], [0, 0]] },
    size: { pose: [[1, 1], [0.88, 1.08], [1.08, 0.94], [0.98, 1.02], [1, 1]] },
    show: { eyes: [[0, "eyes_hurt"], [0.34, "eyes"]] },
  },
  "siwang die": {
    seconds: 0.8,
    turn: { pose: [0, 20, 96, 88, 90], head: [0, 10, -10, 4, 0], arm: [0, -70, 40, 20, 20], arm_back: [0, -70, 30, 10, 10], tail: [0, 20, -50, -60, -60] },
    move: { ground: [[0, 0], [-14, 0], [-26, 0], [-30, 0], [-30, 0]], pose: [[0, 0], [0, 34], [60, 50], [70, 56], [70, 50]] },
    size: { yinying: [[1, 1], [1, 1], [1.5, 1], [1.6, 1], [1.6, 1]] },
    show: { eyes: [[0, "eyes_hurt"]] },
  },
  "shengli victory": {
    seconds: 0.9,
    turn: { arm: [20, 112, 100, 112, 20], weapon: [-20, -112, -80, -112, -20], arm_back: [-20, -112, -100, -112, -20], tail: [0, 30, 0, 30, 0], head: [0, 5, 0, -5, 0], cape: [0, 16, -6, 10, 0] },
    move: { pose: [[0, 0], [0, 44], [0, 0], [0, 6], [0, 0]] },
    size: { pose: [[1.05, 0.92], [0.98, 1.04], [1.05, 0.92], [1, 1], [1.05, 0.92]] },
    show: { eyes: [[0, "eyes_shut"]] },
  },
};

/** Adds the flicker of a torch to a motion. */
const burning = (motion: Motion): Motion => ({
  ...motion,
  show: { ...motion.show, flame: Array.from({ length: Math.ceil(motion.seconds / 0.14) }, (_, i): [number, string] => [i * 0.14, i % 2 ? "flame2" : "flame"]) },
});

const holds = (on: string, { shows, joint, at, angle }: Gear, place?: Part["at"]): Part => ({ on, at: at ?? place, shows, joint, angle });

/** How high ears or hat reach above the neck. */
function crownOf({ ears, hat }: Figure): number {
  const { joint, at }: Pick<Gear, "joint" | "at"> = hat ? hats[hat] : { joint: [0, 0] };
  return Math.max(ears === "tall" || ears === "rabbit" ? 172 : 148, joint[1] + (at?.[1] ?? 0));
}

/** A figure on two legs, about 250 high, that faces right. */
export function figure(look: Figure): Model {
  const { weapon, shield, hat, fights = "slash" } = look;
  const [wide, high] = builds[look.build ?? "usual"];
  const limb = (wide + 1) / 2;
  const torch = weapon === "torch";
  const blow = blows[torch ? "toss" : fights];
  const all = { "gongji attack gongji3": strike(blow, 0.6), "gongji2 attack2": strike(blow, 0.8, 70), ...motions };
  const limbs = (picture: Picture, joint: [number, number]): Pick<Part, "shows" | "joint"> => ({ shows: sized(picture, limb, limb), joint: [joint[0] * limb, joint[1] * limb] });
  return {
    motions: torch ? Object.fromEntries(Object.entries(all).map(([name, motion]) => [name, burning(motion)])) : all,
    parts: {
      ground: {},
      yinying: { on: "ground", shows: sized(shadow, wide, wide), at: [0, 4] },
      hit: { on: "pose", at: [0, 70 + 40 * high] },
      top: { at: [0, 44 + 63 * high + crownOf(look)] },
      pose: { on: "ground" },
      aura: { on: "pose", at: [0, 110], shows: aura(), hidden: true },
      ...(look.cape && { cape: { on: "body", at: [-4, 62 * high], shows: sized(cape(look.cape), wide, high), joint: [65 * wide, 14 * high] } }),
      ...(!look.tailless && { tail: { on: "body", at: [-30 * wide, 8], shows: tail(look), joint: [62, 70] } }),
      arm_back: { on: "body", at: [-33 * wide, 52 * high], ...limbs(arm(look), [25, 16]) },
      leg_back: { on: "pose", at: [-20 * wide, 38], shows: leg(look), joint: [28, 10] },
      leg: { on: "pose", at: [21 * wide, 38], shows: leg(look), joint: [28, 10] },
      body: { on: "pose", at: [0, 44], shows: sized(body(look), wide, high), joint: [55 * wide, 80 * high] },
      ...(shield && { shield: holds("arm_back", shields[shield], [-4, -30]) }),
      head: { on: "body", at: [0, 63 * high], shows: head(look), joint: neck },
      eyes: { on: "head", shows: faces(look), joint: neckOfFace(look) },
      ...(hat && { hat: holds("head", hats[hat]) }),
      ...(weapon && { weapon: holds("arm", weapons[weapon], [0, -42 * limb]) }),
      ...(torch && { flame: { on: "weapon", at: [0, 52], angle: 40, shows: fire, joint: [31, 78] } }),
      arm: { on: "body", at: [33 * wide, 52 * high], ...limbs(arm(look), [25, 16]) },
      ...(blow.trace === "swoosh" && { swoosh: { on: "pose", at: [20, 100], shows: swoosh(), joint: [30, 65], hidden: true } }),
      ...(blow.trace === "streak" && { streak: { on: "pose", at: [120, 88 * high], shows: streak(), joint: [30, 10], hidden: true } }),
    },
  };
}

/** A model at rest, seen from its root: all of its parts, or some. */
export function atRest(parts: Model["parts"], only: string[] = [], look = 0): string {
  const place = (name: string): string => {
    const { on, at: [x, y] = [0, 0], angle = 0 } = parts[name]!;
    return `${on ? place(on) : ""}translate(${x} ${-y})${angle ? `rotate(${-angle})` : ""}`;
  };
  return Object.entries(parts)
    .filter(([name, { shows, hidden }]) => shows && !hidden && (!only.length || only.includes(name)))
    .map(([name, { shows, joint }]) => {
      const looks = "body" in shows! ? [shows as Picture] : Object.values(shows!);
      const { width, height, body } = (looks[look] ?? looks[0])!;
      return `<g transform="${place(name)}translate(${-(joint?.[0] ?? width / 2)} ${-(joint?.[1] ?? height / 2)})">${body}</g>`;
    })
    .join("");
}

/** A figure, or some of its parts, seen from the point between its feet. */
export const still = (look: Figure, ...only: string[]): string => atRest(figure(look).parts, only, look.asleep ? 1 : 0);

/** The head of a figure with its hat, as large as a square allows. */
export function headOf(look: Figure, size: number): string {
  const cap = look.hat ? hats[look.hat] : undefined;
  const [left, right] = [Math.min(look.mane ? -100 : -86, cap ? -cap.joint[0] : 0), Math.max(look.mane ? 100 : 86, cap ? cap.shows.width - cap.joint[0] : 0)];
  const [bottom, top] = [look.mane ? -46 : -8, crownOf(look)];
  const scale = size / Math.max(188, right - left + 8, top - bottom + 8);
  const neckAbove = 44 + 63 * builds[look.build ?? "usual"][1];
  return `<g transform="translate(${size / 2} ${size / 2}) scale(${scale.toFixed(3)}) translate(${-(left + right) / 2} ${neckAbove + (top + bottom) / 2})">${still(look, "head", "eyes", "hat")}</g>`;
}

/** A head without its hat, with these eyes. */
export function faceOf(look: Figure, eyes: string, size: number): string {
  const bare = { ...look, hat: undefined };
  const { parts } = figure(bare);
  const neckAbove = 44 + 63 * builds[look.build ?? "usual"][1];
  const face = atRest(parts, ["head"]) + atRest(parts, ["eyes"], Object.keys(faces(bare)).indexOf(eyes));
  return `<g transform="translate(${size / 2} ${size / 2}) scale(${size / 190}) translate(0 ${neckAbove + 68})">${face}</g>`;
}
