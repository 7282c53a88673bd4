import type { Node } from "@/engine/Node";
import { isInGame, screens } from "../test/support/screens";
import { differences } from "./support/differences";
import { ASIDE, buttonsOf, pathTo } from "./support/Hand";
import type { Random } from "./support/Random";
import { type Chance, describe, type Done, find, front, HOME, type Step, Tapper } from "./support/Tapper";

/** Steps of an errand, and between two looks at what has come of them. */
const [LENGTH, STRETCH] = [24, 5];
/** Where one choice, fight or purchase soon follows another: each has an errand, then any feature has one. */
const BUSY = ["summoner", "champion", "friend", "canyon"];
/** Lines that tell how the two differ. */
const LINES = 8;

interface Played {
  steps: readonly Step[];
  done: readonly Done[];
}

/** Where a hasty player comes to something else than a patient one. */
interface Finding extends Played {
  differences: readonly string[];
  /** What differs between patient players, too: it's chance, or a matter of time. */
  noise: readonly string[];
}

/**
 * A player in a hurry, over a slow link: taps again if nothing seems to happen, does the same once more, or something else, before the
 * answers have come. He comes to hold what a patient player does after the same steps, and reads the same before he pays.
 */
export default async function hasty(random: Random, rounds: number, isOver = (): boolean => false): Promise<void> {
  const habits = new Habits(random);
  const found = new Map<string, string>();
  const features = [...new Set(screens().map(({ bundle }) => bundle))];
  for (let i = 0; i < rounds / 150 && !isOver(); i++) {
    const feature = BUSY[i % (BUSY.length + 1)] ?? random.pick(features);
    const chance = { seed: random.int(2 ** 32), weekday: 1 + random.int(7), isWeak: !random.int(2) };
    const played = await habits.walk(chance, feature);
    const finding = played.done.some(({ asked }) => asked.length) && (await compare(played, chance));
    if (!finding) continue;
    const key = keyOf(finding);
    if (!found.has(key)) found.set(key, tell(await shorten(finding, chance), chance));
  }
  if (found.size) throw new Error([...found.values()].join("\n\n"));
}

const pathOf = (difference: string): string => difference.split(" ")[0]!;
const keyOf = ({ steps, differences: [first] }: Finding): string => `${steps.at(-1)!.screen} ${pathOf(first!)}`;

/** What a player has opened and tapped so far. */
class Habits {
  private readonly times = new Map<string, number>();
  /** What asked for something, and what led there. */
  private readonly leading = new Set<string>();

  constructor(private readonly random: Random) {}

  /** Some time with one feature. */
  async walk(chance: Chance, feature: string): Promise<Played> {
    const { random } = this;
    const tapper = await Tapper.begin(chance);
    const own = screens().flatMap(({ bundle, name }) => (bundle === feature ? name : []));
    const steps: Step[] = [];
    const done: Done[] = [];
    /** What led to each screen, and to whatever comes next. */
    const ways = new Map<string, readonly string[]>();
    let trail: readonly string[] = [];
    /** What he does once more. */
    let again: Step[] = [];
    for (let tries = 0; steps.length < LENGTH && tries < 2 * LENGTH && isInGame(); tries++) {
      const view = front();
      const pace = { lag: 8 + random.int(43), pause: (random.int(7) * random.int(7)) / 10, again: random.int(4) };
      const step: Step = { screen: view?.name ?? "", what: "look", ...pace };
      let id: string | undefined;
      if (!again.length && tries % STRETCH === STRETCH - 1) {
        // Sees what has come of it all.
      } else if (!view || view.name === HOME) {
        [trail, again] = [[], []];
        id = this.choose(own, (name) => name)!;
        Object.assign(step, { screen: id, what: "open" });
      } else {
        trail = ways.get(view.name) ?? trail;
        ways.set(view.name, trail);
        const next = again.shift();
        const same = next?.screen === view.name && typeof next.what === "object" ? find(view.root, next.what) : undefined;
        if (!same) again = [];
        const node = same ?? (random.int(8) ? this.buttonOf(view.root) : undefined);
        id = node && pathTo(null, node);
        step.what = node ? describe(view.root, node) : "back";
      }
      if (id) this.times.set(id, (this.times.get(id) ?? 0) + 1);
      const one = await tapper.do(step);
      if (!one.isDone) continue;
      steps.push(step);
      done.push(one);
      if (!id) continue;
      trail = [...trail, id];
      if (!one.asked.length) continue;
      for (const led of trail) this.leading.add(led);
      const now = front()?.name;
      const since = steps.findLastIndex(({ screen, what }) => screen === now && typeof what === "object");
      if (!again.length && random.int(2)) again = steps.slice(since);
    }
    await tapper.end();
    return { steps, done };
  }

  private buttonOf(root: Node): Node | undefined {
    const all = buttonsOf(root);
    const main = all.filter((node) => !ASIDE.test(pathTo(root, node)));
    return this.choose(main.length && this.random.int(4) ? main : all, (node) => pathTo(null, node));
  }

  /** One of those that were chosen least, mostly of those that lead to something. */
  private choose<T>(all: readonly T[], idOf: (one: T) => string): T | undefined {
    const leading = all.filter((one) => this.leading.has(idOf(one)));
    const some = leading.length && this.random.int(4) ? leading : all;
    const timesOf = (one: T): number => this.times.get(idOf(one)) ?? 0;
    const least = Math.min(...some.map(timesOf));
    return some.length ? this.random.pick(some.filter((one) => timesOf(one) === least)) : undefined;
  }
}

/** The same steps again, in a hurry or as a patient player who takes so many seconds more for each. */
async function play(steps: readonly Step[], chance: Chance, model?: readonly Done[], seconds = 0): Promise<Done[]> {
  const tapper = await Tapper.begin(chance);
  const done: Done[] = [];
  for (const [i, step] of steps.entries()) done.push(await tapper.do(step, model?.[i], seconds));
  await tapper.end();
  return done;
}

async function compare({ steps, done }: Played, chance: Chance, noise?: readonly string[]): Promise<Finding | undefined> {
  const patient = await play(steps, chance, done);
  const first = steps.findIndex((_, i) => differ(done[i]!, patient[i]!).some((one) => !noise?.includes(pathOf(one))));
  if (first < 0) return undefined;
  const until = steps.slice(0, first + 1);
  // What came to nothing in a hurry, or is no longer offered to the patient, is left out by both.
  const fair = until.filter((_, i) => isFair(done[i]!, patient[i]!));
  if (fair.length < until.length) return compare({ steps: fair, done: await play(fair, chance) }, chance, noise);
  noise ??= differ((await play(until, chance, done, 5))[first]!, patient[first]!).map(pathOf);
  const left = differ(done[first]!, patient[first]!).filter((one) => !noise!.includes(pathOf(one)));
  return left.length ? { steps: until, done: done.slice(0, first + 1), differences: left, noise } : undefined;
}

function isFair(hasty: Done, patient: Done): boolean {
  const isSame = hasty.isDone === patient.isDone && (hasty.asked.length > 0 || hasty.isFelt === patient.isFelt);
  return isSame && (!patient.asked.length || patient.asked.some((name) => hasty.asked.includes(name)));
}

function differ(hasty: Done, patient: Done): string[] {
  const isMeant = hasty.asked.length && patient.asked.length;
  const partOf = ({ offer, saved }: Done): object => ({ offer: isMeant && offer, saved });
  return differences(partOf(hasty), partOf(patient));
}

/** Leaves out all steps without which they differ as well. */
async function shorten(finding: Finding, chance: Chance): Promise<Finding> {
  for (let size = finding.steps.length >> 1; size; size >>= 1) {
    for (let from = 0; from < finding.steps.length; ) {
      const steps = finding.steps.toSpliced(from, size);
      const shorter = await compare({ steps, done: await play(steps, chance) }, chance, finding.noise);
      if (shorter) finding = shorter;
      else from += size;
    }
  }
  return finding;
}

function tell({ steps, done, differences: all }: Finding, { weekday, isWeak }: Chance): string {
  const lines = steps.map(({ screen, what, lag, pause }, i) => {
    if (what === "look") return "waits for all answers";
    if (what === "open") return `opens ${screen}`;
    const button = what === "back" ? what : `taps ${what.path.split("/")[0]} (${what.signs.join(" ").slice(0, 60)})`;
    const asked = done[i]!.asked.length ? `, which asks for ${done[i]!.asked.join()}; answers take ${lag / 20} s` : "";
    return `${screen}: ${button}${asked}; ${pause} s`;
  });
  const head = `on weekday ${weekday}${isWeak ? ", with heroes of level 1" : ""}, in a hurry and patiently:`;
  return [head, ...lines.map((line) => `  ${line}`), ...all.slice(0, LINES).map((one) => one.slice(0, 300))].join("\n");
}
