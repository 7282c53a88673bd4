import { GuildAvatarLO, GuildIconLO, GuildLevelUpgradeLO } from "@/config/guild";
import type { Triple } from "@/config/table";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as GuildProto from "@/proxy/proto/GuildProto";
import {
  EGuildActionLogType_Guild_Enum as Log, EGuildOperationType_Guild_Enum as Deed, EGuildPositionType_Guild_Enum as Post,
} from "@/proxy/proto/GuildProto";
import { allowedDeeds, flagPieceUntil, hasPermission, POST_BY } from "@/rules/guild";
import { startOfServerDay } from "@/rules/serverZone";
import { ErrorCode, refuse } from "../errors";
import { family, limitList } from "../Family";
import { type Guild, guildRecord } from "../guild/Guild";
import "../guild/guildLife";
import { guildUpdate, memberList, pushGuild } from "../guild/guildNews";
import {
  admit, allGuilds, createGuild, devote, dismiss, findGuild, guildDetail, guildOf, isFull, membersOf, ownGuildOf,
} from "../guild/guilds";
import { powerOf } from "../hero/heroes";
import type { Player } from "../Player";
import { checkName } from "../profile";
import type { Session } from "../Session";
import { settle } from "../settle";
import { constant, row, rows } from "../tables";
import type { World } from "../World";

/** The player's guild, if their post allows the deed. */
function ownGuildFor(deed: Parameters<typeof hasPermission>[1], { player, world }: Session): Guild {
  const guild = ownGuildOf(player, world);
  return hasPermission(guild.posts[player.playerId]!, deed) ? guild : refuse(ErrorCode.NoRight);
}

/** Tells the guild's members and `others` about a change, and returns the player's own data for the reply. */
function replyWithUpdate({ player, world }: Session, guild?: Guild, ...others: Player[]) {
  const members = guild ? membersOf(guild, world) : [];
  pushGuild([...new Set([...members, ...others])].filter((other) => other !== player), world);
  return guildUpdate(player, world);
}

function checkGuildName(name: string, world: World): void {
  checkName(name, constant("GuildNameWordCoutLimit"));
  if (allGuilds(world).some((guild) => guild.name === name)) refuse(ErrorCode.NameTaken);
}

function checkNotice(notice: string): void {
  if (!notice.trim()) refuse(ErrorCode.BadRequest);
  if (notice.length > constant("GuildNoticeWordCoutLimit")) refuse(ErrorCode.TooLong);
}

/** Refuses flag pieces that the guild doesn't have. */
function checkFlag(icon: string, avatar: string, guild: Partial<Guild>, { now }: World): void {
  const cloth = rows(GuildIconLO).all.find((piece) => piece.icon === icon);
  const sign = rows(GuildAvatarLO).all.find((piece) => piece.avatar === avatar);
  for (const piece of [cloth, sign]) if (!piece || flagPieceUntil(piece, guild, now) === undefined) refuse(ErrorCode.Missing);
}

/** Another guild may have accepted the player while the request was on its way. */
function checkFree({ player, world }: Session): void {
  if (guildOf(player, world)) refuse(ErrorCode.Outdated);
}

function apply(session: Session, guild: Guild): void {
  checkFree(session);
  const { player, world } = session;
  if (guild.serverId !== player.serverId) refuse(ErrorCode.Missing);
  if (world.now <= guildRecord(player).lastQuitGuildDt + constant("QuitGuildTimeLimit")) refuse(ErrorCode.NotReached);
  const { applyLimit } = row(GuildLevelUpgradeLO, guild.level);
  if (isFull(guild) || Object.keys(guild.applicants).length >= applyLimit) refuse(ErrorCode.Limit);
  if (powerOf(player) < guild.requireFightCap) refuse(ErrorCode.NotReached);
  guild.applicants[player.playerId] = world.now;
}

function turnAway(guild: Guild, id: number): void {
  if (!guild.refused.includes(id)) guild.refused.push(id);
}

/** Decides about one applicant, or about all while there is room. */
function decide({ world }: Session, guild: Guild, { isAccepted, id }: { isAccepted: boolean; id?: number }): void {
  const applicants = Object.keys(guild.applicants).map(Number);
  if (id && !applicants.includes(id)) refuse(ErrorCode.Missing);
  if (isAccepted && applicants.length && isFull(guild)) refuse(ErrorCode.Limit);
  for (const applicant of id ? [id] : applicants) {
    if (isAccepted && isFull(guild)) return;
    delete guild.applicants[applicant];
    if (isAccepted) admit(guild, world.findPlayer(applicant), world);
    else turnAway(guild, applicant);
  }
}

function quit({ player, world }: Session, guild: Guild): void {
  const hasOthers = Object.keys(guild.posts).length > 1;
  if (hasOthers && guild.posts[player.playerId] === Post.EGuildPositionTypePresident) refuse(ErrorCode.NoRight);
  dismiss(guild, player, world, Log.Quit);
  guildRecord(player).lastQuitGuildDt = world.now;
}

/** Changes another member's post, or removes them. */
function changePost({ player, world }: Session, guild: Guild, deed: Deed, id: number): void {
  const { posts, level } = guild;
  const playersPost = posts[player.playerId]!;
  const membersPost = posts[id] ?? refuse(ErrorCode.Missing);
  if (!allowedDeeds(playersPost, membersPost).includes(deed)) refuse(ErrorCode.NoRight);
  if (deed === Deed.TickOut) {
    turnAway(guild, id);
    return dismiss(guild, world.findPlayer(id), world, Log.TickOut);
  }
  const newPost = deed === Deed.Transfer ? playersPost : POST_BY[deed]!;
  const { vpLimit, presbyterLimit } = row(GuildLevelUpgradeLO, level);
  const limits: Partial<Record<Post, number>> = {
    [Post.EGuildPositionTypeVicePresident]: vpLimit, [Post.EGuildPositionTypePresbyter]: presbyterLimit,
  };
  if (Object.values(posts).filter((post) => post === newPost).length >= (limits[newPost] ?? Infinity)) refuse(ErrorCode.Limit);
  posts[id] = newPost;
  // The former leader gets the other's post.
  if (deed === Deed.Transfer) posts[player.playerId] = membersPost;
}

const infoOf = (guildId: number | undefined, world: World) => guildDetail(findGuild(guildId, world), world);

const { AgreeJoin, AgreeAll, RejectJoin, RejectAll } = Deed;

/** The guilds that a player could join, the strongest first. */
const listFor = ({ player, world }: Session, name = "") =>
  allGuilds(world)
    .filter((guild) => guild.serverId === player.serverId && guild.name.toLowerCase().includes(name.trim().toLowerCase()))
    .map((guild) => guildDetail(guild, world))
    .sort((a, b) => b.fightCap! - a.fightCap!);

export default family("Guild", Feature.Guild, GuildProto, {
  GetPlayerGuild: (_message, session) => replyWithUpdate(session),
  GetMemberList: (_message, session) => replyWithUpdate(session),
  GetApplyGuild: (_message, session) => replyWithUpdate(session),
  GetApplyList: (_message, session) => replyWithUpdate(session),

  GetGuildList: (_message, session) => ({ guildList: listFor(session) }),
  SearchGuild: ({ name }, session) => ({ guildList: listFor(session, name) }),

  CreateGuild({ name = "", notice = "", icon = "", avatar = "" }, session) {
    const { player, world } = session;
    checkFree(session);
    checkGuildName(name, world);
    checkNotice(notice);
    checkFlag(icon, avatar, {}, world);
    const { clientCost } = settle(player, constant<Triple[]>("GuildCreateCosts"));
    const guild = createGuild(player, world, { name, notice, icon, avatar });
    return { clientCost, ...replyWithUpdate(session, guild) };
  },

  GuildOperation({ id = 0, operationType = 0 }, session) {
    const { player, world } = session;
    const deed = operationType as Deed;
    if (deed === Deed.Join || deed === Deed.CancelJoin) {
      const guild = findGuild(id, world);
      if (deed === Deed.Join) apply(session, guild);
      else delete guild.applicants[player.playerId];
      return replyWithUpdate(session, guild);
    }
    const guild = ownGuildOf(player, world);
    const others = Object.keys(guild.applicants).map((applicant) => world.findPlayer(Number(applicant)));
    if (deed === Deed.Quit) quit(session, guild);
    else if ([AgreeJoin, AgreeAll, RejectJoin, RejectAll].includes(deed)) {
      const isAccepted = deed === AgreeJoin || deed === AgreeAll;
      const isForAll = deed === AgreeAll || deed === RejectAll;
      decide(session, ownGuildFor("applicants", session), { isAccepted, id: isForAll ? undefined : id });
    } else changePost(session, guild, deed, id);
    if (deed === Deed.TickOut) others.push(world.findPlayer(id));
    return replyWithUpdate(session, guild, ...others);
  },

  GuildDevote(_message, session) {
    const { player, world } = session;
    const guild = ownGuildOf(player, world);
    if (guildRecord(player).lastDevoteDt >= startOfServerDay(world.now)) refuse(ErrorCode.Limit);
    const { clientReward } = settle(player, [], constant<Triple[]>("GuildDevoteRewards"));
    devote(guild, player, world);
    return { clientReward, ...replyWithUpdate(session, guild) };
  },

  SetNotice({ notice = "" }, session) {
    const guild = ownGuildFor("notice", session);
    checkNotice(notice);
    guild.notice = notice;
    return replyWithUpdate(session, guild);
  },

  ChangeName({ name = "" }, session) {
    const guild = ownGuildFor("name", session);
    checkGuildName(name, session.world);
    const { clientCost } = settle(session.player, constant<Triple[]>("GuildRenameCosts"));
    guild.name = name;
    return { clientCost, ...replyWithUpdate(session, guild) };
  },

  ChangeAvatar({ icon = "", avatar = "" }, session) {
    const guild = ownGuildFor("flag", session);
    checkFlag(icon, avatar, guild, session.world);
    Object.assign(guild, { icon, avatar });
    return replyWithUpdate(session, guild);
  },

  ModifyRequire({ requireFightCap = 0 }, session) {
    const guild = ownGuildFor("requirement", session);
    guild.requireFightCap = requireFightCap;
    return replyWithUpdate(session, guild);
  },

  GetGuildActionLogL: (_message, { player, world }) => ({ logList: ownGuildOf(player, world).log }),

  GetGuildBaseInfo: ({ guildId }, { world }) => ({ info: infoOf(guildId, world) }),
  GetMultiGuildBaseInfos: ({ guildIds }, { world }) => ({ infoList: limitList(guildIds).map((id) => infoOf(id, world)) }),
  GetGuildMemberList: ({ guildId }, { world }) => ({ memberList: memberList(findGuild(guildId, world), world) }),
  GetGuildBaseAndMembers: ({ guildId }, { world }) => {
    const guild = findGuild(guildId, world);
    return { info: guildDetail(guild, world), memberList: memberList(guild, world) };
  },
});
