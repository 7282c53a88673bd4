import { configOf, isRequested } from "@/rules/activity";
import { jar, jarSteps, jarTasks } from "@/rules/activity/jar";
import { DAY } from "@/rules/serverZone";
import jarRuns from "../../data/activity/running/jar";
import { LEFT_TO_ROWS, operations, type PlayerActivity } from "../activity/operations";
import { hangUp } from "../modes/hangUp";
import { shared } from "../shared";

/** A server's jar in one run. */
interface SharedJar {
  startDt: number;
  /** Points of the players so far, and those that residents will have added by the end of the week. */
  score: number;
  ofResidents: number;
}

const jars = shared("Jar", (): Record<number, SharedJar> => ({}));
const POINTS = { task: 10, stage: 1.5 };
const WEEK = 7 * DAY;

function jarOf({ player: { serverId }, world, startDt }: Pick<PlayerActivity<typeof jarTasks>, "player" | "world" | "startDt">) {
  const jarsByServer = jars(world);
  if (jarsByServer[serverId]?.startDt !== startDt) {
    const ofResidents = world.residentsOf(serverId).reduce((sum, resident) => sum + POINTS.stage * hangUp(resident).record, 0);
    jarsByServer[serverId] = { startDt, score: 0, ofResidents };
  }
  return jarsByServer[serverId]!;
}

export default [
  operations(jarTasks)({
    tasks: ({ config: { tasks } }) => tasks.map(({ code, when }) => [code, when]),
    ranked: { figure: ({ tasks }) => POINTS.task * tasks.filter(({ targeted }) => targeted).length, residentPace: POINTS.stage },
    refresh(activity) {
      const { score, ofResidents } = jarOf(activity);
      activity.data.centerScore = score + Math.floor((ofResidents * (activity.now - activity.startDt)) / WEEK);
    },
    operate({ data }, args) {
      const { steps } = configOf(jar, jarRuns.find(({ rule }) => rule === jar)!);
      return args.center ? jarSteps(steps, data).filter((row) => isRequested(row, args)) : LEFT_TO_ROWS;
    },
    onClaim(activity, { id, args }) {
      if (args) activity.data.centerRwd |= 1 << (Number(args.code) - 1);
      else {
        activity.data.tasks.find(({ code }) => code === id)!.targeted = true;
        jarOf(activity).score += POINTS.task;
      }
    },
  }),
];
