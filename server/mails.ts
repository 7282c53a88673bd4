import type { Triple } from "@/config/table";
import { mergeAmounts, parseTriples } from "@/rules/costs";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import type { Fill } from "@/extension/socket/fields";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import {
  EMailStatus_Mail_Enum as Status, EMailType_Mail_Enum as Kind, type MailInfo_Mail_S2C, NewMailP_Mail_S2C,
} from "@/proxy/proto/MailProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import type { Player } from "./Player";
import { randomUUID } from "./random";
import { records } from "./records";
import { constant } from "./tables";
import type { World } from "./World";

/** A mail to send. Its text comes from the template, unless its kind brings its own. */
export interface Letter {
  key: Kind;
  theme?: string;
  text?: string;
  /** For the places that the template leaves open. */
  values?: unknown[];
  attachs?: Triple[];
  /** Days until it expires; by default never. */
  days?: number;
  ext?: object;
}

export type Mail = Fill<MailInfo_Mail_S2C> & { uuid: string; key: number; status: Status; attachs: string; expireTime: number };

const WELCOME_GIFT: Triple[] = [
  [Entity.EEntityTypeMoney, Currency.EPropertyTypeDiamond, 200], [Entity.EEntityTypeMoney, Currency.EPropertyTypeGold, 5000],
];
const WELCOME: Letter[] = [
  { key: Kind.EMailTypeCreateRole, attachs: WELCOME_GIFT, days: 30 },
  { key: Kind.EMailTypeSystem, theme: "小贴士", text: "狗狗们会自动战斗，离线时也会收集奖励。记得常回来看看，给它们升升级！" },
];

/** The attachments of a mail without any. */
const NOTHING = JSON.stringify([]);

export const mailbox = records("Mail", () => ({
  mails: [] as Mail[],
  /** Delivered at the first look. */
  waiting: WELCOME,
  blackList: [] as number[],
}));

const isWritten = ({ key }: Mail): boolean => key === Number(Kind.EMailTypePersonalMessage);

/**
 * Adds a mail to a player's box. If that is full, the oldest read mail goes, or else the oldest without attachments. What players write
 * only makes room for its like: otherwise it would go at once while a hundred gifts wait.
 */
export function addMail(world: World, player: Player, { key, theme, text = "", values = [], attachs = [], days = 0, ext }: Letter): Mail {
  const { mails } = mailbox(player);
  const mail: Mail = {
    uuid: randomUUID(),
    key,
    status: Status.EMailStatusUnread,
    theme,
    content: JSON.stringify([text]),
    propertys: JSON.stringify(values),
    attachs: JSON.stringify(attachs),
    sendTime: world.now,
    expireTime: days && world.now + days * DAY,
    ext: ext && JSON.stringify(ext),
  };
  mails.push(mail);
  const isFull = (box: readonly Mail[]): boolean => box.length > constant("maxMailNum");
  if (isFull(mails)) {
    const alike = mails.filter((one) => isWritten(one) === isWritten(mail));
    const oldestEmpty = isFull(alike) ? alike.find(({ attachs }) => attachs === NOTHING) : undefined;
    const removed = mails.find(({ status }) => status === Status.EMailStatusRead) ?? oldestEmpty;
    if (removed) mails.splice(mails.indexOf(removed), 1);
  }
  return mail;
}

export function sendMail(world: World, player: Player, letter: Letter): void {
  world.push(player, NewMailP_Mail_S2C, { mail: addMail(world, player, letter) });
}

/** The same for what comes several times a day. Who is away finds one letter a day for all that say the same, with all attachments. */
export function sendMailOfDay(world: World, player: Player, letter: Letter & { attachs: Triple[] }): void {
  const today = startOfServerDay(world.now);
  const text = JSON.stringify(letter.values);
  const isWaiting = ({ key, propertys, status, sendTime }: Mail): boolean =>
    key === Number(letter.key) && propertys === text && status === Status.EMailStatusUnread && sendTime! >= today;
  const mail = world.isOnline(player) ? undefined : mailbox(player).mails.find(isWaiting);
  if (mail) mail.attachs = JSON.stringify(mergeAmounts([...parseTriples(mail.attachs), ...letter.attachs]));
  else sendMail(world, player, letter);
}
