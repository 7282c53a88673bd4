// Heroes and monsters: how each one looks. Models, busts and avatars are put together from the parts drawn here.
import type { Picture } from "../tools/art/atlas";
import { circle, down, draw, ink, line, move, path, picture, rect } from "./kit";

export interface Figure {
  coat: string;
  /** Muzzle, brows and paws. */
  light: string;
  ears?: "pointed" | "floppy" | "long";
  /** Ears, tail tip and patches. */
  dark: string;
  marks?: "mask" | "patch" | "blaze" | "spots";
  eyes?: string;
  tunic: string;
  trim: string;
  hat?: Gear;
  weapon?: Gear;
  shield?: Gear;
  cape?: string;
  /** An emoji in place of a dog's head; `turned` when it looks to the left. */
  head?: string;
  turned?: true;
  tailless?: true;
  /** Its eyes are shut on pictures. */
  asleep?: true;
}

/** An emoji that is worn or held: its size, its offset from the place where it sits, and its angle. */
export type Gear = [emoji: string, size: number, x?: number, y?: number, angle?: number];

const oval = (x: number, y: number, width: number, height: number, fill: string, more = "") =>
  `<ellipse cx="${x}" cy="${y}" rx="${width}" ry="${height}" fill="${fill}" ${more}/>`;
const mirrored = (width: number, body: string) => body + `<g transform="translate(${width}) scale(-1 1)">${body}</g>`;
const edge = line(ink, 5);

const ears: Record<NonNullable<Figure["ears"]>, (figure: Figure) => string> = {
  pointed: ({ coat, dark }) => path("M28 74L30 16Q32 6 42 12L84 44z", coat, edge) + path("M38 60L41 27L64 46z", dark, line(dark, 4)),
  floppy: ({ dark }) => path("M52 36C26 22 8 50 14 88Q18 100 30 92C44 82 50 60 62 44z", dark, edge),
  long: ({ dark }) => path("M50 40C22 30 10 66 14 112Q18 132 34 126C50 116 44 70 62 48z", dark, edge),
};

const marks: Record<NonNullable<Figure["marks"]>, (figure: Figure) => string> = {
  mask: ({ light }) => path("M90 62C70 62 34 82 32 104C36 134 62 142 90 142S144 134 148 104C146 82 110 62 90 62z", light) + mirrored(180, oval(62, 66, 9, 6, light)),
  patch: ({ dark }) => path("M100 46C128 42 148 66 146 92C142 112 112 112 104 96C98 82 92 52 100 46z", dark),
  blaze: ({ light }) => path("M82 38H98C96 60 102 84 116 104H64C78 84 84 60 82 38z", light),
  spots: ({ dark }) => circle(56, 58, 9, dark) + circle(122, 64, 11, dark) + circle(96, 48, 6, dark) + circle(136, 96, 6, dark) + circle(42, 100, 7, dark),
};

const open = (colour: string) => mirrored(180, oval(64, 92, 10, 13, ink) + oval(64, 94, 7, 9, colour) + oval(64, 95, 4.5, 6.5, ink)) + circle(68, 87, 4, "#fff") + circle(120, 87, 4, "#fff");
const shut = mirrored(180, path("M54 94Q64 86 74 94", "none", line(ink, 5)));
const hurt = mirrored(180, path("M56 84L72 93L56 102", "none", line(ink, 5)));

/** The head looks a little to the right. */
const turned = (body: string) => move(7, 0, body);

export const head = (figure: Figure): Picture => {
  if (figure.head) {
    const face = draw(figure.head, 22, 8, 140, 4);
    return picture(180, 160, figure.turned ? `<g transform="translate(180) scale(-1 1)">${face}</g>` : face);
  }
  const skull = "M90 34C50 34 24 62 24 100C24 132 54 148 90 148S156 132 156 100C156 62 130 34 90 34z";
  const snout =
    oval(90, 119, 37, 26, figure.light) +
    path("M84 131Q90 150 96 131z", "#f0506e", line(ink, 3)) +
    path("M90 114V123M71 121Q81 135 90 123Q99 135 109 121", "none", line(ink, 4)) +
    path("M77 102Q90 92 103 102Q102 117 90 118T77 102z", ink) +
    oval(85, 103, 4, 2.5, "#fff", 'opacity=".7"');
  const cheeks = mirrored(180, oval(43, 114, 10, 6, "#ff7d7d", 'opacity=".45"'));
  const marked = figure.marks ? marks[figure.marks](figure) : "";
  return picture(180, 160, mirrored(180, ears[figure.ears ?? "floppy"](figure)) + path(skull, figure.coat, edge) + marked + turned(cheeks + snout));
};

export const faces = ({ eyes = "#5a3a22" }: Figure): Record<string, Picture> => ({
  eyes: picture(180, 160, turned(open(eyes))),
  eyes_shut: picture(180, 160, turned(shut)),
  eyes_hurt: picture(180, 160, turned(hurt)),
});

export const gear = ([name, size, , , angle = 0]: Gear): Picture => {
  const box = Math.ceil(size * 1.42);
  return picture(box, box, `<g transform="rotate(${angle} ${box / 2} ${box / 2})">${draw(name, (box - size) / 2, (box - size) / 2, size)}</g>`);
};

export const body = ({ tunic, trim, light }: Figure): Picture =>
  picture(
    110,
    100,
    path("M55 6C80 6 94 26 98 56C100 82 84 94 55 94S10 82 12 56C16 26 30 6 55 6z", tunic, edge) +
      path("M55 12C68 12 76 30 76 50S68 62 55 62S34 66 34 50S42 12 55 12z", light) +
      path("M14 66Q55 82 96 66V78Q55 94 14 78z", trim) +
      rect(46, 70, 18, 16, 4, "#ffd65c", line(ink, 3)),
  );

export const arm = ({ tunic, coat }: Figure): Picture =>
  picture(50, 70, path("M25 8C38 8 42 22 40 40H10C8 22 12 8 25 8z", tunic, edge) + path("M10 40H40C44 62 34 66 25 66S6 62 10 40z", coat, edge));

export const leg = ({ light, trim }: Figure): Picture => picture(56, 50, path("M14 6H42V24H14z", trim, edge) + path("M8 44C4 30 14 22 28 22S52 30 48 44z", light, edge));

export const tail = ({ coat, dark }: Figure): Picture =>
  picture(70, 80, path("M62 72C30 74 8 56 12 26", "none", line(ink, 25)) + path("M62 72C30 74 8 56 12 26", "none", line(coat, 16)) + path("M12 30V26", "none", line(dark, 16)));

export const cape = (colour: string): Picture => picture(130, 120, path("M40 8H90L122 104Q106 92 92 108Q78 94 65 110Q52 94 38 108Q24 92 8 104z", down(colour, ink), edge));

export const heroes: Record<string, Figure> = {
  1001: { coat: "#f0a04b", light: "#fff3dd", dark: "#c96f2a", ears: "pointed", marks: "mask", tunic: "#e64b4b", trim: "#8c2036", weapon: ["dagger", 100, 18, 18, 180], cape: "#e64b4b" },
  1002: { coat: "#8b95a8", light: "#f7f9ff", dark: "#5b6478", ears: "pointed", marks: "mask", eyes: "#47b8ff", tunic: "#3b82e8", trim: "#1f4f9e", weapon: ["axe", 100, 20, 22, 90] },
  1003: { coat: "#f3d9a8", light: "#fffaf0", dark: "#b9824a", ears: "floppy", tunic: "#4caf50", trim: "#2b6b34", weapon: ["bow-and-arrow", 100, 12, 8, 45] },
  1004: { coat: "#ffffff", light: "#ffffff", dark: "#3a3a4a", ears: "floppy", marks: "spots", tunic: "#ff8a35", trim: "#b4491a", weapon: ["hammer", 96, 20, 22, 90], shield: ["shield", 84] },
  1005: { coat: "#4a4560", light: "#e8b98a", dark: "#37334a", ears: "pointed", marks: "blaze", tunic: "#7a4fd0", trim: "#452a86", weapon: ["magic-wand", 96, 24, 24], hat: ["top-hat", 96] },
  1006: { coat: "#c98a55", light: "#fff3dd", dark: "#7a4526", ears: "long", marks: "blaze", tunic: "#35b8ad", trim: "#16706f", weapon: ["open-book", 72, 14, 0], hat: ["graduation-cap", 110] },
  1007: { coat: "#fff6f2", light: "#ffffff", dark: "#f5b8c8", ears: "pointed", tunic: "#f77fd0", trim: "#a83f8c", weapon: ["growing-heart", 70, 18, 6], hat: ["crown", 80, 4, 2] },
  1008: { coat: "#6b4a38", light: "#f0cfa0", dark: "#46302a", ears: "floppy", marks: "mask", tunic: "#ffc031", trim: "#b5730f", weapon: ["wrench", 90, 16, 20, 90], hat: ["sunglasses", 104, 7, -64] },
  1009: { coat: "#f7c95c", light: "#fff8e0", dark: "#e09a2b", ears: "long", tunic: "#4a66d8", trim: "#28378f", weapon: ["guitar", 100, 14, 4], cape: "#4a66d8" },
  1010: { coat: "#ffffff", light: "#ffffff", dark: "#c77b3e", ears: "floppy", marks: "patch", tunic: "#5b5f7a", trim: "#33364f", weapon: ["boomerang", 84, 16, 8, 180] },
  1011: { coat: "#3b3560", light: "#8f7fe0", dark: "#241f42", ears: "pointed", marks: "mask", eyes: "#c77dff", tunic: "#5a2fa8", trim: "#2c1560", weapon: ["dagger", 100, 18, 18, 180], cape: "#241f42" },
  1012: { coat: "#dfe6ff", light: "#ffffff", dark: "#8fa2ff", ears: "pointed", eyes: "#5aa8ff", tunic: "#3d4bb0", trim: "#1f2769", weapon: ["shooting-star", 80, 14, 4], cape: "#5a6be0" },
};

export const monsters: Record<string, Figure> = {
  2001: { head: "cat-face", coat: "#ffb02e", light: "#ffd98a", dark: "#d67d00", tunic: "#5b5f7a", trim: "#33364f", weapon: ["kitchen-knife", 84, 18, 18, 90] },
  2002: { head: "fox", coat: "#ff822d", light: "#fff3dd", dark: "#a33f10", tunic: "#4b7f52", trim: "#2c4f33", weapon: ["dagger", 90, 18, 18, 180] },
  2003: { head: "boar", turned: true, coat: "#8c5a4a", light: "#c9927c", dark: "#5f3a30", tunic: "#7d3f3f", trim: "#4f2323", weapon: ["axe", 100, 20, 22, 90] },
  2004: { head: "frog", tailless: true, coat: "#44911b", light: "#86d72f", dark: "#2f6a12", tunic: "#c08a3a", trim: "#7d541c", weapon: ["magic-wand", 90, 22, 22] },
  2005: { head: "tiger-face", coat: "#ffb02e", light: "#fff3dd", dark: "#54332d", tunic: "#b53b3b", trim: "#6f1f2c", weapon: ["boxing-glove", 70, 16, 0] },
  2006: { head: "panda", coat: "#433b6b", light: "#f4f4f4", dark: "#433b6b", tunic: "#e5e0d0", trim: "#8a8270" },
  2007: { head: "ogre", coat: "#f8312f", light: "#ff8a7a", dark: "#8c1230", tunic: "#5c3f7d", trim: "#372450", weapon: ["hammer", 110, 22, 26, 90] },
  2008: { head: "dragon-face", turned: true, coat: "#44911b", light: "#c6f08a", dark: "#1f6a2f", tunic: "#e0a020", trim: "#8c5a08", weapon: ["fire", 80, 16, 12], cape: "#b52a2a" },
  XG_01: { head: "mouse-face", coat: "#9b9b9b", light: "#d3d3d3", dark: "#636363", tunic: "#7a5a3c", trim: "#4f3824" },
  XG_02: { head: "hamster", coat: "#a56953", light: "#d3883e", dark: "#6d4534", tunic: "#3f7a7a", trim: "#235050" },
};

/** The player's own figure. */
export const summoners: Record<string, Figure> = {
  ZZX_skin_01: { head: "boy", tailless: true, coat: "#ffc83d", light: "#8c5a3c", dark: "#6d4534", tunic: "#3b82e8", trim: "#1f4f9e", weapon: ["bone", 76, 18, 18], hat: ["billed-cap", 110, 0, -6] },
};
