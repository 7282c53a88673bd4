import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { GameSprite } from "@/extension/game/GameSprite";
import { textStyles } from "@/extension/game/textStyles";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import type { CanRecord_Friend_S2C as DishRecord } from "@/proxy/proto/FriendProto";
import type { PetMailInfo_FriendPet_S2C as Letter } from "@/proxy/proto/FriendPetProto";
import { FriendPetProxy } from "@/proxy/proxy/FriendPetProxy";
import { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { askFirst } from "../common/CommonTipsDialog";
import { openScreen } from "../common/openScreen";
import { FriendEventType, FriendModule } from "../friend/FriendModule";
import { NoticeType } from "../notice/NoticeType";
import { expiryOf, recordText } from "./dishRecords";
import { FrientPetMailViewType as Kind } from "./FriendPetEnum";
import { FriendPetModule } from "./FriendPetModule";
import { FriendPetModuleEventType as Event } from "./FriendPetModuleEventType";
import { FriendPetUtil } from "./FriendPetUtil";

/** Either a letter or the record of a fight. */
interface Entry {
  mail?: Letter;
  canRecord?: DishRecord;
}

const isRead = ({ mail, canRecord }: Entry): boolean => !!(mail ? mail.status : canRecord?.isRead);
const timeOf = ({ mail, canRecord }: Entry): number => mail?.sendTime ?? canRecord?.dt ?? 0;
const endOf = ({ mail, canRecord }: Entry): number => (canRecord ? expiryOf(canRecord) : (mail?.expireTime ?? 0));

/** Indentation of a letter's text. */
export const INDENT = "    ";

/** Returns a letter's title and text, which is rich text with `highlight`. */
export function letterText(mail: Letter, highlight?: string): { title: string; desc: string } {
  const { type = 0, result, pet, master, otherMaster } = mail;
  const text = FriendPetUtil.getMailTxt(type, result || Result.EBattleResultWin, FriendPetUtil.getMailIdentity(mail));
  const desc = FriendPetUtil.decorateTips(text?.desc ?? "", 0, pet?.name, master?.name, otherMaster?.name, highlight);
  return { title: text?.title ?? i18n("未知标题"), desc };
}

@RefClass
export class FriendPetMailMainPanelItem extends bind(ListItemRenderComponent, {
  mailTitle: GameLabel,
  mailState: GameLabel,
  mailTime: GameLabel,
  mailContent: GameLabel,
  mailReadImg: GameSprite,
  mailBgImg: GameSprite,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this, this.open);
  }

  override setData(entry: Entry): void {
    super.setData(entry);
    const { mail, canRecord } = entry;
    const { mailTitle, mailState, mailTime, mailContent, mailReadImg, mailBgImg } = this.ui;
    const { title, desc } = mail ? letterText(mail) : { title: i18n("料理争夺信息"), desc: recordText(canRecord!, { isRich: false }) };
    const hasRead = isRead(entry);
    mailTitle.string = title;
    mailContent.string = INDENT + desc;
    mailState.string = i18n(hasRead ? "邮件已读" : "邮件未读");
    mailState.node.color = textStyles[hasRead ? "hint" : "gold"].color;
    mailTime.string = FriendPetUtil.getMailSurplusTimeTxt({ expireTime: endOf(entry) });
    mailReadImg.source = `mail/new_ui/youjian_icon_xingfeng0${hasRead ? 2 : 1}`;
    mailBgImg.source = `mail/new_ui/renwu_img_list${hasRead ? 1 : 2}`;
  }

  private open(): void {
    const entry = this.data as Entry;
    const { mail, canRecord } = entry;
    if (endOf(entry) <= TimerManager.Ins.getServerTime()) return PopMgr.Ins.show(i18n(mail ? "邮件已过期" : "记录已过期"));
    openScreen("FriendPetMailDetailPanel", { uuid: (mail ?? canRecord)!.uuid, type: mail ? Kind.PetMail : Kind.CanRecord });
  }
}

const TABS = [
  { index: Kind.PetMail, text: "萌宠信息", notice: NoticeType.FriendPetNewMail },
  { index: Kind.CanRecord, text: "料理信息", notice: NoticeType.Friend_Record },
];

/** Letters about pets, and records of fights for dishes. */
@RefClass
export class FriendPetMailMainPanel extends bind(BasePanel, {
  lb_title: GameLabel,
  list: ScrollerListComponent,
  lb_capacity: GameRichText,
  btn_deleteAll: CommonButtonComponent,
  btn_getAll: CommonButtonComponent,
  bottomTabbar: TabBarComponent,
}) {
  override skinName = "friendPet/prefabs/friendPetMailMainPanel";
  private kind = Kind.None;

  override addEvents(): void {
    this.listen(FriendPetModule.Ins, Event.PetMailListUpdate, () => {
      if (this.kind === Kind.PetMail) this.draw();
    });
    this.listen(FriendModule.Ins, FriendEventType.CAN_RECORD_UPDATE, () => {
      if (this.kind === Kind.CanRecord) this.draw();
    });
    this.onPress(this.ui.btn_getAll, this.readAll);
    this.onPress(this.ui.btn_deleteAll, () => askToDelete(this.kind));
    FriendPetProxy.Ins.GetPetMailListRequest();
  }

  override updateView(data?: { task_view?: Kind }): void {
    const { bottomTabbar } = this.ui;
    this.kind = Kind.None;
    bottomTabbar.data = TABS.map((tab) => ({ ...tab, noticeParams: { scale: 0.8 } }));
    bottomTabbar.onItemSelectCallback = (kind) => this.select(kind);
    bottomTabbar.setIndex(data?.task_view ?? Kind.PetMail);
  }

  private select(kind: Kind): void {
    if (kind === this.kind) return;
    this.kind = kind;
    this.ui.lb_title.string = i18n(TABS.find(({ index }) => index === kind)!.text);
    this.ui.list.scrollerView.scrollToTop();
    this.draw();
    if (kind === Kind.CanRecord) FriendProxy.Ins.GetCanRecordsRequest();
  }

  /** Unread ones first, and then the newest. */
  private get entries(): Entry[] {
    const entries: Entry[] = this.kind === Kind.PetMail
      ? Array.from(FriendPetModule.Ins.mailDic.getValues(), (mail) => ({ mail }))
      : FriendModule.Ins.records.map((canRecord) => ({ canRecord }));
    return entries.sort((a, b) => Number(isRead(a)) - Number(isRead(b)) || timeOf(b) - timeOf(a));
  }

  private draw(): void {
    const { entries, ui } = this;
    const limit = ConfigMgr.getConstJson<number>(this.kind === Kind.PetMail ? "FriendPetMailCount" : "FriendCanRecordMaxCount") ?? 100;
    const green = (text: string): string => `<color=#7DFE14>${text}</color>`;
    const text = i18n`${green(`${entries.length}/${limit}`)}  可容纳${green(String(limit))}条记录，注意查收`;
    ui.lb_capacity.string = `<outline width=2 color=#000000><color=#3EE1FF>${text}</color></outline>`;
    ui.list.replaceAll(entries);
    ui.btn_getAll.enabled = !entries.every(isRead);
    ui.btn_deleteAll.enabled = entries.length > 0;
    for (const button of [ui.btn_getAll, ui.btn_deleteAll]) UIUtils.setGrey(button.node, !button.enabled);
  }

  private readAll(): void {
    if (this.kind === Kind.PetMail) FriendPetProxy.Ins.ReadPetMailRequest({ uuid: "" }, [{ readAll: true }]).keepsArgs = true;
    else FriendProxy.Ins.ReadCanRecordRequest({});
  }
}

/** Deletes all entries of a kind, after a confirmation. */
export function askToDelete(kind: Kind, done?: () => void): void {
  askFirst(i18n("确定要删除全部记录吗？"), () => {
    if (kind === Kind.PetMail) FriendPetProxy.Ins.DelPetMailRequest({ uuid: "" });
    else FriendProxy.Ins.DelCanRecordRequest();
    done?.();
  });
}
