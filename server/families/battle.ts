import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as BattleProto from "@/proxy/proto/BattleProto";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { developerOrders } from "../developerOrders";
import { ErrorCode, refuse } from "../errors";
import { family, limitList } from "../Family";
import { duel, replayOf } from "../modes/fight";

developerOrders({
  BattleTest({ playerId }, { player, world }) {
    duel(world, BattleType.EBattleTypeTest, { player }, { player: world.findPlayer(playerId) }, { watchers: [player] });
  },
});

export default family("Battle", Feature.Fight, BattleProto, {
  /** A friendly battle, in which nothing is won or lost. */
  ChallengePlayer({ playerId }, { player, world }) {
    const rival = world.findPlayer(playerId);
    if (rival === player) refuse(ErrorCode.BadRequest);
    duel(world, BattleType.EBattleTypePvP, { player }, { player: rival }, { watchers: [player] });
  },

  BattlePlayBack: ({ uuids, clientKey }, { world }) => ({ battles: limitList(uuids).map((uuid) => replayOf(world, uuid)), clientKey }),
});
