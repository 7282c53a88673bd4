import type { Fill } from "@/extension/socket/fields";
import * as ChatProto from "@/proxy/proto/ChatProto";
import { EChatChannelType_Chat_Enum as Channel, NewMessageP_Chat_S2C, type SChatMsg_Chat_S2C } from "@/proxy/proto/ChatProto";
import { GashaponItemsLO, ToyMakerPoolLO } from "@/config/gashapon";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EMailValueType_Mail_Enum as Value } from "@/proxy/proto/MailProto";
import { any } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { membership, membersOf } from "../guilds";
import { mailbox } from "../mails";
import { type Player, records } from "../Player";
import { baseInfo } from "../profile";
import { wordsOf } from "../residents";
import { constant, rows } from "../tables";
import type { World } from "../World";

interface Line {
  msgId: number;
  channelType: Channel;
  from: number;
  to?: number;
  sendDt: number;
  content: string;
  broadcastId?: number;
}

const PAGE = 20;
const MAX_LINES = 200;
const MAX_PARTNERS = 20;
/** Seconds from one message of a player to the next. */
const PACE = 5;
const ANSWER_AFTER = 3;
const CHATTER_EVERY = 75;
const FIRST_NEWS = 20;
const NEWS_EVERY = 140;

export enum News {
  Hero = 1,
  Toy = 2,
  Tower = 3,
}
const WON: Partial<Record<Entity, News>> = { [Entity.EEntityTypeHero]: News.Hero, [Entity.EEntityTypeHeroArtifact]: News.Toy };

/** The private talks, which outlast the server. */
const own = records("Chat", () => ({
  partners: [] as { playerId: number; dt: number }[],
  /** The last message read, by partner. */
  read: {} as Record<number, number>,
  lines: [] as Line[],
  /** When the player last wrote, by channel. */
  sent: {} as Record<number, number>,
}));

/** What everybody reads, by channel and server; it begins anew with the server. */
const halls = new WeakMap<World, Map<string, Line[]>>();

function hallOf(world: World, player: Player, channel: Channel): Line[] {
  const { serverId } = player;
  if (!halls.has(world)) halls.set(world, new Map());
  const rooms = halls.get(world)!;
  const place = { [Channel.SameServer]: serverId, [Channel.EChatChannelTypeGuild]: membership(player).guildId } as Record<number, number>;
  const key = `${channel}/${place[channel] ?? 0}`;
  if (!rooms.has(key)) {
    rooms.set(key, []);
    if (channel === Channel.SameServer) open(world, serverId, rooms.get(key)!);
  }
  return rooms.get(key)!;
}

const playersOf = (world: World, serverId: number): Player[] => world.players.filter((player) => player.serverId === serverId);
const neighbours = (world: World, serverId: number): Player[] =>
  playersOf(world, serverId).filter((player) => world.isResident(player));

/** Some have talked already, and go on as long as somebody plays. */
function open(world: World, serverId: number, lines: Line[]): void {
  const people = neighbours(world, serverId);
  if (!people.length) return;
  const speak = (sendDt: number): Line => {
    const speaker = any(people);
    const said = new Set(lines.slice(-6).map(({ content }) => content));
    const content = any(wordsOf(speaker.name).says.filter((text) => !said.has(text)));
    return write([lines], { channelType: Channel.SameServer, from: speaker.playerId, sendDt, content });
  };
  for (let i = 8; i > 0; i--) speak(world.now - i * CHATTER_EVERY);
  const boast = (): void => {
    const prizes = [...rows(GashaponItemsLO).values(), ...rows(ToyMakerPoolLO).values()].filter(({ type }) => type in WON);
    const { type, code } = any(prizes);
    tellOfPrize(world, any(people), type, code);
  };
  const repeat = (every: number, act: () => void): void =>
    world.later(every, () => {
      if (playersOf(world, serverId).some((player) => world.isOnline(player))) act();
      repeat(every, act);
    });
  repeat(CHATTER_EVERY, () => tell(world, playersOf(world, serverId), speak(world.now)));
  repeat(NEWS_EVERY, boast);
  world.later(FIRST_NEWS, boast);
}

/** Adds a line to the lists that hold it. Ids grow with time, also beyond a restart. */
function write(lists: Line[][], said: Omit<Line, "msgId">): Line {
  const last = Math.max(...lists.map((lines) => lines.at(-1)?.msgId ?? 0));
  const line = { ...said, msgId: Math.max(said.sendDt * 1000, last + 1) };
  for (const lines of lists) {
    lines.push(line);
    if (lines.length > MAX_LINES) lines.shift();
  }
  return line;
}

function shown(world: World, { from, to, ...line }: Line): Fill<SChatMsg_Chat_S2C> {
  const info = (id: number) => baseInfo(world.findPlayer(id), world);
  return { ...line, fromPlayer: info(from), toPlayer: to === undefined ? undefined : info(to) };
}

function tell(world: World, players: Player[], line: Line): void {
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

/** Whom a player's words in a channel reach. */
function hearersOf(world: World, player: Player, channel: Channel): Player[] {
  if (channel === Channel.SameServer) return playersOf(world, player.serverId);
  if (channel === Channel.EChatChannelTypeZone) return world.players;
  if (channel !== Channel.EChatChannelTypeGuild) refuse(ErrorCode.NoRight);
  return membersOf(membership(player).guildId || refuse(ErrorCode.NoGuild), world);
}

function addPartner(player: Player, playerId: number, dt: number): void {
  const chat = own(player);
  chat.partners = [{ playerId, dt }, ...chat.partners.filter((partner) => partner.playerId !== playerId)].slice(0, MAX_PARTNERS);
}

function whisper(world: World, from: Player, to: Player, content: string): void {
  const line = write([own(from).lines, own(to).lines], {
    channelType: Channel.EChatChannelTypePrivate, from: from.playerId, to: to.playerId, sendDt: world.now, content,
  });
  addPartner(to, from.playerId, world.now);
  tell(world, [from, to], line);
}

export default family("Chat", ChatProto, {
  GetChatList({ channelType = 0, msgId = 0 }, { player, world }) {
    const isPrivate = channelType === (Channel.EChatChannelTypePrivate as number);
    const { lines, partners, read } = own(player);
    const all = isPrivate ? lines : hallOf(world, player, channelType);
    const page = all.filter((line) => !msgId || line.msgId < msgId).slice(-PAGE);
    return {
      messageList: page.map((line) => shown(world, line)),
      ...(isPrivate && {
        chatList: partners,
        hasReadMaxMsgIdList: Object.entries(read).map(([id, maxMsgId]) => ({ fromPlayerId: Number(id), maxMsgId })),
      }),
    };
  },

  SendMessage({ channelType = 0, content = "", playerId: to }, { player, world }) {
    const { sent } = own(player);
    if (!content.trim()) refuse(ErrorCode.BadRequest);
    if (content.length > constant("contentLengthLimit")) refuse(ErrorCode.TooLong);
    if (world.now - (sent[channelType] ?? 0) < PACE) refuse(ErrorCode.Limit);
    sent[channelType] = world.now;
    if (channelType === (Channel.EChatChannelTypePrivate as number)) {
      const partner = world.findPlayer(to);
      if (partner === player) refuse(ErrorCode.BadRequest);
      if (mailbox(partner).blackList.includes(player.playerId)) refuse(ErrorCode.NoRight);
      whisper(world, player, partner, content);
      const answer = (): void => {
        if (!mailbox(player).blackList.includes(partner.playerId)) whisper(world, partner, player, any(wordsOf(content).answers));
      };
      if (world.isResident(partner)) world.later(ANSWER_AFTER, answer);
      return;
    }
    const hearers = (): Player[] => hearersOf(world, player, channelType);
    const residents = hearers().filter((one) => world.isResident(one) && one.serverId === player.serverId);
    const hall = hallOf(world, player, channelType);
    const say = (speaker: Player, text: string): void => {
      const line = write([hall], { channelType, from: speaker.playerId, sendDt: world.now, content: text });
      tell(world, hearers(), line);
    };
    say(player, content);
    const { answers } = wordsOf(content);
    const { blackList } = mailbox(player);
    const answersTo = ({ name, playerId }: Player): boolean => wordsOf(name).answers === answers && !blackList.includes(playerId);
    const friends = residents.filter(answersTo);
    if (friends.length) world.later(ANSWER_AFTER, () => say(any(friends), any(answers)));
  },

  ReadMsg({ chatPlayerId = 0, msgId = 0 }, { player }) {
    const { read } = own(player);
    read[chatPlayerId] = Math.max(read[chatPlayerId] ?? 0, msgId);
  },

  AddChatList({ tPlayerId }, { player, world }) {
    const partner = world.findPlayer(tPlayerId);
    if (partner === player) refuse(ErrorCode.BadRequest);
    if (!own(player).partners.some(({ playerId }) => playerId === tPlayerId)) addPartner(player, partner.playerId, world.now);
    return { chatList: own(player).partners };
  },

  RemoveChatList({ tPlayerId }, { player }) {
    const chat = own(player);
    chat.partners = chat.partners.filter(({ playerId }) => playerId !== tPlayerId);
    return { chatList: chat.partners };
  },
});
