import { EMailType_Mail_Enum as Letter, EMailValueType_Mail_Enum as Value } from "@/proxy/proto/MailProto";
import { convene } from "@/rules/activity/convene";
import { operations } from "../activity/operations";
import { returnOf } from "../activity/returns";
import { ErrorCode, refuse } from "../errors";
import { sendMail } from "../mails";
import type { Player } from "../Player";
import { randomInt } from "../random";

const ERRORS = { unknownCode: 1100002, ownCode: 1100003 };
/** Letters and digits of codes, without those that look alike. */
const SIGNS = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";
const CODE = { prefix: "ZHM", length: 7 };
const MAIL_DAYS = 30;

const newCode = (): string => CODE.prefix + Array.from({ length: CODE.length }, () => SIGNS[randomInt(SIGNS.length)]).join("");

export default operations(convene)({
  refresh({ data, player }) {
    if (returnOf(player).startDt) data.convene ??= newCode();
  },
  operate({ config, data, player, world, dataOf }, { code }) {
    const typedCode = typeof code === "string" ? code.replaceAll(" ", "") : refuse(ErrorCode.BadRequest);
    const owner = world.players.find((candidate) => dataOf(candidate)?.convene === typedCode) ?? refuse(ERRORS.unknownCode);
    if (world.accountOf(owner) === world.accountOf(player)) refuse(ERRORS.ownCode);
    if (data.greeted.includes(owner.playerId)) refuse(ErrorCode.Claimed);
    data.greeted.push(owner.playerId);
    const { forOwner, forFriend } = config;
    const sendReward = (receiver: Player, key: Letter, partner: Player, rewards: typeof forOwner): void =>
      sendMail(world, receiver, { key, values: [[Value.EMailValueTypeText, partner.name]], attachs: [...rewards], days: MAIL_DAYS });
    sendReward(owner, Letter.EMailTypeActivityConvene, player, forOwner);
    sendReward(player, Letter.EMailTypeActivityConveneOther, owner, forFriend);
    return {};
  },
});
