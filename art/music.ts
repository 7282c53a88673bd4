// Music and sounds as short texts.
import { mix, type Note, type Voice } from "../tools/art/synth";

const steps: Record<string, number> = { c: 0, d: 2, e: 4, f: 5, g: 7, a: 9, b: 11 };

/** The frequency of a note such as a4, c#5 or bb3. */
export function pitch(note: string): number {
  const [, letter, sign, octave] = /^([a-g])([#b]?)(\d)$/.exec(note)!;
  const half = steps[letter!]! + (sign === "#" ? 1 : sign === "b" ? -1 : 0) + (Number(octave) - 4) * 12;
  return 440 * 2 ** ((half - 9) / 12);
}

export interface Song {
  /** Beats a minute. */
  tempo: number;
  /** One chord per bar: its notes from the bass up. */
  chords: string[];
  /** Half beats parted by blanks: a note, "." for a rest, "-" to hold the one before. Bars are parted by "|". */
  tune: string;
  lead: Voice;
  /** How the chords are played, in half beats: the number of a chord's note, or a rest. */
  pattern: string;
  /** Half beats of a bar: "o" a low drum, "x" a light one. */
  drums?: string;
}

const rate = 12000;

export function song({ tempo, chords, tune, lead, pattern, drums = "" }: Song): Uint8Array {
  const half = 30 / tempo;
  const bar = half * 8;
  const notes: Note[] = [];
  chords.forEach((chord, i) => {
    const [bass, ...upper] = chord.split(" ").map(pitch);
    const at = i * bar;
    notes.push({ at, length: bar * 0.45, pitch: bass!, volume: 0.5, voice: "bass" }, { at: at + bar / 2, length: bar * 0.4, pitch: bass!, volume: 0.38, voice: "bass" });
    for (const pitch of upper) notes.push({ at, length: bar * 0.9, pitch, volume: 0.1, voice: "pad" });
    pattern.split(" ").forEach((step, j) => {
      if (step !== ".") notes.push({ at: at + j * half, length: half, pitch: upper[Number(step) % upper.length]! * (Number(step) >= upper.length ? 2 : 1), volume: 0.16, voice: "wood" });
    });
    [...drums.replace(/ /g, "")].forEach((hit, j) => {
      if (hit === "o") notes.push({ at: at + j * half, length: 0.12, pitch: 130, to: 50, volume: 0.5, voice: "drum" });
      if (hit === "x") notes.push({ at: at + j * half, length: 0.03, pitch: 6000, volume: 0.07, voice: "snap" });
    });
  });
  const halves = tune.replace(/\|/g, " ").trim().split(/\s+/);
  if (halves.length !== chords.length * 8) throw new Error(`a tune of ${halves.length} half beats for ${chords.length} bars`);
  halves.forEach((note, i) => {
    if (note === "." || note === "-") return;
    const held = halves.slice(i + 1).findIndex((next) => next !== "-");
    notes.push({ at: i * half, length: half * (1 + (held < 0 ? 0 : held)) * 0.92, pitch: pitch(note), volume: lead === "flute" ? 0.2 : 0.3, voice: lead });
  });
  return mix(notes, bar * chords.length, rate, true);
}

/** A short sound of some notes: voice, pitch (a note or hertz, with what it glides to), start, length, volume. */
export type Tone = [voice: Voice, pitch: string | number | [from: number, to: number], at: number, length: number, volume?: number];

export function sound(...tones: Tone[]): Uint8Array {
  const notes = tones.map(([voice, height, at, length, volume = 1]): Note => {
    const [from, to] = Array.isArray(height) ? height : [typeof height === "string" ? pitch(height) : height, undefined];
    return { voice, pitch: from, to, at, length, volume };
  });
  return mix(notes, Math.max(...notes.map(({ at, length }) => at + length)) + 0.25, 22050);
}

/** Notes one after another. */
export function sequence(voice: Voice, notes: string, gap: number, length = gap * 2, volume = 1): Tone[] {
  return notes.split(" ").map((note, i) => [voice, note, i * gap, length, volume]);
}
