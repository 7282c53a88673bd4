import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { PerformType } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { roleRecord } from "@/core/utils/sdks/roleRecord";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { AnnouncementPanelType } from "../common/announcements";
import { CommonModule } from "../common/CommonModule";
import { openScreen } from "../common/openScreen";
import { HangUpModule } from "../hangup/HangUpModule";
import { HeroModule } from "../hero/HeroModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { SummonerTittleModule } from "../summoner/SummonerTittleModule";
import { PlayerCard } from "./PlayerCard";
import { PlayerModule } from "./PlayerModule";
import { PlayerModuleEventType } from "./PlayerModuleEventType";

/** The player's own card, and the way to all that concerns the account. */
@RefClass
export class PlayerInfoPanel extends bind(PlayerCard, {
  btn_avatar: CommonButtonComponent,
  btn_name: GameButton,
  btn_setting: CommonButtonComponent,
  btn_server: CommonButtonComponent,
  btn_notice: CommonButtonComponent,
  btn_kefu: CommonButtonComponent,
}) {
  override skinName = "player/prefabs/playerInfoPanel";

  override addEvents(): void {
    const { btn_avatar, btn_name, btn_setting, btn_server, btn_notice, btn_kefu } = this.ui;
    this.listen(btn_avatar, BtnEventType.OnTouchTap, () => openScreen("ModifyAvatarPanel"));
    this.listen(btn_name, BtnEventType.OnTouchTap, () => openScreen("ChangeRoleNamePanel"));
    this.listen(btn_setting, BtnEventType.OnTouchTap, () => openScreen("SettingPanel"));
    this.listen(btn_server, BtnEventType.OnTouchTap, () => agentPorts.restart());
    this.listen(btn_notice, BtnEventType.OnTouchTap, () => CommonModule.Ins.getAnnouncementAndOpen(AnnouncementPanelType.Channel));
    this.listen(btn_kefu, BtnEventType.OnTouchTap, this.callService);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.PlayerInfoUpdate, this.updateView);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.frameChange, this.updateView);
    NoticeMgr.Ins.addNoticeListener(NoticeType.PLAYER_AVATAR, btn_avatar.node, { x: 80, y: 22 });
  }

  override removeEvents(): void {
    NoticeMgr.Ins.removeNoticeListener(NoticeType.PLAYER_AVATAR);
  }

  override updateView(): void {
    const { playerInfo } = PlayerModule.Ins;
    if (!playerInfo) return;
    this.tell({ ...playerInfo, serverName: AgentMgr.Ins.selectServer?.s_name, titleCode: SummonerTittleModule.Ins.wornTittle });
    this.tellDeeds(playerInfo.fightCap, HangUpModule.Ins.sectionId, HeroModule.Ins.heroList);
  }

  private callService(): void {
    if (SDKMgr.Ins.getPerformConfig(PerformType.KefuInfoSwitch, 0)) return openScreen("KR_KefuPanel");
    if (!SDKMgr.Ins.getPerformConfig(PerformType.KefuInfoSwitch2, 0)) return PopMgr.Ins.show(i18n("敬请期待"));
    const { sid, role_id } = roleRecord();
    SDKMgr.Ins.sdk.cmd({ type: "kefu", sid, role_id });
  }
}
