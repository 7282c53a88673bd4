import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as MailProto from "@/proxy/proto/MailProto";
import { AutoDelMailP_Mail_S2C, EMailStatus_Mail_Enum as Status, EMailType_Mail_Enum as Kind } from "@/proxy/proto/MailProto";
import { parseTriples } from "@/rules/costs";
import { randomOf } from "../chance";
import { developerOrders, parseGoods, parseRecord } from "../developerOrders";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { addMail, type Mail, mailbox, sendMail } from "../mails";
import type { Player } from "../Player";
import { wordsOf } from "../resident/residents";
import type { Session } from "../Session";
import { settle } from "../settle";
import type { World } from "../World";

/** What clients send in place of a uuid to read all mails about pets. */
const PETS = "FriendPet";
const MAX_LENGTH = 500;
/** Seconds until a resident answers. */
const ANSWER_SECONDS = 20;
const isOfPets = ({ key }: Mail): boolean => [Kind.EMailTypeFriendPet, Kind.EMailTypeFriendPetAutoMerge].includes(key);

/** Returns the player's mails that haven't expired. */
function mailsOf({ player, world }: Session): Mail[] {
  return mailbox(player).mails.filter(({ expireTime }) => !expireTime || expireTime > world.now);
}

function write(world: World, from: Player, to: Player, text: string): void {
  const ext = { playerId: from.playerId, name: from.name };
  sendMail(world, to, { key: Kind.EMailTypePersonalMessage, theme: from.name, text, ext });
}

developerOrders({
  SendSystemMail: ({ title, content, rewards }, { player, world }) =>
    sendMail(world, player, { key: Kind.EMailTypeSystem, theme: title, text: content, attachs: parseGoods(rewards) }),
});

export default family(
  "Mail",
  Feature.Mail,
  MailProto,
  {
    GetMailList(_message, session) {
      const box = mailbox(session.player);
      const { waiting } = box;
      box.waiting = [];
      for (const letter of waiting) addMail(session.world, session.player, letter);
      return { mailList: mailsOf(session) };
    },

    ReadMail({ uuid = "" }, session) {
      const unread = mailsOf(session).filter(({ status }) => status === Status.EMailStatusUnread);
      const mails = unread.filter((mail) => {
        if (uuid === PETS) return isOfPets(mail);
        return uuid ? mail.uuid === uuid : !isOfPets(mail);
      });
      if (!mails.length) refuse(ErrorCode.Missing);
      const settled = settle(session.player, [], mails.flatMap(({ attachs }) => parseTriples(attachs)));
      for (const mail of mails) mail.status = Status.EMailStatusRead;
      return { ...settled, uuids: mails.map((mail) => mail.uuid) };
    },

    /** Only read mails are deleted. */
    DelMail({ uuids }, { player }) {
      const box = mailbox(player);
      const deleted = box.mails.filter(({ uuid, status }) => status === Status.EMailStatusRead && uuids?.contains(uuid));
      box.mails = box.mails.filter((mail) => !deleted.includes(mail));
      return { uuids: deleted.map(({ uuid }) => uuid) };
    },

    AddPersonalMail({ playerId, content = "" }, { player, world }) {
      const receiver = world.findPlayer(playerId);
      const { 0: text } = parseRecord<string[]>(content || "[]");
      if (typeof text !== "string" || !text) return refuse(ErrorCode.BadRequest);
      if (text.length > MAX_LENGTH) refuse(ErrorCode.TooLong);
      if (mailbox(receiver).blackList.includes(player.playerId)) refuse(ErrorCode.NoRight);
      write(world, player, receiver, text);
      if (!world.isResident(receiver)) return;
      const { letters } = wordsOf(text, world.languageOf(player));
      world.later(ANSWER_SECONDS, () => {
        if (!mailbox(player).blackList.includes(receiver.playerId)) write(world, receiver, player, randomOf(letters));
      });
    },

    GetMailBlackList: (_message, { player }) => ({ blackList: mailbox(player).blackList }),

    JoinMailBlackList({ blackId }, { player, world }) {
      const box = mailbox(player);
      const { playerId } = world.findPlayer(blackId);
      if (playerId === player.playerId) refuse(ErrorCode.BadRequest);
      box.blackList = [...new Set([...box.blackList, playerId])];
      return { blackList: box.blackList };
    },

    TickOutMailBlackList({ blackId }, { player }) {
      const box = mailbox(player);
      box.blackList = box.blackList.filter((id) => id !== blackId);
      return { blackList: box.blackList };
    },
  },
  {
    pushChanges(session) {
      const box = mailbox(session.player);
      const currentMails = mailsOf(session);
      if (currentMails.length === box.mails.length) return;
      const expired = box.mails.filter((mail) => !currentMails.includes(mail));
      session.push(AutoDelMailP_Mail_S2C, { uuids: expired.map(({ uuid }) => uuid) });
      box.mails = currentMails;
    },
  },
);
