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

const WORLD_TAB: Tab = {
  index: 0,
  text: "世界",
  channel: Channel.SameServer,
  feature: Feature.ChatServer,
  notice: NoticeType.ChatSamserverChannel,
  isOpen: () => !isWorldClosed(),
};
const GUILD_TAB: Tab = {
  index: 1,
  text: "联盟",
  channel: Channel.EChatChannelTypeGuild,
  feature: Feature.Guild,
  notice: NoticeType.ChatGuildChannel,
  isOpen: () => UnlockMgr.Ins.checkPass(Feature.Guild).allow,
};
const ZONE_TAB: Tab = {
  index: 2,
  text: "跨服",
  channel: Channel.EChatChannelTypeZone,
  feature: 0,
  notice: NoticeType.ChatZoneChannel,
  isOpen: () => ChatModule.Ins.isZoneOpen,
};
/** In the order in which they are shown. */
const TABS = [ZONE_TAB, WORLD_TAB, GUILD_TAB];

/** Returns why a tab can't be opened, or "". */
function refusalOf(tab: Tab): string {
  if (tab === GUILD_TAB && !GuildModule.Ins.isJoinGuild) return "您尚未加入联盟";
  if (tab === ZONE_TAB && !ChatModule.Ins.isZoneOpen) return "跨服聊天尚未开启";
  return "";
}

/** The public chats: of the server, the guild, and between servers. */
@RefClass
export class ChatView extends bind(TalkView, { tabbar: TabBarComponent, blacklist_btn: GameButton }) {
  override skinName = "chat/prefabs/view/ChatView";
  private tab = WORLD_TAB;

  override addEvents(): void {
    super.addEvents();
    const { input_edt, blacklist_btn } = this.ui;
    this.onPress(blacklist_btn, () => openScreen("BlacklistView"));
    this.listen(MailModule.Ins, EmailEventType.BlackListUpdate, () => this.draw());
    this.listen(GuildModule.Ins, GuildModuleEventType.GuildPlayerGuildUpdate, () => {
      if (refusalOf(this.tab)) this.updateView();
    });
    this.listen(input_edt.node, [EditEvent.Began, EditEvent.Changed], this.checkLength);
  }

  override updateView(data?: { channelType?: Channel }): void {
    const { tabbar } = this.ui;
    const openTabs = TABS.filter((tab) => tab.isOpen());
    const requestedTab = TABS.find(({ channel }) => channel === data?.channelType);
    const refusal = requestedTab && refusalOf(requestedTab);
    if (refusal) PopMgr.Ins.addMidMsg(i18n(refusal));
    tabbar.data = openTabs.map(({ index, text, notice }) => ({ index, text, notice, noticeParams: { showNum: true } }));
    tabbar.onItemSelectCallback = (index) => this.updateTab(index);
    if (requestedTab && !refusal && openTabs.includes(requestedTab)) this.show(requestedTab);
    else this.show(openTabs.includes(WORLD_TAB) ? WORLD_TAB : GUILD_TAB);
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
    const tab = TABS.find((candidate) => candidate.index === index)!;
    const refusal = refusalOf(tab);
    if (!refusal) return this.show(tab);
    PopMgr.Ins.addMidMsg(i18n(refusal));
    this.ui.tabbar.setIndex(this.tab.index, false);
  }

  private show(tab: Tab): void {
    this.tab = tab;
    this.ui.tabbar.setIndex(tab.index, false);
    ChatModule.Ins.curChannel = tab.channel;
    this.showChannel();
  }

  private checkLength(): void {
    const { string, maxLength } = this.ui.input_edt;
    if (string.length >= maxLength) this.onFull();
  }

  protected override onFull(): void {
    PopMgr.Ins.show(i18n`文本最大可以输入${this.ui.input_edt.maxLength}字符`);
  }
}
