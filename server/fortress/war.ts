import type { Fill } from "@/extension/socket/fields";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { GuildBaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { EMapGridType_GuildFortress_Enum as Kind } from "@/proxy/proto/GuildFortressProto";
import { EMailType_Mail_Enum as Letter, EMailValueType_Mail_Enum as Value } from "@/proxy/proto/MailProto";
import { ErrorCode, refuse } from "../errors";
import { isUnlocked } from "../features";
import { allGuilds, findGuild, guildDetail, guildOf, isLedByResident, membersOf, weekDevotes } from "../guild/guilds";
import type { Guild } from "../guild/Guild";
import { lineUp, powerOfTeam } from "../hero/lineUps";
import { sendMail } from "../mails";
import { shared } from "../shared";
import { constant } from "../tables";
import type { World } from "../World";
import { buildingsOf, type FieldRecord, landOf, newMember, WarField } from "./field";
import { fightEnd, fightStart, gameOf, isMonthly, matchEnd } from "./rounds";

/** Homes on a map: the most guilds on it. */
const HOMES = 12;
const MAIL_DAYS = 30;
export const FEATURE = Feature.GuildFortressWarfield;

export interface Place {
  id: number;
  score: number;
  fightCap: number;
}

/** A round that is over. */
export interface Past {
  gameId: number;
  fields: { guilds: (Place & Pick<Guild, "name" | "icon" | "avatar" | "serverId">)[]; players: Place[] }[];
  /** What members of guilds with players have done. */
  members: Record<number, { id: number; kills: number; captures: number }[]>;
  fights: FieldRecord["fights"];
}

export const war = shared(
  "GuildFortress",
  (world) => ({
    /** The round of `fields`; at first the one before the world began. */
    gameId: gameOf(world.now) - 1,
    fields: [] as FieldRecord[],
    /** Ids of guilds by field, until they have been told. */
    unheard: [] as number[][],
    /** Guilds that are enrolled, by round. */
    entries: {} as Record<number, number[]>,
    /** Guilds that are enrolled automatically. */
    auto: [] as number[],
    past: [] as Past[],
    guildsAField: HOMES,
    /** When a resident last did something. */
    lived: 0,
  }),
  // The demo account has a part in the war of the day.
  (state, demo, world) => {
    const guild = guildOf(demo, world);
    if (!guild) return;
    enrol(guild, world, gameOf(world.now));
    const field = state.fields.find(({ guilds }) => guilds.some(({ id }) => id === guild.id));
    const home = field?.guilds.find(({ id }) => id === guild.id)?.home;
    if (field && home !== undefined && field.members[demo.playerId]?.guildId !== guild.id) {
      field.members[demo.playerId] = newMember(demo.playerId, guild.id, home, powerOfTeam(lineUp(demo, FEATURE)));
    }
  },
);

export function meetsConditions(guild: Guild, world: World): boolean {
  const { fightCap = 0, num = 0 } = guildDetail(guild, world);
  return (
    num >= constant("GuildFortressEntryLimitMemberCount") &&
    fightCap >= constant("GuildFortressEntryLimitCapability") &&
    weekDevotes(guild, world) >= constant("GuildFortressEntryLimitSign")
  );
}

/** Guilds led by residents always fight. The monthly war takes all that have fought since Monday. */
export function isEnrolled(guild: Guild, world: World, gameId: number): boolean {
  const { entries, auto, past } = war(world);
  if (isLedByResident(guild, world) || entries[gameId]?.includes(guild.id)) return true;
  if (!isMonthly(gameId)) return auto.includes(guild.id) && meetsConditions(guild, world);
  const fieldsSinceMonday = past.filter((round) => round.gameId > gameId - 7).flatMap(({ fields }) => fields);
  return fieldsSinceMonday.some(({ guilds }) => guilds.some(({ id }) => id === guild.id));
}

export function enrol(guild: Guild, world: World, gameId: number): void {
  const { entries } = war(world);
  entries[gameId] = [...new Set([...(entries[gameId] ?? []), guild.id])];
}

export const enrolledGuilds = (world: World, gameId: number): Fill<GuildBaseInfo_GameDef_S2C>[] =>
  allGuilds(world).filter((guild) => isEnrolled(guild, world, gameId)).map((guild) => guildDetail(guild, world));

/** Matches the guilds of a round. The strongest fight on the first field. */
export function matchGuilds(world: World, gameId: number): void {
  const state = war(world);
  const strongest = enrolledGuilds(world, gameId).sort((a, b) => (b.fightCap ?? 0) - (a.fightCap ?? 0));
  const size = state.guildsAField;
  const groups: Guild[][] = [];
  for (let start = 0; start < strongest.length; start += size) {
    groups.push(strongest.slice(start, start + size).map(({ id }) => findGuild(id, world)));
  }
  state.gameId = gameId;
  for (const id of Object.keys(state.entries).map(Number)) if (id < gameId) delete state.entries[id];
  state.fields = groups.filter(hasRivals).map((guilds) => newField(world, gameId, guilds));
  state.lived = fightStart(gameId);
  state.unheard = groups.map((guilds) => guilds.map(({ id }) => id));
}

/** Tells guilds their field once they can see rivals. */
export function tellMatches(world: World): void {
  const state = war(world);
  const { gameId, unheard } = state;
  if (!unheard.length || world.now < matchEnd(gameId)) return;
  state.unheard = [];
  if (world.now >= fightEnd(gameId)) return;
  unheard.forEach((ids, index) => tellMatch(world, gameId, ids, index + 1));
}

/** A guild alone has nobody to fight. */
const hasRivals = ({ length }: readonly unknown[]): boolean => length > 1;

function tellMatch(world: World, gameId: number, ids: readonly number[], fieldId: number): void {
  // A guild may be gone since.
  const guilds = allGuilds(world).filter(({ id }) => ids.includes(id));
  const matched = isMonthly(gameId) ? Letter.EMailTypeGuildFortressMonthMatched : Letter.EMailTypeGuildFortressMatched;
  const letter = hasRivals(ids)
    ? { key: matched, values: [[Value.EMailValueTypeText, fieldId]] }
    : { key: Letter.EMailTypeGuildFortressWarZoneUnopened };
  for (const player of guilds.flatMap((guild) => membersOf(guild, world))) {
    const hearsOfIt = !world.isResident(player) && isUnlocked(Feature.GuildFortress, player, world);
    if (hearsOfIt) world.run(() => sendMail(world, player, { ...letter, days: MAIL_DAYS }));
  }
}

/** For developers: how many guilds a field has from the next match on. */
export function setGuildsAField(world: World, count: number): void {
  if (!Number.isInteger(count) || count < 2 || count > HOMES) refuse(ErrorCode.BadRequest);
  war(world).guildsAField = count;
}

function newField(world: World, gameId: number, guilds: readonly Guild[]): FieldRecord {
  const buildings = buildingsOf(landOf(gameId));
  const homes = buildings.filter(([_id, kind]) => kind === Kind.Crystal).map(([id]) => id);
  const record: FieldRecord = {
    guilds: guilds.map(({ id }, index) => ({ id, home: homes[index]!, killer: 0 })), grids: {}, members: {}, fights: [],
  };
  for (const [id] of buildings) record.grids[id] = { owner: record.guilds.find(({ home }) => home === id)?.id ?? 0, hp: 0 };
  const field = new WarField(world, record, gameId);
  for (const [id] of buildings) record.grids[id]!.hp = field.worthOf(id).hp;
  guilds.forEach((guild, index) => {
    for (const player of membersOf(guild, world)) {
      record.members[player.playerId] = newMember(player.playerId, guild.id, homes[index]!, powerOfTeam(lineUp(player, FEATURE)));
    }
  });
  return record;
}

/** Number of a guild's field, from 1; 0 for none. */
export const fieldIdOf = (guildId: number, fields: readonly WarField[]): number =>
  fields.findIndex(({ record }) => record.guilds.some(({ id }) => id === guildId)) + 1;
