// The comic that opens the game: a page is a model whose panels appear one after the other. Its texts are in GuidePlotLO.
import type { Model, Motion, Part } from "../../tools/art/skeleton";
import { crowds, type Figure, heroes, monsters, summoners } from "../figures";
import { circle, drawEmoji, gradient, ink, path, picture, rect, stroke } from "../kit";
import { figure } from "../rig";
import { bush, cloud, ellipse, fence, flower, hill, kennel, type Shades, sky, sun, tree, tuft, woods } from "../scenes";

/** The screen enlarges pages again. */
const SCALE = 0.335;
const STEP = 0.1;

type Point = [x: number, y: number];

interface Actor {
  look: Figure;
  /** Position of the feet, from the middle of the panel. */
  at: Point;
  size: number;
  does: string;
  isTurned?: true;
  /** Overrides the motion's eyes. */
  eyes?: string;
  /** What sits on its head. */
  carries?: Part;
}

interface Panel {
  /** Its middle, from that of the page. */
  at: Point;
  size: Point;
  scene: string;
  from: number;
  actors: Actor[];
  talk?: { at: Point; size: Point; from: number; /** Where the tail points, from the middle. */ to: Point };
}

const FRAME = 9;
const framed = ([width, height]: Point, scene: string) =>
  picture(
    width,
    height,
    rect(0, 0, width, height, 22, ink) +
      rect(4, 4, width - 8, height - 8, 18, "#fff") +
      `<svg x="${FRAME + 3}" y="${FRAME + 3}" width="${width - 2 * FRAME - 6}" height="${height - 2 * FRAME - 6}" viewBox="0 0 ${width} ${height}" preserveAspectRatio="none">${scene}</svg>`,
  );

function balloon([width, height]: Point, [x, y]: Point) {
  const room = 40;
  const [cx, cy] = [width / 2 + room, height / 2 + room];
  const side = Math.abs(x) / width > Math.abs(y) / height;
  const root: [Point, Point] = side
    ? [[cx + Math.sign(x) * (width / 2 - 22), cy - 16], [cx + Math.sign(x) * (width / 2 - 22), cy + 16]]
    : [[cx + x * 0.6 - 17, cy - Math.sign(y) * (height / 2 - 10)], [cx + x * 0.6 + 17, cy - Math.sign(y) * (height / 2 - 10)]];
  const tail = (pen: string, fill: string) => path(`M${root[0].join(" ")}L${cx + x} ${cy - y}L${root[1].join(" ")}z`, fill, pen);
  const body = (pen: string) => rect(room, room, width, height, Math.min(height / 2, 46), "#fff", pen);
  return picture(width + 2 * room, height + 2 * room, tail(stroke(ink, 9), ink) + body(stroke(ink, 9)) + tail(stroke("#fff", 1), "#fff") + body(""));
}

/** A page whose panels appear in turn. */
function page(seconds: number, panels: Panel[]): Model {
  const over = <T>(key: (time: number) => T): T[] => Array.from({ length: Math.round(seconds / STEP) + 1 }, (_, i) => key(i * STEP));
  const pop = (from: number, size = 1) =>
    over((time): Point => {
      const now = size * ([0, 0.7, 1.1, 0.97][Math.max(0, Math.round((time - from) / STEP) + 1)] ?? 1);
      return [now, now];
    });
  const still = ([x, y]: Point): Point[] => [[x, y], [x, y]];
  const parts: Model["parts"] = { page: {} };
  const [turn, shift, size, show]: [Motion["turn"] & {}, Motion["move"] & {}, Motion["size"] & {}, Motion["show"] & {}] = [{}, {}, { page: still([SCALE, SCALE]) }, {}];
  const events: Record<string, number> = {};
  const talks: Model["parts"] = {};
  panels.forEach(({ at, size: extent, scene, from, actors, talk }, i) => {
    const panel = `panel${i}`;
    parts[panel] = { on: "page", at, shows: framed(extent, scene) };
    size[panel] = pop(from);
    actors.forEach((actor, j) => {
      const name = `${panel}-${j}`;
      const { motions, parts: limbs } = figure(actor.look);
      parts[name] = { on: panel, at: actor.at };
      size[name] = still([actor.isTurned ? -actor.size : actor.size, actor.size]);
      for (const [limb, part] of Object.entries(limbs)) if (!part.hidden) parts[`${name}-${limb}`] = { ...part, on: part.on ? `${name}-${part.on}` : name };
      if (actor.carries) parts[`${name}-load`] = { ...actor.carries, on: `${name}-head` };
      const motion = Object.entries(motions).find(([names]) => names.split(" ").includes(actor.does))![1];
      const rounds = Math.round(seconds / motion.seconds);
      const again = <T>(keys: T[]): T[] => Array.from({ length: rounds }, (_, round) => (round ? keys.slice(1) : keys)).flat();
      for (const [limb, keys] of Object.entries(motion.turn ?? {})) turn[`${name}-${limb}`] = again(keys);
      for (const [limb, keys] of Object.entries(motion.move ?? {})) shift[`${name}-${limb}`] = again(keys);
      for (const [limb, keys] of Object.entries(motion.size ?? {})) size[`${name}-${limb}`] = again(keys);
      for (const [limb, looks] of Object.entries(motion.show ?? {})) {
        show[`${name}-${limb}`] = Array.from({ length: rounds }, (_, round) => looks.map(([time, look]): [number, string | null] => [((round + time / motion.seconds) * seconds) / rounds, look])).flat();
      }
      if (actor.eyes) show[`${name}-eyes`] = [[0, actor.eyes]];
    });
    if (!talk) return;
    const place: Point = [at[0] + talk.at[0], at[1] + talk.at[1]];
    talks[`balloon${i + 1}`] = { on: "page", at: place, shows: balloon(talk.size, talk.to) };
    size[`balloon${i + 1}`] = pop(talk.from);
    talks[`talk${i + 1}`] = { on: "page", at: place };
    events[`talk${i + 1}_cx`] = talk.from + STEP;
  });
  return { parts: { ...parts, ...talks }, motions: { kaichang: { seconds, turn, move: shift, size, show, events } } };
}

const leaf: Shades = ["#3f9a4c", "#5fbf58", "#9fe27a"];
const night: Shades = ["#1f3a5a", "#2c5270", "#4a7a8f"];
const wood: Shades = ["#a06a42", "#c98d5b", "#e3b27c"];
const roof: Shades = ["#b93c44", "#e8625a", "#ff9680"];

const bone = (size: number) => picture(size, size, drawEmoji("bone", size * 0.06, size * 0.06, size * 0.88));
/** Rays from a point, as behind a shout. */
const rays = (x: number, y: number, [back, ray]: readonly [string, string], count = 18) =>
  rect(0, 0, 800, 900, 0, back) +
  Array.from({ length: count }, (_, i) => path("M0 0L-70 -1100H70z", ray, `transform="translate(${x} ${y}) rotate(${(i * 360) / count})"`)).join("");
const speed = (rows: Point[]) => rows.map(([x, y]) => path(`M${x} ${y}h${120 + ((x * 7) % 90)}`, "none", `${stroke("#fff", 7)} opacity=".75"`)).join("");

const feast =
  sky("#7fd0ff", "#e9f9ff") + sun(580, 70, "#fff3b0", 44) + cloud(40, 30, 1.1) + cloud(330, 60, 0.8) +
  woods(270, "#8fd39a") + hill(300, "M0 10Q340 -30 700 14", "#a5e07a", "#6cc05c") +
  kennel([110, 350, 0.9], wood, roof) + fence(330, 440, 690, ["#d9cfc0", "#fff9ec", "#ffffff"], 0.8) +
  tree([640, 360, 0.9], leaf) + flower([50, 450], "#ff9ac8") + flower([620, 456], "#fff") + tuft([250, 440], "#4fae52");
const theft =
  rect(0, 0, 400, 700, 0, gradient("#1b1f4f", "#4a4f93")) + circle(52, 74, 32, "#fff3b0") + circle(40, 66, 29, "#272b60") +
  ([[150, 24], [120, 150], [306, 170], [30, 160], [200, 190]] as Point[]).map(([x, y]) => circle(x, y, 3.5, "#fff", 'opacity=".8"')).join("") +
  hill(300, "M0 10Q160 -26 400 10", "#3f7a6a", "#24505a") + kennel([84, 330, 0.8], ["#6a4f5a", "#8a6a6a", "#a88a80"], ["#5c2f50", "#8c4560", "#b0607a"]) +
  drawEmoji("zzz", 104, 160, 80, 0) + bush([300, 350, 0.7], night);
const shock =
  rays(164, 330, ["#ffd24d", "#fff0b0"]) + ellipse(164, 552, 140, 32, "#8a5530") + ellipse(164, 558, 112, 21, "#4a2a20") +
  drawEmoji("sweat-droplets", 250, 190, 64, 2) + `<g transform="translate(328) scale(-1 1)">${drawEmoji("sweat-droplets", 250, 190, 64, 2)}</g>`;
const chase =
  sky("#8fdcff", "#f0fbff") + cloud(90, 40, 1) + cloud(470, 24, 1.2) + woods(230, "#8fd39a") +
  hill(270, "M0 10Q340 -20 700 10", "#a5e07a", "#6cc05c") + bush([50, 330, 0.8], leaf) + bush([610, 322, 0.9], leaf) +
  speed([[20, 150], [190, 196], [470, 130], [40, 260], [540, 216], [300, 90]]);
const start = rays(336, 380, ["#ff8a35", "#ffb45c"], 22) + hill(500, "M0 20Q340 -40 700 20", "#a5e07a", "#57b04f") + tuft([90, 590], "#3f9a4c") + flower([600, 600], "#fff") + flower([60, 630], "#ff9ac8");

const [shiba, husky, princess, dalmatian] = [1001, 1002, 1007, 1004].map((code) => heroes[code]!) as [Figure, Figure, Figure, Figure];
const unarmed = (look: Figure): Figure => ({ ...look, weapon: undefined, shield: undefined });

export default {
  "guide/spine/bone_lost/bone_lost": page(6.6, [
    {
      at: [0, 300], size: [676, 470], scene: feast, from: 0,
      actors: [
        { look: unarmed(princess), at: [-180, -190], size: 0.95, does: "shengli" },
        { look: unarmed(dalmatian), at: [196, -196], size: 0.9, does: "shengli", isTurned: true },
        { look: unarmed(shiba), at: [10, -206], size: 1.05, does: "shengli", carries: { at: [0, 178], shows: bone(230), angle: 8 } },
      ],
      talk: { at: [-160, 176], size: [306, 108], from: 0.5, to: [120, -90] },
    },
    {
      at: [-173, -243], size: [330, 590], scene: theft, from: 2.5,
      actors: [
        { look: unarmed(crowds.XG_01!), at: [-92, -222], size: 0.8, does: "paobu" },
        { look: unarmed(monsters[2001]!), at: [56, -232], size: 1, does: "paobu", carries: { at: [0, 160], shows: bone(170), angle: -6 } },
      ],
      talk: { at: [36, 232], size: [240, 78], from: 2.9, to: [10, -92] },
    },
    {
      at: [173, -243], size: [330, 590], scene: shock, from: 4.6,
      actors: [{ look: unarmed(shiba), at: [0, -250], size: 1.3, does: "shengli", eyes: "eyes_hurt" }],
      talk: { at: [0, 222], size: [236, 92], from: 4.9, to: [-20, -84] },
    },
  ]),
  "guide/spine/bone_chase/bone_chase": page(5, [
    {
      at: [0, 335], size: [676, 400], scene: chase, from: 0,
      actors: [
        { look: unarmed(crowds.XG_01!), at: [-220, -164], size: 0.8, does: "paobu" },
        { look: unarmed(crowds.XG_01!), at: [-80, -150], size: 0.76, does: "paobu" },
        { look: unarmed(monsters[2001]!), at: [110, -170], size: 0.95, does: "paobu", carries: { at: [0, 160], shows: bone(190), angle: -6 } },
      ],
      talk: { at: [-138, 138], size: [350, 80], from: 0.5, to: [210, -44] },
    },
    {
      at: [0, -208], size: [676, 660], scene: start, from: 2.2,
      actors: [
        { look: unarmed(husky), at: [-196, -146], size: 1.24, does: "shengli" },
        { look: unarmed(princess), at: [204, -146], size: 1.24, does: "shengli", isTurned: true },
        { look: shiba, at: [-122, -272], size: 1.56, does: "shengli" },
        { look: summoners.ZZX_skin_01!, at: [122, -276], size: 1.6, does: "shengli" },
      ],
      talk: { at: [0, 256], size: [560, 88], from: 2.7, to: [-120, -84] },
    },
  ]),
} satisfies Record<string, Model>;
