import { ItemLO, PropertyColorLO } from "@/config/item";
import { agentPorts } from "@/core/agent/AgentMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { Main } from "@/module/login/Main";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { idleEarnings } from "../data/hangup/stages";
import { runsFor } from "../server/activity/playerRuns";
import { hangUp } from "../server/modes/hangUp";
import type { Player } from "../server/Player";
import { row, rows } from "../server/tables";
import { Hand } from "./support/Hand";
import { playOn } from "./support/playOn";
import type { Random } from "./support/Random";
import { StillWorld } from "./support/StillWorld";

const [MONEY, GOLD] = [1, 2];
/** Days, and seconds of play on each. */
const [DAYS, DAILY_PLAY] = [14, 1200];
/** Up to this day, every day must bring something new. */
const WEEK = 7;
/** Currencies pile up above this amount, if more is left than was spent. */
const RICH = 1000;
/** Goods pile up above so many hours of idle earnings. */
const HEAP = 40;

/**
 * Plays a new account for two weeks, twenty minutes a day. Reports what is new, what can be claimed, and what money is earned and spent.
 */
export default async function fortnight(random: Random, rounds: number, isOver = (): boolean => false): Promise<void> {
  const [days, length] = rounds < DAILY_PLAY ? [1, rounds] : [DAYS, DAILY_PLAY];
  const game = await StillWorld.begin(random);
  const hand = new Hand();
  const seen = new Set<string>();
  const [lines, faults]: [string[], string[]] = [[], []];
  const { world } = game.server;
  const player = (): Player => world.players.find((one) => one !== world.demo && !world.isResident(one))!;
  try {
    Main.boot();
    for (let day = 1; day <= days && !isOver(); day++) {
      const fresh: string[] = [];
      const meet = (name: string): void => void (seen.has(name) || (seen.add(name), fresh.push(name)));
      let wasDue = false;
      await playOn(game, hand, (day - 1) * length, day * length, () => {
        UIMgr.Ins.shownNames.forEach(meet);
        for (const { code, title } of runsFor(player(), world)) meet(`${title} (${code})`);
        wasDue ||= [NoticeType.Task_Main, NoticeType.Entrance_Arrow, NoticeType.MailMain].some((key) => NoticeMgr.Ins.isNoticeShow(key));
      });
      if (day <= WEEK && !fresh.length) faults.push(`day ${day} brought nothing new`);
      if (!wasDue) faults.push(`nothing waited on day ${day}`);
      lines.push(`day ${day}: stage ${HangUpModule.Ins.sectionId}, ${purse(player())}. New: ${fresh.join(" ")}`);
      agentPorts.restart();
      await game.step();
      world.skipTime();
    }
  } finally {
    if (days === DAYS && player()) faults.push(...heapsOf(player()));
    await game.end();
    if (lines.length < days) lines.unshift(`came to day ${lines.length} of ${days}`);
    console.log(lines.join("\n"));
  }
  if (faults.length) throw new Error(faults.join("\n"));
}

/** Lists the goods that pile up. */
function heapsOf(player: Player): string[] {
  const { money, items, spent = {} } = player.holdings;
  const coins = Object.keys(money).map(Number).filter((code) => code !== GOLD);
  const most = [
    ...idleEarnings(hangUp(player).record).map(([type, code, num]) => [type, code, HEAP * num] as const),
    ...coins.map((code) => [MONEY, code, Math.max(RICH, spent[code] ?? 0)] as const),
  ];
  const heaps = most.filter(([type, code, num]) => ((type === MONEY ? money : items)[code] ?? 0) > num);
  return heaps.map(([type, code]) => `${nameOf(type, code)} piles up`);
}

const nameOf = (type: number, code: number): string => {
  const money = rows(PropertyColorLO).all.find((one) => one.type === MONEY && one.code === code);
  return (type === MONEY ? money?.name : row(ItemLO, code).name) ?? `${code}`;
};

/** Lists each currency with the amounts earned and spent. */
function purse({ holdings: { money, spent = {} } }: Player): string {
  const gone = (code: number): number => spent[code] ?? 0;
  return Object.keys(money).map(Number).map((code) => `${nameOf(MONEY, code)} ${money[code]! + gone(code)} -${gone(code)}`).join(", ");
}
