import { MagicalLO } from "@/config/equip";
import { PlayerLevelUpgradeLO } from "@/config/player";
import type { Triple } from "@/config/table";
import { ModifyBagP_Bag_S2C } from "@/proxy/proto/BagProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EExpType_Exp_Enum as Exp } from "@/proxy/proto/ExpProto";
import { PushPlayerVipP_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { TestProto } from "@/proxy/proto/TestProto";
import { HOUR } from "@/rules/serverZone";
import { developerOrders, orders, parseGoods, parseRecord } from "../developerOrders";
import { family } from "../Family";
import { playerInfo, profile } from "../profile";
import type { Session } from "../Session";
import { settle } from "../settle";
import { row, rows } from "../tables";

/** Pushes a reward, for commands whose reply the client ignores. */
function give(session: Session, ...reward: Triple[]): void {
  session.push(ModifyBagP_Bag_S2C, settle(session.player, [], reward));
}

const STACKED_TYPES: readonly number[] = [
  Entity.EEntityTypeMoney, Entity.EEntityTypeExp, Entity.EEntityTypeItem, Entity.EEntityTypeRune, Entity.EEntityTypeHeroArtifact,
];
/** Limit for unstackable things, each of which is saved and shown. */
const MAX_SINGLE = 10;

const isStacked = (type: number, code: number): boolean =>
  STACKED_TYPES.includes(type) || (type === Number(Entity.EEntityTypeMagical) && !row(MagicalLO, code).initEntryNum?.length);

const parseRewards = (rewards: string | undefined): Triple[] =>
  parseGoods(rewards).map(([type, code, num]) => [type, code, isStacked(type, code) ? num : Math.min(num, MAX_SINGLE)]);

developerOrders(
  {
    AddRewards: ({ rewards }, { player }) => settle(player, [], parseRewards(rewards)),
    addItem: ({ code = 0, num = 0 }, { player }) => settle(player, [], [[Entity.EEntityTypeItem, code, num]]),
    addExp: ({ code = 0, num = 0 }, { player }) => settle(player, [], [[Entity.EEntityTypeExp, code, num]]),
    addMoney: ({ code = 0, num = 0 }, session) => give(session, [Entity.EEntityTypeMoney, code, num]),
    addHero: ({ code = 0, num = 0 }, session) => give(session, [Entity.EEntityTypeHero, code, num]),

    /** Only raises the level, by the missing experience. */
    ModifyPlayerLevel({ level = 0 }, session) {
      const { holdings } = session.player;
      const missingLevels = rows(PlayerLevelUpgradeLO).all.filter((step) => step.level >= holdings.level && step.level < level);
      const missingExp = missingLevels.reduce((sum, { exp }) => sum + exp, -holdings.exp);
      give(session, [Entity.EEntityTypeExp, Exp.EExpTypePlayer, missingExp]);
    },

    SetVipLevel({ level = 0 }, session) {
      profile(session.player).vipLevel = level;
      session.push(PushPlayerVipP_PlayerInfo_S2C, { playerVipInfo: playerInfo(session.player, session.world).playerVip });
    },
  },
  {
    AddRewards: (extra, { player }) => settle(player, [], parseRewards(parseRecord<{ rewards: string }>(extra).rewards)),

    addHeroNew(extra, { player }) {
      const { code = 0, num = 0 } = parseRecord<{ code: number; num: number }>(extra);
      return settle(player, [], [[Entity.EEntityTypeHero, code, num]]);
    },

    /** Puts the clock forward to the next day, or by some hours. */
    serverCrossDay(extra, { world }) {
      const { hours } = parseRecord<{ hours: number }>(extra);
      return { retExtra: String(world.skipTime(hours && hours * HOUR)) };
    },

    modifyOffsetTime: (_extra, { world }) => ({ retExtra: String(world.skipTime(HOUR)) }),
  },
);

export default family("Test", null, TestProto, orders);
