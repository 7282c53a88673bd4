import type { MiniGameSaveGoatMapLO } from "@/config/minigame";
import type { Component } from "@/engine/Component";
import { ProgressBar } from "@/engine/components/ProgressBar";
import { angleTo, type Point } from "@/engine/geometry";
import { Node, NodeEvent } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import type { TouchEvent } from "@/engine/Touch";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { type AnyClass, RefClass } from "@/extension/basecore/ClassUtils";
import { State } from "@/extension/basecore/state";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { loadWithRetry } from "@/platform/loadWithRetry";
import { distance, Outcome, Piece, piecesOf } from "@/rules/saveGoat/board";
import type { GoatWorld } from "@/rules/saveGoat/GoatWorld";
import { inkFor, lengthOf, LineLogic } from "@/rules/saveGoat/LineLogic";
import { Crowd } from "../../../min_game/field/Crowd";
import { GameField } from "../../../min_game/field/GameField";
import { BeeAI } from "./ai/BeeAI";
import { BalloonComponent, BeeSpawnPointComponent, CrackRockComponent, GoatComponent, GotItemComponent, Mood } from "./Pieces";
import { PoolManager } from "./utils/PoolManager";

/** Distance from which a bee frightens the goat. */
const FRIGHT_DISTANCE = 170;
/** Number of last seconds that the clock ticks aloud. */
const SECONDS_ALOUD = 3;
const SHORTEST_LINE = 40;
const WARNING_COLOR = 0xff9d96;

export type SaveGoatLevel = Pick<MiniGameSaveGoatMapLO, "time" | "tips" | "beeCount" | "stoneCrackPercent" | "points" | "mapData">;

/** Returns the points of the solution, which the table lists as x, y, x, y … */
export function solutionOf({ points }: SaveGoatLevel): Point[] {
  const numbers = points ?? [];
  const solution: Point[] = [];
  for (let i = 0; i < numbers.length; i += 2) solution.push({ x: numbers[i]!, y: numbers[i + 1]! });
  return solution;
}

/** Draws a line on a layer of its own, with a node per segment. */
export function drawLine(crowd: Crowd, points: readonly Point[]): void {
  crowd.show(points.slice(1), (node, to, i) => {
    const from = points[i]!;
    node.setPosition((from.x + to.x) / 2, (from.y + to.y) / 2);
    node.angle = angleTo(from, to);
    for (const part of node.children) part.width = distance(from, to) + part.height;
  });
}

function moodOf(goat: Point, { outcome, bees }: GoatWorld): Mood {
  if (outcome === Outcome.Saved) return Mood.Saved;
  if (outcome !== Outcome.Open) return Mood.Hurt;
  return bees.some((bee) => distance(bee, goat) < FRIGHT_DISTANCE) ? Mood.Afraid : Mood.Calm;
}

const running = new State<SaveGoatManager | undefined>(() => undefined);

/** Runs a level: the player draws a line, lets go of it, and then the goat has to hold out until the time is over. */
@RefClass
export class SaveGoatManager extends bind(GameField, {
  balloonsLayer: Node, playersLayer: Node, lineLayer: Node, touchNode: Node, stop: Node, timerLabel: GameLabel, clock: Node,
  inkBar: ProgressBar,
}) {
  static get ins(): SaveGoatManager | undefined {
    return running.value;
  }

  /** Prefabs of the pieces, and of the line's segments. */
  pieces: Prefab[] = [];
  stretch: Prefab | null = null;
  onOver = (_outcome: Outcome): void => {};
  /** Seconds that the line has held. */
  duration = 0;
  private level: SaveGoatLevel | undefined;
  private makeWorld: (() => GoatWorld) | undefined;
  private world: GoatWorld | undefined;
  /** What the player draws. Once let go of, it falls as `world.line`. */
  private line: LineLogic | undefined;
  private nodes: Node[] = [];
  private goats: GoatComponent[] = [];
  private balloons: BalloonComponent[] = [];
  /** The goat that each balloon carries. */
  private carriedGoats: (GoatComponent | undefined)[] = [];
  private rocks: CrackRockComponent[] = [];
  private hives: BeeSpawnPointComponent[] = [];
  private drops: GotItemComponent[] = [];
  private bees: BeeAI[] = [];
  private stretches: Crowd | undefined;
  private gameTime = 0;

  override onLoad(): void {
    running.value = this;
    for (const prefab of this.pieces) PoolManager.ins.setPrefab(prefab.name, prefab);
  }

  override onEnable(): void {
    const { touchNode } = this.ui;
    touchNode.oneFinger = true;
    this.listen(touchNode, NodeEvent.TouchStart, (touch: TouchEvent) => this.begin(touch));
    this.listen(touchNode, NodeEvent.TouchMove, (touch: TouchEvent) => this.follow(touch));
    this.listen(touchNode, [NodeEvent.TouchEnd, NodeEvent.TouchCancel], () => this.letGo());
  }

  override onDestroy(): void {
    if (running.value === this) running.value = undefined;
    for (const prefab of this.pieces) PoolManager.ins.clearPool(prefab.name);
  }

  // The timer

  startTimer(): void {
    this.duration = 0;
    this.resumeTimer();
  }

  pauseTimer(): void {
    this.isPlaying = false;
  }

  resumeTimer(): void {
    this.isPlaying = true;
  }

  get gameRunning(): boolean {
    return this.isPlaying;
  }

  set setGameTime(seconds: number) {
    this.gameTime = seconds;
  }

  // The level

  async load(level: SaveGoatLevel): Promise<void> {
    this.level = level;
    this.setGameTime = level.time;
    this.makeWorld = undefined;
    this.resetGame();
    const { GoatWorld } = await loadWithRetry(() => import("@/rules/saveGoat/GoatWorld"));
    if (level !== this.level || !this.isValid) return;
    this.makeWorld = () => new GoatWorld(level);
    this.world = this.makeWorld();
  }

  /** The physics engine has loaded, so the player can draw. */
  get isReady(): boolean {
    return !!this.world;
  }

  /** The player has drawn a line, or is drawing it. */
  get hasLine(): boolean {
    return !!this.line;
  }

  /** The bends and the end of the finger's path. */
  get stroke(): readonly Point[] {
    return this.line ? [...this.line.bends, this.line.points.at(-1)!] : [];
  }

  protected override reset(): void {
    const { playersLayer, balloonsLayer, lineLayer } = this.ui;
    for (const node of this.nodes) PoolManager.ins.putNode(node);
    this.nodes = [];
    this.bees = [];
    this.line = undefined;
    this.duration = 0;
    Object.assign(lineLayer, { x: 0, y: 0, angle: 0 });
    this.world = this.makeWorld?.();
    const pieces = piecesOf(this.level?.mapData ?? []);
    const addAll = <T extends Component>(kind: Piece, name: string, type: AnyClass<T>, layer = playersLayer): T[] =>
      pieces.filter(({ piece }) => piece === kind).map((place) => this.add(name, place, type, layer));
    this.hives = addAll(Piece.Hive, "hive", BeeSpawnPointComponent, balloonsLayer);
    this.balloons = addAll(Piece.Balloon, "balloon", BalloonComponent, balloonsLayer);
    this.rocks = addAll(Piece.Rock, "rock", CrackRockComponent);
    this.drops = addAll(Piece.Ink, "drop", GotItemComponent);
    this.goats = addAll(Piece.Goat, "goat", GoatComponent);
    this.carriedGoats = this.balloons.map(({ node: { x, y } }) => this.goats.find(({ node }) => node.x === x && node.y < y));
    this.drawLine();
  }

  private add<T extends Component>(name: string, place: Point, type: AnyClass<T>, layer: Node): T {
    const node = PoolManager.ins.getNode(name, layer, place)!;
    this.nodes.push(node);
    return node.getComponent(type)!;
  }

  /** Whether something solid is at a point. */
  checkPoint(point: Point): boolean {
    return !!this.world?.isBlocked(point, 0);
  }

  // The line

  private begin(touch: TouchEvent): void {
    const { world } = this;
    if (!world || world.line) return;
    const drops = this.drops.map(({ node }) => node as Point);
    const ink = inkFor(solutionOf(this.level!), drops);
    this.line = new LineLogic(ink, drops, (linePoint) => world.isBlocked(linePoint));
    this.follow(touch);
  }

  private follow({ point }: TouchEvent): void {
    const { line, world, ui: { touchNode, stop } } = this;
    if (!line || world?.line) return;
    const finger = touchNode.toLocal(point);
    const hadInk = line.inkLeft > 0;
    stop.active = !line.follow(finger);
    Object.assign(stop, finger);
    if (hadInk && !line.inkLeft) AudioMgr.Ins.playSound(AudioConfig.Close_View);
    for (const drop of this.drops) {
      if (drop.setCollected(line.collectedDrops.has(drop.node))) AudioMgr.Ins.playSound(AudioConfig.UI_Equip);
    }
    this.drawLine();
  }

  private letGo(): void {
    const { line, world } = this;
    if (!line || !world || world.line) return;
    this.ui.stop.active = false;
    if (lengthOf(line.points) < SHORTEST_LINE) {
      this.line = undefined;
      for (const drop of this.drops) drop.setCollected(false);
      return this.drawLine();
    }
    world.releaseLine(line.points);
    this.startTimer();
    AudioMgr.Ins.playSound(AudioConfig.UI_Switch);
  }

  private drawLine(): void {
    const { lineLayer, inkBar } = this.ui;
    this.stretches ??= new Crowd(this.stretch!, lineLayer);
    drawLine(this.stretches, this.line?.points ?? []);
    inkBar.progress = this.line?.inkLeft ?? 1;
    inkBar.bar!.color = inkBar.progress < 0.15 ? WARNING_COLOR : 0xffffff;
  }

  // The game

  override step(seconds: number): void {
    const world = this.world!;
    const { outcome } = world;
    if (outcome === Outcome.Open) this.duration += seconds;
    world.step(seconds);
    if (world.outcome !== outcome) this.onOver(world.outcome);
  }

  protected override draw(): void {
    const { world, ui: { lineLayer, timerLabel } } = this;
    const remainingSeconds = Math.ceil(Math.max(0, this.gameTime - this.duration) - 1e-6);
    if (timerLabel.string !== `${remainingSeconds}`) this.tick(remainingSeconds);
    for (const goat of this.goats) goat.mood ??= Mood.Calm;
    for (const [i, balloon] of this.balloons.entries()) {
      const goat = this.carriedGoats[i];
      if (goat) balloon.drawString(goat.node);
    }
    if (!world?.line) return;
    Object.assign(lineLayer, { x: world.line.x, y: world.line.y, angle: world.line.angle });
    this.drawBees(world);
    for (const [i, { strength }] of world.rocks.entries()) this.rocks[i]!.strength = strength;
    for (const [i, { isGone }] of world.balloons.entries()) {
      if (isGone && this.balloons[i]!.pop()) AudioMgr.Ins.playSound(AudioConfig.UI_Click_2);
    }
    for (const [i, goat] of world.goats.entries()) {
      this.goats[i]!.node.setPosition(goat.x, goat.y);
      this.goats[i]!.mood = moodOf(goat, world);
    }
  }

  private drawBees(world: GoatWorld): void {
    for (const newBee of world.bees.slice(this.bees.length)) {
      this.hives[this.bees.length % this.hives.length]!.shake();
      this.bees.push(this.add("bee", newBee, BeeAI, this.ui.playersLayer));
      AudioMgr.Ins.playSound(AudioConfig.Bee_Buzz);
    }
    for (const [i, bee] of world.bees.entries()) this.bees[i]!.follow(bee);
  }

  private tick(remainingSeconds: number): void {
    const { timerLabel, clock } = this.ui;
    timerLabel.string = `${remainingSeconds}`;
    const isAloud = this.isPlaying && remainingSeconds > 0 && remainingSeconds <= SECONDS_ALOUD;
    timerLabel.node.color = isAloud ? WARNING_COLOR : 0xffffff;
    if (!isAloud) return;
    AudioMgr.Ins.playSound(AudioConfig.UI_Click_1);
    stopTweens(clock);
    tween(clock).to(0.1, { scaleX: 1.25, scaleY: 1.25 }).to(0.25, { scaleX: 1, scaleY: 1 }).start();
  }
}
