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
import { SentRequest } from "@/extension/socket/SentRequest";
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
import { back, tapOrDrag } from "./actions";
import { Random } from "./Random";
import { StillWorld } from "./StillWorld";

export const HOME = "HangUpView";
/** Screens whose rewards only count once they close. */
const REWARDS = ["CommonRewardView", "HeroGetView"];
/** Windows that only report an event, and open and close with it. */
const TELLING = /Success|Result|Reward/;
/** Requests that change nothing, unless their answer brings or takes something. */
const READS = /^(Get|Ping)|Preview$/;
/** Frames that answers take over a fast link, and seconds in which a tap opens whatever needs no answer. */
const [FAST, AT_ONCE] = [4, 0.15];
/** Seconds without any traffic after which a patient player goes on. */
const CALM = 0.75;
/** Most pixels that a button moves. */
const NEAR = 20;
/** How often a patient player repeats a tap without effect, and seconds before each repeat: something may have to end first. */
const [AGAIN, WAIT] = [3, 3];
/** Seconds after which a battle that can be skipped is over. */
const BATTLE = 30;
/** Presses of the back key that close all windows which opened by themselves. */
const MOST = 8;

interface Button {
  path: string;
  /** Texts and pictures on the button, or on its list entry. */
  signs: readonly string[];
  /** The texts there, without amounts. */
  words: string;
  place: Point;
  /** Whether another list entry looks the same, so that only the place tells them apart. */
  hasTwin: boolean;
}

/** One thing that a player does. */
export interface Step {
  /** The screen to act on, or to open. */
  screen: string;
  /** The button to tap, or what else to do. "look" waits for all answers and notes the result. */
  what: Button | "open" | "back" | "look";
  /** Pace of a hasty player: frames that answers take from then on, and seconds until the next tap. */
  lag: number;
  pause: number;
  /** How often a hasty player repeats a tap that seems to have no effect. */
  repeats: number;
}

/** Result of a step. */
export interface StepResult {
  isDone: boolean;
  /** Whether something happened at once. */
  isFelt: boolean;
  /** Requests sent that may change something. */
  asked: readonly string[];
  /** The screen's title and the button's price at the time of the tap. */
  offer?: { title?: string; price?: string };
  /** The player's holdings and records, once all answers have arrived. */
  saved?: object;
  /** The window opened by the last tap, and whether it's still open by then. */
  window?: { name: string; isShown: boolean };
}

/** Settings of a game. Equal ones make equal games. */
export interface GameSettings {
  seed: number;
  weekday: number;
  /** Sets the player's heroes to level 1, so that they lose. */
  isWeak: boolean;
}

function isSeen({ node }: TextDrawable | GameSprite): boolean {
  for (let one: Node | null = node; one; one = one.parent) if (!one.active || !one.opacity || !one.scaleX) return false;
  return true;
}

/** Returns the visible texts, with times masked. */
const textsOf = (root: Node): string[] =>
  root.getComponentsInChildren(TextDrawable).filter(isSeen).map(({ string }) => string.replace(/\d+(:\d+)+|(\d+(小时|分钟|[天时分秒]))+/g, "0:00"));
const picturesOf = (root: Node): string[] => root.getComponentsInChildren(GameSprite).filter(isSeen).map(({ source }) => source ?? "");
const signsOf = (root: Node): string[] => [...textsOf(root), ...picturesOf(root)].filter(Boolean);
/** Returns the texts without amounts. */
const wordsOf = (root: Node): string => textsOf(root).join(" ").replace(/\d+/g, "");

/** Returns the list entry that contains the node, or else the node itself. */
function entryOf(root: Node, node: Node): Node {
  for (let one = node; one.parent && one !== root; one = one.parent) {
    if (one.parent.children.filter(({ name }) => name === one.name).length > 1) return one;
  }
  return node;
}

/** Returns the buttons at a path, which all entries of a list share. */
export const buttonsAt = (root: Node, path: string): Node[] => buttonsOf(root).filter((node) => pathTo(root, node) === path);

export function describe(root: Node, node: Node): Button {
  const entry = entryOf(root, node);
  const path = pathTo(root, node);
  // An entry that is a button itself may have no texts, such as a cell of a map.
  const lookOf = (one: Node): string => (entry === node ? signsOf(one).join() : wordsOf(entryOf(root, one)));
  const hasTwin = buttonsAt(root, path).some((other) => other !== node && lookOf(other) === lookOf(node));
  return { path, signs: signsOf(entry), words: wordsOf(entry), place: at(node), hasTwin };
}

/** Finds a button again, even if it has moved or costs something else by now. Another list entry doesn't count. */
export function find(root: Node, { path, signs, words, place, hasTwin }: Button): Node | undefined {
  const alike = buttonsAt(root, path).map((node) => {
    const { x, y } = at(node);
    const entry = entryOf(root, node);
    const now = signsOf(entry);
    const lost = signs.filter((one) => !now.includes(one)).length;
    const far = Math.hypot(x - place.x, y - place.y);
    const isSame = (far < NEAR || !hasTwin) && (entry === node || (wordsOf(entry) === words && lost <= signs.length / 2));
    return { node, lost, isSame, far };
  });
  return alike.filter(({ isSame }) => isSame).sort((a, b) => a.lost - b.lost || a.far - b.far)[0]?.node;
}

const demoOf = (screen: string): unknown => (ClassUtils.getClass(screen) as unknown as typeof BaseView).demo;
/** Whether the screen always shows the same content. */
export const isFixed = (screen: string): boolean => typeof demoOf(screen) === "object";

/** Returns the screen that the player can use. */
export function front(): BaseView | undefined {
  const view = UIMgr.Ins.getTopView(UILayerType.View) ?? UIMgr.Ins.getTopView(UILayerType.FullScreen);
  return view?.isInit ? view : undefined;
}

const visibleSigns = (): string => JSON.stringify([front()?.name, ...(front() ? signsOf(front()!.root) : [])]);

/**
 * Plays steps in a game of its own: in a hurry over a slow link, or, with the hasty player's results as a model, patiently after each
 * answer.
 */
export class Tapper {
  private asked: string[] = [];
  private reading: SentRequest[] = [];
  /** The window opened by the last tap, or "" if the player had seen the same just before. */
  private opened = "";
  /** What the player has seen since the last "look". */
  private readonly seen = new Set<string>();

  private constructor(private readonly game: StillWorld) {}

  static async begin({ seed, weekday, isWeak }: GameSettings): Promise<Tapper> {
    resetAll();
    LogMgr.sink = () => {};
    const game = await StillWorld.begin(new Random(seed), { weekday });
    const { world } = game.server;
    // There are no idle earnings yet.
    world.demo.offlineDt = world.now;
    // Opens a stage of the tower, and has another player hold a dish.
    Object.assign(world.demo.records.Champion!, { opened: [10] });
    takeDish(world.findPlayer(126), world.findPlayer(121), world);
    const beginner = { level: 1, sectionLevel: 0, awakeLevel: 0 };
    if (isWeak) for (const { uuid } of world.demo.holdings.heroes) changeHero(world.demo, uuid, beginner);
    agentPorts.addAccountRecord("demo");
    Main.boot();
    await enterGame((holds) => game.until(holds));
    // From now on nothing happens by itself: there are no idle battles, and the other players rest.
    for (const proxy of [HangUpSystemProxy.Ins, HangUpCompetitionProxy.Ins]) {
      proxy.ChallengeRequest = proxy.DealBattleResultRequest = () => new SentRequest();
    }
    world["schedule"]["callbacks"] = [];
    // Purchases for money are off, as they need some seconds between them.
    RechargeMgr.Ins.purchase = () => {};
    const tapper = new Tapper(game);
    tapper.listen();
    return tapper;
  }

  end(): Promise<void> {
    return this.game.end();
  }

  async do(step: Step, model?: StepResult, extraSeconds = 0): Promise<StepResult> {
    const { what, lag } = step;
    const isTap = what !== "open" && what !== "look";
    await this.skipBattles();
    // Waits for the answers that the player has to read first.
    const { reading } = this;
    await this.game.until(() => reading.every(({ outcome }) => outcome !== undefined));
    const none = { isDone: true, isFelt: true, asked: [] };
    if (what === "look") {
      await this.rest();
      const { opened } = this;
      this.seen.clear();
      return { ...none, saved: this.readSaved(), window: { name: opened, isShown: UIMgr.Ins.isOpenAndShowed(opened) } };
    }
    this.game.lag = model || !isTap ? FAST : lag;
    const done = isTap ? await this.tap(step, what, model) : { ...none, isDone: await this.show(step.screen) };
    if (model) await this.rest(extraSeconds);
    return done;
  }

  private async show(screen: string): Promise<boolean> {
    // Only a closed screen can be opened. Nothing lies behind the home screen.
    await this.backUntil(() => !UIMgr.Ins.isOpen(screen) || front()?.name === HOME);
    // Its content depends on what the player holds.
    if (typeof demoOf(screen) === "function") await this.rest();
    this.seen.add(visibleSigns());
    const known = SocketMgr.Ins.pendingRequests;
    try {
      await this.game.until(showScreen(screen), 5);
      // Its content may have to be requested first.
      await this.game.until(() => front() && SocketMgr.Ins.pendingRequests.every((one) => known.includes(one)));
      this.noteOpened();
      return true;
    } catch {
      // The player has nothing that the screen could show.
      return false;
    }
  }

  private async tap({ screen, pause, repeats }: Step, what: Button | "back", model?: StepResult): Promise<StepResult> {
    await this.backUntil(() => front()?.name === screen || !UIMgr.Ins.isOpen(screen));
    const view = front();
    const node = view?.name === screen && what !== "back" ? find(view.root, what) : undefined;
    if (view?.name !== screen || (!node && what !== "back")) return { isDone: false, isFelt: false, asked: [] };
    const { cost } = node?.getComponent(ColorCostBtnComponent) ?? {};
    const title = view.root.getComponentsInChildren(TextDrawable).find(({ node }) => node.name === "lb_title")?.string;
    const offer = { title, price: cost && `${cost.num} of ${cost.type}/${cost.code}` };
    const before = visibleSigns();
    this.seen.add(before);
    const asked: string[] = [];
    for (let i = 0, isFelt = false; ; i++) {
      this.asked = [];
      const known = SocketMgr.Ins.pendingRequests;
      if (node) tapOrDrag(at(node));
      else back();
      // An answer that arrives now would look like the effect of this tap.
      this.game.isHeld = true;
      await this.game.step(AT_ONCE);
      this.game.isHeld = false;
      isFelt ||= visibleSigns() !== before || SocketMgr.Ins.pendingRequests.some((one) => !known.includes(one));
      asked.push(...this.asked);
      this.noteOpened();
      await this.game.step(pause);
      // Repeats a tap without visible effect.
      const isAgain = i < (model ? AGAIN : repeats) && (model ? model.isFelt && !isFelt : asked.length && visibleSigns() === before);
      if (!isAgain || !node || !UIMgr.Ins.isOpenAndShowed(screen)) return { isDone: true, isFelt, asked, offer };
      if (model) await this.game.step(WAIT);
    }
  }

  private noteOpened(): void {
    const { name = "" } = front() ?? {};
    this.opened = this.seen.has(visibleSigns()) || TELLING.test(name) ? "" : name;
  }

  private async backUntil(holds: () => boolean): Promise<void> {
    for (let i = 0; i < MOST && !holds(); i++) {
      back();
      await this.game.step(0.5);
    }
  }

  /** Waits until a battle and its reward windows are over. Returns false if there were none, or if they don't end. */
  private async skipBattles(): Promise<boolean> {
    for (let left = BATTLE; left > 0; left -= 0.5) {
      const battle = Stage.Ins.scene!.getComponentsInChildren(BattleControls).find(({ ui }) => ui.panel.activeInHierarchy);
      const { name = "" } = front() ?? {};
      if (!battle && !REWARDS.includes(name)) return left < BATTLE;
      if (battle?.ui.btn_skip.node.active) tapOrDrag(at(battle.ui.btn_skip.node));
      // A battle leads away from the window.
      if (battle) this.opened = "";
      else if (UIMgr.Ins.isOpenAndShowed(name)) back();
      await this.game.step(0.5);
    }
    return false;
  }

  private async rest(extraSeconds = 0): Promise<void> {
    for (let calm = -extraSeconds; calm < CALM; calm += 0.25) {
      if ((await this.skipBattles()) || !this.game.isQuiet || SocketMgr.Ins.pendingRequests.length) calm = Math.min(calm, 0);
      await this.game.step(0.25);
    }
  }

  private readSaved(): object {
    const { playerId, holdings, records } = this.game.server.world.demo;
    // Other players' answers are random.
    const { lines = [], ...talks } = (records.Chat ?? {}) as { lines?: { from: number }[] };
    const Chat = { ...talks, lines: lines.filter(({ from }) => from === playerId) };
    // A game that was begun but left can still be played.
    const text = JSON.stringify({ holdings, records: { ...records, Chat } }).replaceAll('"isPlaying":true', '"isPlaying":false');
    // Ids are random, and times depend on the moment of the taps.
    const codes = new Map(Array.from(text.matchAll(/"uuid":"([-\da-f]{35})","code":(\d+)/g), ([, uuid, code]) => [uuid!, code!]));
    return JSON.parse(text.replace(/[-\da-f]{35}/g, (uuid) => codes.get(uuid) ?? "").replace(/\b1[78]\d{8}\b/g, "0")) as object;
  }

  private listen(): void {
    const { Ins } = SocketMgr;
    const { send } = Ins;
    Ins.send = (module, command, message, args) => {
      const before = Ins.pendingRequests;
      const asked = send.call(Ins, module, command, message, args);
      const name = Ins.getCmdName(module, command);
      if (before.includes(asked)) return asked;
      if (!READS.test(name) || Ins["changesBelongings"](module, command + 1)) this.asked.push(name);
      else if (name !== "Ping") this.reading = [...this.reading.filter(({ outcome }) => outcome === undefined), asked];
      return asked;
    };
  }
}
