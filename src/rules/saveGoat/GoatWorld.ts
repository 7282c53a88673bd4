import { type Body, Box, Circle, type Contact, DistanceJoint, type Joint, Polygon, type Shape, World } from "planck";
import type { Point } from "@/engine/geometry";
import { BeeState, CELL, COLUMNS, distance, distanceToLine, Outcome, Piece, piecesOf, type Placed, placeOf, ROWS, SHORE } from "./board";
import { PathFindingManager } from "./PathFindingManager";

/** Board units per metre. */
const METRE = 50;
const GRAVITY = 22;
const DENSITY = 1;
const RADIUS = { line: 7, bee: 12 };
const SECONDS = { nextBee: 0.22, nextLook: 0.3 };
/** Metres per second. */
const SPEEDS = { flight: 4.6, dash: 9 };
const ATTACK_SECONDS = { aim: 0.35, dash: 0.5 };
const BEYOND = 6 * CELL;
const SKY = (ROWS / 2 + 4) * CELL;

export interface GoatLevel {
  time: number;
  beeCount: number;
  /** Percentage of its strength that a loaded rock loses per second. */
  stoneCrackPercent: number;
  mapData: readonly string[] | null;
}

/** An object that can move or disappear. */
export interface Thing extends Point {
  angle: number;
  readonly body: Body;
  isGone: boolean;
}
export interface Bee extends Thing {
  state: BeeState;
  /** Seconds in this state. */
  stateSeconds: number;
  lastLook: number;
  way: Point[];
  /** Whether the path leads to the goat. */
  arrives: boolean;
  attacks: number;
  aim: Point;
}
export interface Rock extends Thing {
  /** Remaining strength, from 1 down to 0. */
  strength: number;
}
export interface Balloon extends Thing {
  rope: Joint | undefined;
}

/** Whether one of the blocks covers the cell of a point. */
const isCovered = (at: Point, blocks: readonly Point[]): boolean =>
  blocks.some(({ x, y }) => Math.abs(at.x - x) < CELL / 2 && Math.abs(at.y - y) < CELL / 2);
const metres = ({ x, y }: Point): Point => ({ x: x / METRE, y: y / METRE });

/** Simulates the goat, the bees and the drawn line. The same steps always give the same result. */
export class GoatWorld {
  private readonly world = new World({ gravity: { x: 0, y: -GRAVITY } });
  private readonly ways = new PathFindingManager();
  readonly goats: Thing[];
  readonly balloons: Balloon[];
  readonly rocks: Rock[];
  readonly bees: Bee[] = [];
  private readonly hives: Placed[];
  private points: readonly Point[] = [];
  line: Thing | undefined;
  outcome = Outcome.Open;
  /** Seconds since the line was released. */
  time = 0;
  private lastUpdate = -1;

  constructor(private readonly level: GoatLevel) {
    const pieces = piecesOf(level.mapData ?? []);
    const all = (piece: Piece): Placed[] => pieces.filter((one) => one.piece === piece);
    this.hives = all(Piece.Hive);
    const [bricks, ground] = [all(Piece.Brick), this.world.createBody()];
    for (const { x, y, width, height } of blocksOf(bricks)) {
      ground.createFixture({ shape: new Box(width / 2 / METRE, height / 2 / METRE, metres({ x, y })), friction: 0.9 });
    }
    this.rocks = all(Piece.Rock).map((at) => ({ ...this.add(at, "static", new Box(0.5, 0.5)), strength: 1 }));
    this.goats = all(Piece.Goat).map((at) => {
      // Stands on the cell's floor.
      const goat = this.add({ x: at.x, y: at.y + 3 }, "dynamic", new Polygon(GOAT), 2.4);
      goat.body.setFixedRotation(true);
      return goat;
    });
    this.balloons = all(Piece.Balloon).map((at) => {
      const balloon = this.add(at, "static", new Circle(0.52));
      balloon.body.getFixtureList()!.setSensor(true);
      const goat = this.goats.find(({ x, y }) => x === at.x && y < at.y);
      const rope = goat && this.world.createJoint(new DistanceJoint({ dampingRatio: 1, frequencyHz: 4 }, balloon.body, goat.body,
        balloon.body.getPosition(), goat.body.getPosition()));
      return { ...balloon, rope: rope ?? undefined };
    });
    this.ways.block((at) => isCovered(at, bricks), true);
    this.world.on("begin-contact", (contact) => this.onContact(contact));
  }

  private add(at: Point, type: "static" | "dynamic", shape: Shape, density = 0, friction = 0.8): Thing {
    const body = this.world.createBody({ type, position: metres(at) });
    body.createFixture({ shape, density, friction });
    return { body, x: at.x, y: at.y, angle: 0, isGone: false };
  }

  /** Whether a line can't pass a point, because of a solid object within a distance or the edge of the board. */
  isBlocked(at: Point, within = RADIUS.line): boolean {
    if (Math.abs(at.x) + within > (COLUMNS / 2) * CELL || Math.abs(at.y) + within > (ROWS / 2) * CELL) return true;
    const [{ x, y }, reach] = [metres(at), within / METRE];
    let isTaken = false;
    this.world.queryAABB({ lowerBound: { x: x - reach, y: y - reach }, upperBound: { x: x + reach, y: y + reach } }, (fixture) => {
      const spots = [[0, 0], [reach, 0], [-reach, 0], [0, reach], [0, -reach]];
      isTaken ||= spots.some(([dx, dy]) => fixture.testPoint({ x: x + dx!, y: y + dy! }));
      return !isTaken;
    });
    return isTaken;
  }

  /** Releases the line: it becomes a physical body, and the bees come. */
  releaseLine(points: readonly Point[]): void {
    const body = this.world.createBody({ type: "dynamic" });
    const [radius, density, friction] = [RADIUS.line / METRE, DENSITY, 0.7];
    this.points = simplify(points);
    this.points.forEach((to, i) => {
      body.createFixture({ shape: new Circle(metres(to), radius), density: density / 4, friction });
      const from = this.points[i - 1];
      if (!from || distance(from, to) < 0.5) return;
      const middle = metres({ x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 });
      const shape = new Box(distance(from, to) / 2 / METRE, radius, middle, Math.atan2(to.y - from.y, to.x - from.x));
      body.createFixture({ shape, density, friction });
    });
    this.line = { body, x: 0, y: 0, angle: 0, isGone: false };
  }

  step(seconds: number): void {
    if (this.outcome === Outcome.Open && this.line) {
      this.time += seconds;
      const { beeCount } = this.level;
      if (this.hives.length && this.bees.length < beeCount && this.time > this.bees.length * SECONDS.nextBee) this.releaseBee();
    }
    if (this.time - this.lastUpdate > SECONDS.nextLook / 2) this.updateObstacles();
    this.bees.forEach((bee, i) => this.fly(bee, i, seconds));
    this.world.step(seconds);
    for (const thing of [...this.goats, ...this.bees, this.line]) {
      if (!thing) continue;
      const { x, y } = thing.body.getPosition();
      Object.assign(thing, { x: x * METRE, y: y * METRE, angle: (thing.body.getAngle() * 180) / Math.PI });
    }
    this.weakenRocks(seconds);
    for (const { isGone, body, rope } of this.balloons) {
      if (!isGone || !body.isActive()) continue;
      body.setActive(false);
      if (rope) this.world.destroyJoint(rope);
    }
    if (this.outcome !== Outcome.Open) return;
    if (this.goats.some(({ y }) => y < SHORE)) this.outcome = Outcome.Drowned;
    else if (this.time >= this.level.time) this.outcome = Outcome.Saved;
  }

  /** Weakens rocks that carry the line or have lost a neighbour. */
  private weakenRocks(seconds: number): void {
    const whole = this.rocks.filter(({ isGone }) => !isGone);
    const isLoose = (rock: Rock): boolean => this.rocks.some((one) => one.isGone && distance(one, rock) <= CELL);
    for (const rock of whole.filter((one) => this.bearsLine(one) || isLoose(one))) {
      rock.strength -= (this.level.stoneCrackPercent / 100) * seconds;
      if (rock.strength > 0) continue;
      rock.isGone = true;
      rock.body.setActive(false);
    }
  }

  private bearsLine({ body }: Rock): boolean {
    for (let edge = body.getContactList(); edge; edge = edge.next ?? null) {
      if (edge.other === this.line?.body && edge.contact.isTouching()) return true;
    }
    return false;
  }

  private onContact(contact: Contact): void {
    const bodies = [contact.getFixtureA().getBody(), contact.getFixtureB().getBody()];
    const has = ({ body }: Thing): boolean => bodies.includes(body);
    if (this.outcome !== Outcome.Open || !this.bees.some(has)) return;
    if (this.goats.some(has)) this.outcome = Outcome.Stung;
    const balloon = this.balloons.find(has);
    if (balloon) balloon.isGone = true;
  }

  // Bees

  /** Updates the obstacles for the bees' paths. */
  private updateObstacles(): void {
    this.lastUpdate = this.time;
    const blocks = [...this.rocks, ...this.balloons].filter(({ isGone }) => !isGone);
    this.ways.block((at) => {
      if (isCovered(at, blocks)) return true;
      if (!this.line) return false;
      const { x, y } = this.line.body.getLocalPoint(metres(at));
      return distanceToLine({ x: x * METRE, y: y * METRE }, this.points) < RADIUS.bee + RADIUS.line;
    });
  }

  private releaseBee(): void {
    const i = this.bees.length;
    const hive = this.hives[i % this.hives.length]!;
    const bee = this.add({ x: hive.x + ((i * 7) % 11) - 5, y: hive.y }, "dynamic", new Circle(RADIUS.bee / METRE), 1.6, 0.1);
    bee.body.setGravityScale(0);
    bee.body.setFixedRotation(true);
    this.bees.push({ ...bee, state: BeeState.Forward, stateSeconds: 0, lastLook: -1, way: [], arrives: false, attacks: i, aim: hive });
  }

  private fly(bee: Bee, i: number, seconds: number): void {
    bee.stateSeconds += seconds;
    if (this.outcome === Outcome.Saved) return this.steer(bee, { x: i % 2 ? 400 : -400, y: SKY }, SPEEDS.flight * 1.5);
    const goat = [...this.goats].sort((a, b) => distance(a, bee) - distance(b, bee))[0]!;
    if (bee.state === BeeState.Atk) {
      // Draws back, then dashes forward.
      if (bee.stateSeconds < ATTACK_SECONDS.aim) {
        bee.aim = { ...goat };
        return this.steer(bee, { x: 2 * bee.x - goat.x, y: 2 * bee.y - goat.y }, 1);
      }
      if (bee.stateSeconds < ATTACK_SECONDS.aim + ATTACK_SECONDS.dash) return this.steer(bee, bee.aim, SPEEDS.dash);
      this.setState(bee, BeeState.Forward);
    }
    if (this.time - bee.lastLook > SECONDS.nextLook) this.updateWay(bee, goat);
    while (bee.way.length && distance(bee.way[0]!, bee) < CELL / 2) bee.way.shift();
    const next = bee.way[0];
    if (!next || (bee.arrives && bee.way.length < 4)) return this.setState(bee, BeeState.Atk);
    // Bees sway around their path.
    const [sway, phase] = [14, this.time * 9 + i * 1.7];
    this.steer(bee, { x: next.x + sway * Math.sin(phase), y: next.y + sway * Math.cos(phase * 0.8) }, SPEEDS.flight);
  }

  private setState(bee: Bee, state: BeeState): void {
    Object.assign(bee, { state, stateSeconds: 0, lastLook: -1 });
    bee.attacks += state;
  }

  private updateWay(bee: Bee, goat: Point): void {
    const way = this.ways.find(bee, goat);
    Object.assign(bee, { lastLook: this.time, arrives: !!way, way: way ?? this.wayAround(bee, goat) });
  }

  /** If no path leads to the goat, bees try to get close, each time from another side. */
  private wayAround(bee: Bee, { x, y }: Point): Point[] {
    const angle = bee.attacks * 2.4;
    for (let away = 2 * CELL; away < 10 * CELL; away += CELL) {
      // A point below the ground can't be reached, but the mirrored one above it may be.
      for (const side of [1, -1]) {
        const way = this.ways.find(bee, { x: x + away * Math.cos(angle), y: y + side * away * Math.sin(angle) });
        if (way) return way;
      }
    }
    return [];
  }

  private steer({ body, x, y }: Bee, to: Point, speed: number): void {
    const length = distance({ x, y }, to) || 1;
    const [{ x: vx, y: vy }, push] = [body.getLinearVelocity(), body.getMass() * 9];
    const force = { x: (((to.x - x) / length) * speed - vx) * push, y: (((to.y - y) / length) * speed - vy) * push };
    body.applyForceToCenter(force, true);
  }
}

const GOAT = [[-0.5, -0.5], [0.5, -0.5], [0.56, -0.3], [0.56, 0.3], [0.3, 0.56], [-0.3, 0.56], [-0.56, 0.3], [-0.56, -0.3]]
  .map(([x, y]) => ({ x: x!, y: y! }));

/** Simplifies a curve to the points that define its shape. */
function simplify(curve: readonly Point[]): readonly Point[] {
  const ends = [curve[0]!, curve.at(-1)!];
  const gaps = curve.map((point) => distanceToLine(point, ends));
  const [most, at] = [Math.max(...gaps), gaps.indexOf(Math.max(...gaps))];
  return most < 1.5 ? ends : [...simplify(curve.slice(0, at + 1)), ...simplify(curve.slice(at)).slice(1)];
}

interface Block extends Point {
  width: number;
  height: number;
}

/** Merges bricks into few large blocks, so that nothing catches on their seams. */
function blocksOf(bricks: readonly Placed[]): Block[] {
  const left = new Set(bricks.map(({ column, row }) => column + row * COLUMNS));
  const blocks: Block[] = [];
  for (const cell of left) {
    const [column, row] = [cell % COLUMNS, Math.floor(cell / COLUMNS)];
    let [wide, high] = [1, 1];
    while (column + wide < COLUMNS && left.has(cell + wide)) wide++;
    const across = (below: number): number[] => Array.from({ length: wide }, (_, i) => cell + i + below * COLUMNS);
    while (across(high).every((one) => left.has(one))) high++;
    for (let below = 0; below < high; below++) for (const one of across(below)) left.delete(one);
    const [from, to] = [placeOf(column, row), placeOf(column + wide - 1, row + high - 1)];
    // Blocks at the edge continue beyond the board.
    const [start, end] = [from.x - (column ? CELL / 2 : BEYOND), to.x + (column + wide < COLUMNS ? CELL / 2 : BEYOND)];
    blocks.push({ x: (start + end) / 2, y: (from.y + to.y) / 2, width: end - start, height: high * CELL });
  }
  return blocks;
}
