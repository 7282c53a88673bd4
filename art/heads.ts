// Heads, put together from ears, marks and snouts; eyes are parts of their own, since they blink.
import type { Picture } from "../tools/art/atlas";
import type { Figure } from "./figures";
import { circle, ink, move, path, picture, stroke } from "./kit";

export const oval = (x: number, y: number, width: number, height: number, fill: string, more = "") =>
  `<ellipse cx="${x}" cy="${y}" rx="${width}" ry="${height}" fill="${fill}" ${more}/>`;
const mirrored = (body: string) => body + `<g transform="translate(180) scale(-1 1)">${body}</g>`;
const edge = stroke(ink, 5);
const thin = stroke(ink, 4);

/** One ear, the other mirrors it. */
const ears = {
  pointed: ({ coat, dark }) => path("M28 74L30 16Q32 6 42 12L84 44z", coat, edge) + path("M38 60L41 27L64 46z", dark, stroke(dark, 4)),
  floppy: ({ dark }) => path("M52 36C26 22 8 50 14 88Q18 100 30 92C44 82 50 60 62 44z", dark, edge),
  long: ({ dark }) => path("M50 40C22 30 6 66 6 122Q10 146 30 140C50 128 46 70 62 48z", dark, edge) + path("M22 82Q16 104 22 124M32 80Q28 104 34 118", "none", `${stroke(ink, 3)} opacity=".35"`),
  tall: ({ coat, dark }) => path("M34 66C22 30 24 -4 34 -18Q42 -24 50 -12C62 8 68 26 72 48z", coat, edge) + path("M40 52C34 24 34 4 39 -6C48 10 54 28 58 46z", dark),
  tufts: ({ coat, dark }) => path("M22 70Q6 40 14 10Q20 18 26 18Q26 6 34 2Q52 14 78 42z", coat, edge) + path("M30 58Q20 38 26 26Q46 34 58 48z", dark),
  round: ({ coat, dark }) => circle(38, 46, 24, coat, edge) + circle(40, 49, 12, dark),
  large: ({ coat, dark }) => circle(34, 44, 36, coat, edge) + circle(37, 47, 22, dark),
  rabbit: ({ coat, dark }) => path("M52 52C28 26 24 -16 40 -22S70 8 76 42z", coat, edge) + path("M54 36C40 14 38 -6 43 -10S58 12 64 34z", dark),
  pig: ({ coat, dark }) => path("M32 78C12 62 12 32 24 22Q50 20 70 44z", coat, edge) + path("M32 62Q22 44 28 34Q44 36 54 46z", dark),
  bumps: ({ coat }) => circle(58, 46, 27, coat, edge),
  human: ({ coat }) => circle(25, 96, 13, coat, edge),
  fins: ({ dark }) => path("M40 70L2 40L16 66L0 78L18 90L6 108L36 104z", dark, edge),
  antenna: ({ dark, light }) => path("M46 44L30 14", "none", stroke(ink, 12)) + path("M46 44L30 14", "none", stroke(dark, 4)) + circle(29, 12, 10, light, edge) + path("M14 84H34V116H14z", dark, edge),
  none: () => "",
} satisfies Record<string, (look: Figure) => string>;

const marks = {
  mask: ({ light }) => path("M90 62C70 62 34 82 32 104C36 134 62 142 90 142S144 134 148 104C146 82 110 62 90 62z", light) + mirrored(oval(62, 66, 9, 6, light)),
  penguin: ({ dark }) => path("M90 78C80 58 48 62 40 88C34 116 54 142 90 142S146 116 140 88C132 62 100 58 90 78z", dark),
  patch: ({ dark }) => path("M100 46C128 42 148 66 146 92C142 112 112 112 104 96C98 82 92 52 100 46z", dark),
  blaze: ({ light }) => path("M82 38H98C96 60 102 84 116 104H64C78 84 84 60 82 38z", light),
  spots: ({ dark }) => circle(56, 58, 9, dark) + circle(122, 64, 11, dark) + circle(96, 48, 6, dark) + circle(136, 96, 6, dark) + circle(42, 100, 7, dark),
  stripes: ({ dark }) => path("M90 38V58", "none", stroke(dark, 8)) + mirrored(path("M70 40L76 56M28 92L44 96M30 112L44 110", "none", stroke(dark, 7))),
  rings: ({ dark }) => move(7, 0, mirrored(path("M42 98C40 78 60 72 74 80C82 90 74 108 62 112C50 114 44 108 42 98z", dark))),
  bandit: ({ dark, light }) => path("M26 92Q56 66 97 80Q130 66 154 92Q148 112 126 110Q106 108 97 98Q84 110 60 112Q34 112 26 92z", dark) + mirrored(path("M34 74Q50 62 70 68", "none", stroke(light, 7))),
  runes: ({ light }) => path("M90 42L98 54L90 66L82 54z", light) + mirrored(path("M34 88V112M42 118L52 128", "none", stroke(light, 6))),
  stars: () =>
    [[90, 48, 1.2], [60, 56, 0.7], [124, 54, 0.8], [38, 84, 0.6], [144, 86, 0.6], [44, 120, 0.8], [138, 122, 0.7]]
      .map(([x, y, size]) => path("M0 -10Q1 -1 10 0Q1 1 0 10Q-1 1 -10 0Q-1 -1 0 -10z", "#fff6c8", `transform="translate(${x} ${y}) scale(${size})"`))
      .join(""),
  bandage: ({ dark }) => path("M32 70Q90 52 150 74M26 116Q50 108 66 110M116 112Q140 112 154 120M40 132Q90 148 140 132", "none", stroke(dark, 5)),
  icing: ({ light }) => path("M30 84Q36 46 90 40T150 84Q142 72 132 80T112 74T90 78T68 74T48 80T30 84z", light, stroke(light, 4)) + [[56, 58, "#fb5a8f"], [84, 52, "#57c2e8"], [112, 56, "#ffd24d"], [134, 70, "#57c94f"]].map(([x, y, colour]) => circle(x as number, y as number, 5, colour as string)).join(""),
  cracks: ({ light }) => path("M56 42L66 58L58 68M128 44L118 56L126 66L120 72M36 96L46 104", "none", stroke(light, 6)),
} satisfies Record<string, (look: Figure) => string>;

const mouth = (d: string) => path(d, "none", thin);
const tongue = path("M84 131Q90 150 96 131z", "#f0506e", stroke(ink, 3));
const snouts = {
  dog: ({ light }) =>
    oval(90, 119, 37, 26, light) + tongue + mouth("M90 114V123M71 121Q81 135 90 123Q99 135 109 121") +
    path("M77 102Q90 92 103 102Q102 117 90 118T77 102z", ink) + oval(85, 103, 4, 2.5, "#fff", 'opacity=".7"'),
  cat: ({ light }) =>
    oval(78, 121, 18, 15, light) + oval(102, 121, 18, 15, light) + mouth("M76 122Q83 132 90 122Q97 132 104 122M90 112V122") +
    path("M81 105Q90 100 99 105Q97 114 90 115T81 105z", "#ff7d8e", stroke(ink, 3)) + mirrored(path("M52 116L26 110M52 124L28 128", "none", stroke(ink, 3))),
  pig: ({ light }) =>
    path("M62 128Q90 146 118 128", "none", thin) + mirrored(path("M60 134Q46 128 50 108Q60 114 70 130z", "#fff6da", thin)) +
    oval(90, 112, 28, 20, light, edge) + mirrored(oval(81, 112, 5, 8, ink)),
  frog: ({ light }) => path("M32 116Q90 142 148 116Q136 146 90 146T32 116z", light) + mouth("M36 112Q90 142 144 112") + mirrored(oval(82, 96, 3.5, 2.5, ink)),
  bear: ({ light }) => oval(90, 119, 32, 23, light) + mouth("M90 116V126M76 126Q90 138 104 126") + oval(90, 107, 13, 9, ink) + oval(86, 104, 4, 2.5, "#fff", 'opacity=".7"'),
  mouse: ({ light }) => oval(90, 122, 24, 18, light) + mouth("M80 124Q90 132 100 124") + path("M83 128H97V138Q90 142 83 138z", "#fff", stroke(ink, 3)) + circle(90, 110, 8, "#ff7d8e", stroke(ink, 3)) + mirrored(path("M56 118L32 114M56 126L34 130", "none", stroke(ink, 3))),
  grin: ({ light }) =>
    path("M48 112Q90 126 132 112Q128 142 90 142T48 112z", "#5a1f3a", thin) + path("M56 116L64 130L72 120zM124 116L116 130L108 120zM76 121L82 131L90 122L98 131L104 121z", "#fff") + mirrored(path("M60 140Q56 126 62 116L72 136z", "#fff", stroke(ink, 3))) +
    mirrored(oval(83, 104, 4, 3, ink)) + oval(90, 98, 12, 4, light, 'opacity=".5"'),
  dragon: ({ light }) =>
    path("M50 118C48 100 66 92 90 92S132 100 130 118S112 146 90 146S52 136 50 118z", light, edge) + mouth("M56 124Q90 138 124 124") + path("M64 128L69 138L75 131zM116 128L111 138L105 131z", "#fff", stroke(ink, 3)) + mirrored(oval(76, 106, 5, 4, ink)),
  beak: ({ light }) => path("M62 106Q90 84 118 106Q112 130 90 142Q68 130 62 106z", light, edge) + mouth("M66 112Q90 122 114 112"),
  grille: ({ dark }) => path("M56 112H124V136H56z", dark, edge) + path("M70 112V136M84 112V136M98 112V136M112 112V136", "none", stroke(ink, 4)),
  human: () => path("M86 106Q92 110 94 104", "none", thin) + path("M74 120Q90 124 106 120Q102 136 90 136T74 120z", "#a8324a", thin) + path("M78 122Q90 125 102 122L100 127H80z", "#fff"),
  tusks: ({ light }) => oval(90, 120, 36, 24, light) + mouth("M62 122Q90 132 118 122") + path("M79 100H101L96 112H84z", ink) + mirrored(path("M68 126L64 108L78 126z", "#fff", stroke(ink, 3))),
} satisfies Record<string, (look: Figure) => string>;

const skulls = {
  round: "M90 34C50 34 24 62 24 100C24 132 54 148 90 148S156 132 156 100C156 62 130 34 90 34z",
  wide: "M90 42C52 42 30 62 18 100C14 134 50 150 90 150S166 134 162 100C150 62 128 42 90 42z",
  square: "M40 38H140Q156 38 156 56V128Q156 148 138 148H42Q24 148 24 128V56Q24 38 40 38z",
  fox: "M90 34C54 34 28 58 24 88L10 112L30 120C42 138 66 148 90 148S138 138 150 120L170 112L156 88C152 58 126 34 90 34z",
} as const;

const hair = {
  /** Around the whole head, behind it. */
  mane: ({ dark }) => path(Array.from({ length: 32 }, (_, i) => {
    const angle = (i * Math.PI) / 16;
    const radius = i % 2 ? 78 : 96;
    return `${i ? "L" : "M"}${(90 + radius * Math.sin(angle)).toFixed(0)} ${(94 - radius * Math.cos(angle)).toFixed(0)}`;
  }).join("") + "z", dark, stroke(ink, 9)) + path(Array.from({ length: 32 }, (_, i) => {
    const angle = (i * Math.PI) / 16;
    const radius = i % 2 ? 78 : 96;
    return `${i ? "L" : "M"}${(90 + radius * Math.sin(angle)).toFixed(0)} ${(94 - radius * Math.cos(angle)).toFixed(0)}`;
  }).join("") + "z", dark, stroke(dark, 3)),
  fluff: ({ coat }) => {
    const curls = [[28, 76, 20], [22, 104, 22], [34, 130, 22], [58, 146, 20]] as const;
    return mirrored(curls.map(([x, y, r]) => circle(x, y, r, coat, edge)).join("")) + circle(90, 150, 20, coat, edge);
  },
} satisfies Record<string, (look: Figure) => string>;

const crests = {
  fringe: ({ hair = "#5a3a22" }) => path("M22 92C14 40 50 22 92 22S168 44 158 92C150 76 140 68 128 62Q120 74 104 64Q92 76 76 62Q64 78 46 68Q28 78 22 92z", hair, edge),
  curls: ({ hair = "#5a3a22" }) => [[32, 64], [52, 42], [78, 32], [104, 32], [130, 42], [148, 64]].map(([x, y]) => circle(x!, y!, 20, hair, edge)).join("") + path("M30 66Q90 30 150 66Q90 50 30 66z", hair, stroke(hair, 14)),
  tuft: ({ coat }) => path("M70 40Q66 18 80 14Q80 22 88 22Q92 8 106 12Q100 20 110 24Q108 34 112 42z", coat, edge) + path("M72 46Q90 36 110 46z", coat, stroke(coat, 8)),
  mohawk: ({ dark }) => path("M70 42C60 10 78 -10 90 -12C88 -2 100 -4 108 -10C104 6 116 8 122 8C114 20 116 30 112 42z", dark, edge),
} satisfies Record<string, (look: Figure) => string>;

export type Ears = keyof typeof ears;
export type Marks = keyof typeof marks;
export type Snout = keyof typeof snouts;
export type Skull = keyof typeof skulls;
export type Hair = keyof typeof hair;
export type Crest = keyof typeof crests;

/** The joint of a head, at the neck. Heads are drawn in a box of 180 × 160, with room around it for ears and manes. */
export const neck: [x: number, y: number] = [108, 173];
const eyeLevel = ({ eyesUp }: Figure) => (eyesUp ? 18 : 64);
/** The same joint, seen from a face. */
export const neckOfFace = (look: Figure): [x: number, y: number] => [63, 145 - eyeLevel(look)];
/** The head looks a little to the right. */
const turned = (body: string) => move(7, 0, body);

export const head = (look: Figure): Picture => {
  const behind = look.mane ? hair[look.mane](look) : "";
  const cheeks = look.fierce ? "" : mirrored(oval(43, 114, 10, 6, "#ff7d7d", 'opacity=".45"'));
  const brows = look.fierce ? mirrored(path("M44 66L78 80", "none", stroke(ink, 8))) : "";
  const marked = look.marks ? marks[look.marks](look) : "";
  const crest = look.crest ? crests[look.crest](look) : "";
  const face = marked + turned(cheeks + snouts[look.snout ?? "dog"](look) + move(0, look.eyesUp ? -46 : 0, brows));
  const skull = path(skulls[look.skull ?? "round"], look.coat, edge);
  return picture(216, look.mane ? 226 : 184, move(18, 28, behind + mirrored(ears[look.ears ?? "floppy"](look)) + skull + face + crest));
};

/** Eyes open, shut and hurt. */
export const faces = (look: Figure): Record<string, Picture> => {
  const { eyes = "#5a3a22", glowing, eyesUp, fierce } = look;
  const size = fierce ? 0.86 : 1;
  const open = glowing
    ? mirrored(oval(64, 92, 14, 16, eyes, 'opacity=".35"') + oval(64, 92, 9, 12 * size, eyes) + oval(64, 90, 4, 6, "#fff"))
    : eyesUp || fierce
      ? mirrored(oval(64, 92, 13, 14 * size, "#fff", stroke(ink, 4)) + oval(66, 93, 7, 8.5, eyes) + oval(66, 93, 4.5, 6, ink)) + circle(69, 88, 3, "#fff") + circle(117, 88, 3, "#fff")
      : mirrored(oval(64, 92, 10, 13, ink) + oval(64, 94, 7, 9, eyes) + oval(64, 95, 4.5, 6.5, ink)) + circle(68, 87, 4, "#fff") + circle(120, 87, 4, "#fff");
  const colour = glowing ? eyes : ink;
  const set = (body: string) => picture(140, 54, move(-27, -64, turned(body)));
  return {
    eyes: set(open),
    eyes_shut: set(mirrored(path("M54 94Q64 86 74 94", "none", stroke(colour, 5)))),
    eyes_hurt: set(mirrored(path("M56 84L72 93L56 102", "none", stroke(colour, 5)))),
  };
};
