import { PropertyColorLO } from "@/config/item";
import { agentPorts } from "@/core/agent/AgentMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { Main } from "@/module/login/Main";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { runsFor } from "../server/activities";
import type { Player } from "../server/Player";
import { rows } from "../server/tables";
import { Hand } from "./support/Hand";
import { playOn } from "./support/playOn";
import type { Random } from "./support/Random";
import { StillWorld } from "./support/StillWorld";

const [DAYS, DAY] = [14, 1200];
/** Of a week something is new every day. */
const WEEK = 7;
/** So much money that nothing has ever taken has no use. */
const HEAP = 2000;

/**
 * The first two weeks of a player who comes for twenty minutes a day: what is new, what waits to be claimed, and what money comes
 * and goes. As many days as the time allows.
 */
export default async function fortnight(random: Random, rounds: number, isOver = (): boolean => false): Promise<void> {
  const [days, length] = rounds < DAY ? [1, rounds] : [DAYS, DAY];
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
      world.skip();
    }
  } finally {
    const { money = {}, spent = {} } = player()?.holdings ?? {};
    for (const [code, num] of Object.entries(money)) if (num > HEAP && !spent[Number(code)]) faults.push(`nothing takes ${nameOf(code)}`);
    await game.end();
    console.log(lines.join("\n"));
  }
  if (faults.length) throw new Error(faults.join("\n"));
}

const nameOf = (code: string): string => {
  const money = [...rows(PropertyColorLO).values()].find((one) => one.type === 1 && one.code === Number(code));
  return money?.name ?? code;
};

/** What has come, and how much of it is gone. */
function purse({ holdings: { money, spent = {} } }: Player): string {
  const gone = (code: string): number => spent[Number(code)] ?? 0;
  return Object.entries(money).map(([code, num]) => `${nameOf(code)} ${num + gone(code)} -${gone(code)}`).join(", ");
}
