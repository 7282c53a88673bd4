import "@/component/effects/CustomShadowEffect";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { clientVersionText } from "@/core/config/clientVersion";
import { PerformType } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { CmdType, SDKMgr } from "@/core/utils/SDKMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { TOGGLE, Toggle } from "@/engine/components/Toggle";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { AnnouncementPanelType } from "../common/announcements";
import { CommonModule } from "../common/CommonModule";
import { NoticeContentType } from "../login/NoticeBoardPanel";
import { openScreen } from "../common/openScreen";
import { languageChoices, languageName } from "./LanguageSettingPanel";
import { SettingModule, SettingModuleEventType } from "./SettingModule";

/** Minutes until the power-saving cover; 0 for never. */
const IDLE_TIMES = [10, 20, 30, 0];

interface IdleChoice {
  minutes: number;
  isChosen: boolean;
}

@RefClass
export class IdleTimeItem extends bind(ListItemRenderComponent<IdleChoice>, { caption: GameLabel, bg: GameSprite }) {
  override setData(choice: IdleChoice): void {
    super.setData(choice);
    this.ui.caption.string = choice.minutes ? i18n`${choice.minutes}分钟` : i18n("永不");
    this.ui.bg.source = ResPathUtils.getChoicePath(choice.isChosen);
  }
}

/** Settings for sound, language and power saving. */
@RefClass
export class SettingPanel extends bind(BasePanel, {
  toggle_music: Toggle,
  toggle_sound: Toggle,
  lb_curlan: GameLabel,
  btn_language: CommonButtonComponent,
  list_idle: ListView,
  btn_user: CommonButtonComponent,
  btn_privacy: CommonButtonComponent,
  btn_notice: CommonButtonComponent,
  btn_account: CommonButtonComponent,
  btn_logout: CommonButtonComponent,
  lb_ver1: GameLabel,
}) {
  override skinName = "player/prefabs/settingPanel";

  override addEvents(): void {
    const { toggle_music, toggle_sound, btn_language, list_idle, btn_user, btn_privacy, btn_notice, btn_account, btn_logout } = this.ui;
    const settings = SettingModule.Ins;
    this.listen(toggle_music.node, TOGGLE, () => {
      settings.bgmEnable = toggle_music.isChecked;
    });
    this.listen(toggle_sound.node, TOGGLE, () => {
      settings.soundEnable = toggle_sound.isChecked;
    });
    this.onPress(btn_language, () => openScreen("LanguageSettingPanel"));
    this.onPick(list_idle, ({ minutes }: IdleChoice) => {
      settings.powerSaveIdleTime = minutes;
    });
    this.onPress(btn_user, () => openScreen("NoticeBoardPanel", { type: NoticeContentType.User }));
    this.onPress(btn_privacy, () => {
      openScreen("NoticeBoardPanel", { type: NoticeContentType.Privacy });
      // For testers, it also brings the developers' console.
      if (["test", "test2"].includes(AgentConfig.Ins.AGENT_CODE)) openScreen("GMButton", undefined, UILayerType.GM);
    });
    this.onPress(btn_notice, () => CommonModule.Ins.getAnnouncementAndOpen(AnnouncementPanelType.Game));
    this.onPress(btn_account, () => {
      if (AgentConfig.Ins.useThirdSystem) SDKMgr.Ins.sdk.switchAccount();
      else openScreen("UserCenterView");
    });
    // Deletes the account, as its caption says.
    this.onPress(btn_logout, () => SDKMgr.Ins.sdk.cmd({ type: CmdType.CBOpenCancelBtn }));
    this.listen(settings, [SettingModuleEventType.PowerSaveIdleTimeUpdate, SettingModuleEventType.LanguageUpdate], this.updateView);
  }

  override updateView(): void {
    const { toggle_music, toggle_sound, lb_curlan, btn_language, list_idle, btn_account, btn_logout, lb_ver1 } = this.ui;
    const { bgmEnable, soundEnable, powerSaveIdleTime, language, languageVoice } = SettingModule.Ins;
    toggle_music.isChecked = bgmEnable;
    toggle_sound.isChecked = soundEnable;
    lb_curlan.string = languageName({ lan: language, voice: languageVoice }, i18n);
    btn_language.node.active = languageChoices().length > 1;
    list_idle.dataProvider = IDLE_TIMES.map((minutes): IdleChoice => ({ minutes, isChosen: minutes === powerSaveIdleTime }));
    btn_account.node.active = !!SDKMgr.Ins.getPerformConfig(PerformType.SwitchAccount, 0);
    btn_logout.node.active = !!SDKMgr.Ins.getPerformConfig(PerformType.CBiOSLogout, 0);
    lb_ver1.string = clientVersionText() + AgentMgr.Ins.serverVersionText;
  }
}
