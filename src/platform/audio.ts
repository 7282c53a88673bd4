import { lasting, State } from "@/extension/basecore/state";

/** A decoded sound file. */
export interface Sound {
  /** In seconds. */
  readonly duration: number;
}

/** Plays sounds; each playback has an id of its own. */
export interface Audio {
  decode(bytes: Uint8Array): Promise<Sound>;
  /** `ended` is called when a sound that does not loop has played to its end. */
  play(sound: Sound, volume: number, loop: boolean, ended: () => void): number;
  setVolume(id: number, volume: number): void;
  pause(id: number): void;
  resume(id: number): void;
  stop(id: number): void;
  stopAll(): void;
  /** Advances players without a clock of their own. */
  step(dt: number): void;
}

interface Playback {
  sound: AudioBuffer;
  loop: boolean;
  ended: () => void;
  volume: number;
  paused: boolean;
  gain?: GainNode;
  /** Undefined while paused. */
  source?: AudioBufferSourceNode;
  /** Offset where it was started, and when, in seconds. */
  offset: number;
  since: number;
}

/** Milliseconds after which a sound that can't start has ended: without a device the browser's clock stands still. */
const NO_DEVICE_MILLISECONDS = 1000;

/** Plays sounds in the browser. */
class WebAudio implements Audio {
  /** Created with the page, since some browsers freeze for a moment then. */
  private readonly context = new AudioContext();
  /** The player has touched the page: browsers allow no sound before. */
  private isAllowed = false;
  private readonly decoder = new OfflineAudioContext(1, 1, 44_100);
  private readonly playing = new Map<number, Playback>();
  private lastId = 0;

  constructor() {
    for (const type of ["pointerdown", "pointerup", "keydown"]) addEventListener(type, () => this.wake(), true);
    // Pauses all sound in the background.
    document.addEventListener("visibilitychange", () => {
      if (this.isAllowed) void this.context[document.hidden ? "suspend" : "resume"]();
    });
  }

  decode(bytes: Uint8Array): Promise<Sound> {
    return this.decoder.decodeAudioData(bytes.slice().buffer);
  }

  play(sound: Sound, volume: number, loop: boolean, ended: () => void): number {
    const id = ++this.lastId;
    // Otherwise all sounds so far would play at the first touch.
    const isSkipped = !this.isAllowed && !loop;
    const playback: Playback = { sound: sound as AudioBuffer, loop, ended, volume, paused: isSkipped, offset: 0, since: 0 };
    this.playing.set(id, playback);
    if (isSkipped) {
      setTimeout(() => this.end(id));
      return id;
    }
    this.resume(id);
    if (playback.source && !loop) {
      setTimeout(() => {
        if (playback.source && this.context.currentTime === playback.since) this.end(id);
      }, NO_DEVICE_MILLISECONDS);
    }
    return id;
  }

  setVolume(id: number, volume: number): void {
    const playback = this.playing.get(id);
    if (!playback) return;
    playback.volume = volume;
    if (playback.gain) playback.gain.gain.value = volume;
  }

  pause(id: number): void {
    const playback = this.playing.get(id);
    if (!playback) return;
    playback.paused = true;
    if (!playback.source) return;
    playback.offset = (playback.offset + this.context.currentTime - playback.since) % playback.sound.duration;
    this.silence(playback);
  }

  resume(id: number): void {
    const playback = this.playing.get(id);
    if (!playback) return;
    playback.paused = false;
    const { context } = this;
    if (!this.isAllowed || playback.source) return;
    if (!playback.gain) {
      playback.gain = new GainNode(context, { gain: playback.volume });
      playback.gain.connect(context.destination);
    }
    const source = new AudioBufferSourceNode(context, { buffer: playback.sound, loop: playback.loop });
    source.onended = () => this.end(id);
    source.connect(playback.gain);
    source.start(0, playback.offset);
    Object.assign(playback, { source, since: context.currentTime });
  }

  stop(id: number): void {
    const playback = this.playing.get(id);
    if (!playback) return;
    this.playing.delete(id);
    this.silence(playback);
    playback.gain?.disconnect();
  }

  /** Called at a sound's end. */
  private end(id: number): void {
    const playback = this.playing.get(id);
    this.stop(id);
    playback?.ended();
  }

  stopAll(): void {
    for (const id of this.playing.keys()) this.stop(id);
  }

  step(): void {}

  private wake(): void {
    if (this.context.state !== "running") void this.context.resume();
    if (this.isAllowed) return;
    this.isAllowed = true;
    for (const [id, { paused }] of this.playing) if (!paused) this.resume(id);
  }

  private silence(playback: Playback): void {
    if (!playback.source) return;
    playback.source.onended = null;
    playback.source.stop();
    playback.source = undefined;
  }
}

/** Plays nothing, but ends sounds after their duration. */
class SilentAudio implements Audio {
  private readonly playing = new Map<number, { remainingSeconds: number; isRunning: boolean; ended: () => void }>();
  private lastId = 0;

  async decode(bytes: Uint8Array): Promise<Sound> {
    return { duration: lengthOf(bytes) ?? 1 };
  }

  play({ duration }: Sound, _volume: number, loop: boolean, ended: () => void): number {
    this.playing.set(++this.lastId, { remainingSeconds: loop ? Infinity : duration, isRunning: true, ended });
    return this.lastId;
  }

  setVolume(): void {}

  pause(id: number): void {
    const playback = this.playing.get(id);
    if (playback) playback.isRunning = false;
  }

  resume(id: number): void {
    const playback = this.playing.get(id);
    if (playback) playback.isRunning = true;
  }

  stop(id: number): void {
    this.playing.delete(id);
  }

  stopAll(): void {
    this.playing.clear();
  }

  step(dt: number): void {
    for (const [id, playback] of this.playing) {
      if (playback.isRunning) playback.remainingSeconds -= dt;
      if (playback.remainingSeconds > 0) continue;
      this.playing.delete(id);
      playback.ended();
    }
  }
}

/** Seconds of a FLAC file, read from its first block. */
function lengthOf(bytes: Uint8Array): number | undefined {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.length);
  if (bytes.length < 26 || view.getUint32(0) !== 0x664c6143) return undefined;
  return view.getUint32(22) / (view.getUint32(18) >>> 12);
}

/** The page has one player for all restarts of the client. */
const web = lasting<{ audio?: Audio }>({});
const current = new State<Audio>(() => (typeof AudioContext === "undefined" ? new SilentAudio() : (web.audio ??= new WebAudio())));

export const audio = {
  get now(): Audio {
    return current.value;
  },
  use: (port: Audio): void => void (current.value = port),
};
