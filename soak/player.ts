import { inspect } from "node:util";
import { agentPorts } from "@/core/agent/AgentMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { EditBox } from "@/engine/components/EditBox";
import { inRect, type Point } from "@/engine/geometry";
import { Stage } from "@/engine/Stage";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { LogMgr } from "@/extension/log/LogMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BattleControls } from "@/module/battle/component/BattleControls";
import { isHomeCovered } from "@/module/common/homecoming";
import { Main } from "@/module/login/Main";
import { PlayerModule } from "@/module/player/PlayerModule";
import { page } from "@/platform/page";
import { at } from "../test/support/scene";
import { bothHoldings } from "../test/support/holdings";
import { isInGame, screens, showScreen } from "../test/support/screens";
import { simplifiedTexts } from "../test/support/simplified";
import { DotWatch } from "./support/DotWatch";
import { differences } from "./support/differences";
import { pathTo } from "./support/Hand";
import { back, enter, tapOrDrag } from "./support/actions";
import type { Random } from "./support/Random";
import { StillWorld } from "./support/StillWorld";

/** Steps between two checks. */
const CHECK = 40;
/** Steps listed in a failure's message. */
const LAST = 15;
/** Presses of the back key without anything new after which the player counts as stuck. */
const WAY_HOME = 25;
/** Seconds on the main screen after which no delayed window opens any more. */
const CALM = 3;
const TEXTS = ["", "wang", "🐶🐶🐶", "<b>5</b>", "-1", "99999999999", "'; drop table dogs", "很長的名字".repeat(20)];
/** Screens whose rewards only count once they close. */
const REWARDS = ["CommonRewardView", "HeroGetView"];

/** Screens that would show a battle which the server doesn't know. */
const SHAM = /(^Battle(Replay|Result|Statistics)|BattleShell)View$/;

/** The buttons and screens that were tried. */
class Memory {
  readonly pressed = new Map<string, number>();
  readonly reached = new Set<string>();
  /** All screens but base classes of others. */
  private readonly all = screens().filter(({ bundle, name }) => {
    const isBase = ClassUtils.getSubclasses(ClassUtils.getClass(name)!).length > 0;
    return bundle !== "login" && !SHAM.test(name) && !isBase;
  });

  /** The last opened screen, or page inside another one. */
  private opened: { name: string; isShown: () => boolean } | undefined;

  open(name: string): void {
    this.opened = { name, isShown: showScreen(name) };
  }

  look(): void {
    for (const name of UIMgr.Ins.shownNames) this.reached.add(name);
    if (this.opened?.isShown()) this.reached.add(this.opened.name);
  }

  get missed(): string[] {
    return this.all.flatMap(({ name }) => (this.reached.has(name) ? [] : name));
  }

  /** Returns one of the buttons pressed least. */
  next(buttons: readonly GameButton[], random: Random): GameButton {
    const counts = buttons.map(({ node }) => this.pressed.get(pathTo(null, node)) ?? 0);
    const least = Math.min(...counts);
    const button = random.pick(buttons.filter((_, i) => counts[i] === least));
    this.pressed.set(pathTo(null, button.node), least + 1);
    return button;
  }
}

/**
 * Taps, drags, types, opens, closes and goes away at random over an unreliable network. Client and server must agree, no error may occur,
 * every screen can be closed, all red dots are right, and all texts are in traditional Chinese.
 */
export default async function player(random: Random, rounds: number, isOver = (): boolean => false): Promise<void> {
  const game = await StillWorld.begin(random);
  const { server } = game;
  const done: string[] = [];
  const memory = new Memory();
  const dots = new DotWatch();
  const faults: string[] = [];
  server.world.report = (from, error) => void faults.push(`${from}: ${inspect(error)}`);
  server.agent.zone = "GAT";
  // There is no page that could reload, as the client asks after another language was chosen.
  page.use({ ...page.now, reload: () => agentPorts.restart() });
  try {
    agentPorts.addAccountRecord("demo");
    Main.boot();
    for (let round = 0; round < rounds && !isOver(); round++) {
      if (!isInGame() || !PlayerModule.Ins.playerInfo) await enter(game);
      LogMgr.sink = (level, values) => level === "error" && faults.push(values.map((value) => inspect(value)).join(" "));
      done.push(random.int(60) ? act(random, game, memory) : await beAway(random, game));
      await game.step(0.25 + random.int(4) / 4);
      memory.look();
      faults.push(...simplifiedTexts().map((text) => `in simplified Chinese: ${text}`), ...dots.look());
      if (round % CHECK === CHECK - 1) await check();
      if (faults.length) throw new Error(faults.join("\n"));
    }
  } catch (error) {
    const steps = `after ${done.length} steps, the last ones:\n  ${done.slice(-LAST).join("\n  ")}`;
    throw new Error(`${steps}\n${(error as Error).message}`, { cause: error });
  } finally {
    await game.end();
  }
  if (rounds > 1000) console.log(`${done.length} steps, ${memory.reached.size} screens; never reached: ${memory.missed.join(" ")}`);

  async function check(): Promise<void> {
    game.lag = 0;
    await game.until(() => !UIMgr.Ins.isOpen("NetRecontentView"));
    const seen = new Set<string>();
    // Delayed windows can open a while after a game ends.
    for (let press = 0, calm = 0; calm < CALM || !isHome() || !game.isQuiet; press++) {
      const now = sight();
      if (!seen.has(now)) press = 0;
      seen.add(now);
      if (press === WAY_HOME) throw new Error(`no way home from ${UIMgr.Ins.shownNames.join(" ")}`);
      if (isHome()) calm++;
      else {
        calm = 0;
        back();
      }
      await game.step(1);
      // The back key has left the game.
      if (!isInGame()) return;
    }
    const held = server.world.findPlayer(PlayerModule.Ins.playerInfo!.playerId);
    const [client, own] = bothHoldings(held);
    const wrong = differences(client, own);
    if (wrong.length) throw new Error(`client and server differ: ${wrong.join(", ")}`);
  }
}

const isHome = (): boolean =>
  !(UIMgr.Ins.getTopView(UILayerType.Tooltip) instanceof BasePanel) &&
  // Some rewards don't count before the player returns.
  !isHomeCovered() &&
  UIMgr.Ins.getTopView(UILayerType.FullScreen)?.name === "HangUpView" &&
  !REWARDS.some((name) => UIMgr.Ins.isOpen(name));

/** Describes what is visible, with the rounds of battles. */
function sight(): string {
  const rounds = Stage.Ins.scene!.getComponentsInChildren(BattleControls).map(({ ui }) => ui.lb_round.string);
  return [...UIMgr.Ins.shownNames, ...rounds].join(" ");
}

/** Seconds that players are away. After the last two absences the client logs in again. */
const ABSENCES = [1, 20, 280, 320, 4000];

async function beAway(random: Random, game: StillWorld): Promise<string> {
  const seconds = random.pick(ABSENCES);
  await game.hide(seconds);
  return `is away for ${seconds} s`;
}

/** Does one random thing and returns its description. */
function act(random: Random, game: StillWorld, memory: Memory): string {
  const kind = random.int(40);
  if (kind === 0) {
    game.breakConnections();
    return "the link breaks";
  }
  if (kind === 1) return `the network takes ${(game.lag = random.int(40))} frames`;
  if (kind < 5) {
    back();
    return "back";
  }
  const { missed } = memory;
  if (kind < 10 && missed.length) {
    const name = random.pick(missed);
    try {
      memory.open(name);
    } catch {
      return `no longer has what ${name} shows`;
    }
    return `opens ${name}`;
  }
  const { scene, size } = Stage.Ins;
  if (kind < 12) {
    const [from, to] = [point(random), point(random)];
    tapOrDrag(from, to);
    return `drags from ${show(from)} to ${show(to)}`;
  }
  const canvas = { x: -size.width / 2, y: -size.height / 2, ...size };
  const onCanvas = (one: GameButton | EditBox): boolean => one.enabledInHierarchy && inRect(at(one.node), canvas);
  const boxes = scene!.getComponentsInChildren(EditBox).filter(onCanvas);
  if (kind < 17 && boxes.length) {
    const box = random.pick(boxes);
    box.enter(random.pick(TEXTS));
    return `types ${box.string.slice(0, 20)} into ${box.node.name}`;
  }
  // Prefers the front screen's buttons.
  const dialog = UIMgr.Ins.getTopView(UILayerType.View);
  const [screen, menu] = [UIMgr.Ins.getTopView(UILayerType.FullScreen), UIMgr.Ins.getView("MainView")];
  const front = random.int(8) ? (dialog ?? (random.int(3) ? screen : menu)) : undefined;
  const buttons = (front?.isInit ? front.root : scene!).getComponentsInChildren(GameButton).filter(onCanvas);
  const button = buttons.length && random.int(10) ? memory.next(buttons, random) : undefined;
  const place = button ? at(button.node) : point(random);
  tapOrDrag(place);
  return `taps ${button ? `${button.node.name} at ` : ""}${show(place)} of ${UIMgr.Ins.shownNames.at(-1)}`;
}

const show = ({ x, y }: Point): string => `${Math.round(x)},${Math.round(y)}`;

function point(random: Random): Point {
  const { width, height } = Stage.Ins.size;
  return { x: random.int(width) - width / 2, y: random.int(height) - height / 2 };
}
