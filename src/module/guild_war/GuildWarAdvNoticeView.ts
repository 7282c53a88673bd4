import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { type GuildWarType_Guild_Enum as Zone } from "@/proxy/proto/GuildProto";
import { GuildWarProxy } from "@/proxy/proxy/GuildWarProxy";
import { openScreen } from "../common/openScreen";
import { GuildBasePanel } from "../guild/guildScreens";
import { GuildWarEventType as Event, GuildWarModule } from "./GuildWarModule";
import { GuildWarStatusMap2Color, PhaseNameMap, ZoneNameMap } from "./types/GuildWarType";
import { parseColor } from "@/engine/color";

/** The guild's missing requirements for the war, and the war's current phase. */
@RefClass
export class GuildWarAdvNoticeView extends bind(GuildBasePanel, {
  war_zone_lb: GameLabel,
  phase_name_lb: GameLabel,
  phase_count_down_lb_01: GameLabel,
  achieve_cond_lb_01: GameLabel,
  achieve_cond_lb_02: GameLabel,
  achieve_cond_lb_03: GameLabel,
  gou_cond_01: GameSprite,
  gou_cond_02: GameSprite,
  gou_cond_03: GameSprite,
  noConditionLb: Node,
  peakedness_icon: GameButton,
  status_btn: CommonButtonComponent,
}) {
  override skinName = "guild_war/prefabs/view/guildWarAdvNoticeView";
  private readonly war = GuildWarModule.Ins;

  override addEvents(): void {
    const { peakedness_icon, status_btn } = this.ui;
    this.onPress(peakedness_icon, () => openScreen("GuildWarPeakednessView"));
    this.onPress(status_btn, () => {
      this.close();
      openScreen("GuildManagerCenterView");
    });
    this.listen(this.war, [Event.GetGuildWarInfoRResponse, Event.GuildWarStatusUpdate], this.updateView);
    this.every(1, () => this.showPhase());
    GuildWarProxy.Ins.GetGuildWarInfoRequest();
  }

  override updateView(): void {
    const { ui, war } = this;
    const ticks = [ui.gou_cond_01, ui.gou_cond_02, ui.gou_cond_03];
    const labels = [ui.achieve_cond_lb_01, ui.achieve_cond_lb_02, ui.achieve_cond_lb_03];
    const names = [i18n("联盟成员"), i18n("联盟战力"), i18n("本周签到")];
    const short = (value: number): string => NumberFormatUtils.formatNumStyle1(value);
    war.conditions.forEach(({ value, minimum }, i) => {
      ticks[i]!.source = `guild_war/new_ui/${value >= minimum ? "tick" : "missing"}`;
      labels[i]!.string = `${names[i]}  ${short(value)}/${short(minimum)}`;
    });
    ui.war_zone_lb.string = i18n(war.zoneInfo?.id ? ZoneNameMap[war.zoneInfo.warType as Zone] : "下个赛季进入赛区");
    ui.noConditionLb.active = !war.isAchieve;
    this.showPhase();
  }

  private showPhase(): void {
    const { phase_name_lb, phase_count_down_lb_01 } = this.ui;
    const phase = this.war.getCurPhaseInfo();
    if (!phase) return;
    phase_name_lb.string = i18n(PhaseNameMap[phase.status]);
    phase_name_lb.node.color = parseColor(GuildWarStatusMap2Color[phase.status] ?? "#FFFFFF");
    phase_count_down_lb_01.string = TimerManager.Ins.getFormatBySecond1(phase.endDt - TimerManager.Ins.getServerTime());
  }
}
