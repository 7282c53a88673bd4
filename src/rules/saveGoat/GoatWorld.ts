import { type Body, Box, Circle, type Contact, DistanceJoint, type Joint, Polygon, type Shape, World } from "planck";
import type { Point } from "@/engine/geometry";
import { BeeState, CELL, COLUMNS, distance, distanceToLine, Outcome, Piece, piecesOf, type Placed, placeOf, ROWS, SHORE } from "./board";
import { PathFindingManager } from "./PathFindingManager";

/** Board units per metre. */
const METRE = 50;
const GRAVITY = 22;
const DENSITY = 1;
const RADIUS = { line: 7, bee: 12 };
const SECONDS = { nextBee: 0.22, nextSearch: 0.3 };
/** Metres per second. */
const SPEEDS = { flight: 4.6, dash: 9 };
const ATTACK_SECONDS = { aim: 0.35, dash: 0.5 };
/** Length by which blocks at the edge continue beyond the board. */
const BEYOND = 6 * CELL;
/** Height to which the bees leave in the end. */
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
  /** Time of the last search for a path; -1 to search at once. */
  lastSearch: number;
  path: Point[];
  /** Whether the path leads to the goat. */
  reachesGoat: boolean;
  /** Attacks so far. Each bee begins with another number, since it gives the side from which a bee comes. */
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
const isCovered = (point: Point, blocks: readonly Point[]): boolean =>
  blocks.some(({ x, y }) => Math.abs(point.x - x) < CELL / 2 && Math.abs(point.y - y) < CELL / 2);
const metres = ({ x, y }: Point): Point => ({ x: x / METRE, y: y / METRE });

/** Simulates the goat, the bees and the drawn line. The same steps always give the same result. */
export class GoatWorld {
  private readonly world = new World({ gravity: { x: 0, y: -GRAVITY } });
  private readonly paths = new PathFindingManager();
  readonly goats: Thing[];
  readonly balloons: Balloon[];
  readonly rocks: Rock[];
  readonly bees: Bee[] = [];
  private readonly hives: Placed[];
  private linePoints: readonly Point[] = [];
  line: Thing | undefined;
  outcome = Outcome.Open;
  /** Seconds since the line was released. */
  time = 0;
  private lastObstacleUpdate = -1;

  constructor(private readonly level: GoatLevel) {
    const pieces = piecesOf(level.mapData ?? []);
    const piecesOfKind = (kind: Piece): Placed[] => pieces.filter(({ piece }) => piece === kind);
    this.hives = piecesOfKind(Piece.Hive);
    const bricks = piecesOfKind(Piece.Brick);
    const ground = this.world.createBody();
    for (const { x, y, width, height } of blocksOf(bricks)) {
      ground.createFixture({ shape: new Box(width / 2 / METRE, height / 2 / METRE, metres({ x, y })), friction: 0.9 });
    }
    this.rocks = piecesOfKind(Piece.Rock).map((rock) => ({ ...this.add(rock, "static", new Box(0.5, 0.5)), strength: 1 }));
    this.goats = piecesOfKind(Piece.Goat).map(({ x, y }) => {
      // Stands on the cell's floor.
      const goat = this.add({ x, y: y + 3 }, "dynamic", new Polygon(GOAT), 2.4);
      goat.body.setFixedRotation(true);
      return goat;
    });
    this.balloons = piecesOfKind(Piece.Balloon).map((piece) => {
      const balloon = this.add(piece, "static", new Circle(0.52));
      balloon.body.getFixtureList()!.setSensor(true);
      const goat = this.goats.find(({ x, y }) => x === piece.x && y < piece.y);
      return { ...balloon, rope: goat && this.tie(balloon.body, goat.body) };
    });
    this.paths.blockForGood((point) => isCovered(point, bricks));
    this.world.on("begin-contact", (contact) => this.onContact(contact));
  }

  private add({ x, y }: Point, type: "static" | "dynamic", shape: Shape, density = 0, friction = 0.8): Thing {
    const body = this.world.createBody({ type, position: metres({ x, y }) });
    body.createFixture({ shape, density, friction });
    return { body, x, y, angle: 0, isGone: false };
  }

  private tie(balloon: Body, goat: Body): Joint | undefined {
    const rope = new DistanceJoint({ dampingRatio: 1, frequencyHz: 4 }, balloon, goat, balloon.getPosition(), goat.getPosition());
    return this.world.createJoint(rope) ?? undefined;
  }

  /** Whether a line can't pass a point, because of a solid object within a distance or the edge of the board. */
  isBlocked(point: Point, within = RADIUS.line): boolean {
    if (Math.abs(point.x) + within > (COLUMNS / 2) * CELL || Math.abs(point.y) + within > (ROWS / 2) * CELL) return true;
    const { x, y } = metres(point);
    const reach = within / METRE;
    const testPoints = [{ x, y }, { x: x + reach, y }, { x: x - reach, y }, { x, y: y + reach }, { x, y: y - reach }];
    let isTaken = false;
    this.world.queryAABB({ lowerBound: { x: x - reach, y: y - reach }, upperBound: { x: x + reach, y: y + reach } }, (fixture) => {
      isTaken = testPoints.some((testPoint) => fixture.testPoint(testPoint));
      // False ends the search.
      return !isTaken;
    });
    return isTaken;
  }

  /** Releases the line: it becomes a physical body, and the bees come. */
  releaseLine(points: readonly Point[]): void {
    const body = this.world.createBody({ type: "dynamic" });
    const radius = RADIUS.line / METRE;
    const friction = 0.7;
    this.linePoints = simplify(points);
    this.linePoints.forEach((to, i) => {
      body.createFixture({ shape: new Circle(metres(to), radius), density: DENSITY / 4, friction });
      const from = this.linePoints[i - 1];
      if (!from || distance(from, to) < 0.5) return;
      const middle = metres({ x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 });
      const shape = new Box(distance(from, to) / 2 / METRE, radius, middle, Math.atan2(to.y - from.y, to.x - from.x));
      body.createFixture({ shape, density: DENSITY, friction });
    });
    this.line = { body, x: 0, y: 0, angle: 0, isGone: false };
  }

  step(seconds: number): void {
    if (this.outcome === Outcome.Open && this.line) {
      this.time += seconds;
      const { beeCount } = this.level;
      if (this.hives.length && this.bees.length < beeCount && this.time > this.bees.length * SECONDS.nextBee) this.releaseBee();
    }
    if (this.time - this.lastObstacleUpdate > SECONDS.nextSearch / 2) this.updateObstacles();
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
    const hasLostNeighbour = (rock: Rock): boolean => this.rocks.some((neighbour) => neighbour.isGone && distance(neighbour, rock) <= CELL);
    const weakRocks = this.rocks.filter((rock) => !rock.isGone && (this.bearsLine(rock) || hasLostNeighbour(rock)));
    for (const rock of weakRocks) {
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
    const isInvolved = ({ body }: Thing): boolean => bodies.includes(body);
    if (this.outcome !== Outcome.Open || !this.bees.some(isInvolved)) return;
    if (this.goats.some(isInvolved)) this.outcome = Outcome.Stung;
    const balloon = this.balloons.find(isInvolved);
    if (balloon) balloon.isGone = true;
  }

  // Bees

  /** Updates the obstacles for the bees' paths. */
  private updateObstacles(): void {
    this.lastObstacleUpdate = this.time;
    const blocks = [...this.rocks, ...this.balloons].filter(({ isGone }) => !isGone);
    this.paths.block((point) => {
      if (isCovered(point, blocks)) return true;
      if (!this.line) return false;
      const { x, y } = this.line.body.getLocalPoint(metres(point));
      return distanceToLine({ x: x * METRE, y: y * METRE }, this.linePoints) < RADIUS.bee + RADIUS.line;
    });
  }

  private releaseBee(): void {
    const i = this.bees.length;
    const hive = this.hives[i % this.hives.length]!;
    const bee = this.add({ x: hive.x + ((i * 7) % 11) - 5, y: hive.y }, "dynamic", new Circle(RADIUS.bee / METRE), 1.6, 0.1);
    bee.body.setGravityScale(0);
    bee.body.setFixedRotation(true);
    this.bees.push({
      ...bee, state: BeeState.Forward, stateSeconds: 0, lastSearch: -1, path: [], reachesGoat: false, attacks: i, aim: hive,
    });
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
    if (this.time - bee.lastSearch > SECONDS.nextSearch) this.updatePath(bee, goat);
    while (bee.path.length && distance(bee.path[0]!, bee) < CELL / 2) bee.path.shift();
    const next = bee.path[0];
    if (!next || (bee.reachesGoat && bee.path.length < 4)) return this.setState(bee, BeeState.Atk);
    // Bees sway around their path.
    const sway = 14;
    const phase = this.time * 9 + i * 1.7;
    this.steer(bee, { x: next.x + sway * Math.sin(phase), y: next.y + sway * Math.cos(phase * 0.8) }, SPEEDS.flight);
  }

  private setState(bee: Bee, state: BeeState): void {
    bee.state = state;
    bee.stateSeconds = 0;
    bee.lastSearch = -1;
    if (state === BeeState.Atk) bee.attacks++;
  }

  private updatePath(bee: Bee, goat: Point): void {
    const path = this.paths.find(bee, goat);
    bee.lastSearch = this.time;
    bee.reachesGoat = !!path;
    bee.path = path ?? this.pathNear(goat, bee);
  }

  /** If no path leads to the goat, bees try to get close, each time from another side. */
  private pathNear({ x, y }: Point, bee: Bee): Point[] {
    const angle = bee.attacks * 2.4;
    for (let away = 2 * CELL; away < 10 * CELL; away += CELL) {
      // A point below the ground can't be reached, but the mirrored one above it may be.
      for (const side of [1, -1]) {
        const path = this.paths.find(bee, { x: x + away * Math.cos(angle), y: y + side * away * Math.sin(angle) });
        if (path) return path;
      }
    }
    return [];
  }

  private steer({ body, x, y }: Bee, to: Point, speed: number): void {
    const length = distance({ x, y }, to) || 1;
    const velocity = body.getLinearVelocity();
    const push = body.getMass() * 9;
    const force = { x: (((to.x - x) / length) * speed - velocity.x) * push, y: (((to.y - y) / length) * speed - velocity.y) * push };
    body.applyForceToCenter(force, true);
  }
}

/** Outline of the goat's body in metres. */
const GOAT = [[-0.5, -0.5], [0.5, -0.5], [0.56, -0.3], [0.56, 0.3], [0.3, 0.56], [-0.3, 0.56], [-0.56, 0.3], [-0.56, -0.3]]
  .map(([x, y]) => ({ x: x!, y: y! }));

/** Simplifies a curve to the points that define its shape. */
function simplify(curve: readonly Point[]): readonly Point[] {
  const ends = [curve[0]!, curve.at(-1)!];
  const gaps = curve.map((point) => distanceToLine(point, ends));
  const widestGap = Math.max(...gaps);
  if (widestGap < 1.5) return ends;
  const bend = gaps.indexOf(widestGap);
  return [...simplify(curve.slice(0, bend + 1)), ...simplify(curve.slice(bend)).slice(1)];
}

interface Block extends Point {
  width: number;
  height: number;
}

/** Merges bricks into few large blocks, so that nothing catches on their seams. */
function blocksOf(bricks: readonly Placed[]): Block[] {
  const remainingCells = new Set(bricks.map(({ column, row }) => column + row * COLUMNS));
  const blocks: Block[] = [];
  for (const firstCell of remainingCells) {
    const column = firstCell % COLUMNS;
    const row = Math.floor(firstCell / COLUMNS);
    let columns = 1;
    while (column + columns < COLUMNS && remainingCells.has(firstCell + columns)) columns++;
    const cellsOfRow = (below: number): number[] => Array.from({ length: columns }, (_, i) => firstCell + i + below * COLUMNS);
    let rows = 1;
    while (cellsOfRow(rows).every((cell) => remainingCells.has(cell))) rows++;
    for (let below = 0; below < rows; below++) {
      for (const cell of cellsOfRow(below)) remainingCells.delete(cell);
    }
    const first = placeOf(column, row);
    const last = placeOf(column + columns - 1, row + rows - 1);
    const left = first.x - (column ? CELL / 2 : BEYOND);
    const right = last.x + (column + columns < COLUMNS ? CELL / 2 : BEYOND);
    blocks.push({ x: (left + right) / 2, y: (first.y + last.y) / 2, width: right - left, height: rows * CELL });
  }
  return blocks;
}
