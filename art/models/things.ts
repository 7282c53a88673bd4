// What stands on the battlefield and harms nobody: chests and crystals. They move by the names that fighters use.
import type { Picture } from "../../tools/art/atlas";
import type { Model, Motion } from "../../tools/art/skeleton";
import { circle, gradient, icon, ink, move, path, picture, rect, star, stroke, type Tone, tones } from "../kit";
import { bowl } from "../pictures/idle";

const edge = stroke(ink, 5);
const shadow = picture(190, 34, '<ellipse cx="95" cy="17" rx="92" ry="16" fill="#1f1b3d" opacity=".28"/>');
const both = (body: string) => body + `<g transform="translate(180) scale(-1 1)">${body}</g>`;

/** Hops and shakes. `open` is added to the death. */
const motions = (open: Partial<Motion> = {}): Record<string, Motion> => ({
  "daiji idle gongji attack gongji2 attack2 gongji3": { seconds: 1.8, size: { pose: [[1, 1], [1.05, 0.93], [0.97, 1.05], [1, 1], [1, 1]] }, move: { pose: [[0, 0], [0, 0], [0, 10], [0, 0], [0, 0]] } },
  "paobu run move": { seconds: 0.5, size: { pose: [[1.08, 0.9], [0.95, 1.06], [1.08, 0.9]] }, move: { pose: [[0, 0], [0, 36], [0, 0]] } },
  "jineng skill jineng2 skill2 shengli victory": { seconds: 0.9, size: { pose: [[1.1, 0.86], [0.94, 1.08], [1.1, 0.86]] }, move: { pose: [[0, 0], [0, 60], [0, 0]] }, turn: { pose: [0, 8, 0] } },
  "shouji hit hit2": { seconds: 0.4, turn: { pose: [0, -9, 7, -3, 0] }, size: { pose: [[1, 1], [0.88, 1.1], [1.1, 0.9], [0.98, 1.02], [1, 1]] }, show: { eyes: [[0, "eyes_hurt"], [0.34, "eyes"]] } },
  "siwang die": { seconds: 0.9, size: { pose: [[1, 1], [1.14, 0.78], [0.92, 1.12], [1.04, 0.96], [1, 1]] }, ...open },
});

const coin = icon("coin", 44);
const flying = [-80, -44, 0, 44, 80];

/** A chest with a face. Its lid flies up when it's defeated. */
function chest([light, middle, dark]: readonly string[], iron: string): Model {
  const band = (x: number, high: number) => rect(x, 4, 16, high, 3, iron, stroke(ink, 4));
  const face = (eyes: string): Picture => picture(180, 92, both(eyes));
  return {
    motions: motions({
      turn: { lid: [0, 6, 74, 62, 66] },
      move: Object.fromEntries(flying.map((x, i): [string, [number, number][]] => [`coin${i}`, [[0, 0], [0, 0], [x * 0.6, 110 + ((i * 37) % 50)], [x, 50 + ((i * 23) % 40)], [x * 1.3, -50]]])),
      show: { eyes: [[0, "eyes_hurt"], [0.36, "eyes_shut"]], ...Object.fromEntries(flying.map((_, i) => [`coin${i}`, [[0.2, `coin${i}`], [0.88, null]] as [number, string | null][]])) },
    }),
    parts: {
      yinying: { shows: shadow, at: [0, 4] },
      hit: { at: [0, 70] },
      top: { at: [0, 160] },
      pose: {},
      lid: { on: "pose", at: [-76, 84], shows: picture(180, 80, path("M8 74V44Q8 6 46 6H134Q172 6 172 44V74z", gradient(light!, middle!), edge) + band(34, 70) + band(130, 70) + path("M24 30Q28 20 44 18", "none", `${stroke("#fff", 6)} opacity=".5"`)), joint: [14, 74] },
      ...Object.fromEntries(flying.map((_, i) => [`coin${i}`, { on: "pose", at: [0, 80], shows: coin, hidden: true }])),
      box: {
        on: "pose",
        shows: picture(
          180,
          112,
          move(0, 20, rect(10, 4, 160, 84, 12, gradient(middle!, dark!), edge) + band(34, 84) + band(130, 84) + rect(74, -14, 32, 36, 7, "#ffd24d", edge) + path("M78 60Q90 72 102 60", "none", stroke(ink, 5)) + both(circle(60, 62, 7, "#ff7d7d", 'opacity=".5"'))),
        ),
        joint: [90, 108],
      },
      eyes: {
        on: "pose",
        joint: [90, 88],
        shows: {
          eyes: face(circle(70, 46, 8, ink) + circle(73, 43, 3, "#fff")),
          eyes_hurt: face(path("M62 38L76 46L62 54", "none", stroke(ink, 5))),
          eyes_shut: face(path("M61 48Q70 38 79 48", "none", stroke(ink, 5))),
        },
      },
    },
  };
}

function crystal(tone: Tone): Model {
  const [light, middle, dark] = tones[tone];
  const shard = (x: number, y: number, size: number, angle: number) =>
    `<g transform="translate(${x} ${y}) rotate(${angle}) scale(${size})">${path("M0 -80L30 -48V40H-30V-48z", middle, edge) + path("M0 -80L-30 -48V40H-6z", light) + path("M0 -80L30 -48L0 -34L-30 -48z", "#fff", 'opacity=".6"') + path("M12 -30V40H30V-44z", dark, 'opacity=".4"')}</g>`;
  const splinter = picture(40, 48, path("M20 4L34 20L26 44L8 30z", middle, stroke(ink, 4)) + path("M20 4L8 30L18 26z", light));
  return {
    motions: motions({
      fade: { rock: [1, 1, 0, 0, 0] },
      move: Object.fromEntries(flying.map((x, i): [string, [number, number][]] => [`bit${i}`, [[0, 0], [0, 0], [x, 70 + ((i * 37) % 60)], [x * 1.5, 20 + ((i * 23) % 50)], [x * 1.8, -60]]])),
      turn: Object.fromEntries(flying.map((x, i) => [`bit${i}`, [0, 0, x, x * 2, x * 3]])),
      show: Object.fromEntries(flying.map((_, i) => [`bit${i}`, [[0.2, `bit${i}`], [0.86, null]] as [number, string | null][]])),
    }),
    parts: {
      yinying: { shows: shadow, at: [0, 4] },
      hit: { at: [0, 80] },
      top: { at: [0, 190] },
      pose: {},
      ...Object.fromEntries(flying.map((_, i) => [`bit${i}`, { on: "pose", at: [0, 80], shows: splinter, hidden: true }])),
      rock: { on: "pose", joint: [100, 186], shows: picture(200, 196, shard(50, 140, 0.78, -26) + shard(150, 144, 0.74, 26) + shard(100, 106, 1.26, 0) + path("M20 176Q60 150 100 168T180 176Q190 190 100 190T20 176z", "#8b8fb0", edge)) },
    },
  };
}

/** The dogs' bowl, which waits to be emptied; the fuller it is, the more it hops. */
const hungry = (heap: number): Model => ({
  parts: { bowl: { shows: picture(180, 190, move(90, 182, bowl(heap))), joint: [90, 182] }, glint: { at: [34, 96], shows: star("yellow", 44), hidden: true } },
  motions: {
    [`ui_goupen_0${heap}`]: {
      seconds: 1.6,
      size: { bowl: [[1, 1], [1 + heap * 0.03, 1 - heap * 0.04], [1 - heap * 0.02, 1 + heap * 0.04], [1, 1], [1, 1]], glint: [[0, 0], [1, 1], [0.2, 0.2], [0.9, 0.9], [0, 0]] },
      turn: { bowl: heap === 3 ? [0, 4, -4, 0, 0] : [0, 0], glint: [0, 40, 80, 120, 160] },
      move: { bowl: [[0, 0], [0, 0], [0, heap * 4], [0, 0], [0, 0]] },
      show: { glint: [[0, heap > 1 ? "glint" : null]] },
    },
  },
});

export default {
  ...Object.fromEntries([1, 2, 3].map((heap) => [`hangup/new_spine/ui_goupen_01/ui_goupen_0${heap}`, hungry(heap)])),
  "model/chest_1/chest_1": chest(["#e3b27c", "#b67c47", "#7a4a2b"], "#a3afd0"),
  "model/chest_2/chest_2": chest(["#ff9c92", "#e8485a", "#8c2036"], "#ffd24d"),
  "model/chest_3/chest_3": chest(["#d9a8ff", "#8a4fe0", "#4a2590"], "#ffd24d"),
  ...Object.fromEntries((["green", "blue", "purple", "orange", "red"] as const).map((tone) => [`model/crystal_${tone}/crystal_${tone}`, crystal(tone)])),
} satisfies Record<string, Model>;
