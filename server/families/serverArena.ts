import type { Triple } from "@/config/table";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature, ServerArenaType_Common_Enum as Zone } from "@/proxy/proto/CommonProto";
import { EMailType_Mail_Enum as Letter, EMailValueType_Mail_Enum as Value } from "@/proxy/proto/MailProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import * as ServerArenaProto from "@/proxy/proto/ServerArenaProto";
import { ARENA, zoneOf } from "@/rules/arena";
import { multiply } from "@/rules/costs";
import { startOfServerWeek } from "@/rules/serverZone";
import { board, payPlaces } from "../boards";
import { whenOver } from "../calendar";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { sendMail } from "../mails";
import { pointsArena, type Today } from "../modes/pointsArena";
import { buyMore } from "../payment/prices";
import type { Player } from "../Player";
import { records } from "../records";
import { settle } from "../settle";
import { constant } from "../tables";
import { addWeekPoints, weekPoints } from "../tournament/selection";
import type { World } from "../World";

const { RankingTypeServerArena: ZONES, RankingTypeServerArenaPeak: KINGS } = RankType;
const remainingChallenges = ({ fought, bought, added }: Today): number => ARENA.free + bought + added - fought;

const arena = pointsArena({
  name: "ServerArena", feature: Feature.ServerArena, battleType: BattleType.EBattleTypeServerArena, ranks: ZONES, opensAfterStage: 40,
  isCrossServer: true,
  countOf: remainingChallenges,
  pay(_player, today) {
    if (remainingChallenges(today) <= 0) refuse(ErrorCode.Limit);
    return undefined;
  },
});

const zone = (player: Player, world: World): Zone => zoneOf(arena.pointsOf(player, world) ?? 0);
board(ZONES, (player, { world }) => arena.pointsOf(player, world), { groupOf: zone });
board(KINGS, (player, { world }) => (zone(player, world) === Zone.Peak ? arena.pointsOf(player, world) : 0), { isCrossServer: true });
weekPoints.fill(arena.pointsOf);

/** The zone in which the player's last season ended. */
const lastZone = records("ServerArenaZone", () => ({ zone: zoneOf(ARENA.start) }));

/** Mails players who changed zones. Runs before the new season moves all towards the middle. */
function tellZones(world: World): void {
  for (const player of world.realPlayers) {
    world.run(() => {
      const points = arena.pointsOf(player, world);
      if (points === undefined) return;
      const state = lastZone(player);
      const oldZone = state.zone;
      const newZone = zoneOf(points);
      if (newZone === oldZone) return;
      state.zone = newZone;
      const key = newZone > oldZone ? Letter.EMailTypeServerArenaRise : Letter.EMailTypeServerArenaDemotion;
      sendMail(world, player, { key, values: [[Value.EMailValueTypeText, points]], days: 30 });
    });
  }
}

whenOver("ServerArena", startOfServerWeek, (world, last) => {
  payPlaces(world, ZONES, last, (group) => group !== Number(Zone.Peak));
  payPlaces(world, KINGS, last);
  tellZones(world);
  addWeekPoints(world);
  arena.startSeason(world);
});

export default family("ServerArena", Feature.ServerArena, ServerArenaProto, {
  ...arena.handlers,

  GetServerArenaInfo: (_message, { player, world }) => ({ info: arena.infoOf(player, world) }),

  BuyChallengeCount({ num = 0 }, { player, world }) {
    const clientCost = buyMore(player, arena.today(player, world), Feature.ServerArena, num, ARENA.toBuy);
    return { clientCost, info: arena.infoOf(player, world) };
  },

  UseCountItem({ num = 0 }, { player, world }) {
    const { clientCost } = settle(player, multiply(constant<Triple[]>("SeasonArenaChallengeCosts"), num));
    arena.today(player, world).added += num;
    return { clientCost, info: arena.infoOf(player, world) };
  },
});
