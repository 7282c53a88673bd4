import type { Fill } from "@/extension/socket/fields";
import { EChatChannelType_Chat_Enum as Channel, NewMessageP_Chat_S2C, type SChatMsg_Chat_S2C } from "@/proxy/proto/ChatProto";
import { GashaponItemsLO, ToyMakerPoolLO } from "@/config/gashapon";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EMailValueType_Mail_Enum as Value } from "@/proxy/proto/MailProto";
import { SERVERS_TALK_AFTER } from "@/rules/chat";
import { every } from "../calendar";
import { any } from "../chance";
import { guildOf, membersOf } from "../guild/guilds";
import type { Language } from "../languages";
import type { Player } from "../Player";
import { baseInfo } from "../profile";
import { rows } from "../tables";
import type { World } from "../World";
import { showUp, thereOf, wordsOf } from "./residents";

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

export enum News {
  Hero = 1,
  Toy = 2,
  Tower = 3,
}
const WON: Partial<Record<Entity, News>> = { [Entity.EEntityTypeHero]: News.Hero, [Entity.EEntityTypeHeroArtifact]: News.Toy };

/** Public messages by channel and server. Not saved. */
const halls = new WeakMap<World, Map<string, Line[]>>();

export function hallOf(world: World, player: Player, channel: Channel): Line[] {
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
function companyOf(world: World, player: Player, channel: Channel): Player[] {
  if (channel === Channel.EChatChannelTypeZone) return world.players;
  if (channel !== Channel.EChatChannelTypeGuild) return playersOf(world, player.serverId);
  const guild = guildOf(player, world);
  return guild ? membersOf(guild, world) : [];
}

/** Starts with some earlier messages. */
function open(world: World, player: Player, channel: Channel, lines: Line[]): void {
  const people = companyOf(world, player, channel).filter((one) => world.isResident(one));
  if (!people.length) return;
  for (let i = 8; i > 0; i--) speak(people, channel, lines, world.now - i * CHATTER_EVERY, world.languageOf(player));
  if (channel === Channel.SameServer) world.later(FIRST_NEWS, () => boast(world, player.serverId));
}

function speak(people: Player[], channelType: Channel, lines: Line[], sendDt: number, language: Language): Line {
  const speaker = any(people);
  const said = new Set(lines.slice(-FRESH).map(({ content }) => content));
  const content = any(wordsOf(speaker.name, language).says.filter((text) => !said.has(text)));
  return write([lines], { channelType, from: speaker.playerId, sendDt, content });
}

function chatter(world: World, player: Player, channel: Channel): void {
  const company = companyOf(world, player, channel);
  const people = company.filter((one) => world.isResident(one));
  if (!people.length) return;
  const line = speak(thereOf(people, world.now), channel, hallOf(world, player, channel), world.now, world.languageOf(player));
  showUp(world.findPlayer(line.from), world.now);
  tell(world, company, line);
}

function boast(world: World, serverId: number): void {
  const prizes = [...rows(GashaponItemsLO).all, ...rows(ToyMakerPoolLO).all].filter(({ type }) => type in WON);
  const { type, code } = any(prizes);
  tellOfPrize(world, any(world.residentsOf(serverId)), type, code);
}

every(CHATTER_EVERY, (world, serverId) => {
  const online = playersOf(world, serverId).filter((player) => world.isOnline(player));
  chatter(world, online[0]!, Channel.SameServer);
  if (world.age >= SERVERS_TALK_AFTER) chatter(world, online[0]!, Channel.EChatChannelTypeZone);
  const guilds = new Map(online.map((player) => [guildOf(player, world)?.id, player]));
  for (const [id, player] of guilds) if (id) chatter(world, player, Channel.EChatChannelTypeGuild);
});
every(NEWS_EVERY, boast);

/** Adds a line to the lists that hold it. Ids keep growing, even after a restart. */
export function write(lists: Line[][], said: Omit<Line, "msgId">): Line {
  const last = Math.max(...lists.map((lines) => lines.at(-1)?.msgId ?? 0));
  const line = { ...said, msgId: Math.max(said.sendDt * 1000, last + 1) };
  for (const lines of lists) {
    lines.push(line);
    if (lines.length > MAX_LINES) lines.shift();
  }
  return line;
}

export function shown(world: World, { from, to, ...line }: Line): Fill<SChatMsg_Chat_S2C> {
  const info = (id: number) => baseInfo(world.findPlayer(id), world);
  return { ...line, fromPlayer: info(from), toPlayer: to === undefined ? undefined : info(to) };
}

export function tell(world: World, players: Player[], line: Line): void {
  const hearers = players.filter((player) => world.isOnline(player));
  const message = hearers.length ? shown(world, line) : undefined;
  for (const hearer of hearers) world.tell(hearer, NewMessageP_Chat_S2C, { message });
}

/** Tells a player's server what has happened to them. */
export function spread(world: World, player: Player, broadcastId: News, ...values: [Value, unknown][]): void {
  const content = JSON.stringify([[Value.EMailValueTypeText, player.name], ...values]);
  const channelType = Channel.SameServer;
  const line = write([hallOf(world, player, channelType)], { channelType, from: player.playerId, sendDt: world.now, content, broadcastId });
  tell(world, playersOf(world, player.serverId), line);
}

/** News of a hero or toy that a player has won. */
export function tellOfPrize(world: World, player: Player, type: Entity, code: number): void {
  const news = WON[type];
  if (news) spread(world, player, news, [Value.EMailValueTypeCommon, ["", code, type]]);
}
