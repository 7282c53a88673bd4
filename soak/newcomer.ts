import { agentPorts } from "@/core/agent/AgentMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { isHomeBusy } from "@/module/common/homecoming";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { Main } from "@/module/login/Main";
import { PlayerModule } from "@/module/player/PlayerModule";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import { DotWatch } from "./support/DotWatch";
import { Hand } from "./support/Hand";
import { playOn } from "./support/playOn";
import type { Random } from "./support/Random";
import { StillWorld } from "./support/StillWorld";

const HOUR = 3600;
/** Seconds by which a new player has reached these stages. */
const PACE: [second: number, stage: number][] = [[290, 5], [900, 10], [1320, 21], [HOUR, 37]];
/** Seconds of absence after that, and then of play. */
const [NIGHT, MORNING] = [8 * HOUR, HOUR / 4];
/** Below this stage, no more than so many battles may be lost in a row. */
const [WALL, PATIENCE] = [20, 2];
/** Seconds between two looks at the red dots. */
const LOOK = 5;
/** Seconds that the main screen may stay without a battle. */
const PAUSE = 3;

/**
 * Plays a new player's first hour: follows the tutorial and the red dots, buys what can be paid for, and taps enemies in between. A full
 * hour prints a diary, which helps to balance the tables.
 */
export default async function newcomer(random: Random, rounds: number): Promise<void> {
  const game = await StillWorld.begin(random);
  const diary = new Diary();
  const hand = new Hand();
  const dots = new DotWatch();
  const play = (from: number, to: number): Promise<void> =>
    playOn(game, hand, from, to, (second) => {
      diary.note(second);
      const wrong = second % LOOK ? [] : dots.look();
      if (wrong.length) throw new Error(`after ${second} seconds, in ${UIMgr.Ins.shownNames.join(" ")}: ${wrong.join(", ")}`);
    });
  const seconds = Math.min(rounds, HOUR);
  try {
    Main.boot();
    diary.begin();
    await play(0, seconds);
    if (seconds === HOUR) {
      agentPorts.restart();
      await game.step();
      game.server.world.skipTime(NIGHT);
      diary.lines.push("a night passes");
      await play(HOUR, HOUR + MORNING);
    }
  } finally {
    await game.end();
    if (seconds === HOUR) console.log(diary.lines.join("\n"));
  }
  diary.judge(seconds);
}

class Diary {
  readonly lines: string[] = [];
  private readonly seen = new Set<string>();
  private fresh: string[] = [];
  private readonly reached = new Map<number, number>();
  private stage = 0;
  private lostBattles = 0;
  private lostInRow = 0;
  private longestRow = 0;
  private emptySeconds = 0;
  private longestEmpty = 0;

  begin(): void {
    const { Ins } = HangUpSystemProxy;
    const report = Ins.DealBattleResultRequest;
    Ins.DealBattleResultRequest = (message) => {
      const isLost = message?.result !== Result.EBattleResultWin;
      this.lostBattles += Number(isLost);
      this.lostInRow = isLost ? this.lostInRow + 1 : 0;
      if (this.stage < WALL) this.longestRow = Math.max(this.longestRow, this.lostInRow);
      return report.call(Ins, message);
    };
  }

  note(second: number): void {
    const news = UIMgr.Ins.shownNames.filter((name) => !this.seen.has(name));
    for (const name of news) this.seen.add(name);
    this.fresh.push(...news);
    const { sectionId, battleType } = HangUpModule.Ins;
    const isEmpty = !isHomeBusy() && !BattleMgr.Ins.getRuntime(battleType).isInBattle;
    this.emptySeconds = isEmpty ? this.emptySeconds + 1 : 0;
    this.longestEmpty = Math.max(this.longestEmpty, this.emptySeconds);
    if (sectionId <= this.stage) return;
    this.stage = sectionId;
    this.reached.set(sectionId, second);
    const { fightCap } = PlayerModule.Ins.playerInfo ?? {};
    const time = `${(second / 60).toFixed(1)} min`;
    this.lines.push(`${time}: stage ${sectionId}, power ${fightCap}, ${this.lostBattles} lost. New: ${this.fresh.join(" ")}`);
    this.lostBattles = 0;
    this.fresh = [];
  }

  judge(seconds: number): void {
    const late = PACE.filter(([by, stage]) => by <= seconds && !((this.reached.get(stage) ?? Infinity) <= by));
    const faults = late.map(([by, stage]) => `stage ${stage} wasn't reached within ${by} seconds`);
    if (this.longestRow > PATIENCE) faults.push(`${this.longestRow} rounds were lost in a row`);
    if (this.longestEmpty > PAUSE) faults.push(`for ${this.longestEmpty} seconds nothing was to be seen`);
    if (faults.length) throw new Error([...faults, ...this.lines].join("\n"));
  }
}
