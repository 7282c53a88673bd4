import { EmailEventType, MailModule } from "@/module/mail/MailModule";
import * as MailProto from "../proto/MailProto";
import { proxy } from "../proxy";

const updateBlackList = ({ blackList = [] }: { blackList?: Iterable<number> }): void => MailModule.Ins.setBlackList(blackList);

export class MailProxy extends proxy("Mail", MailProto, {
  GetMailListRResponse: ({ mailList = [] }) => MailModule.Ins.setMails(mailList),
  ReadMailRResponse: ({ uuids }) => MailModule.Ins.markRead(uuids ?? []),
  DelMailRResponse: ({ uuids = [] }) => MailModule.Ins.removeMails(uuids, EmailEventType.DelMailSuccess),
  NewMailPPush: ({ mail }) => MailModule.Ins.AddEmail(mail),
  AutoDelMailPPush: ({ uuids = [] }) => MailModule.Ins.removeMails(uuids),
  AutoModMailPPush: ({ mailList = [] }) => MailModule.Ins.updateMails(mailList),
  GetMailBlackListRResponse: updateBlackList,
  JoinMailBlackListRResponse: updateBlackList,
  TickOutMailBlackListRResponse: updateBlackList,
}) {}
