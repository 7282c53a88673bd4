import type { Fill } from "@/extension/socket/fields";
import { EChatChannelType_Chat_Enum as Channel, NewMessageP_Chat_S2C, type SChatMsg_Chat_S2C } from "@/proxy/proto/ChatProto";
import { GashaponItemsLO, ToyMakerPoolLO } from "@/config/gashapon";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EMailValueType_Mail_Enum as Value } from "@/proxy/proto/MailProto";
import { SERVERS_TALK_AFTER } from "@/rules/chat";
import { every } from "../calendar";
import { randomOf } from "../chance";
import { guildOf, membersOf } from "../guild/guilds";
import type { Language } from "../languages";
import type { Player } from "../Player";
import { baseInfo } from "../profile";
import { rows } from "../tables";
import type { World } from "../World";
import { markActive, onlineOrAll, wordsOf } from "./residents";

export interface Line {
  msgId: number;
  channelType: Channel;
  from: number;
  to?: number;
  sendDt: number;
  content: string;
  broadcastId?: number;
}

const MAX_LINES = 200;
/** Lines before one can be repeated. */
const LINES_APART = 30;
const CHATTER_SECONDS = 75;
const FIRST_NEWS_SECONDS = 20;
const NEWS_SECONDS = 140;

export enum Broadcast {
  Hero = 1,
  Toy = 2,
  Tower = 3,
}
/** Prizes that are announced, by their type. */
const PRIZES: Partial<Record<Entity, Broadcast>> = {
  [Entity.EEntityTypeHero]: Broadcast.Hero, [Entity.EEntityTypeHeroArtifact]: Broadcast.Toy,
};

/** Messages to whole servers, guilds or the zone, by channel and the server's or guild's id. Not saved. */
const roomsByWorld = new WeakMap<World, Map<string, Line[]>>();

/** Returns the messages of a channel that the player reads. Private ones aren't here. */
export function linesIn(world: World, player: Player, channel: Channel): Line[] {
  let id = 0;
  if (channel === Channel.SameServer) id = player.serverId;
  else if (channel === Channel.EChatChannelTypeGuild) id = guildOf(player, world)?.id ?? 0;
  else if (channel !== Channel.EChatChannelTypeZone) return [];
  const rooms = roomsByWorld.get(world) ?? new Map<string, Line[]>();
  roomsByWorld.set(world, rooms);
  const key = `${channel}/${id}`;
  const known = rooms.get(key);
  if (known) return known;
  const lines: Line[] = [];
  rooms.set(key, lines);
  addEarlierLines(world, player, channel, lines);
  return lines;
}

export const playersOf = (world: World, serverId: number): Player[] => world.players.filter((player) => player.serverId === serverId);

/** Returns who talks in a channel that the player reads. */
function membersIn(world: World, player: Player, channel: Channel): Player[] {
  if (channel === Channel.EChatChannelTypeZone) return world.players;
  if (channel !== Channel.EChatChannelTypeGuild) return playersOf(world, player.serverId);
  const guild = guildOf(player, world);
  return guild ? membersOf(guild, world) : [];
}

/** A new room begins with some earlier messages. */
function addEarlierLines(world: World, player: Player, channel: Channel, lines: Line[]): void {
  const residents = membersIn(world, player, channel).filter((member) => world.isResident(member));
  if (!residents.length) return;
  for (let ago = 8; ago > 0; ago--) speak(residents, channel, lines, world.now - ago * CHATTER_SECONDS, world.languageOf(player));
  if (channel === Channel.SameServer) world.later(FIRST_NEWS_SECONDS, () => announceResidentsPrize(world, player.serverId));
}

/** One of the residents says something. */
function speak(residents: Player[], channelType: Channel, lines: Line[], sendDt: number, language: Language): Line {
  const speaker = randomOf(residents);
  const recentTexts = new Set(lines.slice(-LINES_APART).map(({ content }) => content));
  const content = randomOf(wordsOf(speaker.name, language).says.filter((text) => !recentTexts.has(text)));
  return addLine([lines], { channelType, from: speaker.playerId, sendDt, content });
}

function chatter(world: World, player: Player, channel: Channel): void {
  const members = membersIn(world, player, channel);
  const residents = members.filter((member) => world.isResident(member));
  if (!residents.length) return;
  const line = speak(onlineOrAll(residents, world.now), channel, linesIn(world, player, channel), world.now, world.languageOf(player));
  markActive(world.findPlayer(line.from), world.now);
  pushLine(world, members, line);
}

function announceResidentsPrize(world: World, serverId: number): void {
  const prizes = [...rows(GashaponItemsLO).all, ...rows(ToyMakerPoolLO).all].filter(({ type }) => type in PRIZES);
  const { type, code } = randomOf(prizes);
  announcePrize(world, randomOf(world.residentsOf(serverId)), type, code);
}

every(CHATTER_SECONDS, (world, serverId) => {
  const onlinePlayers = playersOf(world, serverId).filter((player) => world.isOnline(player));
  chatter(world, onlinePlayers[0]!, Channel.SameServer);
  if (world.age >= SERVERS_TALK_AFTER) chatter(world, onlinePlayers[0]!, Channel.EChatChannelTypeZone);
  // One player of each guild.
  const playersByGuild = new Map(onlinePlayers.map((player) => [guildOf(player, world)?.id, player]));
  for (const [guildId, player] of playersByGuild) if (guildId) chatter(world, player, Channel.EChatChannelTypeGuild);
});
every(NEWS_SECONDS, announceResidentsPrize);

/** Adds a line to the lists that hold it. Ids keep growing, even after a restart. */
export function addLine(lists: Line[][], message: Omit<Line, "msgId">): Line {
  const lastId = Math.max(...lists.map((lines) => lines.at(-1)?.msgId ?? 0));
  const line = { ...message, msgId: Math.max(message.sendDt * 1000, lastId + 1) };
  for (const lines of lists) {
    lines.push(line);
    if (lines.length > MAX_LINES) lines.shift();
  }
  return line;
}

export function lineInfo(world: World, { from, to, ...line }: Line): Fill<SChatMsg_Chat_S2C> {
  const info = (id: number) => baseInfo(world.findPlayer(id), world);
  return { ...line, fromPlayer: info(from), toPlayer: to === undefined ? undefined : info(to) };
}

export function pushLine(world: World, players: Player[], line: Line): void {
  const readers = players.filter((player) => world.isOnline(player));
  if (!readers.length) return;
  const message = lineInfo(world, line);
  for (const reader of readers) world.push(reader, NewMessageP_Chat_S2C, { message });
}

/** Tells a player's server what has happened to them. */
export function announce(world: World, player: Player, broadcastId: Broadcast, ...values: [Value, unknown][]): void {
  const content = JSON.stringify([[Value.EMailValueTypeText, player.name], ...values]);
  const channelType = Channel.SameServer;
  const line = addLine(
    [linesIn(world, player, channelType)], { channelType, from: player.playerId, sendDt: world.now, content, broadcastId },
  );
  pushLine(world, playersOf(world, player.serverId), line);
}

/** News of a hero or toy that a player has won. */
export function announcePrize(world: World, player: Player, type: Entity, code: number): void {
  const broadcast = PRIZES[type];
  if (broadcast) announce(world, player, broadcast, [Value.EMailValueTypeCommon, ["", code, type]]);
}
