import { Dictionary } from "@/extension/basecore/Dictionary";
import type { Fill } from "@/extension/socket/fields";
import { EAttrType_Battle_Enum as Attr } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as GuildFortressProto from "@/proxy/proto/GuildFortressProto";
import type {
  GetWarFieldsInfoR_GuildFortress_S2C, GuildFortressHeroInfo_GuildFortress_S2C, GuildWinner_GuildFortress_S2C,
} from "@/proxy/proto/GuildFortressProto";
import { EGuildPositionType_Guild_Enum as Post } from "@/proxy/proto/GuildProto";
import { plainAttr } from "@/rules/battle/Fighter";
import { GuildFortressState as Phase } from "@/rules/guildFortress/phases";
import { attempt } from "../attempt";
import { precompute } from "../calendar";
import { developerOrders } from "../developerOrders";
import { ErrorCode, Refusal, refuse } from "../errors";
import { family, limitList } from "../Family";
import { fishIn, tankLevel } from "../fishing/tanks";
import type { Member, MemberInfo, WarField } from "../fortress/field";
import { fieldsNow } from "../fortress/life";
import * as Orders from "../fortress/orders";
import { fightsOf, lastResult, memberRecords, pastOf, ranksOf, recordsOf } from "../fortress/results";
import { gameOf, isMonthly, phaseNow, roundsOf, stagesOf } from "../fortress/rounds";
import * as War from "../fortress/war";
import type { Guild } from "../guild/Guild";
import { findGuild, guildOf, membersOf, ownGuildOf } from "../guild/guilds";
import { equipsOf } from "../hero/equips";
import { checkLine, lineUp, modeTeams } from "../hero/lineUps";
import { heldPieces } from "../hero/pieces";
import { vehicleInfo } from "../hero/vehicles";
import { fishRecord } from "../holdings/fish";
import { magicalRecord } from "../holdings/magical";
import { runeRecord } from "../holdings/rune";
import { toyRecord } from "../holdings/toy";
import { teamOf } from "../modes/fight";
import type { Player } from "../Player";
import type { Session } from "../Session";
import { settle } from "../settle";
import { constant } from "../tables";
import type { World } from "../World";

/** Error code: the guild is already enrolled. */
const ENROLLED = 402325;
const LEADERS = [Post.EGuildPositionTypeVicePresident, Post.EGuildPositionTypePresident];

/** The player's guild, if they may enrol it. */
function ledGuild({ player, world }: Session): Guild {
  const guild = ownGuildOf(player, world);
  return LEADERS.includes(guild.posts[player.playerId]!) ? guild : refuse(ErrorCode.NoRight);
}

/** The field of the player's guild. Members who joined after the sign-up only watch. */
function fieldOf({ player, world }: Session): WarField {
  const fields = fieldsNow(world);
  return fields[War.fieldIdOf(guildOf(player, world)?.id ?? 0, fields) - 1] ?? refuse(ErrorCode.Missing);
}

/** Gives an order to the player's fighter, and schedules its end. */
function order(session: Session, act: (field: WarField, member: Member) => void): MemberInfo {
  const field = fieldOf(session);
  const member = Orders.memberOf(field, session.player);
  act(field, member);
  const { now } = session.world;
  if (member.end > now) session.world.later(member.end - now, () => void fieldsNow(session.world));
  return field.infoOf(member);
}

/** Like `order`, for replies that have the fighter's record even if refused. */
function tryOrder(session: Session, act: (field: WarField, member: Member) => void): { err?: number; playerInfo?: MemberInfo } {
  try {
    return { playerInfo: attempt(() => order(session, act)) };
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    const field = fieldOf(session);
    const member = field.record.members[session.player.playerId];
    return { err: error.code, playerInfo: member && field.infoOf(member) };
  }
}

/** Carries out an order and charges for it, or does neither. */
function orderForPrice(session: Session, cost: string, act: (field: WarField, member: Member) => void) {
  const info = order(session, act);
  return { info, clientCost: settle(session.player, constant(`GuildFortress${cost}`)).clientCost };
}

const snapshot = (field: WarField): Fill<GetWarFieldsInfoR_GuildFortress_S2C> => ({
  info: Object.keys(field.record.grids).map((id) => field.gridOf(Number(id))),
  allMemberInfo: field.members.map((member) => field.infoOf(member)),
  guildInfos: field.record.guilds.map(({ id, home, killer }) => ({ guildId: id, crystalGridId: home, killerGuild: killer })),
});

/** The fighting team in its current state. */
function teamInfo(player: Player, member: Member): Fill<GuildFortressHeroInfo_GuildFortress_S2C>[] {
  const party = { player, feature: Feature.GuildFortressWarfield };
  const { entities, names } = teamOf(party);
  const fullLives = new Map(entities.map(({ entityId, life = 0 }) => [names.get(entityId), life]));
  // Tired fighters have less life.
  const powerShare = member.power / constant("GuildFortressPower");
  return lineUp(player, party.feature).map((hero) => {
    const uuid = hero.uuid!;
    const worn = <T extends { heroUuid?: string }>(gear: readonly T[]): T[] => gear.filter(({ heroUuid }) => heroUuid === uuid);
    const life = Math.min(member.lives[uuid] ?? Infinity, (fullLives.get(uuid) ?? 0) * powerShare);
    // In the unit of attributes.
    const nowHp = Math.ceil(life / plainAttr(Attr.Life, 1));
    return {
      hero: { ...hero, fishTankLevel: tankLevel(player, uuid) }, nowHp, isAlive: nowHp > 0,
      equipList: worn(equipsOf(player)),
      runeList: worn(heldPieces(player, "runes")).map(runeRecord),
      heroArtifactList: worn(heldPieces(player, "toys")).map(toyRecord),
      magicalList: worn(heldPieces(player, "magicals")).map(magicalRecord),
      fishList: fishIn(player, uuid).map(fishRecord),
      vehicle: vehicleInfo(player),
    };
  });
}

/** The season's winners, one for each field. */
const winners = (world: World): Fill<GuildWinner_GuildFortress_S2C>[] =>
  War.war(world).past.flatMap(({ gameId, fields }) =>
    fields.flatMap(({ guilds: [winner] }, index) => (winner ? [{ ...winner, gameId, wafieldId: index + 1 }] : [])),
  );

precompute(function* (world) {
  yield fieldsNow(world);
});

export default family("GuildFortress", Feature.GuildFortress, GuildFortressProto, {
  GetRoundTime(_message, { player, world }) {
    const gameId = gameOf(world.now);
    const roundInfos = roundsOf(world.now);
    const ended = lastResult(player, world, fieldsNow(world));
    return { stateInfos: stagesOf(gameId), roundInfos, weekId: roundInfos[0]!.weekId, gameId, ended };
  },

  CheckInInfo({ isMonth = false }, { player, world }) {
    const today = gameOf(world.now);
    // Today's round, or the next one of the other kind.
    const gameId = isMonthly(today) === isMonth ? today : roundsOf(world.now).find((round) => round.isMonth === isMonth)!.gameId!;
    const guild = guildOf(player, world);
    const info = War.enrolledGuilds(world, gameId);
    const phase = phaseNow(world.now).state;
    const isMatched = gameId === today && phase >= Phase.MatchWatch;
    const isCheckIn = !!guild && phase >= Phase.Register && info.some(({ id }) => id === guild.id);
    const warfieldId = guild && isMatched ? War.fieldIdOf(guild.id, fieldsNow(world)) : 0;
    return {
      info,
      isCheckIn,
      isAutoCheckIn: !!guild && War.war(world).auto.includes(guild.id),
      warfieldId,
      // Not for a guild that signed up and found no rivals.
      isOpenWarZone: isMonth || (isMatched && (!isCheckIn || !!warfieldId)),
    };
  },

  CheckIn(_message, session) {
    const { world } = session;
    const guild = ledGuild(session);
    const gameId = gameOf(world.now);
    if (phaseNow(world.now).state !== Phase.Register || isMonthly(gameId)) refuse(ErrorCode.ModeClosed);
    // The other leader may have been faster.
    if (War.isEnrolled(guild, world, gameId)) return { err: ENROLLED, isCheckIn: true };
    if (!War.meetsConditions(guild, world)) refuse(ErrorCode.NotReached);
    War.enrol(guild, world, gameId);
    return { isCheckIn: true };
  },

  SetAutoCheckIn({ set = false }, session) {
    const { id } = ledGuild(session);
    const state = War.war(session.world);
    state.auto = [...state.auto.filter((other) => other !== id), ...(set ? [id] : [])];
    return { isAutoCheckIn: set };
  },

  GetGuildMembers({ guildId = 0 }, { world }) {
    let members = fieldsNow(world).flatMap((field) => recordsOf(field, guildId));
    if (!members.length) {
      members = membersOf(findGuild(guildId, world), world).map(({ playerId: id }) => ({ id, kills: 0, captures: 0 }));
    }
    return { infos: memberRecords(world, members).flatMap(({ info }) => info ?? []) };
  },

  GetWarFieldsInfo: (_message, session) => snapshot(fieldOf(session)),

  RecoverNLockTeam: ({ formation }, session) =>
    tryOrder(session, (field, member) => {
      const line = new Map(formation);
      checkLine(session.player, line);
      modeTeams(session.player).teams[Feature.GuildFortressWarfield] = Object.fromEntries(line);
      Orders.enterField(field, member);
    }),
  Move: ({ gridIds }, session) => tryOrder(session, (field, member) => Orders.march(field, member, [...(gridIds ?? [])].at(-1) ?? -1)),
  Fight: ({ targetId = 0 }, session) =>
    tryOrder(session, (field, member) => (targetId ? Orders.attackPlayer(field, member, targetId) : Orders.attackBuild(field, member))),
  Suicide: (_message, session) => ({ info: order(session, Orders.rest) }),
  RecoverNow: (_message, session) => orderForPrice(session, "RecoverCost", Orders.revive),
  MoveSpeedUp: (_message, session) => orderForPrice(session, "MoveSpeedUpCost", Orders.speedUp),

  GetGridInfo({ gridId = -1 }, session) {
    const field = fieldOf(session);
    return { info: field.record.grids[gridId] ? field.gridOf(gridId) : refuse(ErrorCode.Missing) };
  },
  GetWarfieldMembers({ playerIds }, session) {
    const field = fieldOf(session);
    const members = limitList(playerIds).flatMap((id) => field.record.members[id] ?? []);
    return { infos: Dictionary.of(members.map((member) => [member.playerId, field.infoOf(member)] as const)) as never };
  },
  GetGuildFortressHeroInfo({ playerId = 0 }, session) {
    const player = session.world.findPlayer(playerId);
    return { heroList: teamInfo(player, Orders.memberOf(fieldOf(session), player)) };
  },

  GetRankInfo: ({ rankType = 0, gameId = 0 }, { player, world }) => ranksOf(player, world, fieldsNow(world), rankType, gameId),
  GuildMemberFightRecord(_message, session) {
    return { records: memberRecords(session.world, recordsOf(fieldOf(session), ownGuildOf(session.player, session.world).id)) };
  },
  HistoryGuildMemberFightRecord({ gameId }, { player, world }) {
    return { records: memberRecords(world, pastOf(world, gameId)?.members[ownGuildOf(player, world).id]) };
  },
  GetPersonalFightRecord({ playerId, gameId }, { world }) {
    const fights = gameId ? (pastOf(world, gameId)?.fights ?? []) : fieldsNow(world).flatMap(({ record }) => record.fights);
    return { records: fightsOf(world, playerId, fights) };
  },
  GetHistoryWinners: (_message, { world }) => ({ winners: winners(world) }),
});

developerOrders(
  {},
  {
    /** Puts the clock forward to the next phase. */
    guildFortressNextState(_extra, { world }) {
      const { serverEndDt } = phaseNow(world.now);
      world.skipTime(Math.max(serverEndDt, world.now + 1) - world.now);
    },
    guildFortressSetGuildNum: (extra, { world }) => War.setGuildsAField(world, Number(extra)),
    /** One blow takes any building. */
    guildFortressSetAllGridHp(_extra, { world }) {
      for (const { record } of fieldsNow(world)) for (const grid of Object.values(record.grids)) grid.hp = 1;
    },
  },
);
