// A small synthesiser that mixes notes of a few instruments into a mono file.

import { flac } from "./flac";

export interface Note {
  /** Start and length in seconds. */
  at: number;
  length: number;
  /** Frequency in hertz, and the one it glides to. */
  pitch: number;
  to?: number;
  volume: number;
  voice: Voice;
}

export type Voice = keyof typeof voices;

type Wave = (phase: number, seconds: number) => number;

interface Sound {
  attack: number;
  /** Seconds until a struck note has faded to a third. Without it a note keeps its volume. */
  decay?: number;
  release: number;
  wave: Wave;
}

const sine = (phase: number) => Math.sin(phase * 2 * Math.PI);
const triangle = (phase: number) => 1 - 4 * Math.abs((phase % 1) - 0.5);
/** Deterministic noise. */
const noise = (phase: number) => {
  const value = Math.sin(Math.floor(phase * 2) * 127.1) * 43758.5453;
  return 2 * (value - Math.floor(value)) - 1;
};

const voices = {
  bell: {
    attack: 0.003,
    decay: 0.28,
    release: 0.1,
    wave: (p, t) => sine(p) + 0.35 * sine(2 * p) * Math.exp(-t * 6) + 0.25 * sine(4 * p) * Math.exp(-t * 14),
  },
  wood: { attack: 0.002, decay: 0.1, release: 0.05, wave: (p, t) => sine(p) + 0.5 * sine(3.9 * p) * Math.exp(-t * 40) },
  flute: { attack: 0.05, release: 0.12, wave: (p, t) => sine(p + 0.012 * sine(t * 5.2)) + 0.18 * sine(2 * p) + 0.06 * sine(3 * p) },
  pad: { attack: 0.35, release: 0.7, wave: (p) => 0.5 * sine(p) + 0.35 * sine(p * 1.004) + 0.35 * sine(p * 0.997) + 0.12 * sine(2 * p) },
  bass: { attack: 0.01, decay: 0.6, release: 0.08, wave: (p) => 0.8 * sine(p) + 0.3 * triangle(p) },
  horn: { attack: 0.03, release: 0.1, wave: (p) => 0.7 * sine(p) + 0.4 * sine(2 * p) + 0.25 * sine(3 * p) + 0.1 * sine(4 * p) },
  drum: { attack: 0.002, decay: 0.07, release: 0.05, wave: (p) => sine(p) },
  air: { attack: 0.04, decay: 0.12, release: 0.08, wave: noise },
  snap: { attack: 0.001, decay: 0.025, release: 0.02, wave: noise },
} satisfies Record<string, Sound> as Record<string, Sound>;

/** Mixes notes into a file of a given length. In a loop, notes beyond the end continue at the beginning. */
export function mix(notes: Note[], seconds: number, rate: number, loop = false): Uint8Array {
  const samples = new Float32Array(Math.round(seconds * rate));
  for (const note of notes) {
    const { attack, decay, release, wave } = voices[note.voice]!;
    const start = Math.round(note.at * rate);
    const total = Math.round((note.length + release * 3) * rate);
    let phase = 0;
    for (let i = 0; i < total; i++) {
      const t = i / rate;
      const glide = note.to ? note.pitch * (note.to / note.pitch) ** Math.min(1, t / note.length) : note.pitch;
      phase += glide / rate;
      const place = loop ? (start + i) % samples.length : start + i;
      if (place >= samples.length) break;
      const fadeIn = Math.min(1, t / attack);
      const decayed = decay ? Math.exp(-t / decay) : 1;
      const fadeOut = t > note.length ? Math.exp(-(t - note.length) / release) : 1;
      samples[place]! += wave(phase, t) * fadeIn * decayed * fadeOut * note.volume;
    }
  }
  if (loop) resound(samples, rate);
  // The last fifth of a second fades out.
  const fadedSamples = loop ? 0 : Math.round(rate * 0.2);
  for (let i = 1; i <= fadedSamples; i++) samples[samples.length - i]! *= i / fadedSamples;
  const loudest = samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0.001);
  const power = Math.sqrt(samples.reduce((sum, sample) => sum + sample * sample, 0.001) / samples.length);
  // Normalises short sounds by their peak, music by its average volume.
  const volume = loop ? Math.min(0.12 / power, 0.95 / loudest) : 0.7 / loudest;
  return flac(samples.map((sample) => sample * volume), rate);
}

/** Adds reverb to a loop. Echoes continue from its end to its beginning. */
function resound(samples: Float32Array, rate: number): void {
  const echoes = new Float32Array(samples.length);
  for (const delay of [0.0297, 0.0371, 0.0411, 0.0437]) {
    const line = new Float32Array(Math.round(delay * rate));
    let dull = 0;
    // The first pass only fills the delay lines.
    for (let i = 0; i < samples.length * 2; i++) {
      const echo = line[i % line.length]!;
      dull += (echo - dull) * 0.6;
      line[i % line.length] = samples[i % samples.length]! + dull * 0.78;
      if (i >= samples.length) echoes[i - samples.length]! += echo;
    }
  }
  for (let i = 0; i < samples.length; i++) samples[i]! += echoes[i]! * 0.07;
}
