import type { Fill } from "@/extension/socket/fields";
import * as ActivityProto from "@/proxy/proto/ActivityProto";
import { type ActivityBaseInfo_Activity_S2C, CommonActivityInfoP_Activity_S2C } from "@/proxy/proto/ActivityProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { lanternRiddle } from "@/rules/activity/lanternRiddle";
import type { Run } from "../../data/activity/running";
import { replaceBoard } from "../activities/lanternRiddle";
import { activityData, operationsOf, visit } from "../activity/activities";
import { operate } from "../activity/claims";
import { periodOf, runOf, runsFor } from "../activity/playerRuns";
import "../activity/activityBoards";
import "../activity/paidDeals";
import { developerOrders, parseRecord } from "../developerOrders";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { ChangeTracker } from "../ChangeTracker";
import { moneyOf } from "../payment/money";
import type { Session } from "../Session";
import type { World } from "../World";

const configFor = ({ rule, config }: Run, { zone }: World): unknown =>
  operationsOf.get(rule)!.inMoney?.(config, moneyOf(zone)) ?? config;

const infoOf = (run: Run, { player, world }: Session): Fill<ActivityBaseInfo_Activity_S2C> => ({
  code: run.code,
  config: JSON.stringify(configFor(run, world), (key, value: unknown) => (key === "url" ? world.pageHost + String(value) : value)),
  productName: run.title,
  ...periodOf(run, player, world),
});

const dataOf = (session: Session, run: Run) => ({
  code: run.code, info: JSON.stringify(operationsOf.get(run.rule)!.sentData(visit(run, session))),
});

const tracker = new ChangeTracker((session) => runsFor(session.player, session.world).map((run) => [run.code, dataOf(session, run)]));

developerOrders({}, {
  /** Replaces the board of the current level. */
  refreshLanternRiddleData(extra, { player, world }) {
    const { code = 0 } = parseRecord<{ code: number }>(extra);
    replaceBoard(activityData(lanternRiddle, code, player, world) ?? refuse(ErrorCode.Missing));
  },
});

export default family(
  "Activity",
  Feature.Activity,
  ActivityProto,
  {
    GetActivityList(_message, session) {
      tracker.follow(session);
      return { infos: runsFor(session.player, session.world).map((run) => infoOf(run, session)) };
    },
    GetCommonActivityInfo: ({ code = 0 }, session) => ({ info: dataOf(session, runOf(code, session)).info }),
    GetCommonActivityInfoList({ codes }, session) {
      const requestedCodes = new Set(codes);
      const runs = runsFor(session.player, session.world).filter(({ code }) => requestedCodes.has(code));
      return { infos: runs.map((run) => dataOf(session, run)) };
    },
    GetCommonDetailInfo({ code = 0 }, session) {
      const run = runOf(code, session);
      return { info: JSON.stringify(operationsOf.get(run.rule)?.detail?.(visit(run, session)) ?? []) };
    },
    GetCommonReward: ({ code = 0, jsonArgs = "" }, session) => operate(session, code, jsonArgs),
    DoCommonOperation: ({ code = 0, jsonArgs = "" }, session) => operate(session, code, jsonArgs),
  },
  {
    pushChanges(session) {
      for (const data of tracker.takeChanges(session)) session.push(CommonActivityInfoP_Activity_S2C, data);
    },
  },
);
