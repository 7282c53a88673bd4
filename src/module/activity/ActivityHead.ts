import { Countdown, TimerComponent } from "@/component/ui/TimerComponent";
import { HelpButtonComponent } from "@/component/ui/HelpButtonComponent";
import { ModuleHelpLO } from "@/config/system";
import { ACTIVITY_ENTRANCE as Entrance } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { openScreen } from "../common/openScreen";
import { ActivityConfig, type Entry } from "./ActivityConfig";
import { ActivityModule, ActivityModuleEventType as Event } from "./ActivityModule";

/** The head of an activity's page: title, emblem, countdown and rules. Pages fill the head in their prefab automatically. */
@RefClass
export class ActivityHead extends bind(BaseComponent<number>, {
  img_bg: GameSprite, img_viewBg: GameSprite, lb_title: GameLabel, lb_banner: GameLabel, timeNode: Node, lb_time: TimerComponent,
  helpBtn: HelpButtonComponent, btn_rank: GameButton, btn_reward: GameButton,
}) {
  override onEnable(): void {
    const { btn_rank, btn_reward } = this.ui;
    this.onPress(btn_rank, () => openScreen("CommonRankAndRewardPanel", { configName: this.ranks.board }));
    this.onPress(btn_reward, () => openScreen("CommonRankAndRewardPanel", { configName: this.ranks.prizes }));
    // The activity may have restarted with new times.
    this.listen(ActivityModule.Ins, Event.INFOS_UPDATE, () => this.data && this.setData(this.data));
    // Passes, for example, end some days after the player has begun.
    this.listen(ActivityModule.Ins, Event.DATA_UPDATE, (_event, [code]) => code && code === this.data && this.showTime());
  }

  private get ranks(): NonNullable<Entry["ranks"]> {
    return ActivityConfig.Ins.getConfig(this.data)?.ranks ?? {};
  }

  override setData(code: number): void {
    super.setData(code);
    const { img_bg, img_viewBg, lb_title, lb_banner, helpBtn, btn_rank, btn_reward } = this.ui;
    const { img_bg: bg, img_title, des_title = "", des_banner = "" } = ActivityConfig.Ins.getActivityImg(code) ?? {};
    img_bg.source = bg?.length ? `ext_ui/activity/background/${bg[0]}` : "";
    img_viewBg.source = img_title?.length ? `ext_ui/activity/title/${img_title[0]}` : "";
    lb_title.string = des_title;
    lb_banner.string = des_banner;
    this.showTime();
    const { board, prizes } = this.ranks;
    btn_rank.node.active = !!board;
    btn_reward.node.active = !!prizes;
    helpBtn.moduleId = ActivityModule.Ins.getActivityModuleId(code);
    helpBtn.node.active = !!ModuleHelpLO.get(helpBtn.moduleId);
  }

  private showTime(): void {
    const { data: code, ui: { timeNode, lb_time } } = this;
    const isPermanent = ActivityModule.Ins.getActEntranceByCode(code) === Number(Entrance.FIX) && !ActivityConfig.Ins.isPanel(code);
    const end = isPermanent ? 0 : ActivityModule.Ins.getActivityEndDt(code);
    timeNode.active = end > 0;
    const { countdown = Countdown.TwoUnits } = ActivityConfig.Ins.getConfig(code) ?? {};
    if (end) lb_time.setLeftTime(end - TimerManager.Ins.getServerTime(), undefined, undefined, countdown);
  }
}
