// What figures hold and wear.
import type { Picture } from "../tools/art/atlas";
import { circle, drawEmoji, ink, path, picture, rect, star, stroke } from "./kit";

/** A thing, with the point where it's held or sits, and its angle at rest. */
export interface Gear {
  shows: Picture;
  joint: [x: number, y: number];
  at?: [x: number, y: number];
  angle?: number;
}

const edge = stroke(ink, 5);
const steel = "#dfe6f5";
const wood = "#a8703f";
const gold = "#ffd24d";

/** Drawn around its joint, within a box of those sides. */
const thing = (left: number, top: number, right: number, bottom: number, body: string, more: Partial<Gear> = {}): Gear => ({
  shows: picture(right - left, bottom - top, `<g transform="translate(${-left} ${-top})">${body}</g>`),
  joint: [-left, -top],
  ...more,
});
/** An emoji turned so that it stands up from the hand. */
const emoji = (name: string, size: number, turn = 0, grip = 0.36, angle = -30): Gear => {
  const half = Math.ceil(size * 0.72);
  const up = -size * grip;
  return thing(-half, up - half, half, up + half, `<g transform="translate(0 ${up}) rotate(${turn})">${drawEmoji(name, -size / 2, -size / 2, size, 3.4)}</g>`, { angle });
};
const pole = (top: number, bottom: number, colour = wood) => rect(-6, top, 12, bottom - top, 5, colour, edge);
const both = (body: string) => body + `<g transform="scale(-1 1)">${body}</g>`;

export const weapons = {
  katana: thing(
    -24, -136, 28, 30,
    path("M-7 -16C-10 -60 -4 -100 18 -130C24 -96 20 -50 9 -16z", steel, edge) + path("M-2 -20C-4 -62 2 -96 17 -122", "none", stroke("#ffffff", 4)) +
      rect(-5, -14, 11, 38, 5, "#3d3560", edge) + rect(-17, -20, 34, 9, 4, gold, edge),
    { angle: -38 },
  ),
  axe: thing(
    -56, -122, 56, 36,
    pole(-112, 30) +
      both(path("M5 -108C28 -122 46 -112 50 -100C54 -82 52 -62 46 -48C32 -60 18 -64 5 -62z", steel, edge) + path("M42 -102C46 -86 46 -70 42 -58", "none", stroke("#ffffff", 5))) +
      circle(0, -85, 9, "#3ba2fb", edge),
    { angle: -42 },
  ),
  bow: thing(
    -30, -74, 42, 74,
    path("M-18 -64V64", "none", stroke("#fff6da", 4)) + path("M-18 -64Q30 -44 25 0Q30 44 -18 64", "none", stroke(ink, 19)) +
      path("M-18 -64Q30 -44 25 0Q30 44 -18 64", "none", stroke("#e0975a", 10)) + path("M25 -12V12", "none", stroke("#7a4526", 13)),
    { angle: -24, at: [16, -34] },
  ),
  hammer: thing(
    -48, -126, 48, 36,
    pole(-90, 30) + rect(-42, -120, 84, 48, 10, "#ff8a35", edge) + rect(-42, -120, 20, 48, 8, steel, edge) + rect(22, -120, 20, 48, 8, steel, edge),
    { angle: -44 },
  ),
  wand: thing(
    -36, -136, 36, 40,
    pole(-88, 34, "#5b4a8f") + path("M-14 -84Q-30 -104 -18 -122M14 -84Q30 -104 18 -122", "none", stroke(ink, 14)) + path("M-14 -84Q-30 -104 -18 -122M14 -84Q30 -104 18 -122", "none", stroke(gold, 7)) +
      circle(0, -106, 18, "#ff5fa8", edge) + circle(-6, -112, 5, "#ffffff"),
    { angle: -42 },
  ),
  book: emoji("open-book", 84, 0, 0.2, 0),
  sceptre: thing(
    -40, -116, 40, 34,
    pole(-60, 28, gold) + path("M0 -50C-44 -76 -36 -112 -14 -110Q-4 -108 0 -98Q4 -108 14 -110C36 -112 44 -76 0 -50z", "#ff5f8f", edge) + path("M-20 -92Q-20 -100 -13 -100", "none", stroke("#ffffff", 5)),
    { angle: -30 },
  ),
  wrench: thing(
    -32, -126, 32, 32,
    path("M-9 22V-66C-30 -76 -32 -104 -16 -118V-92L0 -84L16 -92V-118C32 -104 30 -76 9 -66V22Q0 32 -9 22z", steel, edge) + path("M-3 16V-60", "none", stroke("#ffffff", 4)) + rect(-9, -30, 18, 40, 4, "#fb5a5f", edge),
    { angle: -40 },
  ),
  lance: thing(
    -14, -170, 62, 52,
    path("M4 -122Q30 -136 56 -116Q44 -104 54 -84Q28 -100 4 -86z", "#fb5a5f", edge) + pole(-130, 46) + path("M-10 -128L0 -164L10 -128L0 -118z", steel, edge),
    { angle: -28 },
  ),
  boomerang: emoji("boomerang", 92, -45, 0.3, -60),
  dagger: thing(-20, -88, 20, 26, path("M-9 -14L-8 -62L0 -82L8 -62L9 -14z", steel, edge) + path("M-2 -18V-64", "none", stroke("#fff", 4)) + rect(-5, -12, 10, 32, 5, wood, edge) + rect(-15, -18, 30, 9, 4, "#8b8fb0", edge), { angle: -50 }),
  scythe: thing(
    -26, -146, 96, 50,
    path("M-8 -138C34 -148 78 -126 90 -74C66 -102 34 -108 -4 -98z", "#8ff5ff", edge) + path("M2 -128C36 -134 62 -118 76 -96", "none", stroke("#ffffff", 4)) + pole(-140, 44, "#6f5cd0") + circle(0, -118, 9, "#ff5fd8", edge),
    { angle: -30 },
  ),
  star: thing(-44, -152, 44, 46, pole(-70, 40, "#d9dcea") + circle(0, -104, 38, "#fff3b0", 'opacity=".4"') + `<g transform="translate(-40 -146)">${star("yellow", 80).body}</g>`, { angle: -36 }),
  ankh: thing(
    -34, -148, 34, 50,
    pole(-84, 44, gold) + circle(0, -116, 20, "none", stroke(ink, 20)) + circle(0, -116, 20, "none", stroke(gold, 10)) + path("M-24 -82H24", "none", stroke(ink, 20)) + path("M-24 -82H24", "none", stroke(gold, 10)) + circle(0, -116, 9, "#5ff0d8"),
    { angle: -36 },
  ),
  anchor: emoji("anchor", 104, 180, 0.34, -40),
  lolly: emoji("lollipop", 92, 45, 0.34, -36),
  cane: thing(
    -20, -140, 62, 46,
    path("M0 36V-92A23 23 0 0 1 46 -92V-82", "none", stroke(ink, 28)) + path("M0 36V-92A23 23 0 0 1 46 -92V-82", "none", stroke("#ffffff", 18)) + path("M0 26V10M0 -16V-32M0 -58V-74M10 -106L20 -112M36 -110L42 -102", "none", stroke("#fb5a6f", 17)),
    { angle: -34 },
  ),
  bolt: thing(-34, -170, 34, 50, pole(-84, 44, "#d9dcea") + path("M10 -164L-26 -112H-4L-14 -72L26 -126H4z", "#ffe27a", edge), { angle: -30 }),
  fish: emoji("fish", 92, 90, 0.34, -40),
  cleaver: thing(-14, -104, 40, 28, path("M-8 -14V-96H28Q36 -60 30 -24H6z", steel, edge) + circle(18, -84, 5, ink) + rect(-7, -14, 14, 38, 6, wood, edge), { angle: -34 }),
  club: thing(
    -34, -130, 34, 32,
    path("M-8 26L-26 -92Q-24 -122 0 -122T26 -92L8 26Q0 32 -8 26z", wood, edge) + [[-18, -96], [4, -104], [20, -80], [-6, -70], [10, -48]].map(([x, y]) => path(`M${x! - 6} ${y! + 5}L${x} ${y! - 9}L${x! + 6} ${y! + 5}z`, steel, stroke(ink, 3))).join(""),
    { angle: -42 },
  ),
  bamboo: thing(-20, -140, 40, 50, pole(-130, 44, "#7ccb58") + path("M-6 -90H6M-6 -46H6M-6 0H6", "none", stroke("#3f9a4c", 5)) + path("M6 -108Q22 -128 36 -118Q30 -102 6 -104z", "#5cba5a", edge), { angle: -32 }),
  trident: thing(-34, -160, 34, 50, path("M-24 -146V-116Q-24 -96 0 -96T24 -116V-146M0 -150V-96", "none", stroke(ink, 18)) + path("M-24 -144V-116Q-24 -96 0 -96T24 -116V-144M0 -148V-96", "none", stroke(gold, 8)) + pole(-98, 44), { angle: -34 }),
  sickle: thing(-50, -96, 22, 28, path("M2 -34C10 -76 -16 -92 -44 -84C-20 -80 -14 -58 -12 -34z", steel, edge) + pole(-40, 22), { angle: -60 }),
  cheese: emoji("cheese-wedge", 66, 0, 0.2, 0),
  nut: emoji("chestnut", 64, 0, 0.2, 0),
  glove: emoji("boxing-glove", 80, 20, 0.08, 30),
  carrot: emoji("carrot", 96, 135, 0.3, -50),
  bomb: emoji("bomb", 84, 0, 0.22, 0),
  torch: thing(-18, -74, 18, 34, path("M-7 28L-12 -56H12L7 28Q0 34 -7 28z", wood, edge) + rect(-15, -68, 30, 20, 6, "#e8c88f", edge), { angle: -52 }),
  sword: thing(
    -28, -138, 28, 34,
    path("M-10 -18V-108L0 -130L10 -108V-18z", steel, edge) + path("M-3 -22V-108", "none", stroke("#ffffff", 4)) + rect(-5, -14, 10, 40, 5, "#7a4526", edge) + rect(-22, -24, 44, 11, 5, gold, edge) + circle(0, 26, 6, "#fb5a5f", edge),
    { angle: -40 },
  ),
  microphone: emoji("microphone", 92, -45, 0.28, -36),
  magnifier: emoji("magnifying-glass-tilted-left", 100, 45, 0.34, -36),
  shovel: thing(
    -30, -140, 30, 46,
    pole(-84, 32) + rect(-16, 26, 32, 12, 6, "#fb5a5f", edge) + path("M-24 -88V-120Q-24 -132 -12 -132H12Q24 -132 24 -120V-88Q0 -72 -24 -88z", "#fb5a5f", edge) + path("M-13 -92V-118", "none", stroke("#ffffff", 5)),
    { angle: -38 },
  ),
  broom: thing(-30, -130, 30, 50, pole(-90, 44) + path("M-8 -92H8L24 -122Q0 -132 -24 -122z", gold, edge), { angle: -22 }),
} satisfies Record<string, Gear>;

/** `x` and `y` are seen from the head's joint at the neck. */
const hat = (name: string, size: number, x = 4, y = 118): Gear => ({ shows: picture(size + 8, size + 8, drawEmoji(name, 4, 4, size, 3.4)), joint: [size / 2 + 4, size / 2 + 4], at: [x, y] });
const worn = (left: number, top: number, right: number, bottom: number, body: string): Gear => thing(left, top, right, bottom, body);

export const hats = {
  top_hat: hat("top-hat", 96),
  scholar: hat("graduation-cap", 110),
  crown: hat("crown", 80, 4, 120),
  king: hat("crown", 104, 0, 128),
  sunglasses: hat("sunglasses", 104, 7, 54),
  cap: hat("billed-cap", 112, 0, 110),
  // Around the joint at the neck; the top of the skull is at -111.
  band: worn(-120, -100, 74, -32, path("M-58 -66L-114 -92L-98 -64L-116 -40L-58 -50z", "#c22d44", edge) + path("M-68 -74Q0 -96 68 -74V-54Q0 -76 -68 -54z", "#fb4a55", edge) + path("M-18 -84Q0 -87 18 -84V-64Q0 -67 -18 -64z", steel, stroke(ink, 4))),
  plume: worn(
    -76, -180, 76, -62,
    path("M-4 -118C-50 -128 -60 -164 -24 -174C6 -180 34 -158 22 -116z", "#fb5a5f", edge) +
      path("M-68 -68C-70 -112 -36 -126 0 -126S70 -112 68 -68Q0 -92 -68 -68z", gold, edge) + path("M-8 -124H8V-82H-8z", "#ffffff", stroke(ink, 4)),
  ),
  goggles: worn(
    -76, -110, 76, -48,
    path("M-66 -72Q0 -98 66 -72", "none", stroke(ink, 18)) + path("M-66 -72Q0 -98 66 -72", "none", stroke("#7a4a2b", 9)) +
      both(circle(27, -80, 22, "#d9dcea", edge) + circle(27, -80, 13, "#7fd4ff", stroke(ink, 4)) + path("M20 -84Q22 -90 28 -90", "none", stroke("#fff", 4))),
  ),
  cowboy: worn(
    -98, -160, 98, -66,
    path("M-92 -96Q-50 -70 0 -74T92 -96Q80 -66 0 -70T-92 -96z", "#7a4a2b", edge) + path("M-50 -82C-50 -128 -36 -156 -18 -148Q0 -138 18 -148C36 -156 50 -128 50 -82Q0 -72 -50 -82z", "#b67c47", edge) + path("M-50 -92Q0 -80 50 -92", "none", stroke("#fb5a5f", 10)),
  ),
  nemes: worn(
    -80, -128, 80, 6,
    path("M-60 -66C-80 -40 -76 -10 -70 0H-46C-50 -20 -46 -40 -50 -60z", "#3ba2fb", edge) + path("M60 -66C80 -40 76 -10 70 0H46C50 -20 46 -40 50 -60z", "#3ba2fb", edge) +
      path("M-66 -60C-62 -104 -34 -120 0 -120S62 -104 66 -60Q0 -94 -66 -60z", gold, edge) + path("M-38 -106L-30 -82M38 -106L30 -82M-14 -118V-88M14 -118V-88", "none", stroke("#2f6fd0", 8)) + circle(0, -96, 9, "#5ff0d8", stroke(ink, 4)),
  ),
  cupcake: hat("cupcake", 88, 0, 128),
  visor: worn(
    -78, -176, 78, -52,
    path("M-6 -118C-34 -132 -40 -160 -14 -168C16 -174 42 -150 22 -114z", "#3ba2fb", edge) +
      path("M-70 -58C-74 -106 -38 -126 0 -126S74 -106 70 -58Q0 -86 -70 -58z", steel, edge) + path("M-64 -74Q0 -102 64 -74", "none", stroke("#8b94b8", 5)) + path("M-30 -94L-26 -82M0 -100V-88M30 -94L26 -82", "none", stroke(ink, 6)) + path("M-46 -102Q-34 -114 -18 -117", "none", stroke("#ffffff", 5)),
  ),
  deerstalker: worn(
    -84, -144, 84, -58,
    path("M-62 -84C-60 -122 -32 -134 0 -134S60 -122 62 -84Q0 -104 -62 -84z", "#b67c47", edge) + path("M-34 -126Q-24 -106 -26 -94M34 -126Q24 -106 26 -94M-54 -108Q0 -126 54 -108", "none", stroke("#8a5530", 5)) +
      path("M-62 -84Q0 -106 62 -84Q78 -74 70 -64Q0 -92 -70 -64Q-78 -74 -62 -84z", "#8a5530", edge) + circle(0, -134, 8, "#fb5a5f", edge),
  ),
  ribbon: worn(
    24, -138, 108, -72,
    path("M66 -104C48 -128 30 -126 30 -106S50 -80 66 -104C82 -128 102 -124 102 -104S82 -82 66 -104z", "#ff5f8f", edge) + circle(66, -104, 9, "#ffd24d", edge),
  ),
  horns: worn(-92, -168, 92, -62, both(path("M42 -88C80 -98 88 -130 76 -160C64 -132 44 -122 26 -106z", "#fff0cf", edge))),
  antlers: worn(-100, -190, 100, -84, both(path("M28 -98C40 -120 62 -130 62 -178M60 -140Q84 -146 90 -168M48 -124Q36 -140 40 -160", "none", stroke(ink, 20)) + path("M28 -98C40 -120 62 -130 62 -178M60 -140Q84 -146 90 -168M48 -124Q36 -140 40 -160", "none", stroke("#c98d5b", 10)))),
  stem: worn(-46, -164, 60, -96, path("M-16 -104C-18 -130 -6 -146 18 -156L34 -138C18 -134 14 -120 18 -104z", "#57a04a", edge) + path("M18 -128Q44 -142 54 -120Q34 -106 18 -118z", "#7ccb58", edge)),
  flames: worn(-60, -190, 60, -86, path("M-50 -92C-60 -130 -34 -136 -34 -166C-14 -158 -10 -142 -8 -132C-2 -150 4 -168 0 -184C28 -170 34 -148 32 -134Q40 -140 40 -150C58 -130 58 -108 50 -92Q0 -112 -50 -92z", "#ff8a35", edge) + path("M-26 -98C-30 -118 -16 -124 -16 -138C0 -130 2 -126 4 -122Q10 -132 8 -142C26 -128 28 -112 24 -98Q0 -106 -26 -98z", gold)),
  hood_green: worn(-88, -136, 88, 12, path("M-66 4C-86 -40 -84 -128 0 -130S86 -40 66 4H48C60 -30 58 -86 0 -88S-60 -30 -48 4z", "#3f9a4c", edge)),
  pirate: worn(-84, -158, 84, -66, path("M-80 -76Q-60 -150 0 -150T80 -76Q0 -108 -80 -76z", "#3a3550", edge) + path("M-74 -80Q0 -110 74 -80", "none", stroke(gold, 6)) + drawEmoji("skull-and-crossbones", -20, -142, 40, 0)),
  wizard: worn(-92, -206, 92, -66, path("M-84 -82Q0 -110 84 -82Q60 -66 0 -70T-84 -82z", "#4a3f9a", edge) + path("M-52 -86Q-30 -150 -10 -196Q10 -190 24 -170Q14 -168 14 -160Q36 -120 52 -86Q0 -76 -52 -86z", "#6f5cd0", edge) + path("M-52 -92Q0 -80 52 -92", "none", stroke(gold, 9)) + drawEmoji("star", -18, -136, 34, 0)),
  santa: worn(-84, -172, 98, -54, path("M-60 -84C-56 -140 0 -166 52 -146C70 -138 82 -120 80 -96C66 -110 56 -112 52 -106L60 -84z", "#e8485a", edge) + path("M-68 -70Q0 -96 68 -70", "none", stroke(ink, 30)) + path("M-68 -70Q0 -96 68 -70", "none", stroke("#ffffff", 20)) + circle(80, -90, 14, "#fff", edge)),
  space: worn(-94, -150, 94, 26, circle(0, -62, 78, "#bfe8ff", `fill-opacity=".08" stroke="${ink}" stroke-width="16"`) + circle(0, -62, 78, "none", 'stroke="#f4f6ff" stroke-width="9"') + path("M-46 -96Q-36 -116 -14 -122", "none", stroke("#ffffff", 8))),
} satisfies Record<string, Gear>;

export const shields = {
  paw: thing(-46, -56, 46, 56, path("M0 -50Q20 -40 40 -42V0Q38 34 0 50Q-38 34 -40 0V-42Q-20 -40 0 -50z", "#3ba2fb", edge) + path("M0 -38Q16 -30 29 -31V0Q28 26 0 38z", "#7fc8ff") + drawEmoji("paw-prints", -24, -24, 48, 0, 'opacity=".9"')),
  crest: thing(-44, -52, 44, 54, path("M-38 -44Q0 -34 38 -44V0Q36 34 0 48Q-36 34 -38 0z", "#fb5a5f", edge) + path("M0 -38V46M-37 -4H37", "none", stroke("#fff6da", 11)) + circle(0, -4, 11, gold, stroke(ink, 4))),
  barrel: thing(-36, -32, 36, 32, rect(-30, -25, 60, 50, 15, "#b67c47", edge) + path("M-13 -24V24M13 -24V24", "none", stroke("#ffd24d", 7)) + drawEmoji("red-heart", -12, -11, 24, 2.5)),
  round: thing(-44, -44, 44, 44, circle(0, 0, 40, "#b67c47", edge) + circle(0, 0, 28, "none", stroke("#e3b27c", 6)) + circle(0, 0, 10, steel, edge)),
} satisfies Record<string, Gear>;

/** The fire of a torch, in two shapes. */
export const fire: Record<string, Picture> = Object.fromEntries(
  ["M30 84C4 84 0 56 12 40C14 50 20 50 20 44C16 24 26 10 38 4C36 16 58 30 56 56C54 76 46 84 30 84z", "M30 84C6 84 2 58 10 44C14 52 20 50 18 42C12 28 18 14 26 4C30 20 60 26 58 54C56 76 48 84 30 84z"].map((d, i) => [
    i ? "flame2" : "flame",
    picture(62, 88, path(d, "#ff7a2e", edge) + path("M30 78C18 78 14 66 20 54Q26 58 28 48Q44 56 42 68Q40 78 30 78z", "#ffe27a")),
  ]),
);
