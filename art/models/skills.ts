// What skills show: bullets fly to the right and repeat, all else runs through once around the place that it's shown at.
import type { Picture } from "../../tools/art/atlas";
import type { Model, Motion, Part } from "../../tools/art/skeleton";
import { circle, drawEmoji, ink, path, picture, star, stroke, type Tone, tones } from "../kit";

type Pair = [x: number, y: number];
type Moves = Omit<Motion, "seconds">;
type Look = [parts: Record<string, Part>, moves: Moves];

/** Shows several effects at once. */
function all(seconds: number, ...looks: Look[]): Model {
  const parts: Model["parts"] = {};
  const effect: Motion = { seconds };
  looks.forEach(([own, moves], i) => {
    const name = (part: string): string => `${part}${i}`;
    for (const [part, { on, ...rest }] of Object.entries(own)) parts[name(part)] = { ...rest, ...(on && { on: name(on) }) };
    for (const [kind, tracks] of Object.entries(moves)) {
      const named = Object.entries(tracks as Record<string, unknown>).map(([part, keys]) => [name(part), keys]);
      Object.assign(effect, { [kind]: { ...(effect[kind as keyof Motion] as object), ...Object.fromEntries(named) } });
    }
  });
  return { parts, motions: { effect } };
}

interface Tracks {
  move?: (i: number, angle: number) => Pair[];
  size?: (i: number, angle: number) => Pair[];
  turn?: (i: number, angle: number) => number[];
  fade?: (i: number, angle: number) => number[];
}

/** A part for each picture, with a direction of its own. */
function each(pictures: Picture[], tracks: Tracks, part: (i: number) => Part = () => ({})): Look {
  const moves = Object.entries(tracks).map(([kind, track]) => [
    kind,
    Object.fromEntries(pictures.map((_, i) => [`p${i}_`, (track as NonNullable<Tracks["move"]>)(i, ((i + 0.3) * 2 * Math.PI) / pictures.length)])),
  ]);
  return [Object.fromEntries(pictures.map((shows, i) => [`p${i}_`, { shows, ...part(i) }])), Object.fromEntries(moves) as Moves];
}

const times = <T>(count: number, ...of: T[]): T[] => Array.from({ length: count }, (_, i) => of[i % of.length]!);
const emoji = (name: string, size: number, edge = 2): Picture => picture(size + 6, size + 6, drawEmoji(name, 3, 3, size, edge));
const round = (value: number): string => value.toFixed(1);

// Shapes

const jagged = (tone: Tone, size = 140): Picture => {
  const spikes = Array.from({ length: 18 }, (_, i) => {
    const [angle, far] = [(i * Math.PI) / 9, (i % 2 ? 0.2 : i % 4 ? 0.45 : 0.36) * size];
    return `${round(size / 2 + Math.sin(angle) * far)} ${round(size / 2 - Math.cos(angle) * far)}`;
  });
  return picture(size, size, path(`M${spikes.join("L")}z`, tones[tone][0], stroke(tones[tone][1], 6)) + circle(size / 2, size / 2, size * 0.17, "#fff"));
};
const glow = (tone: Tone, size = 150): Picture =>
  picture(size, size, [0.48, 0.36, 0.22].map((far, i) => circle(size / 2, size / 2, size * far, i === 2 ? "#fff" : tones[tone][0], `opacity="${0.28 + i * 0.18}"`)).join(""));
const oval = (tone: Tone, width = 180): Picture => {
  const [x, y] = [width / 2, width / 6];
  const ellipse = (far: number, fill: string, opacity: number) => `<ellipse cx="${x}" cy="${y}" rx="${x * far}" ry="${y * far}" fill="${fill}" opacity="${opacity}"/>`;
  return picture(width, width / 3, ellipse(0.96, tones[tone][0], 0.45) + ellipse(0.64, "#fff", 0.5));
};
const ring = (tone: Tone, width = 220): Picture => {
  const ellipse = (colour: string, thick: number) => `<ellipse cx="${width / 2}" cy="${width / 6}" rx="${width / 2 - 10}" ry="${width / 6 - 8}" fill="none" stroke="${colour}" stroke-width="${thick}"/>`;
  return picture(width, width / 3, ellipse(tones[tone][1], 11) + ellipse("#fff", 4));
};
/** The trace of a blade, from the upper left to the right. */
const crescent = (tone: Tone, width = 170, high = 74): Picture => {
  const shape = `M6 ${high - 8}Q${width * 0.45} ${-high * 0.45} ${width - 6} ${high * 0.5}Q${width * 0.5} ${high * 0.12} 6 ${high - 8}z`;
  return picture(width, high, path(shape, tones[tone][0], stroke(tones[tone][1], 6)) + path(shape, "#fff", 'transform="translate(8 4) scale(.92 .9)"'));
};
const puff = (size: number, fill = "#f4f1ff", edge = "#b9b3dd"): Picture => picture(size, size, circle(size / 2, size / 2, size / 2 - 3, fill, `stroke="${edge}" stroke-width="3"`));
const icicle = (high: number): Picture =>
  picture(46, high, path(`M23 4L40 ${high - 6}H6z`, "#9fe0ff", stroke("#2f78bd", 5)) + path(`M22 16L26 ${high - 12}H14z`, "#fff", 'opacity=".75"'));
const flame = (size: number): Picture => emoji("fire", size, 1.5);
const rock = (size: number): Picture => emoji("rock", size, 2);
const plus = picture(40, 40, path("M15 4h10v11h11v10H25v11H15V25H4V15h11z", "#8ff08a", stroke(ink, 4)) + path("M17 7h5v10h-5z", "#fff", 'opacity=".6"'));
const drop = (size: number): Picture => emoji("droplet", size, 1.5);

const note = (tone: Tone): Picture => {
  const shape = '<ellipse cx="15" cy="38" rx="11" ry="8"/><path d="M22 38V6Q40 10 40 24Q34 16 26 16V38z"/>';
  return picture(48, 52, `<g transform="translate(2 2)"><g fill="${ink}" ${stroke(ink, 8)}>${shape}</g><g fill="${tones[tone][0]}">${shape}</g></g>`);
};

// Looks

const flash = (shows: Picture, large = 1.25): Look => [
  { flash: { shows } },
  { size: { flash: [[0.4, 0.4], [large, large], [large * 0.6, large * 0.6]] }, turn: { flash: [-12, 10, 16] }, fade: { flash: [1, 0.9, 0] } },
];
/** Pieces that fly apart and fall. */
const scatter = (pictures: Picture[], far = 84, fall = 14): Look =>
  each(pictures, {
    move: (_, angle) => [[0, 0], [Math.cos(angle) * far * 0.7, Math.sin(angle) * far * 0.7], [Math.cos(angle) * far, Math.sin(angle) * far * 0.9 - fall]],
    size: () => [[0.4, 0.4], [1.1, 1.1], [0.3, 0.3]],
    turn: (i) => (i % 2 ? [0, 90, 160] : [0, -90, -160]),
    fade: () => [1, 1, 0],
  });
/** Pieces that rise around somebody. */
const rise = (pictures: Picture[], wide = 52, high = 160): Look =>
  each(pictures, {
    move: (i, angle) => [[Math.cos(angle) * wide, 10 + (i % 3) * 14], [Math.cos(angle) * wide * 1.15, high / 2 + (i % 3) * 22], [Math.cos(angle) * wide, high + (i % 3) * 26]],
    size: (i) => [[0, 0], i % 2 ? [1, 1] : [0.75, 0.75], [0.5, 0.5]],
    fade: () => [0.6, 1, 0],
  });
const ground = (shows: Picture, large = 1.1): Look => [
  { ground: { shows } },
  { size: { ground: [[0.3, 0.3], [large, large], [large * 1.1, large * 1.1]] }, fade: { ground: [1, 1, 0] } },
];
const cut = (shows: Picture, angle: number, at: Pair = [0, 0], late = false): Look => [
  { cut: { shows, angle, at } },
  {
    size: { cut: late ? [[0, 0], [0, 0], [1.1, 1.1], [1.2, 0.6]] : [[0.2, 0.6], [1.1, 1.1], [1.2, 0.7], [1.2, 0.2]] },
    move: { cut: [[-26, 12], [0, 0], [10, -4], [16, -6]] },
    fade: { cut: late ? [0, 0, 1, 0] : [1, 1, 0.5, 0] },
  },
];
/** Stands up from the ground, stays and sinks. */
const grow = (pictures: Picture[], place: (i: number) => Pair): Look =>
  each(
    pictures,
    { size: (i) => [[0.6, 0], [1, i % 2 ? 1.1 : 0.9], [1, 1], [1, 1], [0.8, 0]], fade: () => [1, 1, 1, 1, 0.4] },
    (i) => ({ at: place(i), joint: [pictures[i]!.width / 2, pictures[i]!.height - 4] }),
  );
/** Falls from above upon an area, one after another. */
const rain = (pictures: Picture[], wide: number, lean = 60): Look =>
  each(pictures, {
    move: (i) => {
      const [x, y] = [((i * 0.618) % 1) * 2 * wide - wide, ((i * 0.383) % 1) * 120 - 60];
      const keys: Pair[] = times(7, [x - lean * 3, y + 420]);
      const lands = 2 + (i % 4);
      return keys.map((key, k) => (k < lands ? key : [x, y]));
    },
    fade: (i) => Array.from({ length: 7 }, (_, k) => (k < 1 + (i % 4) || k > 2 + (i % 4) ? 0 : 1)),
  });

/** Flies to the right before a trail. */
const bullet = (shows: Picture, trail: Tone, turns = false): Model =>
  all(
    turns ? 0.36 : 0.3,
    each(times(3, glow(trail, 44)), {
      move: (i) => [[-14 - i * 16, 0], [-20 - i * 18, i % 2 ? 5 : -5], [-14 - i * 16, 0]],
      size: (i) => times(3, [0.9 - i * 0.22, 0.9 - i * 0.22] as Pair),
    }),
    [{ body: { shows } }, turns ? { turn: { body: [0, -120, -240, -360] } } : { size: { body: [[1, 1], [1.08, 0.94], [1, 1]] } }],
  );

const stars = (count: number, ...tones: Tone[]): Picture[] => times(count, ...tones).map((tone) => star(tone, 30));
const hit = (tone: Tone, ...pieces: Picture[]): Model => all(0.32, scatter(pieces.length ? pieces : stars(6, tone)), flash(jagged(tone)));

const effects: Record<string, Model> = {
  // Blows
  hit: hit("yellow"),
  hit_heavy: all(0.42, ground(ring("orange")), scatter([...times(4, rock(30)), ...stars(4, "orange")], 110, 30), flash(jagged("orange", 170), 1.4)),
  hit_fire: all(0.42, scatter([...times(5, flame(34)), ...stars(3, "orange")], 90, -20), flash(glow("orange"), 1.3)),
  hit_ice: all(0.4, scatter([...times(4, emoji("snowflake", 28, 1)), ...stars(4, "blue")], 88), flash(jagged("blue"))),
  hit_magic: all(0.4, scatter(stars(8, "purple", "pink"), 88), flash(glow("purple"), 1.3)),
  hit_heart: all(0.45, scatter(times(7, emoji("red-heart", 26), emoji("pink-heart", 22)), 84, -20), flash(glow("pink"), 1.1)),
  hit_water: all(0.42, scatter(times(8, drop(28)), 96, 40), flash(glow("blue"), 1.2)),
  hit_dark: all(0.4, scatter(stars(7, "night", "purple"), 88), flash(jagged("night"))),
  hit_mud: all(0.42, scatter(times(7, puff(24, "#8a5a36", "#5a3820")), 84, 50), flash(puff(90, "#a9713f", "#5a3820"), 0.9)),
  hit_poison: hit("green", ...times(7, puff(22, "#a6e07a", "#27893f"), puff(18, "#c79bff", "#6a34bd"))),
  hit_metal: all(0.36, scatter([...times(3, emoji("nut-and-bolt", 24)), ...stars(5, "white", "yellow")], 92, 20), flash(jagged("white"))),
  firework: all(
    0.7,
    scatter(stars(9, "red", "yellow", "blue"), 70, 10),
    scatter(stars(12, "pink", "green", "yellow", "teal"), 130, 40),
    flash(glow("yellow", 190), 1.3),
  ),

  // Blades, claws and teeth
  slash: all(0.3, cut(crescent("white", 190), -20)),
  slash_fire: all(0.45, cut(crescent("orange", 210), -25), cut(crescent("red", 210), 40, [0, 4], true), scatter(times(6, flame(30)), 90, -30)),
  slash_dark: all(0.45, cut(crescent("purple", 210), -30), cut(crescent("night", 210), 35, [0, 4], true), scatter(stars(6, "purple"), 90)),
  claws: all(0.32, ...[-24, 0, 24].map((x) => cut(crescent("white", 130, 40), -55, [x, x * 0.5]))),
  bite: all(
    0.34,
    ...[1, -1].map((side): Look => {
      const tooth = (x: number, y: number, high: number): string => path(`M${x} ${y}L${x + 9} ${y + high}L${x + 18} ${y + 2}z`, "#fff", stroke(ink, 3));
      const gums = path("M4 56Q14 6 66 4Q118 6 128 56Q112 30 66 28Q20 30 4 56z", "#e2566b", stroke(ink, 5));
      const teeth = picture(132, 66, [tooth(16, 36, 22), tooth(36, 29, 20), tooth(57, 27, 17), tooth(78, 29, 20), tooth(98, 36, 22)].join("") + gums);
      return [
        { teeth: { shows: teeth, angle: side > 0 ? 0 : 180 } },
        { move: { teeth: [[0, 60 * side], [0, 12 * side], [0, 12 * side], [0, 20 * side]] }, fade: { teeth: [0.6, 1, 1, 0] } },
      ];
    }),
  ),
  thrust: all(0.34, [
    { spear: { shows: picture(230, 60, path("M4 30L150 14L226 30L150 46z", tones.teal[0], stroke(tones.teal[1], 6)) + path("M40 30L150 24L206 30L150 36z", "#fff")) } },
    { size: { spear: [[0.2, 1], [1.2, 1.1], [1.3, 0.2]] }, move: { spear: [[-60, 0], [0, 0], [30, 0]] }, fade: { spear: [1, 1, 0] } },
  ], scatter(times(5, drop(24)), 80, 20)),
  punch: all(0.3, flash(jagged("orange", 120)), [{ fist: { shows: emoji("oncoming-fist", 70, 3) } }, { size: { fist: [[0.5, 0.5], [1.2, 1.2], [1, 1]] }, fade: { fist: [1, 1, 0] } }]),

  // Bullets
  arrow: bullet(picture(96, 26, path("M4 13H72", "none", stroke(ink, 11)) + path("M6 13H72", "none", stroke("#e3b27c", 5)) + path("M68 3L94 13L68 23z", "#e4e8f7", stroke(ink, 4)) + path("M2 4L18 13L2 22L10 13z", "#57c94f", stroke(ink, 3))), "white"),
  orb: bullet(picture(54, 54, circle(27, 27, 24, tones.purple[1], stroke(ink, 4)) + circle(27, 27, 15, tones.pink[0]) + circle(20, 19, 6, "#fff")), "purple"),
  book: bullet(emoji("closed-book", 50, 2.5), "yellow", true),
  heart: bullet(emoji("sparkling-heart", 52, 2.5), "pink"),
  boomerang: bullet(emoji("boomerang", 62, 2.5), "orange", true),
  star: bullet(star("yellow", 62), "blue", true),
  mud: bullet(puff(46, "#a9713f", "#5a3820"), "brown"),
  fireball: bullet(picture(64, 56, `<g transform="rotate(-90 32 28)">${drawEmoji("fire", 4, 0, 56, 2)}</g>`), "orange"),
  spark: bullet(puff(22, "#ffe27a", "#ff8a35"), "orange"),
  seed: bullet(emoji("chestnut", 32, 2), "white", true),
  rocket: bullet(picture(66, 66, drawEmoji("firecracker", 4, 4, 58, 2.5)), "red"),
  cleaver: bullet(emoji("kitchen-knife", 54, 2.5), "white", true),
  wave: all(0.4, [{ wave: { shows: emoji("water-wave", 170, 4), joint: [88, 150] } }, { size: { wave: [[1, 0.94], [1.06, 1.06], [1, 0.94]] }, turn: { wave: [0, -5, 0] } }]),
  torch: bullet(picture(60, 104, path("M24 100L18 56H42L36 100Q30 104 24 100z", "#b67c47", stroke(ink, 4)) + drawEmoji("fire", 2, 2, 56, 2.5)), "orange", true),
  disc: bullet(picture(76, 76, `<g transform="translate(76) scale(-1 1)">${drawEmoji("flying-disc", 3, 3, 70, 3)}</g>`), "blue"),
  leaf: bullet(emoji("leaf-fluttering-in-wind", 46, 2), "green"),

  // On the ground and in the air
  ready: all(0.8, ...[1, -1].map((side): Look => [
    { sword: { shows: emoji("dagger", 150, 5), angle: side > 0 ? 180 : 270 } },
    {
      move: { sword: [[-360 * side, 60], [-16 * side, 0], [10 * side, 0], [10 * side, 0], [10 * side, 0]] },
      size: { sword: [[1, 1], [1, 1], [1.15, 1.15], [1.1, 1.1], [1.3, 1.3]] },
      fade: { sword: [0, 1, 1, 1, 0] },
    },
  ]), [{ flash: { shows: jagged("yellow", 170) } }, { size: { flash: [[0, 0], [0, 0], [1.5, 1.5], [0, 0], [0, 0]] } }]),
  smoke: all(0.45, scatter([70, 54, 62, 48, 66, 52, 58].map((size) => puff(size)), 70, -24)),
  quake: all(0.6, ground(ring("brown", 420), 1.2), ground(ring("orange", 280), 1.3), grow(times(7, rock(54), rock(40)), (i) => [(i - 3) * 56, (i % 2) * 26 - 10])),
  ice_spikes: all(0.7, ground(oval("blue", 200)), grow([70, 110, 84, 60].map(icicle), (i) => [(i - 1.5) * 32, (i % 2) * -8])),
  blizzard: all(
    0.7,
    ...[0, 1].map((turn): Look => each(times(9, emoji("snowflake", 30, 1), puff(18, "#fff", "#93d9ff"), emoji("snowflake", 22, 1)), {
      move: (i, angle) => Array.from({ length: 9 }, (_, k): Pair => {
        const at = angle + (k * Math.PI) / 4 + turn;
        return [Math.cos(at) * (70 + (i % 3) * 34), Math.sin(at) * 26 + 20 + (i % 4) * 34 + turn * 14];
      }),
      turn: () => [0, 180, 360],
    })),
  ),
  wall: all(0.9, ground(oval("grey", 200)), grow([emoji("brick", 60), emoji("brick", 60), emoji("brick", 60)], (i) => [(i - 1) * 46, 0])),
  shield: all(0.8, ground(oval("blue", 170)), [
    { dome: { shows: picture(180, 200, '<ellipse cx="90" cy="100" rx="82" ry="92" fill="#7fd4ff" opacity=".3"/><ellipse cx="90" cy="100" rx="82" ry="92" fill="none" stroke="#d6f3ff" stroke-width="8"/>'), at: [0, 80] } },
    { size: { dome: [[0.2, 0.2], [1.1, 1.1], [1, 1], [1, 1]] }, fade: { dome: [0.6, 1, 0.9, 0] } },
  ], rise([emoji("shield", 40), ...stars(4, "blue")], 50, 110)),
  heal: all(0.9, ground(oval("green")), rise([plus, star("green", 26), plus, star("yellow", 22), plus, star("green", 26)])),
  hearts: all(0.9, ground(oval("pink")), rise(times(7, emoji("red-heart", 32), star("pink", 24), emoji("pink-heart", 26)))),
  repair: all(0.9, ground(oval("yellow")), rise([emoji("wrench", 44), plus, emoji("gear", 36), plus, emoji("nut-and-bolt", 30)], 56, 130)),
  galaxy: all(1, ground(oval("purple", 200)), rise([emoji("ringed-planet", 40), star("yellow", 30), star("blue", 24), emoji("glowing-star", 34), star("pink", 26), star("yellow", 22)], 60, 150)),
  charge: all(0.5, ground(ring("yellow")), rise(stars(7, "yellow", "orange"), 50, 130)),
  fog: all(1, each(times(12, glow("green", 150), glow("purple", 110)), {
    move: (i, angle) => [[Math.cos(angle) * 40, 30], [Math.cos(angle) * 110, 40 + (i % 3) * 26], [Math.cos(angle) * 130, 50 + (i % 3) * 30]],
    size: () => [[0.2, 0.2], [1, 1], [1.2, 1.2]],
    fade: () => [0.7, 0.9, 0],
  })),
  hypnosis: all(0.8, [{ eye: { shows: emoji("cyclone", 110, 3), at: [0, 70] } }, { turn: { eye: [0, 120, 240, 360] }, size: { eye: [[0.2, 0.2], [1.1, 1.1], [1, 1], [0.4, 0.4]] }, fade: { eye: [0.6, 1, 1, 0] } }]),
  sleep: all(1, rise(times(4, ...[30, 38, 46].map((size) => picture(size, size, path(`M${size * 0.2} ${size * 0.2}H${size * 0.8}L${size * 0.2} ${size * 0.8}H${size * 0.8}`, "none", stroke(ink, size * 0.3)) + path(`M${size * 0.2} ${size * 0.2}H${size * 0.8}L${size * 0.2} ${size * 0.8}H${size * 0.8}`, "none", stroke("#93d9ff", size * 0.14))))), 30, 150)),
  breath: all(0.5, each(times(9, flame(64), flame(48)), {
    move: (i, angle) => [[0, 0], [130 + (i % 3) * 30, Math.sin(angle) * 40], [300 + (i % 3) * 50, Math.sin(angle) * 110]],
    size: () => [[0.3, 0.3], [1, 1], [1.5, 1.5]],
    fade: () => [1, 1, 0],
  }, () => ({ angle: -90 }))),

  // Of the trainer
  pot: all(0.9, ground(oval("orange", 170)), grow([emoji("pot-of-food", 96, 3)], () => [0, 0]), rise(times(4, puff(30), puff(22)), 24, 110)),
  meal: all(0.9, ground(oval("orange")), rise([emoji("meat-on-bone", 42), plus, emoji("poultry-leg", 40), plus, emoji("bone", 34), plus])),
  notes: all(0.7, scatter(times(8, note("yellow"), note("pink"), note("blue")), 120, -40)),
  whistle: all(0.9, ground(ring("red", 170)), rise([emoji("crossed-swords", 44), note("yellow"), star("red", 26), note("orange"), star("orange", 28)], 52, 140)),
  kennel: all(1, ground(oval("yellow", 190)), grow([emoji("house", 118, 3)], () => [0, 0]), rise([emoji("shield", 34), ...stars(4, "yellow", "blue")], 66, 110)),
  leash: all(0.5, ...[1, -1].map((side): Look => [
    { chain: { shows: emoji("chains", 120, 3), angle: side > 0 ? 0 : 90 } },
    { move: { chain: [[-150 * side, 40], [0, 0], [0, 0], [0, 0]] }, size: { chain: [[1.3, 1.3], [1, 1], [0.8, 0.8], [0.85, 0.85]] }, fade: { chain: [0.3, 1, 1, 0] } },
  ])),
  cheer: all(1, ground(ring("yellow", 170)), rise([emoji("megaphone", 42), star("yellow", 28), emoji("party-popper", 40), star("pink", 26), emoji("high-voltage", 36), star("blue", 26)], 56, 150)),
  bonefall: all(0.9, rain(times(14, emoji("bone", 54), emoji("bone", 40), emoji("bone", 66, 3)), 170)),
  starfall: all(0.9, rain(times(10, star("yellow", 44), emoji("glowing-star", 52), star("blue", 34)), 150)),
};

export default Object.fromEntries(Object.entries(effects).map(([name, model]) => [`battleSkillRes/prefabs/${name}`, model])) satisfies Record<string, Model>;
