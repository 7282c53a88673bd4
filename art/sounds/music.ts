import { song } from "../music";

const C = "c3 c4 e4 g4";
const Am = "a2 a3 c4 e4";
const F = "f2 a3 c4 f4";
const G = "g2 b3 d4 g4";
const Em = "e3 b3 e4 g4";
const Dm = "d3 a3 d4 f4";

export default {
  "resources/audio/bgm/bgm": song({
    tempo: 104,
    chords: [C, Am, F, G, C, Em, F, G],
    lead: "bell",
    tune: `e5 . g5 . c6 - b5 g5 | a5 - e5 . c5 - . . | f5 . a5 . c6 - a5 f5 | g5 - d5 . b4 - . .
      | e5 . g5 . c6 - d6 e6 | b5 - g5 . e5 - . . | a5 - f5 g5 a5 c6 a5 - | g5 - . d5 g5 - . .`,
    pattern: "0 . 2 1 0 . 2 1",
    drums: "o . x . o x x .",
  }),
  "resources/audio/bgm/login1": song({
    tempo: 84,
    chords: [F, G, Em, Am, F, G, C, C],
    lead: "flute",
    tune: `a4 - c5 - f5 - e5 - | d5 - - b4 g4 - - . | g4 - b4 - e5 - d5 - | c5 - - - a4 - . .
      | a4 - c5 - f5 - g5 - | d5 - - e5 d5 - b4 - | c5 - - - - - g4 - | c5 - - - - - . .`,
    pattern: "0 1 2 3 4 3 2 1",
  }),
  "resources/audio/bgm/login2": song({
    tempo: 92,
    chords: [C, G, Am, F, C, G, F, G],
    lead: "bell",
    tune: `c5 - e5 - g5 - e5 - | d5 - b4 - g4 - . . | c5 - e5 - a5 - g5 - | f5 - - - c5 - . .
      | e5 - g5 - c6 - g5 - | b5 - g5 - d5 - . . | a5 - g5 f5 e5 - f5 - | d5 - - - g5 - . .`,
    pattern: "0 . 1 2 . 1 2 .",
  }),
  "resources/audio/bgm/home": song({
    tempo: 88,
    chords: [C, F, C, G, Am, F, Dm, G],
    lead: "wood",
    tune: `g5 e5 c5 e5 g5 - e5 - | a5 f5 c5 f5 a5 - . . | g5 e5 c5 e5 g5 - c6 - | b5 g5 d5 - g5 - . .
      | c6 - b5 a5 e5 - a5 - | a5 - g5 f5 c5 - f5 - | f5 - e5 d5 a4 - d5 - | g5 - . b4 d5 - . .`,
    pattern: "0 . 1 . 2 . 1 .",
    drums: ". . x . . . x .",
  }),
  "resources/audio/bgm/store": song({
    tempo: 112,
    chords: [F, G, Em, Am, Dm, G, C, C],
    lead: "bell",
    tune: `a5 . f5 . c5 f5 a5 . | b5 . g5 . d5 g5 b5 . | g5 . e5 . b4 e5 g5 . | a5 - e5 c5 a4 - . .
      | f5 . a5 . d6 - c6 a5 | b5 . g5 . d5 - . . | e5 g5 c6 - g5 e5 c5 - | c6 - . . . . . .`,
    pattern: ". 0 . 1 . 2 . 1",
    drums: "o . x x o . x .",
  }),
  "resources/audio/bgm/dance": song({
    tempo: 120,
    chords: [Am, F, C, G, Am, F, G, Em],
    lead: "bell",
    tune: `a5 . a5 c6 . a5 e5 . | f5 . a5 . c6 . a5 . | g5 . g5 c6 . g5 e5 . | d5 . g5 . b5 - . .
      | e6 . c6 . a5 . c6 . | a5 . f5 . a5 c6 . . | b5 . g5 . d6 . b5 . | b5 - g5 . e5 - . .`,
    pattern: "0 . 1 2 0 . 1 2",
    drums: "o x x x o x x x",
  }),
};
