import { pop } from "@/component/effects/pop";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { SClientReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { CommonRewardPreviewView } from "../common/CommonRewardPreviewView";
import { EntityDataParser, rewardPorts } from "../common/entites/EntityDataParser";
import type { ServerRewardList } from "../common/entites/ServerRewardList";
import { openScreen } from "../common/openScreen";
import { EHeroEventType } from "../hero/EHeroEventType";
import { HeroModule } from "../hero/HeroModule";
import { HandBookModule } from "./HandBookModule";
import { HandBookScoreRewardView } from "./HandBookScoreRewardView";

/** Progress to the next reward for the score. */
@RefClass
export class HandBookUpPartComponent extends bind(BaseComponent, {
  lbTips: GameLabel,
  hero_have_lb: GameLabel,
  progressComp: commonProgressBar,
  btnGet: GameButton,
  chestBurst: GameSpine,
  btnReview: GameButton,
  redPoint: Node,
}) {
  private rewards: ServerRewardList[] = [];

  override onEnable(): void {
    this.onPress(this.ui.btnGet, this.openChest);
    this.onPress(this.ui.btnReview, () => openScreen(HandBookScoreRewardView));
    this.listen(HeroModule.Ins, EHeroEventType.PlayHandBookRewardAnim, (_event, [reward]) => this.burst(reward));
    this.undo(() => this.showRewards());
  }

  draw(collected: number, total: number): void {
    const { lbTips, hero_have_lb, progressComp, btnGet, redPoint } = this.ui;
    const { score, tiers, nextTier, canClaimTier } = HandBookModule.Ins;
    const [reward] = nextTier?.rewards.entites ?? [];
    const missingScore = (nextTier?.score ?? 0) - score;
    hero_have_lb.string = i18n`已收集：${collected}/${total}`;
    progressComp.maxValue = (nextTier ?? tiers.at(-1))?.score ?? 0;
    progressComp.curValue = score;
    if (!nextTier) lbTips.string = i18n("积分奖励已全部领取");
    else lbTips.string = canClaimTier ? i18n("点击宝箱领取积分奖励") : i18n`还差${missingScore}积分领取${reward?.name ?? ""}`;
    redPoint.active = canClaimTier;
    UIUtils.setBlack(btnGet.node, !nextTier);
    btnGet.enabled = !!nextTier;
  }

  /** Plays the chest's animation, then shows the rewards. */
  private burst(reward: SClientReward_GameDef_S2C | undefined): void {
    const { btnGet, chestBurst } = this.ui;
    this.rewards.push(EntityDataParser.Ins.takeReward(reward));
    pop(btnGet.node, 1);
    this.undo(showOnce(chestBurst, "cheers", () => this.showRewards()));
  }

  private showRewards(): void {
    for (const serverReward of this.rewards.splice(0)) rewardPorts.show({ entityList: serverReward.rewardList, serverReward });
  }

  /** Claims the next reward, or previews it while the score is too low. */
  private openChest(): void {
    const { nextTier, canClaimTier } = HandBookModule.Ins;
    if (!nextTier) return;
    const { id, score, rewards: entityList } = nextTier;
    if (canClaimTier) HeroProxy.Ins.GetHeroStarHandBookRewardRequest({ id });
    else openScreen(CommonRewardPreviewView, { entityList, tip: i18n`积分达到${score}可领取` });
  }
}
