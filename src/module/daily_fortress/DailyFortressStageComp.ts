import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import type { DailyFortressChapterLO, DailyFortressStageLO } from "@/config/pve";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { DailyFortressProxy } from "@/proxy/proxy/DailyFortressProxy";
import { creepsOf } from "@/rules/battle/creeps";
import { isOpenOn, stagesOf } from "@/rules/fortress";
import { awaitBattle } from "../battle/afterBattle";
import { stageCreeps } from "../common/CommonStageInfoView";
import { openScreen } from "../common/openScreen";
import { weekday } from "../entrance/PveEntranceConfig";
import { DailyFortressModule } from "./DailyFortressModule";
import type { DailyFortressRewardCompVo } from "./DailyFortressRewardComp";

const ICONS = 5;
/** Chance of a reward that always comes. */
const CERTAIN = 10_000;

export interface DailyFortressStageCompVo {
  /** Index in the chapter. */
  index: number;
  stageCfg: DailyFortressStageLO;
  chapterCfg: DailyFortressChapterLO;
  isPass: boolean;
  unlock: boolean;
  /** Whether it's the next stage to fight. */
  recommend: boolean;
}

/** Returns a stage's next rewards: for the first win, or for a sweep. */
function rewardsOf({ stageCfg, isPass }: Pick<DailyFortressStageCompVo, "stageCfg" | "isPass">): DailyFortressRewardCompVo[] {
  if (isPass) return stageCfg.commonReward.entites.getArray().map((entityData) => ({ entityData, isShowPro: false }));
  return (stageCfg.firstReward ?? []).map(([[type, code, num, chance = CERTAIN]]) => ({
    entityData: { type, code, num }, isShowPro: chance < CERTAIN,
  }));
}

/** A stage: fought once, then swept. */
@RefClass
export class DailyFortressStageComp extends bind(BaseComponent<DailyFortressStageCompVo>, {
  bg: GameSprite,
  stage_icon: GameSprite,
  stage_name_lb: GameLabel,
  stage_help_btn: GameButton,
  reward_list: ListView,
  recommend_img: Node,
  go_btn: CommonButtonComponent,
  first_pass_img: Node,
  cond_tip_lb: GameLabel,
}) {
  override onEnable(): void {
    this.onPress(this.ui.go_btn, this.go);
    this.onPress(this.ui.stage_help_btn, () => this.showStage());
  }

  override setData(stage: DailyFortressStageCompVo): void {
    super.setData(stage);
    this.scheduleOnce(this.draw);
  }

  private draw(): void {
    const { index, stageCfg, chapterCfg, isPass, unlock, recommend } = this.data;
    const { bg, stage_icon, stage_name_lb, reward_list, recommend_img, go_btn, first_pass_img, cond_tip_lb } = this.ui;
    stage_icon.source = `daily_fortress/new_ui/auto/mengjing_img_gk${Math.min(index + 1, ICONS)}`;
    stage_name_lb.string = stageCfg.stageName;
    reward_list.dataProvider = rewardsOf(this.data);
    // A finished chapter still marks its last stage.
    recommend_img.active = recommend || (isPass && index === stagesOf(chapterCfg).length - 1);
    UIUtils.wag(recommend_img, recommend_img.active);
    const canSweep = unlock && isPass;
    bg.source = ResPathUtils.getCommonTexturePath(unlock ? "common/common_img_mz2" : "common/common_img_lb1");
    go_btn.string = i18n(canSweep ? "扫 荡" : "挑 战");
    const isOpen = unlock && isOpenOn(weekday(), chapterCfg);
    const openColor = isPass ? BTN_COLOR.GREEN : BTN_COLOR.YELLOW;
    go_btn.color = isOpen ? openColor : BTN_COLOR.GRAY;
    // A text replaces the picture.
    first_pass_img.active = false;
    cond_tip_lb.string = i18n("首通");
    cond_tip_lb.node.active = !canSweep;
  }

  private go(): void {
    const { stageCfg, chapterCfg, isPass, unlock } = this.data;
    if (!isOpenOn(weekday(), chapterCfg)) return PopMgr.Ins.show(i18n("今日未开放"));
    if (!unlock) return PopMgr.Ins.show(i18n("请先通过上一关"));
    if (!DailyFortressModule.Ins.cTimes) return DailyFortressModule.Ins.openBuyTimeView();
    const { code } = stageCfg;
    if (isPass) DailyFortressProxy.Ins.SweepRequest({ code });
    else this.showStage(() => !!awaitBattle(DailyFortressProxy.Ins.ChallengeRequest({ code })));
  }

  /** Shows the enemies and rewards. */
  private showStage(challengeCB?: () => boolean): void {
    const { stageCfg } = this.data;
    openScreen("CommonStageInfoView", {
      creeps: stageCreeps(creepsOf(stageCfg)),
      rewardList: rewardsOf(this.data),
      fightCapacity: stageCfg.fightCapacity,
      challengeCB,
      isShowFormationBtn: !!challengeCB,
      moduleId: Feature.DailyFortress,
    });
  }
}
