import { BaseModule } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Json } from "@/extension/basecore/Json";
import { List } from "@/extension/basecore/List";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EMailStatus_Mail_Enum as Status, EMailType_Mail_Enum as Kind, type MailInfo_Mail_S2C } from "@/proxy/proto/MailProto";
import { MailProxy } from "@/proxy/proxy/MailProxy";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { contentText } from "./mailText";

export enum EmailEventType {
  UpdateEmailList,
  ReadMailSuccess,
  DelMailSuccess,
  BlackListUpdate,
}

export const isOfPets = ({ key }: MailInfo_Mail_S2C): boolean => [Kind.EMailTypeFriendPet, Kind.EMailTypeFriendPetAutoMerge].includes(key!);
export const isUnread = ({ status }: MailInfo_Mail_S2C): boolean => status !== (Status.EMailStatusRead as number);

/** Returns a mail's extra data: the order that it delivers, or its sender. */
export const extOf = ({ ext }: MailInfo_Mail_S2C): { orderId?: string; source?: string; playerId?: number; name?: string } =>
  Json.parse(ext) ?? {};

/** Red dots of the tabs: regular mails, mails of pets. */
export const TAB_DOTS = ["MailRegular", "MailPet"].map(NoticeType.getId);

/** The mailbox, and the players whose mails are blocked. */
@MVCRegister
export class MailModule extends BaseModule {
  static get Ins(): MailModule {
    return ins(MailModule);
  }

  declare readonly events: Carries<EmailEventType>;

  override readonly moduleId = Feature.Mail;
  readonly getContentText = contentText;
  private readonly m_MailList = new List<MailInfo_Mail_S2C>();
  private _blackList = new List<number>();

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(Feature.Mail, () => openScreen("MailMainPanel"));
    NoticeMgr.Ins.setChildType(NoticeType.MailMain, TAB_DOTS);
    TAB_DOTS.forEach((key, tab) => NoticeMgr.Ins.registerCB(key, () => this.mailsOf(tab).some(isUnread), this, Feature.Mail));
  }

  override askData(): void {
    MailProxy.Ins.GetMailListRequest();
    MailProxy.Ins.GetMailBlackListRequest();
  }

  get getMailList(): List<MailInfo_Mail_S2C> {
    return this.m_MailList;
  }

  /** Returns the mails of a tab. */
  mailsOf(tab: number): MailInfo_Mail_S2C[] {
    return this.m_MailList.getArray().filter((mail) => Number(isOfPets(mail)) === tab);
  }

  find(uuid: string | undefined): MailInfo_Mail_S2C | undefined {
    return this.m_MailList.getArray().find((mail) => mail.uuid === uuid);
  }

  AddEmail(mail: MailInfo_Mail_S2C | undefined): void {
    if (!mail) return;
    this.m_MailList.add(mail);
    this.notifyChange();
    const { orderId, source } = extOf(mail);
    if (!orderId) return;
    if (source === "sdk") PopMgr.Ins.addMidMsg(i18n("GPP兑换成功，请在「邮件」中领取您充值获得的金券！"));
    else PopMgr.Ins.addMidMsg(i18n("第三方充值成功，请在「邮件」中领取您充值获得的金券！"));
  }

  setMails(mails: Iterable<MailInfo_Mail_S2C>): void {
    this.m_MailList.clear();
    this.m_MailList.push(...mails);
    this.notifyChange();
  }

  updateMails(mails: Iterable<MailInfo_Mail_S2C>): void {
    for (const mail of mails) {
      const index = this.m_MailList.getIndexByFunc(({ uuid }) => uuid === mail.uuid);
      if (index >= 0) this.m_MailList.set(index, mail);
    }
    this.notifyChange();
  }

  markRead(uuids: Iterable<string>): void {
    for (const uuid of uuids) {
      const mail = this.find(uuid);
      if (mail) mail.status = Status.EMailStatusRead;
    }
    this.notifyChange(EmailEventType.ReadMailSuccess);
  }

  removeMails(uuids: Iterable<string>, event = EmailEventType.UpdateEmailList): void {
    for (const uuid of uuids) {
      const mail = this.find(uuid);
      if (mail) this.m_MailList.remove(mail);
    }
    this.notifyChange(event);
  }

  isInBlackList(playerId: number): boolean {
    return this._blackList.contains(playerId);
  }

  getBlackList(): List<number> {
    return this._blackList.clone();
  }

  setBlackList(ids: Iterable<number>): void {
    this._blackList = List.of(ids);
    this.dispatchEvent(EmailEventType.BlackListUpdate);
  }

  private notifyChange(event = EmailEventType.UpdateEmailList): void {
    for (const key of TAB_DOTS) NoticeMgr.Ins.updateNotice(key);
    this.dispatchEvent(event);
  }
}
