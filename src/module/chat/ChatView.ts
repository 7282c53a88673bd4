import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { EditEvent } from "@/engine/components/EditBox";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EChatChannelType_Chat_Enum as Channel } from "@/proxy/proto/ChatProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { openScreen } from "../common/openScreen";
import { GuildModule, GuildModuleEventType } from "../guild/GuildModule";
import { EmailEventType, MailModule } from "../mail/MailModule";
import { NoticeType } from "../notice/NoticeType";
import { ChatModule, type ChatMsgEntry, isWorldClosed } from "./ChatModule";
import { TalkView } from "./TalkView";

interface Tab {
  index: number;
  text: string;
  channel: Channel;
  feature: number;
  notice: number;
  isOpen(): boolean;
}

const TABS: Tab[] = [
  {
    index: 2, text: "跨服", channel: Channel.EChatChannelTypeZone, feature: 0, notice: NoticeType.ChatZoneChannel,
    isOpen: () => ChatModule.Ins.isZoneOpen,
  },
  {
    index: 0, text: "世界", channel: Channel.SameServer, feature: Feature.ChatServer, notice: NoticeType.ChatSamserverChannel,
    isOpen: () => !isWorldClosed(),
  },
  {
    index: 1, text: "联盟", channel: Channel.EChatChannelTypeGuild, feature: Feature.Guild, notice: NoticeType.ChatGuildChannel,
    isOpen: () => UnlockMgr.Ins.checkPass(Feature.Guild).allow,
  },
];

/** Returns why a tab can't be opened, or "". */
function refusalOf({ channel }: Tab): string {
  if (channel === Channel.EChatChannelTypeGuild && !GuildModule.Ins.isJoinGuild) return "您尚未加入联盟";
  return channel === Channel.EChatChannelTypeZone && !ChatModule.Ins.isZoneOpen ? "跨服聊天尚未开启" : "";
}

/** The public chats: of the server, the guild, and between servers. */
@RefClass
export class ChatView extends bind(TalkView, { tabbar: TabBarComponent, blacklist_btn: GameButton }) {
  override skinName = "chat/prefabs/view/ChatView";
  private tab = TABS[1]!;

  override addEvents(): void {
    super.addEvents();
    const { input_edt, blacklist_btn } = this.ui;
    this.onPress(blacklist_btn, () => openScreen("BlacklistView"));
    this.listen(MailModule.Ins, EmailEventType.BlackListUpdate, () => this.draw());
    this.listen(GuildModule.Ins, GuildModuleEventType.GuildPlayerGuildUpdate, () => refusalOf(this.tab) && this.updateView());
    this.listen(input_edt.node, [EditEvent.Began, EditEvent.Changed], this.checkLength);
  }

  override updateView(data?: { channelType?: Channel }): void {
    const { tabbar } = this.ui;
    const open = TABS.filter((tab) => tab.isOpen());
    const asked = TABS.find(({ channel }) => channel === data?.channelType);
    const refusal = asked && refusalOf(asked);
    if (refusal) PopMgr.Ins.addMidMsg(i18n(refusal));
    const wanted = open.find((tab) => tab === asked && !refusal) ?? open.find(({ index }) => index === 0) ?? TABS[2]!;
    tabbar.data = open.map(({ index, text, notice }) => ({ index, text, notice, noticeParams: { showNum: true } }));
    tabbar.onItemSelectCallback = (index) => this.updateTab(index);
    this.show(wanted);
  }

  protected override get channel(): Channel {
    return this.tab.channel;
  }

  protected override get feature(): number {
    return this.tab.feature;
  }

  protected override readonly partner = 0;

  override get messages(): ChatMsgEntry[] {
    return ChatModule.Ins.unblockedMessages(this.channel);
  }

  private updateTab(index: number): void {
    const tab = TABS.find((one) => one.index === index)!;
    const refusal = refusalOf(tab);
    if (!refusal) return this.show(tab);
    PopMgr.Ins.addMidMsg(i18n(refusal));
    this.ui.tabbar.setIndex(this.tab.index, false);
  }

  private show(tab: Tab): void {
    this.tab = tab;
    this.ui.tabbar.setIndex(tab.index, false);
    ChatModule.Ins.curChannel = tab.channel;
    this.showNewest();
  }

  private checkLength(): void {
    const { string, maxLength } = this.ui.input_edt;
    if (string.length >= maxLength) this.onFull();
  }

  protected override onFull(): void {
    PopMgr.Ins.show(i18n`文本最大可以输入${this.ui.input_edt.maxLength}字符`);
  }
}
