import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { PerformType } from "@/core/constant/ClientEnum";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { CmdType, SDKMgr } from "@/core/utils/SDKMgr";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { AnnouncementPanelType } from "../common/announcements";
import { CommonModule } from "../common/CommonModule";
import { askFirst } from "../common/CommonTipsDialog";
import { openScreen } from "../common/openScreen";
import { PetOwner } from "../friendPet/PetOwner";
import { GuildModule } from "../guild/GuildModule";
import { HangUpModule } from "../hangup/HangUpModule";
import { HeroModule } from "../hero/HeroModule";
import { BTN_ID, MainBtnConfig } from "../main/MainBtnConfig";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { SummonerTittleModule } from "../summoner/SummonerTittleModule";
import { callService } from "./callService";
import { PlayerCard } from "./PlayerCard";
import { PlayerModule } from "./PlayerModule";
import { canCollect } from "./PlayerOffers";
import { PlayerModuleEventType } from "./PlayerModuleEventType";

/** The player's own card, with buttons for the account. */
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
  phone: Node,
  btn_bind: GameButton,
  btn_zone: CommonButtonComponent,
  btn_collect: CommonButtonComponent,
  btn_code: CommonButtonComponent,
  btn_live: CommonButtonComponent,
  petOwner: PetOwner,
}) {
  override skinName = "player/prefabs/playerInfoPanel";

  override addEvents(): void {
    super.addEvents();
    const { btn_avatar, btn_name, btn_vip, btn_setting, btn_server, btn_notice, btn_kefu, btn_flag } = this.ui;
    const { btn_phone, btn_bind, btn_zone, btn_collect, btn_code, btn_live } = this.ui;
    this.onPress(btn_avatar, () => openScreen("ModifyAvatarPanel"));
    this.onPress(btn_name, () => openScreen("ChangeRoleNamePanel"));
    this.onPress(btn_vip, () => this.ui.head.openVip());
    this.onPress(btn_setting, () => openScreen("SettingPanel"));
    this.onPress(btn_server, () => askFirst(i18n("要回到登录画面，选择服务器吗？"), () => agentPorts.restart()));
    this.onPress(btn_notice, () => CommonModule.Ins.getAnnouncementAndOpen(AnnouncementPanelType.Channel));
    this.onPress(btn_kefu, callService);
    this.onPress(btn_flag, () => openScreen("ModifyNationalFlagPanel"));
    this.onPress(btn_live, () => MainBtnConfig.BTN_CONFIG[BTN_ID.LiveSteam]?.clickFunc());
    this.onPress(btn_code, () => openScreen("ActView14"));
    for (const button of [btn_phone, btn_bind]) this.onPress(button, () => openScreen("BindPhonePanel"));
    this.onPress(btn_zone, () => {
      openScreen("FriendZonePanel", { mainPlayerId: PlayerModule.Ins.playerId }, UILayerType.Post);
    });
    this.onPress(btn_collect, () => {
      SDKMgr.Ins.sdk.cmd({ type: CmdType.Collect });
      UserCacheMgr.Ins.saveBaseTypeData(PlayerModule.TouTiaoCollect, 1);
      NoticeMgr.Ins.updateNotice(NoticeType.TouTiaoCollect);
    });
    const { BindPhoneQualificationUpdate, BindPhoneStatusUpdate, PlayerInfoUpdate, frameChange, VipExpUpdate } = PlayerModuleEventType;
    this.listen(
      PlayerModule.Ins, [BindPhoneQualificationUpdate, BindPhoneStatusUpdate, PlayerInfoUpdate, frameChange, VipExpUpdate], this.updateView,
    );
    const dots = [
      { notice: NoticeType.PLAYER_AVATAR, button: btn_avatar },
      { notice: NoticeType.NationalFlagPanel, button: btn_flag },
      { notice: NoticeType.BindPhone1, button: btn_phone },
      { notice: NoticeType.TouTiaoCollect, button: btn_collect },
      { notice: NoticeType.LIVE_STEAM_ENTRANCE, button: btn_live },
    ];
    for (const { notice, button } of dots) this.undo(NoticeMgr.Ins.addNoticeListener(notice, button.node, { x: 80, y: 22 }));
    const vipGift = NoticeType.makeActivityType(Act.VipPrivilege);
    this.undo(NoticeMgr.Ins.addNoticeListener(vipGift, btn_vip.node, { x: 48, y: 18, scale: 0.8 }));
  }

  override updateView(): void {
    const { playerInfo, playerVip } = PlayerModule.Ins;
    if (!playerInfo) return;
    const { lb_vip, btn_flag, btn_phone, phone, btn_zone, btn_collect, btn_live, petOwner } = this.ui;
    lb_vip.string = `VIP ${playerVip?.vipLevel ?? 0}`;
    const isOn = (type: PerformType): boolean => !!SDKMgr.Ins.getPerformConfig<unknown>(type, "");
    btn_flag.node.active = isOn(PerformType.NationalFlagSelection);
    btn_phone.node.active = phone.active = isOn(PerformType.BindPhoneKefu) && PlayerModule.Ins.hasBindPhoneQualification;
    btn_zone.node.active = CommonModule.Ins.isFriendZoneOpen;
    btn_collect.node.active = canCollect();
    btn_live.node.active = !!MainBtnConfig.BTN_CONFIG[BTN_ID.LiveSteam]?.isOpenFunc();
    this.showBaseInfo({
      ...playerInfo,
      guild: GuildModule.Ins.playerGuildDetail?.guild,
      serverName: AgentMgr.Ins.selectServer?.s_name,
      titleCode: SummonerTittleModule.Ins.wornTittle,
    });
    petOwner.data = { playerId: playerInfo.playerId!, close: () => this.close() };
    this.showStrength(playerInfo.fightCap, HangUpModule.Ins.sectionId, HeroModule.Ins.heroList);
  }
}
