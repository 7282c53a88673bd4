// Synthesises a dog's voice: a sound source shaped by a mouth that opens and closes.

import { flac } from "./flac";

export interface Dog {
  /** Pitch of an ordinary bark, in hertz. */
  pitch: number;
  /** Length of the head; 1 for a medium-sized dog. */
  size: number;
  /** Hoarseness, from 0 to 1. */
  rough?: number;
}

/** Values at equal intervals over a call. */
type Curve = readonly number[];

interface Call {
  seconds: number;
  /** Multiples of the dog's pitch. */
  pitch: Curve;
  /** From 0 for closed to 1 for wide open. */
  mouth: Curve;
  volume: Curve;
  /** Shares of breath noise and of rattling. */
  air: number;
  rattle: number;
  /** Tremolo frequency in hertz. */
  tremble?: number;
}

const calls = {
  woof: {
    seconds: 0.2, pitch: [0.72, 1.15, 1.08, 0.8, 0.6], mouth: [0.1, 0.9, 1, 0.5, 0.1],
    volume: [0, 1, 1, 0.8, 0.5, 0.25, 0.1, 0], air: 0.3, rattle: 0.35,
  },
  yap: { seconds: 0.11, pitch: [1.1, 1.6, 1.45, 1], mouth: [0.3, 1, 0.9, 0.3], volume: [0, 1, 0.9, 0.6, 0.25, 0], air: 0.18, rattle: 0.15 },
  howl: {
    seconds: 1.15, pitch: [0.62, 0.95, 1.12, 1.15, 1.14, 1.08, 0.92, 0.7], mouth: [0.1, 0.35, 0.3, 0.25, 0.25, 0.2, 0.1, 0],
    volume: [0, 0.4, 0.55, 0.6, 0.6, 0.5, 0.3, 0], air: 0.05, rattle: 0, tremble: 5.5,
  },
  growl: {
    seconds: 0.6, pitch: [0.2, 0.23, 0.25, 0.24, 0.27, 0.25], mouth: [0.05, 0.2, 0.25, 0.3, 0.4, 0.2],
    volume: [0, 0.4, 0.5, 0.6, 0.6, 0], air: 0.22, rattle: 0.8, tremble: 24,
  },
  whine: {
    seconds: 0.42, pitch: [1.5, 1.9, 2.1, 1.85, 1.4], mouth: [0, 0.1, 0.15, 0.1, 0],
    volume: [0, 0.35, 0.5, 0.4, 0], air: 0.06, rattle: 0, tremble: 9,
  },
  huff: { seconds: 0.16, pitch: [0.5, 0.45, 0.4], mouth: [0.2, 0.5, 0.2], volume: [0, 0.45, 0], air: 0.95, rattle: 0 },
} satisfies Record<string, Call> as Record<string, Call>;

const RATE = 22050;
/** Seconds of silence between two calls, and for a ".". */
const SECONDS = { gap: 0.055, rest: 0.12 };
/** Limits for the peak and for the average, since long sounds seem louder than short ones. */
const VOLUME = { peak: 0.7, whole: 0.17 };
/** Resonances of the mouth: frequencies when closed and open in hertz, bandwidth and volume. */
const RINGS = [
  { shut: 380, open: 950, width: 130, volume: 1 },
  { shut: 1050, open: 1750, width: 220, volume: 0.55 },
  { shut: 2700, open: 3100, width: 380, volume: 0.25 },
];

function at(curve: Curve, ratio: number): number {
  const place = ratio * (curve.length - 1);
  const i = Math.min(Math.floor(place), curve.length - 2);
  // Smooth, since corners would be audible.
  const part = (1 - Math.cos((place - i) * Math.PI)) / 2;
  return curve[i]! + (curve[i + 1]! - curve[i]!) * part;
}

const loudestOf = (samples: number[]): number => samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0.001);

/** Returns the sound of a line: names of calls separated by spaces, with "." for a pause. */
export function speak({ pitch, size, rough = 0 }: Dog, line: string): Uint8Array {
  // Large dogs are a little slower.
  const pace = 0.75 + size * 0.25;
  const said: number[] = [];
  let seed = 1;
  const noise = (): number => ((seed = (seed * 48271) % 0x7fffffff) / 0x7fffffff) * 2 - 1;
  for (const word of line.split(" ")) {
    const call = calls[word];
    if (!call && word !== ".") throw new Error(`no dog says ${word}`);
    if (call) said.push(...sing(call, pace));
    said.push(...Array.from({ length: Math.round((call ? SECONDS.gap : SECONDS.rest) * pace * RATE) }, () => 0));
  }
  const power = Math.sqrt(said.reduce((sum, sample) => sum + sample * sample, 0.001) / said.length);
  const volume = Math.min(VOLUME.peak / loudestOf(said), VOLUME.whole / power);
  return flac(Float32Array.from(said, (sample) => sample * volume), RATE);

  function sing(call: Call, pace: number): number[] {
    const { tremble = 0 } = call;
    const rattle = Math.min(1, call.rattle + rough * 0.4);
    const air = Math.min(1, call.air + rough * 0.15);
    const count = Math.round(call.seconds * pace * RATE);
    const rings = RINGS.map(() => [0, 0] as [number, number]);
    let [phase, drift] = [0, 0];
    const sung = Array.from({ length: count }, (_, i) => {
      const [ratio, t] = [i / count, i / RATE];
      drift += (noise() - drift) * 0.01;
      const height = pitch * at(call.pitch, ratio) * (1 + drift * rattle * 0.5 + (tremble && 0.018 * Math.sin(t * tremble * 2 * Math.PI)));
      phase += (height / RATE) * 2 * Math.PI;
      // Sum of all overtones, each weaker than the one below.
      const fall = Math.exp(-height / 2200);
      const tone = ((1 - fall) * Math.sin(phase)) / (1 - 2 * fall * Math.cos(phase) + fall * fall);
      const throat = tone * (1 - rattle * 0.45 * (1 + Math.sin(phase / 2))) * (1 - air) + noise() * air * 0.3;
      const mouth = at(call.mouth, ratio);
      let heard = throat * 0.15;
      RINGS.forEach(({ shut, open, width, volume }, n) => {
        const ring = rings[n]!;
        const decay = Math.exp((-Math.PI * width) / RATE);
        const turn = Math.cos((2 * Math.PI * (shut + (open - shut) * mouth)) / size / RATE);
        const value = (1 - decay) * throat * 2 + 2 * decay * turn * ring[0] - decay * decay * ring[1];
        ring[1] = ring[0];
        ring[0] = value;
        heard += value * volume;
      });
      return heard;
    });
    const most = loudestOf(sung);
    return sung.map((sample, i) => (sample / most) * at(call.volume, i / count));
  }
}
