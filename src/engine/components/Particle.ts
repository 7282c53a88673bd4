import { RefClass } from "@/extension/basecore/ClassUtils";
import { SpriteFrame } from "../assets";
import { Bundle } from "../Bundle";
import { Drawable } from "./Drawable";

/** A flying picture. Its position is relative to the node's anchor. */
export interface Speck {
  x: number;
  y: number;
  speedX: number;
  speedY: number;
  age: number;
  life: number;
  angle: number;
  spin: number;
}

/** A value and its greatest deviation to either side. */
type Spread = readonly [value: number, stray: number];
/** A value at the start and at the end of a speck's life. */
type Change = readonly [start: number, end: number];

const pick = ([value, stray]: Spread): number => value + stray * (Math.random() * 2 - 1);

/** Sends out specks over the node's area that fly, change and vanish. */
@RefClass
export class Particle extends Drawable {
  static readonly Ended = "particles-ended";

  frame: SpriteFrame | null = null;
  private path = "";
  /** Specks a second. */
  rate = 20;
  /** Seconds for which it sends out specks; 0 for no end. */
  duration = 0;
  life: Spread = [1, 0.2];
  speed: Spread = [100, 30];
  /** Direction of the start, in degrees counter-clockwise from the right. */
  direction: Spread = [90, 30];
  gravity: readonly [x: number, y: number] = [0, 0];
  /** Factor of the picture's size. */
  size: Change = [1, 0];
  opacity: Change = [255, 0];
  /** Degrees a second. */
  spin: Spread = [0, 0];
  /** Whether they brighten what is behind them. */
  glow = false;
  playOnLoad = true;
  /** Factor of the usual speed. */
  pace = 1;

  readonly specks: Speck[] = [];
  private time = 0;
  /** Specks that are to be sent out, with the fraction of the next one. */
  private dueSpecks = 0;
  private isSending = false;

  /** Path of the picture, in place of `frame`. */
  get source(): string {
    return this.path;
  }

  set source(path: string) {
    if (path === this.path) return;
    this.path = path;
    const show = (frame: SpriteFrame): void => {
      if (path === this.path) this.frame = frame;
    };
    if (path) Bundle.asset(path, SpriteFrame).then(show, (error: unknown) => this.logError(error));
  }

  override start(): void {
    if (this.playOnLoad) this.play();
  }

  /** Restarts the particles. */
  play(): void {
    this.specks.length = this.time = this.dueSpecks = 0;
    this.isSending = true;
    this.redraw();
  }

  /** Stops sending out specks. Those on their way fly on. */
  stop(): void {
    this.isSending = false;
  }

  override update(seconds: number): void {
    if (!this.isSending && !this.specks.length) return;
    const dt = seconds * this.pace;
    for (const speck of this.specks) this.move(speck, dt);
    for (let i = this.specks.length - 1; i >= 0; i--) {
      const { age, life } = this.specks[i]!;
      if (age >= life) this.specks.splice(i, 1);
    }
    if (this.isSending) this.send(dt);
    this.redraw();
    if (!this.isSending && !this.specks.length) this.node.emit(Particle.Ended, this);
  }

  private send(dt: number): void {
    const sendingTime = this.duration ? Math.min(dt, this.duration - this.time) : dt;
    this.time += dt;
    this.dueSpecks += sendingTime * this.rate;
    for (; this.dueSpecks >= 1; this.dueSpecks--) this.specks.push(this.newSpeck());
    if (this.duration && this.time >= this.duration) this.isSending = false;
  }

  private newSpeck(): Speck {
    const { x, y, width, height } = this.node.rect;
    const direction = (pick(this.direction) * Math.PI) / 180;
    const speed = pick(this.speed);
    return {
      x: x + width * Math.random(),
      y: y + height * Math.random(),
      speedX: Math.cos(direction) * speed,
      speedY: Math.sin(direction) * speed,
      age: 0,
      life: pick(this.life),
      angle: 0,
      spin: pick(this.spin),
    };
  }

  private move(speck: Speck, dt: number): void {
    speck.age += dt;
    speck.speedX += this.gravity[0] * dt;
    speck.speedY += this.gravity[1] * dt;
    speck.x += speck.speedX * dt;
    speck.y += speck.speedY * dt;
    speck.angle += speck.spin * dt;
  }
}
