import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ListView } from "@/component/ui/list/ListView";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { Countdown, TimerComponent } from "@/component/ui/TimerComponent";
import { UnequalProgressBar } from "@/component/ui/UnequalProgressBar";
import { HeroLO } from "@/config/hero";
import { startOfServerWeek, WEEK } from "@/rules/serverZone";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { ActivityModule, ActivityModuleEventType } from "../activity/ActivityModule";
import { afterBattle } from "../battle/afterBattle";
import { openScreen } from "../common/openScreen";
import { periodsOf } from "../entrance/PveEntranceConfig";
import { GuildModule } from "../guild/GuildModule";
import { HeroModule } from "../hero/HeroModule";
import { BossSkills } from "../heroSkill/BossSkills";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { ServerBossModule } from "../server_boss/ServerBossModule";
import { TrialBossEventType } from "./BossModule";
import { bossOf } from "./bossOf";
import type { TrailBossRewardPackItemVo } from "./TrailBossRewardPackItem";
import type { BossFeature, TrialBossMainViewVo } from "./trialBossEntrance";

const TAB = { fontFixedColor: "#ffffff", backgroundSelected: ResPathUtils.getCommonTexturePath("tab/common_btn_yeqian1") };
const TABS = [
  {
    index: 0, feature: Feature.TrialBoss, notice: NoticeType.trailBoss, text: "怪兽入侵", ...TAB,
    background: "trial_boss/new_ui/ui/yewaiboss_btn_lan",
  },
  {
    index: 1, feature: Feature.ServerBoss, notice: NoticeType.ServerBoss, text: "王级怪兽", ...TAB,
    background: "trial_boss/new_ui/ui/yewaiboss_btn_hong",
  },
] as const;
/** The activity that rewards battles here. */
const PASS = 1033;

/** The monster of the day or week, and the rewards for damage. */
@RefClass
export class TrialBossMainView extends bind(BaseView, {
  img_bg: GameSprite,
  lb_title: GameLabel,
  route_tab_bar: TabBarComponent,
  countdown_lb_0: TimerComponent,
  countdown_lb_1: TimerComponent,
  order_btn: GameButton,
  boss: HeroDynamicModel,
  name_lb: GameLabel,
  skills: BossSkills,
  hurt_caption: GameLabel,
  guild_lb: GameLabel,
  max_hurt_lb: GameLabel,
  packs: ListView,
  pro_bar: UnequalProgressBar,
  rank_btn: GameButton,
  reward_btn: GameButton,
  receive_btn: CommonButtonComponent,
  challenge_btn: CommonButtonComponent,
}) {
  override skinName = "trial_boss/prefabs/view/trial_boss_main_view";
  override isOpaque = true;
  private feature: BossFeature = Feature.TrialBoss;

  override addEvents(): void {
    const { route_tab_bar, rank_btn, receive_btn, challenge_btn, order_btn } = this.ui;
    route_tab_bar.onItemSelectCallback = (index) => this.choose(TABS[index]!.feature);
    const draw = afterBattle(this, this.draw);
    for (const { feature } of TABS) this.listen(bossOf(feature), TrialBossEventType.InfoUpdate, draw);
    this.listen(ActivityModule.Ins, ActivityModuleEventType.DATA_UPDATE, draw);
    const showBoard = (kind: "Rank" | "Reward") => (): void =>
      openScreen("CommonRankAndRewardPanel", { configName: `${Feature[this.feature]}${kind}` });
    this.onPress(rank_btn, showBoard("Rank"));
    this.onPress(this.ui.reward_btn, showBoard("Reward"));
    this.onPress(receive_btn, () => bossOf(this.feature).claimRewards());
    this.onPress(challenge_btn, () => bossOf(this.feature).challenge());
    this.onPress(order_btn, () => ActivityModule.Ins.openViewByCode(PASS));
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.makeActivityType(PASS), order_btn.node));
  }

  override updateView({ module }: Partial<TrialBossMainViewVo> = {}): void {
    this.ui.route_tab_bar.data = TABS.map((tab) => ({ ...tab, text: i18n(tab.text) }));
    this.choose(module ?? Feature.TrialBoss);
  }

  /** The king of monsters is for members of guilds. */
  private choose(feature: BossFeature): void {
    const isRefused = feature === Feature.ServerBoss && !GuildModule.Ins.isJoinGuild;
    if (isRefused) PopMgr.Ins.show(i18n("加入联盟后才可以挑战"));
    else this.feature = feature;
    const { route_tab_bar } = this.ui;
    route_tab_bar.setIndex(TABS.findIndex((tab) => tab.feature === this.feature), false);
    this.draw();
  }

  private draw(): void {
    const { img_bg, countdown_lb_0, countdown_lb_1, boss, name_lb, packs, pro_bar, receive_btn, challenge_btn, order_btn } = this.ui;
    const { lb_title, skills, hurt_caption, max_hurt_lb, guild_lb } = this.ui;
    const controller = bossOf(this.feature);
    const { boss: config, firstMonster, info, targets } = controller;
    const isOfGuild = this.feature === Feature.ServerBoss;
    const { maxHurt = 0 } = info ?? {};
    const [_start, end = [24, 0, 0] as const] = periodsOf(Feature.TrialBoss)[0] ?? [];
    countdown_lb_0.setLeftTime(TimerManager.Ins.getLeftTime(end), () => this.draw(), this, Countdown.DaysAndHours);
    const now = TimerManager.Ins.getServerTime();
    countdown_lb_1.setLeftTime(startOfServerWeek(now) + WEEK - now, () => this.draw(), this, Countdown.DaysAndHours);
    lb_title.string = i18n(TABS.find(({ feature }) => feature === this.feature)!.text);
    countdown_lb_0.node.active = !isOfGuild;
    countdown_lb_1.node.active = isOfGuild;
    hurt_caption.string = isOfGuild ? i18n("本周最高伤害") : i18n("今日最高伤害");
    guild_lb.node.active = isOfGuild;
    guild_lb.string = i18n`联盟伤害：${NumberFormatUtils.formatNumStyle1(ServerBossModule.Ins.guildInfo?.hurt ?? 0)}`;
    order_btn.node.active = !isOfGuild && ActivityModule.Ins.isOpen(PASS);
    max_hurt_lb.string = NumberFormatUtils.formatNumStyle1(maxHurt);

    boss.code = firstMonster?.code ?? 0;
    const hero = HeroLO.get(firstMonster?.heroId ?? 0);
    name_lb.string = hero ? HeroModule.Ins.getHeroNameFromLo(hero) : "";
    skills.hero = hero;
    if (config) img_bg.source = ResPathUtils.getShuzhiPath(config.ext_background);

    const rows = targets.map((target): TrailBossRewardPackItemVo => ({
      config: target, isReached: target.target <= maxHurt, isClaimed: controller.isClaimed(target), onTap: (pack) => this.preview(pack),
    }));
    packs.dataProvider = rows;
    pro_bar.sections = targets.map(({ target }) => target);
    pro_bar.curValue = maxHurt;
    receive_btn.node.active = rows.some(({ isReached, isClaimed }) => isReached && !isClaimed);
    challenge_btn.node.active = !!config;
  }

  private preview({ config }: TrailBossRewardPackItemVo): void {
    const tip = i18n`伤害达到${NumberFormatUtils.formatNumStyle1(config.target)}可获得`;
    openScreen("CommonRewardPreviewView", { entityList: config.rewards, tip });
  }
}
