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
const FRESH = 30;
const CHATTER_EVERY = 75;
const FIRST_NEWS = 20;
const NEWS_EVERY = 140;

export enum Broadcast {
  Hero = 1,
  Toy = 2,
  Tower = 3,
}
const WON: Partial<Record<Entity, Broadcast>> = {
  [Entity.EEntityTypeHero]: Broadcast.Hero, [Entity.EEntityTypeHeroArtifact]: Broadcast.Toy,
};

/** Messages to whole servers, guilds or the zone, by channel and the server's or guild's id. Not saved. */
const halls = new WeakMap<World, Map<string, Line[]>>();

export function linesIn(world: World, player: Player, channel: Channel): Line[] {
  const { serverId } = player;
  if (!halls.has(world)) halls.set(world, new Map());
  const rooms = halls.get(world)!;
  const { SameServer, EChatChannelTypeGuild, EChatChannelTypeZone } = Channel;
  const guild = guildOf(player, world)?.id;
  const place = { [SameServer]: serverId, [EChatChannelTypeGuild]: guild, [EChatChannelTypeZone]: 0 } as Record<number, number>;
  if (!(channel in place)) return [];
  const key = `${channel}/${place[channel] ?? 0}`;
  if (!rooms.has(key)) {
    rooms.set(key, []);
    open(world, player, channel, rooms.get(key)!);
  }
  return rooms.get(key)!;
}

export const playersOf = (world: World, serverId: number): Player[] => world.players.filter((player) => player.serverId === serverId);

/** Returns who talks in a channel that the player reads. */
function membersIn(world: World, player: Player, channel: Channel): Player[] {
  if (channel === Channel.EChatChannelTypeZone) return world.players;
  if (channel !== Channel.EChatChannelTypeGuild) return playersOf(world, player.serverId);
  const guild = guildOf(player, world);
  return guild ? membersOf(guild, world) : [];
}

/** Starts with some earlier messages. */
function open(world: World, player: Player, channel: Channel, lines: Line[]): void {
  const people = membersIn(world, player, channel).filter((one) => world.isResident(one));
  if (!people.length) return;
  for (let i = 8; i > 0; i--) speak(people, channel, lines, world.now - i * CHATTER_EVERY, world.languageOf(player));
  if (channel === Channel.SameServer) world.later(FIRST_NEWS, () => announceResidentsPrize(world, player.serverId));
}

function speak(people: Player[], channelType: Channel, lines: Line[], sendDt: number, language: Language): Line {
  const speaker = randomOf(people);
  const said = new Set(lines.slice(-FRESH).map(({ content }) => content));
  const content = randomOf(wordsOf(speaker.name, language).says.filter((text) => !said.has(text)));
  return addLine([lines], { channelType, from: speaker.playerId, sendDt, content });
}

function chatter(world: World, player: Player, channel: Channel): void {
  const company = membersIn(world, player, channel);
  const people = company.filter((one) => world.isResident(one));
  if (!people.length) return;
  const line = speak(onlineOrAll(people, world.now), channel, linesIn(world, player, channel), world.now, world.languageOf(player));
  markActive(world.findPlayer(line.from), world.now);
  pushLine(world, company, line);
}

function announceResidentsPrize(world: World, serverId: number): void {
  const prizes = [...rows(GashaponItemsLO).all, ...rows(ToyMakerPoolLO).all].filter(({ type }) => type in WON);
  const { type, code } = randomOf(prizes);
  announcePrize(world, randomOf(world.residentsOf(serverId)), type, code);
}

every(CHATTER_EVERY, (world, serverId) => {
  const online = playersOf(world, serverId).filter((player) => world.isOnline(player));
  chatter(world, online[0]!, Channel.SameServer);
  if (world.age >= SERVERS_TALK_AFTER) chatter(world, online[0]!, Channel.EChatChannelTypeZone);
  const guilds = new Map(online.map((player) => [guildOf(player, world)?.id, player]));
  for (const [id, player] of guilds) if (id) chatter(world, player, Channel.EChatChannelTypeGuild);
});
every(NEWS_EVERY, announceResidentsPrize);

/** Adds a line to the lists that hold it. Ids keep growing, even after a restart. */
export function addLine(lists: Line[][], said: Omit<Line, "msgId">): Line {
  const last = Math.max(...lists.map((lines) => lines.at(-1)?.msgId ?? 0));
  const line = { ...said, msgId: Math.max(said.sendDt * 1000, last + 1) };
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
  const hearers = players.filter((player) => world.isOnline(player));
  const message = hearers.length ? lineInfo(world, line) : undefined;
  for (const hearer of hearers) world.push(hearer, NewMessageP_Chat_S2C, { message });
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
  const news = WON[type];
  if (news) announce(world, player, news, [Value.EMailValueTypeCommon, ["", code, type]]);
}
