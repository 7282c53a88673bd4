import { EventEmitter } from "node:events";
import { readFileSync } from "node:fs";
import type { WebSocket } from "ws";
import { Stage } from "@/engine/Stage";
import { App } from "@/platform/app";
import { files } from "@/platform/files";
import { http } from "@/platform/http";
import { sockets } from "@/platform/sockets";
import { seededRandom, seedOf } from "@/rules/random";
import { type GameServer, type ServerOptions, startServer } from "../../server";
import { browse } from "../../test/support/browse";
import { readAsset, useServer } from "../../test/support/client";
import type { Random } from "./Random";

const FRAME_SECONDS = 0.05;
const realTimers = { setTimeout, setInterval, clearTimeout, clearInterval };

/** Returned by the simulated `setTimeout` and `setInterval`, as Node's own code expects it. */
class Timer {
  at = 0;

  constructor(
    private readonly clock: () => number,
    readonly act: () => void,
    private readonly delay: number,
    readonly repeats: boolean,
  ) {
    this.refresh();
  }

  refresh(): this {
    this.at = this.clock() + this.delay;
    return this;
  }

  ref = (): this => this;
  unref = (): this => this;
}

/** A client and its server in which time passes by `step` alone, so that the same seed always makes the same run. */
export class StillWorld {
  /** Frames that answers of the server take. */
  lag = 0;
  /** While true, nothing arrives. */
  isHeld = false;
  server!: GameServer;
  private clock = 1.8e12;
  private frame = 0;
  private loading = 0;
  private arriving: { at: number; act: () => void }[] = [];
  private links = new Set<EventEmitter>();
  /** Number of requests so far, by kind. */
  private readonly asked = new Map<string, number>();
  private readonly seed: number;
  private readonly timers = new Set<Timer>();
  private readonly real = { now: Date.now, random: Math.random, ...realTimers };

  private constructor(random: Random) {
    const start = this.clock;
    this.seed = random.int(2 ** 32);
    Date.now = () => this.clock;
    performance.now = () => this.clock - start;
    Math.random = () => random.int(2 ** 32) / 2 ** 32;
    const wait = (repeats: boolean) => (act: (...args: unknown[]) => void, delay = 0, ...args: unknown[]) => {
      const timer = new Timer(() => this.clock, () => act(...args), delay, repeats);
      this.timers.add(timer);
      return timer;
    };
    const clear = (timer: Timer): void => void this.timers.delete(timer);
    Object.assign(globalThis, { setTimeout: wait(false), setInterval: wait(true), clearTimeout: clear, clearInterval: clear });
  }

  static async begin(random: Random, options?: ServerOptions): Promise<StillWorld> {
    const game = new StillWorld(random);
    game.server = await startServer(options);
    game.connect();
    return game;
  }

  private connect(): void {
    const { server } = this;
    useServer(server);
    files.use({ read: (address) => this.read(address), url: (address) => address });
    // A keep-alive connection would only end by the server's own timer.
    const ask = browse({ connection: "close" });
    http.use((address) => this.trackLoading(ask(address)));
    sockets.use((_address, handlers) => {
      const link = new EventEmitter();
      const end = (): void => {
        if (this.links.delete(link)) link.emit("close");
      };
      const serverSide = {
        send: (bytes: Uint8Array) => this.queueArrival(() => this.links.has(link) && handlers.message(bytes)),
        ping: (text: string) => this.queueArrival(() => this.links.has(link) && link.emit("pong", Buffer.from(text))),
        close: () => this.queueArrival(() => (end(), handlers.close(1000, ""))),
        terminate: () => this.queueArrival(() => (end(), handlers.close(1006, ""))),
      };
      this.links.add(link);
      this.queueArrival(() => {
        server.join(Object.assign(link, serverSide) as unknown as WebSocket);
        handlers.open();
      });
      const send = (bytes: Uint8Array): void => {
        const kind = bytes.subarray(5, 7).join(); // Module and command.
        const times = (this.asked.get(kind) ?? 0) + 1;
        this.asked.set(kind, times);
        this.runSeeded(`${kind} ${times}`, () => link.emit("message", Buffer.from(bytes)));
      };
      return { send, close: end };
    });
  }

  /** Whether nothing is on its way to the client. */
  get isQuiet(): boolean {
    return !this.arriving.length;
  }

  /** Runs the game for some seconds. Loading takes no game time. */
  async step(seconds = FRAME_SECONDS): Promise<void> {
    for (const end = this.clock + seconds * 1000; this.clock < end; ) {
      await this.pass(FRAME_SECONDS);
      Stage.Ins.step(FRAME_SECONDS);
      // The server only answers after it has saved.
      await new Promise(setImmediate);
    }
  }

  /** Leaves the game in the background for some seconds: it draws no frames, but hears the server. */
  async hide(seconds: number): Promise<void> {
    App.Ins.notify("hide");
    for (const end = this.clock + seconds * 1000; this.clock < end; ) {
      await this.pass(1);
      await new Promise(setImmediate);
    }
    App.Ins.notify("show");
  }

  /** Lets time pass for all but the frames. */
  private async pass(seconds: number): Promise<void> {
    await this.finishLoading();
    this.clock += seconds * 1000;
    this.frame++;
    const due = this.isHeld ? [] : this.arriving.filter(({ at }) => at <= this.frame);
    this.arriving = this.arriving.filter((one) => !due.includes(one));
    for (const { act } of due) act();
    this.runTimers();
    this.runSeeded(`${this.frame}`, () => this.server.world.checkTime());
  }

  private async finishLoading(): Promise<void> {
    do await new Promise(setImmediate);
    while (this.loading);
  }

  async until(holds: () => unknown, seconds = 60): Promise<void> {
    for (let left = seconds; !holds(); left -= FRAME_SECONDS) {
      if (left < 0) throw new Error(`never came true: ${holds}`);
      await this.step();
    }
  }

  /** Breaks all connections. */
  breakConnections(): void {
    for (const session of this.server.sessions) session.close();
  }

  async end(): Promise<void> {
    // Files that are still loading would arrive in the next game.
    await this.finishLoading();
    const { now, random, ...timers } = this.real;
    Date.now = now;
    Reflect.deleteProperty(performance, "now");
    Math.random = random;
    Object.assign(globalThis, timers);
    await this.server.close();
  }

  /** Runs `act` with random numbers that depend only on the seed and on `what`. */
  private runSeeded(what: string, act: () => void): void {
    const { random } = Math;
    Math.random = seededRandom(seedOf(`${this.seed} ${what}`));
    act();
    Math.random = random;
  }

  private runTimers(): void {
    for (const timer of [...this.timers].filter(({ at }) => at <= this.clock).sort((one, other) => one.at - other.at)) {
      if (!this.timers.has(timer)) continue;
      if (timer.repeats) timer.refresh();
      else this.timers.delete(timer);
      timer.act();
    }
  }

  /** Queues an arrival, never ahead of earlier ones. */
  private queueArrival(act: () => void): void {
    const at = Math.max(this.frame + 1 + this.lag, this.arriving.at(-1)?.at ?? 0);
    this.arriving.push({ at, act });
  }

  /** Reads local files synchronously, to keep the order of the requests. */
  private async read(address: string): Promise<Uint8Array> {
    return /^https?:/.test(address) ? this.trackLoading(readAsset(address)) : new Uint8Array(readFileSync(`build/assets/${address}`));
  }

  private async trackLoading<T>(load: Promise<T>): Promise<T> {
    this.loading++;
    try {
      return await load;
    } finally {
      this.loading--;
    }
  }
}
