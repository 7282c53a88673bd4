import { GuildLevelUpgradeLO } from "@/config/guild";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { EarlyTaps } from "@/engine/EarlyTaps";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { escapeRichText } from "@/engine/richText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import {
  EGuildOperationType_Guild_Enum as Deed, EGuildPositionType_Guild_Enum as Post, type GuildMember_Guild_S2C,
} from "@/proxy/proto/GuildProto";
import { GuildProxy } from "@/proxy/proxy/GuildProxy";
import { allowedDeeds } from "@/rules/guild";
import { askFirst } from "../common/CommonTipsDialog";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { GuildCard } from "./GuildCard";
import { GuildModuleEventType as Event } from "./GuildModule";
import { GuildBasePanel } from "./guildScreens";
import { operate } from "./operate";

const OperationName: Partial<Record<Deed, string>> = {
  [Deed.Transfer]: "转让盟主", [Deed.AppointVice]: "任命副盟主", [Deed.RelieveVice]: "罢免副盟主", [Deed.AppointPresbyter]: "任命长老",
  [Deed.RelievePresbyter]: "罢免长老", [Deed.TickOut]: "踢出联盟",
};

/** Pixels from a member's button up to the menu. */
const MENU_OFFSET = 52;

/** Members and their posts. Those with a post can manage members and the guild here. */
@RefClass
export class GuildManagerCenterView extends bind(GuildBasePanel, {
  card: GuildCard,
  notice_lb: GameLabel,
  exp_pro: commonProgressBar,
  week_lb: GameLabel,
  signBtn: CommonButtonComponent,
  nameBtn: GameButton,
  noticeBtn: GameButton,
  flagBtn: GameButton,
  applyBtn: CommonButtonComponent,
  leaveBtn: CommonButtonComponent,
  list: ScrollerListComponent,
  mask: GameButton,
  operationGp: Node,
  operations: ListView,
}) {
  override skinName = "guild/prefabs/view/guildManagerCenterView";
  private member: GuildMember_Guild_S2C | undefined;
  /** The `currentKey` for which the menu was opened. */
  private menuKey = "";

  override addEvents(): void {
    const { ui, _module } = this;
    this.closeMenu();
    this.onPress(ui.signBtn, this.signIn);
    // Fetched each time, as members come and go.
    GuildProxy.Ins.GetMemberListRequest();
    this.onPress(ui.nameBtn, () => openScreen("GuildUpdateNameView"));
    this.onPress(ui.noticeBtn, () => openScreen("GuildUpdateNoticeView"));
    this.onPress(ui.flagBtn, () => openScreen("GuildUpdateRecruitmentView2"));
    this.onPress(ui.applyBtn, () => openScreen("GuildApplicantListView"));
    this.onPress(ui.leaveBtn, () => openScreen("GuildLeaveView"));
    this.onPress(ui.mask, this.closeMenu);
    this.listen(_module, Event.SelectGuildMemberOperateBtn, (_event, [member, button]) => this.toggleMenu(member, button));
    this.listen(_module, Event.MemberUpdate, this.updateView);
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.GuildSignIn, ui.signBtn.node, { x: 62, y: 22 }));
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.GuildApply, ui.applyBtn.node, { x: 62, y: 22 }));
  }

  override updateView(): void {
    const { ui, _module } = this;
    const { guild, exp = 0, weekDevotes = 0 } = _module.playerGuildDetail ?? {};
    if (this.menuKey !== this.currentKey) this.closeMenu();
    ui.nameBtn.node.active = _module.hasPermission("name");
    ui.noticeBtn.node.active = _module.hasPermission("notice");
    ui.flagBtn.node.active = _module.hasPermission("flag");
    ui.applyBtn.node.active = _module.hasPermission("applicants");
    UIUtils.setGrey(ui.signBtn.node, !_module.canSignIn);
    ui.signBtn.string = _module.canSignIn ? i18n("签到") : i18n("已签到");
    ui.list.replaceAll([..._module.memberList]);
    if (!guild) return;
    const next = GuildLevelUpgradeLO.get(guild.level ?? 1)?.exp ?? 0;
    ui.card.data = guild;
    ui.notice_lb.string = guild.notice ?? "";
    ui.exp_pro.init(next ? exp : 1, next || 1);
    ui.week_lb.string = i18n`本周签到${weekDevotes}次`;
  }

  private signIn(): void {
    if (this._module.canSignIn) GuildProxy.Ins.GuildDevoteRequest();
    else PopMgr.Ins.show(i18n("今日已签到"));
  }

  /** A second tap on any member's button closes the menu. */
  private toggleMenu(member: GuildMember_Guild_S2C, button: Node | undefined): void {
    const { operationGp, operations, mask } = this.ui;
    if (operationGp.active) return this.closeMenu();
    this.member = member;
    const myPosition = this._module.playerGuild?.position ?? 0;
    const { position = 0 } = member;
    const isPresident = myPosition === (Post.EGuildPositionTypePresident as number);
    if (!isPresident && position >= myPosition) return PopMgr.Ins.show(i18n("你无权限进行此操作"));
    const deeds = allowedDeeds(myPosition, position);
    operations.dataProvider = deeds.map((deed, i) => ({
      text: i18n(OperationName[deed]!), isLast: i === deeds.length - 1, onTap: () => this.runOperation(deed),
    }));
    operationGp.active = mask.node.active = true;
    EarlyTaps.Ins.onScreenAppeared(operationGp, mask.node);
    this.menuKey = this.currentKey;
    if (button) operationGp.y = operationGp.parent!.toLocal(button.toWorld()).y + MENU_OFFSET;
  }

  private closeMenu(): void {
    this.ui.operationGp.active = this.ui.mask.node.active = false;
  }

  /** Identifies what the open menu depends on: number of members, the selected one's index, and both posts. */
  private get currentKey(): string {
    const members = [...this._module.memberList];
    const index = members.findIndex(({ baseInfo }) => baseInfo?.playerId === this.member?.baseInfo?.playerId);
    return [members.length, index, members[index]?.position, this._module.playerGuild?.position].join();
  }

  private runOperation(deed: Deed): void {
    const { member } = this;
    this.closeMenu();
    const { playerId = 0, name = "" } = member?.baseInfo ?? {};
    if (deed === Deed.Transfer) return openScreen("GuildTransferringView", member!);
    if (deed !== Deed.TickOut) return void operate(deed, playerId);
    const isDue = (): boolean => !!this._module.getMemberByPlayerId(playerId);
    askFirst({ commonTips: i18n`确定要把${escapeRichText(name)}踢出联盟吗？`, isDue }, () => operate(deed, playerId));
  }
}
