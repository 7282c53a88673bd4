import { PlayerLevelUpgradeLO } from "@/config/player";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import { ModifyBagP_Bag_S2C } from "@/proxy/proto/BagProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EExpType_Exp_Enum as Exp } from "@/proxy/proto/ExpProto";
import { PushPlayerVipP_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { type TestReply, TestProto } from "@/proxy/proto/TestProto";
import { triples } from "@/rules/costs";
import { ErrorCode, refuse } from "../errors";
import { family, type Handlers } from "../Family";
import { resetMaze } from "../modes/maze";
import { playerInfo, profile } from "../profile";
import type { Session } from "../Session";
import { settle } from "../settle";
import { rows } from "../tables";
import { resetGuide } from "./loginGame";

/** The orders of `MakeTestOper`; `extra` holds their arguments. */
const operations: Record<string, (session: Session, extra: Record<string, never>) => Fill<TestReply>> = {
  AddRewards: ({ player }, { rewards }) => settle(player, [], triples(rewards)),
  addHeroNew: ({ player }, { code, num }) => settle(player, [], [[Entity.EEntityTypeHero, code, num]]),
  /** To the next day, or by some hours. */
  serverCrossDay: ({ world }, { hours }) => ({ retExtra: String(world.skip(hours && hours * 3600)) }),
  resetAbyssMaze({ player }) {
    resetMaze(player);
    return {};
  },
};

/** For commands whose reply the client doesn't look into. */
function give(session: Session, ...reward: Triple[]): void {
  session.push(ModifyBagP_Bag_S2C, settle(session.player, [], reward));
}

const forDevelopers = <H extends Handlers<typeof TestProto>>(handlers: H): H => {
  const checked = (handler: (...args: [never, Session]) => unknown) => (message: never, session: Session) => {
    if (!session.world.accountOf(session.player)?.isDeveloper) refuse(ErrorCode.NoRight);
    return handler(message, session);
  };
  return Object.fromEntries(Object.entries(handlers).map(([name, handler]) => [name, checked(handler)])) as H;
};

const handlers: Handlers<typeof TestProto> = {
  MakeTestOper({ cmd = "", extra }, session) {
    if (!Object.hasOwn(operations, cmd)) refuse(ErrorCode.NotBuilt);
    return operations[cmd]!(session, JSON.parse(extra || "{}") as Record<string, never>);
  },

  AddRewards: ({ rewards = "" }, { player }) => settle(player, [], triples(rewards)),
  addItem: ({ code = 0, num = 0 }, { player }) => settle(player, [], [[Entity.EEntityTypeItem, code, num]]),
  addExp: ({ code = 0, num = 0 }, { player }) => settle(player, [], [[Entity.EEntityTypeExp, code, num]]),
  addMoney: ({ code = 0, num = 0 }, session) => give(session, [Entity.EEntityTypeMoney, code, num]),
  addHero: ({ code = 0, num = 0 }, session) => give(session, [Entity.EEntityTypeHero, code, num]),

  /** Up only: the experience that is missing. */
  ModifyPlayerLevel({ level = 0 }, session) {
    const { holdings } = session.player;
    const steps = [...rows(PlayerLevelUpgradeLO).values()].filter((step) => step.level >= holdings.level && step.level < level);
    give(session, [Entity.EEntityTypeExp, Exp.EExpTypePlayer, steps.reduce((sum, { exp }) => sum + exp, -holdings.exp)]);
  },

  SetVipLevel({ level = 0 }, session) {
    profile(session.player).vipLevel = level;
    session.push(PushPlayerVipP_PlayerInfo_S2C, { playerVipInfo: playerInfo(session.player, session.world).playerVip });
  },

  UnsetGuideInfo: (_message, { player }) => resetGuide(player),
};

export default family("Test", null, TestProto, forDevelopers(handlers));
