import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { PerformType } from "@/core/constant/ClientEnum";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { CmdType, SDKMgr } from "@/core/utils/SDKMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { AnnouncementPanelType } from "../common/announcements";
import { CommonModule } from "../common/CommonModule";
import { openScreen } from "../common/openScreen";
import { PetOwner } from "../friendPet/PetOwner";
import { GuildModule } from "../guild/GuildModule";
import { HangUpModule } from "../hangup/HangUpModule";
import { HeroModule } from "../hero/HeroModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { SummonerTittleModule } from "../summoner/SummonerTittleModule";
import { callService } from "./callService";
import { PlayerCard } from "./PlayerCard";
import { canCollect, PlayerModule } from "./PlayerModule";
import { PlayerModuleEventType } from "./PlayerModuleEventType";

/** The player's own card, and the way to all that concerns the account. */
@RefClass
export class PlayerInfoPanel extends bind(PlayerCard, {
  btn_avatar: CommonButtonComponent,
  btn_name: GameButton,
  btn_vip: GameButton,
  lb_vip: GameLabel,
  btn_setting: CommonButtonComponent,
  btn_server: CommonButtonComponent,
  btn_notice: CommonButtonComponent,
  btn_kefu: CommonButtonComponent,
  btn_flag: CommonButtonComponent,
  btn_phone: CommonButtonComponent,
  btn_zone: CommonButtonComponent,
  btn_collect: CommonButtonComponent,
  btn_code: CommonButtonComponent,
  petOwner: PetOwner,
}) {
  override skinName = "player/prefabs/playerInfoPanel";

  override addEvents(): void {
    super.addEvents();
    const { btn_avatar, btn_name, btn_setting, btn_server, btn_notice, btn_kefu, btn_flag, btn_phone, btn_zone, btn_collect } = this.ui;
    this.listen(btn_avatar, BtnEventType.OnTouchTap, () => openScreen("ModifyAvatarPanel"));
    this.listen(btn_name, BtnEventType.OnTouchTap, () => openScreen("ChangeRoleNamePanel"));
    this.listen(this.ui.btn_vip, BtnEventType.OnTouchTap, () => this.ui.head.openVip());
    this.listen(btn_setting, BtnEventType.OnTouchTap, () => openScreen("SettingPanel"));
    this.listen(btn_server, BtnEventType.OnTouchTap, () => agentPorts.restart());
    this.listen(btn_notice, BtnEventType.OnTouchTap, () => CommonModule.Ins.getAnnouncementAndOpen(AnnouncementPanelType.Channel));
    this.listen(btn_kefu, BtnEventType.OnTouchTap, callService);
    this.listen(btn_flag, BtnEventType.OnTouchTap, () => openScreen("ModifyNationalFlagPanel"));
    this.listen(this.ui.btn_code, BtnEventType.OnTouchTap, () => openScreen("ActView14"));
    this.listen(btn_phone, BtnEventType.OnTouchTap, () => openScreen("BindPhonePanel"));
    this.listen(btn_zone, BtnEventType.OnTouchTap, () => {
      openScreen("FriendZonePanel", { mainPlayerId: PlayerModule.Ins.playerInfo?.playerId }, UILayerType.Post);
    });
    this.listen(btn_collect, BtnEventType.OnTouchTap, () => {
      SDKMgr.Ins.sdk.cmd({ type: CmdType.Collect });
      UserCacheMgr.Ins.saveBaseTypeData(PlayerModule.TouTiaoCollect, 1);
      NoticeMgr.Ins.updateNotice(NoticeType.TouTiaoCollect);
    });
    this.listen(PlayerModule.Ins, PlayerModuleEventType.BindPhoneQualificationUpdate, this.updateView);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.BindPhoneStatusUpdate, this.updateView);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.PlayerInfoUpdate, this.updateView);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.frameChange, this.updateView);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.VipExpUpdate, this.updateView);
    const { PLAYER_AVATAR, NationalFlagPanel, BindPhone1, TouTiaoCollect } = NoticeType;
    const dots = [
      [PLAYER_AVATAR, btn_avatar], [NationalFlagPanel, btn_flag], [BindPhone1, btn_phone], [TouTiaoCollect, btn_collect],
    ] as const;
    for (const [key, { node }] of dots) this.undo(NoticeMgr.Ins.addNoticeListener(key, node, { x: 80, y: 22 }));
  }

  override updateView(): void {
    const { playerInfo, playerVip } = PlayerModule.Ins;
    if (!playerInfo) return;
    this.ui.lb_vip.string = `VIP ${playerVip?.vipLevel ?? 0}`;
    const { btn_flag, btn_phone, btn_zone, btn_collect } = this.ui;
    const isOn = (type: PerformType): boolean => !!SDKMgr.Ins.getPerformConfig<unknown>(type, "");
    btn_flag.node.active = isOn(PerformType.NationalFlagSelection);
    btn_phone.node.active = isOn(PerformType.BindPhoneKefu) && PlayerModule.Ins.hasBindPhoneQualification;
    btn_zone.node.active = CommonModule.Ins.isFriendZoneOpen;
    btn_collect.node.active = canCollect();
    this.tell({
      ...playerInfo,
      guild: GuildModule.Ins.playerGuildDetail?.guild,
      serverName: AgentMgr.Ins.selectServer?.s_name,
      titleCode: SummonerTittleModule.Ins.wornTittle,
    });
    this.ui.petOwner.data = { playerId: playerInfo.playerId!, close: () => this.close() };
    this.tellDeeds(playerInfo.fightCap, HangUpModule.Ins.sectionId, HeroModule.Ins.heroList);
  }
}
