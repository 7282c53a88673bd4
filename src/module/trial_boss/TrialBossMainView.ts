import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ListView } from "@/component/ui/list/ListView";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { TimerComponent } from "@/component/ui/TimerComponent";
import { UnequalProgressBar } from "@/component/ui/UnequalProgressBar";
import { CreepLO } from "@/config/battle";
import { HeroLO } from "@/config/hero";
import { TimerManager } from "@/core/manager/TimerManager";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Module } from "@/proxy/proto/CommonProto";
import { TrialBossProxy } from "@/proxy/proxy/TrialBossProxy";
import { creepsOf } from "@/rules/battle/creeps";
import { openScreen } from "../common/openScreen";
import { periodsOf } from "../entrance/PveEntranceConfig";
import type { TrailBossRewardPackItemVo } from "./TrailBossRewardPackItem";
import { TrialBossEventType, TrialBossModule } from "./TrialBossModule";

const TABS = [
  { index: 0, text: "怪兽入侵", background: "trial_boss/new_ui/ui/yewaiboss_btn_lan", fontFixedColor: "#ffffff" },
  { index: 1, text: "王级怪兽", background: "trial_boss/new_ui/ui/yewaiboss_btn_hong", fontFixedColor: "#ffffff" },
];

/** Today's monster, and what damage to it is worth. */
@RefClass
export class TrialBossMainView extends bind(BaseView, {
  img_bg: GameSprite,
  route_tab_bar: TabBarComponent,
  countdown_lb_0: TimerComponent,
  boss: HeroDynamicModel,
  name_lb: GameLabel,
  max_hurt_lb: GameLabel,
  packs: ListView,
  pro_bar: UnequalProgressBar,
  rank_btn: GameButton,
  receive_btn: CommonButtonComponent,
  challenge_btn: CommonButtonComponent,
}) {
  override skinName = "trial_boss/prefabs/view/trial_boss_main_view";
  override isOpaque = true;

  override addEvents(): void {
    const { route_tab_bar, rank_btn, receive_btn, challenge_btn } = this.ui;
    route_tab_bar.onItemSelectCallback = (index) => this.choose(index);
    this.listen(TrialBossModule.Ins, TrialBossEventType.InfoUpdate, this.draw);
    this.listen(rank_btn, BtnEventType.OnTouchTap, () => openScreen("CommonRankAndRewardPanel", { configName: "TrialBossRank" }));
    this.listen(receive_btn, BtnEventType.OnTouchTap, () => TrialBossProxy.Ins.ReceiveMaxHurtRewardRequest());
    this.listen(challenge_btn, BtnEventType.OnTouchTap, () => {
      const { code } = TrialBossModule.Ins.curBossCfg ?? {};
      return code && TrialBossProxy.Ins.ChallengeRequest({ code });
    });
  }

  override updateView(): void {
    const { route_tab_bar } = this.ui;
    route_tab_bar.data = TABS.map((tab) => ({ ...tab, text: i18n(tab.text) }));
    route_tab_bar.setIndex(0, false);
    this.draw();
  }

  /** The other boss is for members of guilds. */
  private choose(index: number): void {
    if (!index) return;
    this.ui.route_tab_bar.setIndex(0, false);
    TrialBossModule.Ins.jumpToTrialBossArenaView2();
  }

  private draw(): void {
    const { img_bg, countdown_lb_0, boss, name_lb, max_hurt_lb, packs, pro_bar, receive_btn, challenge_btn } = this.ui;
    const { curBossCfg, info, targets } = TrialBossModule.Ins;
    const { maxHurt = 0, targeted } = info ?? {};
    const [, end = [24, 0, 0] as const] = periodsOf(Module.TrialBoss)[0] ?? [];
    countdown_lb_0.setLeftTime(TimerManager.Ins.getLeftTime(end), () => this.draw(), this, 2);
    max_hurt_lb.string = NumberFormatUtils.formatNumStyle1(maxHurt);

    const { code = 0 } = (curBossCfg && creepsOf(curBossCfg)[0]) ?? {};
    boss.code = code;
    name_lb.string = HeroLO.get(CreepLO.get(code)?.heroId ?? 0)?.name ?? "";
    if (curBossCfg) img_bg.source = ResPathUtils.getShuzhiPath(curBossCfg.ext_background);

    const rows = targets.map((config): TrailBossRewardPackItemVo => ({
      config, isReached: config.target <= maxHurt, isTaken: !!targeted?.contains(config.id), onTap: (pack) => this.preview(pack),
    }));
    packs.dataProvider = rows;
    pro_bar.sections = targets.map(({ target }) => target);
    pro_bar.curValue = maxHurt;
    receive_btn.node.active = rows.some(({ isReached, isTaken }) => isReached && !isTaken);
    challenge_btn.node.active = !!curBossCfg;
  }

  private preview({ config }: TrailBossRewardPackItemVo): void {
    const tip = i18n`伤害达到${NumberFormatUtils.formatNumStyle1(config.target)}可获得`;
    openScreen("CommonRewardPreviewView", { entityList: config.rewards, tip });
  }
}
