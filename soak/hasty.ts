import { UIMgr } from "@/core/manager/UIMgr";
import type { Node } from "@/engine/Node";
import { isInGame, type Screen, screens } from "../test/support/screens";
import { differences } from "./support/differences";
import { ASIDE, buttonsOf, pathTo } from "./support/Hand";
import type { Random } from "./support/Random";
import { buttonsAt, describe, find, front, type GameSettings, HOME, isFixed, type Step, type StepResult, Tapper } from "./support/Tapper";

/** Steps of a walk, and steps without a request after which it returns to its first screen. */
const [LENGTH, FAR] = [24, 3];
/** Screens where choices, fights or purchases follow each other quickly. Most walks start there. */
const BUSY = ["SummonerBattleSkillSetPanel", "ChampionView", "CanyonBattleView", "FriendCanFormationView", "BagNonselectableItemUsePanel"];
/** Extra seconds per step, which reveal differences that only come from time. */
const LONG = 30;
/** Differences listed in a report. */
const LINES = 8;

interface Played {
  steps: readonly Step[];
  done: readonly StepResult[];
}

/** A walk whose result differs between a hasty and a patient player. */
interface Finding extends Played {
  differences: readonly string[];
  /** Paths that also differ between patient players, by chance or by time. */
  noise: readonly string[];
}

/**
 * Plays in a hurry over a slow link: taps again, or taps something else, before the answers arrive. A patient player must come to the same
 * goods with the same steps, and read the same before he pays.
 */
export default async function hasty(random: Random, rounds: number, isOver = (): boolean => false): Promise<void> {
  const all = screens().filter(({ bundle }) => bundle !== "gm");
  const habits = new Habits(random, all);
  const found = new Map<string, string>();
  for (let i = 0; i < rounds / 150 && !isOver(); i++) {
    const screen = all.find(({ name }) => name === BUSY[i % (BUSY.length + 3)]) ?? random.pick(all);
    const settings = { seed: random.int(2 ** 32), weekday: 1 + random.int(7), isWeak: !random.int(2) };
    const played = await habits.walk(settings, screen);
    const first = played.done.some(({ asked }) => asked.length) && (await compare(played, settings));
    // Failed attempts aren't among the steps, but may have changed something.
    const finding = first && (await compare({ steps: first.steps, done: await play(first.steps, settings) }, settings));
    if (!finding) continue;
    const key = keyOf(finding);
    if (!found.has(key)) found.set(key, describeFinding(await shorten(finding, settings), settings));
  }
  if (found.size) throw new Error([...found.values()].join("\n\n"));
}

const pathOf = (difference: string): string => difference.split(" ")[0]!;
const keyOf = ({ steps, differences: [first] }: Finding): string => `${steps.at(-1)!.screen} ${pathOf(first!).replace(/\d+/g, "")}`;

/** What a player has opened and tapped so far. */
class Habits {
  private readonly times = new Map<string, number>();
  /** Buttons that sent a request, and those that led there. */
  private readonly leading = new Set<string>();

  constructor(
    private readonly random: Random,
    private readonly screens: readonly Screen[],
  ) {}

  /** Takes random steps that begin at a screen. */
  async walk(settings: GameSettings, { name: home, bundle }: Screen): Promise<Played> {
    const { random } = this;
    const tapper = await Tapper.begin(settings);
    // From a window with fixed content he may go on to a similar one.
    const isBeside = (screen: Screen): boolean => screen.bundle === bundle && isFixed(screen.name);
    const beside = isFixed(home) ? this.screens.filter(isBeside).map(({ name }) => name) : [];
    const steps: Step[] = [];
    const done: StepResult[] = [];
    /** Buttons that led to each screen, and to the current one. */
    const ways = new Map<string, readonly string[]>();
    let trail: readonly string[] = [];
    let toRepeat: Step[] = [];
    /** Steps since the last request. */
    let idle = 0;
    /** Step of the last look at all answers, and whether a request has been sent since. */
    let [lastLook, isLookDue] = [0, false];
    for (let tries = 0; steps.length < LENGTH && tries < 2 * LENGTH && isInGame(); tries++) {
      const view = front();
      const pace = { lag: 8 + random.int(43), pause: (random.int(7) * random.int(7)) / 10, repeats: random.int(4) };
      const step: Step = { screen: view?.name ?? "", what: "look", ...pace };
      let id: string | undefined;
      const [last] = steps.slice(-1);
      const isElsewhere = last?.what === "open" && last.screen !== home;
      if (isLookDue && steps.length > lastLook + 2 && random.int(3) < (isElsewhere ? 2 : 1)) {
        [lastLook, isLookDue] = [steps.length, false];
      } else if (isLookDue && beside.length && !random.int(4)) {
        Object.assign(step, { screen: random.pick(beside), what: "open" });
      } else if (!view || view.name === HOME || idle > FAR) {
        [trail, toRepeat, idle] = [[], [], 0];
        Object.assign(step, { screen: home, what: "open" });
      } else {
        const next = toRepeat.shift();
        const node = next ? this.alike(next) : random.int(8) ? this.buttonOf(view.root) : undefined;
        if (next && node) step.screen = next.screen;
        else toRepeat = [];
        trail = ways.get(step.screen) ?? trail;
        ways.set(step.screen, trail);
        id = node && pathTo(null, node);
        step.what = node ? describe(UIMgr.Ins.getView(step.screen)!.root, node) : "back";
      }
      if (id) this.times.set(id, (this.times.get(id) ?? 0) + 1);
      const one = await tapper.do(step);
      idle++;
      if (!one.isDone) continue;
      steps.push(step);
      done.push(one);
      if (!id) continue;
      trail = [...trail, id];
      if (!one.asked.length) continue;
      [idle, isLookDue] = [0, true];
      for (const led of trail) this.leading.add(led);
      if (toRepeat.length || !random.int(5)) continue;
      const way = steps.findLastIndex(({ what }) => what === "open" || what === "look");
      toRepeat = steps.slice(Math.max(way + 1, steps.length - 1 - random.int(3)));
    }
    await tapper.end();
    return { steps, done };
  }

  /** Returns the same button, or the one of another list entry. */
  private alike({ screen, what }: Step): Node | undefined {
    const view = UIMgr.Ins.getView(screen);
    if (typeof what !== "object" || !view?.isInit) return undefined;
    const same = find(view.root, what);
    const others = buttonsAt(view.root, what.path).filter((node) => node !== same);
    return others.length && (!same || this.random.int(2)) ? this.random.pick(others) : same;
  }

  private buttonOf(root: Node): Node | undefined {
    const all = buttonsOf(root);
    const main = all.filter((node) => !ASIDE.test(pathTo(root, node)));
    return this.choose(main.length && this.random.int(8) ? main : all, (node) => pathTo(null, node));
  }

  /** Picks one of the least chosen, often among those that led to a request. */
  private choose<T>(all: readonly T[], idOf: (one: T) => string): T | undefined {
    const leading = all.filter((one) => this.leading.has(idOf(one)));
    const some = leading.length && this.random.int(2) ? leading : all;
    const timesOf = (one: T): number => this.times.get(idOf(one)) ?? 0;
    const least = Math.min(...some.map(timesOf));
    return some.length ? this.random.pick(some.filter((one) => timesOf(one) === least)) : undefined;
  }
}

/** Plays the steps in a hurry. With a `model`, plays them patiently, with extra seconds for each. */
async function play(steps: readonly Step[], settings: GameSettings, model?: readonly StepResult[], seconds = 0): Promise<StepResult[]> {
  const tapper = await Tapper.begin(settings);
  const done: StepResult[] = [];
  for (const [i, step] of steps.entries()) done.push(await tapper.do(step, model?.[i], seconds));
  await tapper.end();
  return done;
}

async function compare({ steps, done }: Played, settings: GameSettings, noise?: readonly string[]): Promise<Finding | undefined> {
  const patient = await play(steps, settings, done);
  const first = steps.findIndex((_, i) => differ(done[i]!, patient[i]!).some((one) => !noise?.includes(pathOf(one))));
  if (first < 0) return undefined;
  const until = steps.slice(0, first + 1);
  // Steps that failed in a hurry, or that the patient player isn't offered, are left out for both.
  const fair = until.filter((_, i) => isFair(done[i]!, patient[i]!));
  if (fair.length < until.length) return compare({ steps: fair, done: await play(fair, settings) }, settings, noise);
  noise ??= differ((await play(until, settings, done, LONG))[first]!, patient[first]!).map(pathOf);
  const left = differ(done[first]!, patient[first]!).filter((one) => !noise!.includes(pathOf(one)));
  return left.length ? { steps: until, done: done.slice(0, first + 1), differences: left, noise } : undefined;
}

function isFair(hasty: StepResult, patient: StepResult): boolean {
  const isSame = hasty.isDone === patient.isDone && (hasty.asked.length > 0 || hasty.isFelt === patient.isFelt);
  const timesOf = ({ asked }: StepResult, name: string): number => asked.filter((one) => one === name).length;
  return isSame && patient.asked.every((name) => timesOf(patient, name) <= timesOf(hasty, name));
}

function differ(hasty: StepResult, patient: StepResult): string[] {
  const isMeant = hasty.asked.length && patient.asked.length;
  const isSame = hasty.window?.name && hasty.window.name === patient.window?.name;
  const partOf = ({ offer, saved, window }: StepResult): object => ({ offer: isMeant && offer, saved, window: isSame && window });
  return differences(partOf(hasty), partOf(patient));
}

/** Removes all steps that the difference doesn't need. */
async function shorten(finding: Finding, settings: GameSettings): Promise<Finding> {
  for (let size = finding.steps.length >> 1; size; size >>= 1) {
    for (let from = 0; from < finding.steps.length; ) {
      const steps = finding.steps.toSpliced(from, size);
      const shorter = await compare({ steps, done: await play(steps, settings) }, settings, finding.noise);
      if (shorter) finding = shorter;
      else from += size;
    }
  }
  return finding;
}

function describeFinding({ steps, done, differences: all }: Finding, { weekday, isWeak }: GameSettings): string {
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
