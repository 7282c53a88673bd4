import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { agentPorts } from "@/core/agent/AgentMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import type { BaseView } from "@/core/view/BaseView";
import { TextDrawable } from "@/engine/components/Label";
import type { Point } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { resetAll } from "@/extension/basecore/state";
import { GameSprite } from "@/extension/game/GameSprite";
import { LogMgr } from "@/extension/log/LogMgr";
import { Asked } from "@/extension/socket/Asked";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BattleControls } from "@/module/battle/component/BattleControls";
import { Main } from "@/module/login/Main";
import { RechargeMgr } from "@/module/recharge/RechargeMgr";
import { HangUpCompetitionProxy } from "@/proxy/proxy/HangUpCompetitionProxy";
import { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import { changeHero } from "../../server/hero/heroes";
import { takeDish } from "../../server/home/homes";
import { at } from "../../test/support/scene";
import { enterGame, showScreen } from "../../test/support/screens";
import { buttonsOf, pathTo } from "./Hand";
import { back, touch } from "./hands";
import { Random } from "./Random";
import { StillWorld } from "./StillWorld";

export const HOME = "HangUpView";
/** They hold back what they show until they close. */
const REWARDS = ["CommonRewardView", "HeroGetView"];
/** They tell of something that has happened, and come and go with that. */
const TELLING = /Success|Result|Reward/;
/** Requests that change nothing, unless their answer brings or takes something. */
const READS = /^(Get|Ping)|Preview$/;
/** Frames after which the first answer comes over a fast link, and seconds in which a tap opens what needs none. */
const [FAST, AT_ONCE] = [4, 0.15];
/** Seconds without anything under way after which a patient player goes on. */
const CALM = 0.75;
/** How far a button moves at most. */
const NEAR = 20;
/** As often a patient player taps once more, after so many seconds: something may have to end first. */
const [AGAIN, WAIT] = [3, 3];
/** Seconds after which a battle that can be skipped is over. */
const BATTLE = 30;
/** Presses of the back key that close whatever has come by itself. */
const MOST = 8;

interface Button {
  path: string;
  /** What stands on it, or on its entry of a list. */
  signs: readonly string[];
  /** What it says there, without amounts. */
  words: string;
  place: Point;
  /** Another entry of the list looks the same. */
  hasTwin: boolean;
}

/** One thing that a player does. */
export interface Step {
  /** The one in front. */
  screen: string;
  /** Taps a button there, or looks at all that has come once nothing more comes. */
  what: Button | "open" | "back" | "look";
  /** For those in a hurry: the frames that answers take from then on, and the seconds until the next tap. */
  lag: number;
  pause: number;
  /** How often they tap once more if nothing seems to happen. */
  again: number;
}

/** What has come of a step. */
export interface Done {
  isDone: boolean;
  /** Something has happened at once. */
  isFelt: boolean;
  /** What was asked for that may change something. */
  asked: readonly string[];
  /** What the screen was about and the button cost, as they said. */
  offer?: { title?: string; price?: string };
  /** What the player holds and has done, once all has come. */
  saved?: object;
  /** What the last tap has opened, and whether that's still there by then. */
  window?: { name: string; isShown: boolean };
}

/** Equal ones make equal games. */
export interface Chance {
  seed: number;
  weekday: number;
  /** The player's heroes are beginners, who lose. */
  isWeak: boolean;
}

function isSeen({ node }: TextDrawable | GameSprite): boolean {
  for (let one: Node | null = node; one; one = one.parent) if (!one.active || !one.opacity || !one.scaleX) return false;
  return true;
}

/** Without times, which run on. */
const textsOf = (root: Node): string[] =>
  root.getComponentsInChildren(TextDrawable).filter(isSeen).map(({ string }) => string.replace(/\d+(:\d+)+|(\d+(小时|分钟|[天时分秒]))+/g, "0:00"));
const picturesOf = (root: Node): string[] => root.getComponentsInChildren(GameSprite).filter(isSeen).map(({ source }) => source ?? "");
const signsOf = (root: Node): string[] => [...textsOf(root), ...picturesOf(root)].filter(Boolean);
/** Without amounts, which change. */
const wordsOf = (root: Node): string => textsOf(root).join(" ").replace(/\d+/g, "");

/** The entry of a list that a node stands in, or else the node alone. */
function entryOf(root: Node, node: Node): Node {
  for (let one = node; one.parent && one !== root; one = one.parent) {
    if (one.parent.children.filter(({ name }) => name === one.name).length > 1) return one;
  }
  return node;
}

/** All entries of a list have theirs at the same path. */
export const buttonsAt = (root: Node, path: string): Node[] => buttonsOf(root).filter((node) => pathTo(root, node) === path);

export function describe(root: Node, node: Node): Button {
  const entry = entryOf(root, node);
  const path = pathTo(root, node);
  const words = wordsOf(entry);
  const isTwin = (other: Node): boolean => other !== node && wordsOf(entryOf(root, other)) === words;
  return { path, signs: signsOf(entry), words, place: at(node), hasTwin: entry !== node && buttonsAt(root, path).some(isTwin) };
}

/** The same button, though it may have moved, or cost something else by now. Another entry of its list is another offer. */
export function find(root: Node, { path, signs, words, place, hasTwin }: Button): Node | undefined {
  const alike = buttonsAt(root, path).map((node) => {
    const { x, y } = at(node);
    const entry = entryOf(root, node);
    const now = signsOf(entry);
    const lost = signs.filter((one) => !now.includes(one)).length;
    const far = Math.hypot(x - place.x, y - place.y);
    const isSame = entry === node || (wordsOf(entry) === words && lost <= signs.length / 2 && (far < NEAR || !hasTwin));
    return { node, lost, isSame, far };
  });
  return alike.filter(({ isSame }) => isSame).sort((a, b) => a.lost - b.lost || a.far - b.far)[0]?.node;
}

const demoOf = (screen: string): unknown => (ClassUtils.getClass(screen) as unknown as typeof BaseView).demo;
/** It always shows the same thing. */
export const isFixed = (screen: string): boolean => typeof demoOf(screen) === "object";

/** The screen that the player uses. */
export function front(): BaseView | undefined {
  const view = UIMgr.Ins.getTopView(UILayerType.View) ?? UIMgr.Ins.getTopView(UILayerType.FullScreen);
  return view?.isInit ? view : undefined;
}

const look = (): string => JSON.stringify([front()?.name, ...(front() ? signsOf(front()!.root) : [])]);

/**
 * Does one thing after the other in a game of its own: in a hurry over a slow link, or, with what that has come to as a model, each
 * once the last one's answer has come.
 */
export class Tapper {
  private asked: string[] = [];
  private reading: Asked[] = [];
  /** What the last tap has opened, unless the player had seen the same just before. */
  private opened = "";
  private readonly looks = new Set<string>();

  private constructor(private readonly game: StillWorld) {}

  static async begin({ seed, weekday, isWeak }: Chance): Promise<Tapper> {
    resetAll();
    LogMgr.sink = () => {};
    const game = await StillWorld.begin(new Random(seed), { weekday });
    const { world } = game.server;
    // Nothing has been earned before.
    world.demo.offlineDt = world.now;
    // A tower's stage awaits him, and a dish that somebody holds.
    Object.assign(world.demo.records.Champion!, { opened: [10] });
    takeDish(world.findPlayer(126), world.findPlayer(121), world);
    const beginner = { level: 1, sectionLevel: 0, awakeLevel: 0 };
    if (isWeak) for (const { uuid } of world.demo.holdings.heroes) changeHero(world.demo, uuid, beginner);
    agentPorts.addAccountRecord("demo");
    Main.boot();
    await enterGame((holds) => game.until(holds));
    // Nor does anything happen by itself from now on: the team rests, and so do others.
    for (const proxy of [HangUpSystemProxy.Ins, HangUpCompetitionProxy.Ins]) {
      proxy.ChallengeRequest = proxy.DealBattleResultRequest = () => new Asked();
    }
    world["due"] = [];
    // Two orders for money need some seconds between them.
    RechargeMgr.Ins.purchase = () => {};
    const tapper = new Tapper(game);
    tapper.listen();
    return tapper;
  }

  end(): Promise<void> {
    return this.game.end();
  }

  async do(step: Step, model?: Done, rest = 0): Promise<Done> {
    const { what, lag } = step;
    const isTap = what !== "open" && what !== "look";
    await this.watch();
    // Whoever has to read first waits for that.
    const { reading } = this;
    await this.game.until(() => reading.every(({ outcome }) => outcome !== undefined));
    const none = { isDone: true, isFelt: true, asked: [] };
    if (what === "look") {
      await this.rest();
      const { opened } = this;
      this.looks.clear();
      return { ...none, saved: this.see(), window: { name: opened, isShown: UIMgr.Ins.isOpenAndShowed(opened) } };
    }
    this.game.lag = model || !isTap ? FAST : lag;
    const done = isTap ? await this.tap(step, what, model) : { ...none, isDone: await this.show(step.screen) };
    if (model) await this.rest(rest);
    return done;
  }

  private async show(screen: string): Promise<boolean> {
    // What it shows depends on what the player holds.
    if (typeof demoOf(screen) === "function") await this.rest();
    this.looks.add(look());
    const known = SocketMgr.Ins.underWay;
    try {
      await this.game.until(showScreen(screen), 5);
      // What it shows may have to be made first.
      await this.game.until(() => front() && SocketMgr.Ins.underWay.every((one) => known.includes(one)));
      this.notice();
      return true;
    } catch {
      // The player has nothing to see there.
      return false;
    }
  }

  private async tap({ screen, pause, again }: Step, what: Button | "back", model?: Done): Promise<Done> {
    for (let i = 0; i < MOST && front()?.name !== screen && UIMgr.Ins.isOpen(screen); i++) await this.goBack();
    const view = front();
    const node = view?.name === screen && what !== "back" ? find(view.root, what) : undefined;
    if (view?.name !== screen || (!node && what !== "back")) return { isDone: false, isFelt: false, asked: [] };
    const { cost } = node?.getComponent(ColorCostBtnComponent) ?? {};
    const title = view.root.getComponentsInChildren(TextDrawable).find(({ node }) => node.name === "lb_title")?.string;
    const offer = { title, price: cost && `${cost.num} of ${cost.type}/${cost.code}` };
    const before = look();
    this.looks.add(before);
    const asked: string[] = [];
    for (let i = 0, isFelt = false; ; i++) {
      this.asked = [];
      const known = SocketMgr.Ins.underWay;
      if (node) touch(at(node));
      else back();
      // What comes just then would look like an answer to this tap.
      this.game.isHeld = true;
      await this.game.step(AT_ONCE);
      this.game.isHeld = false;
      isFelt ||= look() !== before || SocketMgr.Ins.underWay.some((one) => !known.includes(one));
      asked.push(...this.asked);
      this.notice();
      await this.game.step(pause);
      // Nothing seems to happen, though something was asked for.
      const isAgain = i < (model ? AGAIN : again) && (model ? model.isFelt && !isFelt : asked.length && look() === before);
      if (!isAgain || !node || !UIMgr.Ins.isOpenAndShowed(screen)) return { isDone: true, isFelt, asked, offer };
      if (model) await this.game.step(WAIT);
    }
  }

  private notice(): void {
    const { name = "" } = front() ?? {};
    this.opened = this.looks.has(look()) || TELLING.test(name) ? "" : name;
  }

  private async goBack(): Promise<void> {
    back();
    await this.game.step(0.5);
  }

  /** Sees a battle to its end, unless it stands still, and all that it has brought; answers whether there was any. */
  private async watch(): Promise<boolean> {
    for (let left = BATTLE; left > 0; left -= 0.5) {
      const battle = Stage.Ins.scene!.getComponentsInChildren(BattleControls).find(({ ui }) => ui.panel.activeInHierarchy);
      const { name = "" } = front() ?? {};
      if (!battle && !REWARDS.includes(name)) return left < BATTLE;
      if (battle?.ui.btn_skip.node.active) touch(at(battle.ui.btn_skip.node));
      // A battle leads elsewhere.
      if (battle) this.opened = "";
      else if (UIMgr.Ins.isOpenAndShowed(name)) back();
      await this.game.step(0.5);
    }
    return false;
  }

  private async rest(more = 0): Promise<void> {
    for (let calm = -more; calm < CALM; calm += 0.25) {
      if ((await this.watch()) || !this.game.isQuiet || SocketMgr.Ins.underWay.length) calm = Math.min(calm, 0);
      await this.game.step(0.25);
    }
  }

  private see(): object {
    const { playerId, holdings, records } = this.game.server.world.demo;
    // What others answer is chance.
    const { lines = [], ...talks } = (records.Chat ?? {}) as { lines?: { from: number }[] };
    const Chat = { ...talks, lines: lines.filter(({ from }) => from === playerId) };
    // A game that was left before it began is played later.
    const text = JSON.stringify({ holdings, records: { ...records, Chat } }).replaceAll('"isPlaying":true', '"isPlaying":false');
    // Ids are made by chance, and times are those of the taps.
    const codes = new Map(Array.from(text.matchAll(/"uuid":"([-\da-f]{35})","code":(\d+)/g), ([, uuid, code]) => [uuid!, code!]));
    return JSON.parse(text.replace(/[-\da-f]{35}/g, (uuid) => codes.get(uuid) ?? "").replace(/\b1[78]\d{8}\b/g, "0")) as object;
  }

  private listen(): void {
    const { Ins } = SocketMgr;
    const { send } = Ins;
    Ins.send = (module, command, message, args) => {
      const before = Ins.underWay;
      const asked = send.call(Ins, module, command, message, args);
      const name = Ins.getCmdName(module, command);
      if (before.includes(asked)) return asked;
      if (!READS.test(name) || Ins["settles"](module, command + 1)) this.asked.push(name);
      else if (name !== "Ping") this.reading = [...this.reading.filter(({ outcome }) => outcome === undefined), asked];
      return asked;
    };
  }
}
