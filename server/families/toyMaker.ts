import { ToyMakerEntryLO, ToyMakerGradeLO, ToyMakerPoolLO } from "@/config/gashapon";
import { HeroArtifactLO } from "@/config/heroArtifact";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as ToyMakerProto from "@/proxy/proto/ToyMakerProto";
import type { SToyMaker_ToyMaker_S2C } from "@/proxy/proto/ToyMakerProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { multiply } from "@/rules/costs";
import { pick } from "../chance";
import { countDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import type { Player } from "../Player";
import { records } from "../records";
import { announcePrize } from "../resident/talk";
import { settle } from "../settle";
import { row, rows } from "../tables";

enum Machine { Normal = 1, Advanced }
const RED = 6;
/** Most grabs at once. */
const MAX_GRABS = 10;
/** Every tenth advanced grab brings a toy for sure. */
const SURE_GRAB = 10;

/** Grabs by machine, and the last grade claimed. */
const recordOf = records("ToyMaker", () => ({ grabs: {} as Record<number, number>, grade: 0 }));

function machineOf(player: Player, code: number): Fill<SToyMaker_ToyMaker_S2C> {
  const { grabs, grade } = recordOf(player);
  return { code, times: grabs[code] ?? 0, hTimes: grabs[Machine.Advanced] ?? 0, grade };
}

/** Draws a prize. The first normal grab brings a toy for sure, too. */
function grab(machine: number, turn: number): Triple {
  const isSure = machine === Machine.Advanced ? turn % SURE_GRAB === 0 : turn === 1;
  const prizes = rows(ToyMakerPoolLO).all.filter((prize) => prize.machine === machine && (!isSure || isToy(prize.type)));
  const { type, code, num } = pick(prizes, ({ weight }) => weight);
  return [type, code, num];
}

const isToy = (type: number): boolean => (type as Entity) === Entity.EEntityTypeHeroArtifact;

export default family("ToyMaker", Feature.ToyMaker, ToyMakerProto, {
  GetToyMakerInfo: (_message, { player }) => ({
    toyMakers: [...rows(ToyMakerEntryLO).keys()].map((code) => machineOf(player, Number(code))),
  }),

  ReceiveGradeReward({ code = 0 }, { player }) {
    const record = recordOf(player);
    const { times, rewards } = row(ToyMakerGradeLO, code);
    const totalGrabs = Object.values(record.grabs).reduce((sum, grabs) => sum + grabs, 0);
    if (code !== record.grade + 1 || totalGrabs < times) refuse(ErrorCode.NotReached);
    const { clientReward } = settle(player, [], rewards.triples);
    record.grade = code;
    return { clientReward, toyMaker: machineOf(player, Machine.Normal) };
  },

  Make({ code = 0, num = 0 }, { player, world }) {
    const { itemCosts } = row(ToyMakerEntryLO, code);
    if (num < 1 || num > MAX_GRABS) refuse(ErrorCode.BadRequest);
    const { grabs } = recordOf(player);
    const grabsBefore = grabs[code] ?? 0;
    const prizes = Array.from({ length: num }, (_, index) => grab(code, grabsBefore + index + 1));
    const settled = settle(player, multiply(itemCosts.triples, num), prizes);
    grabs[code] = grabsBefore + num;
    countDeed({ player, world }, When.ToyMakerEntryTimes, num);
    const toys = prizes.filter(([type]) => isToy(type)).map(([_type, toyCode]) => row(HeroArtifactLO, toyCode));
    const redToy = toys.find(({ color }) => color === RED);
    if (redToy) announcePrize(world, player, Entity.EEntityTypeHeroArtifact, redToy.code);
    return { ...settled, toyMaker: machineOf(player, code), bingo: Math.max(0, ...toys.map(({ color }) => color)) };
  },
});
