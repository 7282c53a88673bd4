import load from "libflacjs";

const library = load("release");
await new Promise<void>((done) => (library.isReady() ? done() : library.on("ready", () => done())));

/** Low bits of each 16-bit sample that are cleared. They are inaudible and take the most space. */
const UNHEARD = 4;
const BEST = 8;

/** Returns a mono FLAC file, which all browsers play and loop without a gap. */
export function flac(samples: Float32Array, rate: number): Uint8Array {
  const step = 2 ** UNHEARD;
  const values = Int32Array.from(samples, (sample) => Math.round((sample * 32767) / step) * step);
  const encoder = library.create_libflac_encoder(rate, 1, 16, BEST, values.length, false, 0);
  const parts: Uint8Array[] = [];
  if (library.init_encoder_stream(encoder, (bytes) => void parts.push(bytes.slice())) !== 0) throw new Error("no FLAC encoder");
  const done = library.FLAC__stream_encoder_process_interleaved(encoder, values, values.length);
  if (!done || !library.FLAC__stream_encoder_finish(encoder)) throw new Error("a sound could not be encoded");
  library.FLAC__stream_encoder_delete(encoder);
  return new Uint8Array(Buffer.concat(parts));
}
