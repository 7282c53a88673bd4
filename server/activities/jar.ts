import { isNamed } from "@/rules/activity";
import { jar, jarSteps, jarTasks } from "@/rules/activity/jar";
import { DAY } from "@/rules/serverZone";
import jarRuns from "../../data/activity/running/jar";
import { operations, type Own } from "../activity/operations";
import { hangUp } from "../modes/hangUp";
import { shared } from "../shared";

/** What players have put into the jar since a run began, by server. */
const jars = shared("Jar", (): Record<number, { startDt: number; score: number }> => ({}));
const [SCORE, PER_STAGE, WEEK] = [10, 1.5, 7 * DAY];

function jarOf({ player: { serverId }, world, startDt }: Pick<Own<typeof jarTasks>, "player" | "world" | "startDt">) {
  const all = jars(world);
  if (all[serverId]?.startDt !== startDt) all[serverId] = { startDt, score: 0 };
  return all[serverId];
}

export default [
  operations(jarTasks)({
    begin: () => ({ tasks: [], centerScore: 0, centerRwd: 0 }),
    tasks: ({ config: [, all] }) => all.map(([code, , , when]) => [code, when]),
    ranked: { by: ({ tasks }) => SCORE * tasks.filter(({ targeted }) => targeted).length, perStage: PER_STAGE },
    /** Residents fill it in the course of the week. */
    refresh(own) {
      const { player, world, now, startDt } = own;
      const ofResidents = world.residentsOf(player.serverId).reduce((sum, one) => sum + PER_STAGE * hangUp(one).record, 0);
      own.data.centerScore = jarOf(own).score + Math.floor((ofResidents * (now - startDt)) / WEEK);
    },
    operate({ data }, args) {
      const [steps] = jarRuns.find(({ rule }) => rule === jar)!.config as Parameters<typeof jar>[0]["config"];
      return args.center ? jarSteps(steps, data).filter((row) => isNamed(row, args)) : undefined;
    },
    took(own, { id, args }) {
      if (args) own.data.centerRwd! |= 1 << (Number(args.code) - 1);
      else {
        own.data.tasks.find(({ code }) => code === id)!.targeted = true;
        jarOf(own).score += SCORE;
      }
    },
  }),
  operations(jar)({ begin: () => ({}) }),
];
