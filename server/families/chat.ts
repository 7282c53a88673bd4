import { ConstLO } from "@/config/preload";
import type { Fill } from "@/extension/socket/fields";
import * as ChatProto from "@/proxy/proto/ChatProto";
import { EChatChannelType_Chat_Enum as Channel, NewMessageP_Chat_S2C, type SChatMsg_Chat_S2C } from "@/proxy/proto/ChatProto";
import { pick } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { mailbox } from "../mails";
import { type Player, records } from "../Player";
import { row } from "../tables";
import smallTalk from "../smallTalk.json";
import type { World } from "../World";
import { baseInfo } from "./playerInfo";

interface Line {
  msgId: number;
  channelType: Channel;
  from: number;
  to?: number;
  sendDt: number;
  content: string;
}

const PAGE = 20;
const MAX_LINES = 200;
const MAX_PARTNERS = 20;
/** Seconds from one message of a player to the next. */
const PACE = 5;
const ANSWER_AFTER = 3;
const CHATTER_EVERY = 75;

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

function hallOf(world: World, { serverId }: Player, channel: Channel): Line[] {
  if (!halls.has(world)) halls.set(world, new Map());
  const rooms = halls.get(world)!;
  const key = channel === Channel.SameServer ? `${channel}/${serverId}` : `${channel}`;
  if (!rooms.has(key)) {
    rooms.set(key, []);
    if (channel === Channel.SameServer) open(world, serverId, rooms.get(key)!);
  }
  return rooms.get(key)!;
}

const isResident = (world: World, player: Player): boolean => !world.accountOf(player);
const neighbours = (world: World, serverId: number): Player[] =>
  world.players.filter((player) => player.serverId === serverId && isResident(world, player));
const wordsOf = (text: string): (typeof smallTalk)["cn"] => smallTalk[/\p{Script=Han}/u.test(text) ? "cn" : "en"];
const any = <T>(choices: readonly T[]): T => pick(choices, () => 1);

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
  const goOn = (): void => {
    const hearers = world.players.filter((player) => player.serverId === serverId && world.isOnline(player));
    if (hearers.length) tell(world, hearers, speak(world.now));
    world.later(CHATTER_EVERY, goOn);
  };
  world.later(CHATTER_EVERY, goOn);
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

function tell(world: World, hearers: Iterable<Player>, line: Line): void {
  const message = shown(world, line);
  for (const hearer of hearers) world.tell(hearer, NewMessageP_Chat_S2C, { message });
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
    if (content.length > Number(row(ConstLO, "contentLengthLimit").constValue)) refuse(ErrorCode.TooLong);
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
      if (isResident(world, partner)) world.later(ANSWER_AFTER, answer);
      return;
    }
    if (![Channel.SameServer, Channel.EChatChannelTypeZone].includes(channelType)) refuse(ErrorCode.NoRight);
    const hall = hallOf(world, player, channelType);
    const isOfAll = channelType === (Channel.EChatChannelTypeZone as number);
    const say = (speaker: Player, text: string): void => {
      const line = write([hall], { channelType, from: speaker.playerId, sendDt: world.now, content: text });
      tell(world, world.players.filter(({ serverId }) => isOfAll || serverId === player.serverId), line);
    };
    say(player, content);
    const { answers } = wordsOf(content);
    const { blackList } = mailbox(player);
    const answersTo = ({ name, playerId }: Player): boolean => wordsOf(name).answers === answers && !blackList.includes(playerId);
    const friends = neighbours(world, player.serverId).filter(answersTo);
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
