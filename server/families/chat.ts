import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as ChatProto from "@/proxy/proto/ChatProto";
import { EChatChannelType_Chat_Enum as Channel } from "@/proxy/proto/ChatProto";
import { randomOf } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { membersOf, ownGuildOf } from "../guild/guilds";
import { mailbox } from "../mails";
import type { Player } from "../Player";
import { records } from "../records";
import { wordsOf } from "../resident/residents";
import { addLine, type Line, lineInfo, linesIn, playersOf, pushLine } from "../resident/talk";
import { constant } from "../tables";
import type { World } from "../World";

const PAGE = 20;
const MAX_PARTNERS = 20;
/** Seconds between two messages of a player. */
const PAUSE = 5;
/** Seconds until a resident answers. */
const ANSWER_SECONDS = 3;

/** Private chats, which are saved. */
const recordOf = records("Chat", () => ({
  partners: [] as { playerId: number; dt: number }[],
  /** The last message read, by partner. */
  read: {} as Record<number, number>,
  lines: [] as Line[],
  /** When the player last wrote, by channel. */
  sent: {} as Record<number, number>,
}));

/** Returns a function that tells who reads the channel in which a player writes. */
function readersOf(world: World, player: Player, channel: Channel): () => Player[] {
  if (channel === Channel.SameServer) return () => playersOf(world, player.serverId);
  if (channel === Channel.EChatChannelTypeZone) return () => world.players;
  if (channel !== Channel.EChatChannelTypeGuild) refuse(ErrorCode.NoRight);
  const guild = ownGuildOf(player, world);
  return () => membersOf(guild, world);
}

function addPartner(player: Player, playerId: number, dt: number): void {
  const chat = recordOf(player);
  chat.partners = [{ playerId, dt }, ...chat.partners.filter((partner) => partner.playerId !== playerId)].slice(0, MAX_PARTNERS);
}

function whisper(world: World, from: Player, to: Player, content: string): void {
  const line = addLine([recordOf(from).lines, recordOf(to).lines], {
    channelType: Channel.EChatChannelTypePrivate, from: from.playerId, to: to.playerId, sendDt: world.now, content,
  });
  addPartner(to, from.playerId, world.now);
  pushLine(world, [from, to], line);
}

export default family("Chat", Feature.Chat, ChatProto, {
  GetChatList({ channelType = 0, msgId = 0 }, { player, world }) {
    const isPrivate = channelType === (Channel.EChatChannelTypePrivate as number);
    const { lines, partners, read } = recordOf(player);
    const channelLines = isPrivate ? lines : linesIn(world, player, channelType);
    const page = channelLines.filter((line) => !msgId || line.msgId < msgId).slice(-PAGE);
    return {
      messageList: page.map((line) => lineInfo(world, line)),
      ...(isPrivate && {
        chatList: partners,
        hasReadMaxMsgIdList: Object.entries(read).map(([id, maxMsgId]) => ({ fromPlayerId: Number(id), maxMsgId })),
      }),
    };
  },

  SendMessage({ channelType = 0, content = "", playerId: to }, { player, world }) {
    const { sent } = recordOf(player);
    if (!content.trim()) refuse(ErrorCode.BadRequest);
    if (content.length > constant("contentLengthLimit")) refuse(ErrorCode.TooLong);
    if (world.now - (sent[channelType] ?? 0) < PAUSE) refuse(ErrorCode.Limit);
    sent[channelType] = world.now;
    const { answers } = wordsOf(content, world.languageOf(player));
    if (channelType === (Channel.EChatChannelTypePrivate as number)) {
      const partner = world.findPlayer(to);
      if (partner === player) refuse(ErrorCode.BadRequest);
      if (mailbox(partner).blackList.includes(player.playerId)) refuse(ErrorCode.NoRight);
      whisper(world, player, partner, content);
      const answer = (): void => {
        if (!mailbox(player).blackList.includes(partner.playerId)) whisper(world, partner, player, randomOf(answers));
      };
      if (world.isResident(partner)) world.later(ANSWER_SECONDS, answer);
      return;
    }
    const readers = readersOf(world, player, channelType);
    const channelLines = linesIn(world, player, channelType);
    const say = (speaker: Player, text: string): void => {
      const line = addLine([channelLines], { channelType, from: speaker.playerId, sendDt: world.now, content: text });
      pushLine(world, readers(), line);
    };
    say(player, content);
    const { blackList } = mailbox(player);
    const residents = readers().filter(
      (reader) => world.isResident(reader) && reader.serverId === player.serverId && !blackList.includes(reader.playerId),
    );
    if (residents.length) world.later(ANSWER_SECONDS, () => say(randomOf(residents), randomOf(answers)));
  },

  ReadMsg({ chatPlayerId, msgId = 0 }, { player, world }) {
    const { read } = recordOf(player);
    const { playerId } = world.findPlayer(chatPlayerId);
    read[playerId] = Math.max(read[playerId] ?? 0, msgId);
  },

  AddChatList({ tPlayerId }, { player, world }) {
    const partner = world.findPlayer(tPlayerId);
    if (partner === player || mailbox(player).blackList.includes(partner.playerId)) refuse(ErrorCode.BadRequest);
    if (!recordOf(player).partners.some(({ playerId }) => playerId === tPlayerId)) addPartner(player, partner.playerId, world.now);
    return { chatList: recordOf(player).partners };
  },

  RemoveChatList({ tPlayerId }, { player }) {
    const chat = recordOf(player);
    chat.partners = chat.partners.filter(({ playerId }) => playerId !== tPlayerId);
    return { chatList: chat.partners };
  },
});
