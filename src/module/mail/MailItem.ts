import { MailLO } from "@/config/system";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { GameMgr } from "@/core/manager/GameMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { lettersOf } from "@/engine/text";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { DateUtils } from "@/extension/utils/DateUtils";
import { bind } from "@/extension/view/ResBase";
import { EMailType_Mail_Enum as Kind, type MailInfo_Mail_S2C } from "@/proxy/proto/MailProto";
import { DAY } from "@/rules/serverZone";
import { loaderOf } from "../common/entites/entities";
import { EntityLO } from "../common/entites/EntityLO";
import { openScreen } from "../common/openScreen";
import { isUnread, MailModule } from "./MailModule";
import { attachmentsOf, ownText } from "./mailText";

/** Number of characters that a row shows of a mail's text. */
const PREVIEW_LENGTH = 30;

/** Characters by their codes in rich text. */
const ESCAPED_CHARACTERS: Record<string, string> = { "&lt;": "<", "&gt;": ">", "&amp;": "&", "&quot;": '"', "&apos;": "'" };

export const dateOf = ({ sendTime = 0 }: MailInfo_Mail_S2C): Date => new Date(GameMgr.Ins.changeLocalTime(sendTime) * 1000);

export function expiryText({ expireTime = 0 }: MailInfo_Mail_S2C): string {
  const remainingSeconds = expireTime - GameMgr.Ins.serverTime;
  return remainingSeconds > 0 ? i18n`剩余${Math.floor(remainingSeconds / DAY)}天` : i18n("无限期");
}

/** Translates texts of the server, but not those of players. */
const localized = (key: Kind | undefined, text: string): string => (key === Kind.EMailTypePersonalMessage ? text : i18n(text));

export function titleOf({ key = 0, theme }: MailInfo_Mail_S2C): string {
  const isPlain = [Kind.EMailTypeSystem, Kind.EMailTypeReward].includes(key);
  if (isPlain && [ZoneType.SEA, ZoneType.EN].includes(ZoneUtils.Ins.area)) return i18n("系统邮件");
  return theme ? localized(key, theme) : (MailLO.get(key)?.theme ?? "");
}

/** Returns a mail's text as rich text. */
export const textOf = (mail: MailInfo_Mail_S2C): string =>
  MailModule.Ins.getContentText(mail.key ?? 0, mail.propertys ?? "", localized(mail.key, ownText(mail)));

function plainText(richText: string): string {
  return richText.replace(/<[^>]*>/g, "").replace(/&(lt|gt|amp|quot|apos);/g, (code) => ESCAPED_CHARACTERS[code]!);
}

/** A mail in the mailbox; a tap opens it. */
@RefClass
export class MailItem extends bind(BaseComponent<MailInfo_Mail_S2C>, {
  img_bg: GameSprite,
  img_iocn: GameSprite,
  lb_title: GameLabel,
  lb_time: GameLabel,
  lb_content: GameLabel,
  reward: BaseItem,
}) {
  override onEnable(): void {
    this.onPress(this, () => openScreen("MailDetailPanel", { uuid: this.data.uuid }));
  }

  override setData(mail: MailInfo_Mail_S2C): void {
    super.setData(mail);
    const { img_bg, img_iocn, lb_title, lb_time, lb_content, reward } = this.ui;
    const [firstAttachment] = attachmentsOf(mail);
    const letters = lettersOf(plainText(textOf(mail)));
    const preview = letters.slice(0, PREVIEW_LENGTH).join("") + (letters.length > PREVIEW_LENGTH ? "..." : "");
    img_bg.source = `mail/new_ui/renwu_img_list${isUnread(mail) ? 2 : 1}`;
    img_iocn.source = `mail/new_ui/youjian_icon_xingfeng0${isUnread(mail) ? 1 : 2}`;
    lb_title.string = `${DateUtils.formatTime(Number(dateOf(mail)), i18n("M月d日"))}  ${titleOf(mail)}`;
    lb_time.string = expiryText(mail);
    lb_content.string = firstAttachment ? "" : preview;
    reward.node.active = !!firstAttachment;
    if (firstAttachment) reward.loader = loaderOf(new EntityLO(...firstAttachment));
  }
}
