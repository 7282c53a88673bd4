// Fish: how they look and are built. They face right, are about 200 long, and have their origin in the middle.
import type { Picture } from "../tools/art/atlas";
import type { Model, Motion } from "../tools/art/skeleton";
import { circle, drawEmoji, ink, move, path, picture, stroke } from "./kit";

const edge = stroke(ink, 5);

interface Look {
  coat: string;
  belly: string;
  fins: string;
  /** Half of its height. */
  high: number;
  tail?: "fork" | "fan" | "moon";
  marks?: "bars" | "spots" | "scales" | "waves" | "stars" | "bones" | "flames";
  more?: "whiskers" | "lamp" | "wings" | "teeth" | "horns" | "crown";
}

/** Creatures without fins are emoji; `size` is their width. */
type Creature = { emoji: string; size: number; hue?: number; crown?: true };

export const fishes: Record<number, Look | Creature> = {
  101: { coat: "#b9c4d8", belly: "#f4f6ff", fins: "#8b97b8", high: 40, tail: "fan", marks: "scales" },
  102: { coat: "#8fce5c", belly: "#f0f7c8", fins: "#5a9a3c", high: 38, marks: "waves" },
  103: { emoji: "lobster", size: 170 },
  104: { coat: "#a877e8", belly: "#e6cfff", fins: "#7445c0", high: 22, tail: "fan", marks: "spots", more: "whiskers" },
  105: { coat: "#ff9a3c", belly: "#ffe9b8", fins: "#e8452e", high: 48, tail: "fan", marks: "flames" },
  106: { coat: "#ffd24d", belly: "#fff8d8", fins: "#ff9d2b", high: 44, tail: "moon", marks: "bones", more: "crown" },
  201: { coat: "#d8e2f2", belly: "#ffffff", fins: "#9fb2d0", high: 42, marks: "scales" },
  202: { emoji: "turtle", size: 170 },
  203: { coat: "#3f7fe0", belly: "#a9dcff", fins: "#2450a8", high: 30, tail: "moon", marks: "stars", more: "lamp" },
  204: { coat: "#5c4aa8", belly: "#c9b8f5", fins: "#3a2d78", high: 42, tail: "fan", marks: "stars", more: "whiskers" },
  205: { coat: "#e8485a", belly: "#ffd0c8", fins: "#a01f3f", high: 46, tail: "moon", marks: "bars", more: "horns" },
  206: { coat: "#ffe27a", belly: "#fffbe6", fins: "#b58cff", high: 34, tail: "fan", marks: "stars", more: "horns" },
  301: { emoji: "crab", size: 160 },
  302: { coat: "#ff8f3c", belly: "#fff4e0", fins: "#3fae7a", high: 42, tail: "fan", marks: "bars" },
  303: { coat: "#3d8fe8", belly: "#e4f2ff", fins: "#ffd24d", high: 38, tail: "moon", marks: "waves" },
  304: { emoji: "octopus", size: 170 },
  305: { coat: "#fb5a6f", belly: "#ffc9d0", fins: "#c22d5c", high: 52, tail: "fan", marks: "spots", more: "wings" },
  306: { emoji: "jellyfish", size: 180, hue: 160, crown: true },
  401: { coat: "#8fd8d0", belly: "#f0fffc", fins: "#4fa8a8", high: 40, tail: "fork", marks: "spots" },
  402: { coat: "#6fb4f0", belly: "#dff2ff", fins: "#3a7fc8", high: 60, tail: "fan", marks: "scales" },
  403: { emoji: "squid", size: 180, hue: 325 },
  404: { coat: "#ff8a5c", belly: "#ffe2c0", fins: "#c9502e", high: 38, tail: "fork", marks: "spots" },
  405: { coat: "#6a4a5c", belly: "#ffb347", fins: "#3f2838", high: 46, tail: "moon", marks: "flames", more: "teeth" },
  406: { coat: "#7ff0d8", belly: "#f4fff8", fins: "#c98aff", high: 30, tail: "moon", marks: "stars", more: "wings" },
};

const isCreature = (look: Look | Creature): look is Creature => "emoji" in look;

const twinkle = (x: number, y: number, size: number): string =>
  path("M0 -10Q1 -1 10 0Q1 1 0 10Q-1 1 -10 0Q-1 -1 0 -10z", "#fffbe0", `transform="translate(${x} ${y}) scale(${size})"`);

/** Over the back half of the body, which ends at -70 and 90; `h` is half of its height. */
const marks: Record<NonNullable<Look["marks"]>, (look: Look, h: number) => string> = {
  bars: ({ belly }, h) => path(`M26 ${-h}Q14 0 26 ${h}M-12 ${-h}Q-24 0 -12 ${h}M-46 ${-h}Q-54 0 -46 ${h}`, "none", `${stroke(belly, 13)}`),
  spots: ({ fins }, h) => [[10, -0.5, 8], [-16, -0.25, 10], [-40, -0.4, 7], [-6, 0.15, 6], [-34, 0.2, 6]].map(([x, y, r]) => circle(x!, y! * h, r!, fins, 'opacity=".75"')).join(""),
  scales: ({ fins }, h) => [[16, -0.3], [-8, -0.3], [-32, -0.3], [4, 0.1], [-20, 0.1], [-44, 0.1]].map(([x, y]) => path(`M${x! + 8} ${y! * h - 9}q-14 9 0 18`, "none", `${stroke(fins, 4)} opacity=".6"`)).join(""),
  waves: ({ fins }, h) => path(`M24 ${-h * 0.5}q-14 8 -28 0t-28 0t-24 2M20 ${-h * 0.1}q-14 8 -28 0t-28 0`, "none", `${stroke(fins, 5)} opacity=".7"`),
  stars: (_, h) => twinkle(14, -h * 0.4, 1) + twinkle(-16, -h * 0.1, 1.3) + twinkle(-42, -h * 0.35, 0.8) + twinkle(4, h * 0.4, 0.7),
  bones: (_, h) => path(`M24 0H-56M12 ${-h * 0.5}V${h * 0.5}M-10 ${-h * 0.5}V${h * 0.5}M-32 ${-h * 0.4}V${h * 0.4}`, "none", stroke("#fffbe6", 8)),
  flames: ({ fins }, h) => path(`M-72 ${-h}H10Q-14 ${-h * 0.6} 2 ${-h * 0.3}Q-30 ${-h * 0.2} -14 ${h * 0.2}Q-40 ${h * 0.1} -34 ${h * 0.6}L-80 ${h}z`, fins, 'opacity=".8"'),
};

const more: Record<NonNullable<Look["more"]>, (look: Look, h: number) => string> = {
  whiskers: ({ fins }) => path("M86 12Q104 20 106 40M78 18Q88 30 84 46", "none", stroke(ink, 9)) + path("M86 12Q104 20 106 40M78 18Q88 30 84 46", "none", stroke(fins, 4)),
  lamp: (_, h) => path(`M50 ${-h + 4}Q64 ${-h - 34} 96 ${-h - 18}`, "none", stroke(ink, 5)) + circle(98, -h - 14, 22, "#fff3b0", 'opacity=".45"') + circle(98, -h - 14, 11, "#fff3b0", edge),
  wings: ({ fins }, h) => path(`M22 ${h * 0.2}Q-10 ${h + 50} -56 ${h + 46}Q-50 ${h * 0.9} -30 ${h * 0.4}z`, fins, edge),
  teeth: () => path("M92 10L84 20L80 12L70 22L66 12", "none", stroke("#ffffff", 5)),
  horns: ({ fins }, h) => path(`M44 ${-h + 6}Q34 ${-h - 26} 8 ${-h - 30}Q22 ${-h - 12} 20 ${-h + 2}z`, fins, edge),
  crown: (_, h) => move(30, -h - 34, path("M0 34L-4 4L10 16L22 0L34 16L48 4L44 34z", "#ffbd2b", edge)),
};

const tails = {
  fork: "M8 0L-44 -40Q-34 0 -44 40z",
  fan: "M8 0Q-26 -48 -54 -36Q-42 0 -54 36Q-26 48 8 0z",
  moon: "M8 0Q-16 -18 -48 -56Q-44 -20 -28 0Q-44 20 -48 56Q-16 18 8 0z",
};

const HALF = 130;
const canvas = (body: string): Picture => picture(2 * HALF, 2 * HALF, move(HALF, HALF, body));

function body(look: Look): string {
  const { coat, belly, fins, high: h } = look;
  const shape = `M98 4C84 ${-h * 0.7} 46 ${-h} 6 ${-h}C-36 ${-h} -62 ${-h * 0.5} -78 -8V8C-62 ${h * 0.5} -36 ${h} 6 ${h}C46 ${h} 84 ${h * 0.7} 98 4z`;
  const id = `fish-${coat.slice(1)}-${h}`;
  return (
    path(`M40 ${-h + 4}Q0 ${-h - 34} -40 ${-h - 14}L-34 ${-h * 0.6}z`, fins, edge) +
    path(`M0 ${h - 4}Q-10 ${h + 24} -34 ${h + 18}L-30 ${h * 0.6}z`, fins, edge) +
    `<clipPath id="${id}">${path(shape, "#000")}</clipPath>` +
    path(shape, coat) +
    `<g clip-path="url(#${id})">${path(`M110 ${h * 0.1}Q20 ${h * 0.75} -90 ${h * 0.1}V${h + 10}H110z`, belly)}${look.marks ? marks[look.marks](look, h) : ""}</g>` +
    path(shape, "none", edge) +
    path(`M46 ${-h * 0.5}Q34 0 46 ${h * 0.55}`, "none", `${stroke(ink, 4)} opacity=".5"`) +
    circle(64, -h * 0.22, 12, "#ffffff", stroke(ink, 4)) + circle(67, -h * 0.22, 6.5, ink) + circle(69, -h * 0.22 - 3, 2.4, "#ffffff") +
    path("M94 8Q84 16 74 12", "none", stroke(ink, 4)) +
    (look.more ? more[look.more](look, h) : "")
  );
}

const creature = ({ emoji, size, hue, crown }: Creature): string =>
  `<g${hue ? ` style="filter:hue-rotate(${hue}deg)"` : ""}>${drawEmoji(emoji, -size / 2, -size / 2, size, 4)}</g>` +
  (crown ? move(-22, -size / 2 - 22, path("M0 34L-4 4L10 16L22 0L34 16L48 4L44 34z", "#ffbd2b", edge)) : "");

const fin = ({ fins, high }: Look): Picture => picture(60, 50, path(`M8 10Q30 ${6 + high * 0.2} 52 34Q26 46 10 30z`, fins, edge));

/** A fish at rest, in a square of this size. */
export function fishIcon(code: number, size: number): Picture {
  const look = fishes[code]!;
  const still = isCreature(look) ? creature(look) : move(-76, 0, path(tails[look.tail ?? "fork"], look.fins, edge)) + body(look);
  return picture(size, size, `<g transform="translate(${size / 2} ${size / 2}) scale(${size / (isCreature(look) ? look.size + 50 : 224)}) translate(${isCreature(look) ? 0 : 14} 0)">${still}</g>`);
}

/** Returns a fish's model. All share the same motions, faster or slower. */
export function fishModel(code: number): Model {
  const look = fishes[code]!;
  if (isCreature(look)) {
    const pulse: Motion = { seconds: 1.2, size: { body: [[1, 1], [1.06, 0.93], [0.97, 1.05], [1, 1]] }, turn: { body: [0, 5, 0, -5, 0] } };
    return { parts: { body: { shows: canvas(creature(look)) } }, motions: { daiji: pulse } };
  }
  return {
    parts: {
      tail: { on: "body", at: [-76, 0], shows: picture(80, 130, move(64, 65, path(tails[look.tail ?? "fork"], look.fins, edge))), joint: [64, 65] },
      body: { shows: canvas(body(look)) },
      fin: { on: "body", at: [22, -look.high * 0.1], shows: fin(look), joint: [52, 12], angle: 8 },
    },
    motions: {
      daiji: {
        seconds: 1,
        turn: { tail: [-16, 16, -16], body: [2, -2, 2], fin: [0, 24, 0, 24, 0] },
        size: { tail: [[1, 1], [0.82, 1], [1, 1], [0.82, 1], [1, 1]] },
      },
    },
  };
}
