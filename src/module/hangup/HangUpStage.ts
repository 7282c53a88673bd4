import { HangUpLO } from "@/config/hangup";
import { SubView } from "@/core/view/SubView";
import { Node } from "@/engine/Node";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import { openScreen } from "../common/openScreen";
import { HangUpModule, HangUpModuleEventType } from "./HangUpModule";
import { HangupPathUtils } from "./HangupPathUtils";
import { HangUpBattleType as Round } from "./idleRounds";

export const HangupRoundTypeIcon: Readonly<Record<Round, string>> = {
  [Round.Normal]: "common_icon_guaiwu2",
  [Round.ChapterBoss]: "common_icon_guaiwu1",
  [Round.Tower]: "common_icon_boss",
  [Round.Box]: "common_icon_bxg",
};
/** Maximum number of rounds with a dot. The icon comes after them. */
const DOTS = 6;

/** Progress in the section, and the reward of the next achievement. */
export class HangUpStage extends bind(SubView, {
  stage_rounds: Node,
  /** Name of the section above a boss's life bar. */
  lb_boss_wave: GameLabel,
  lb_wave_name: GameLabel,
  lb_wave: GameLabel,
  pro_battle_2: Node,
  endBossIcon: GameSprite,
  node_reward: GameButton,
  lb_reward: GameLabel,
  lb_reward_level: GameLabel,
  img_cup: Node,
  img_cup_gray: Node,
  img_cup_red: Node,
}) {
  override addEvents(): void {
    this.listen(HangUpModule.Ins, HangUpModuleEventType.ChallengeInfoUpdate, this.challagenInfoUpdate);
    this.onPress(this.ui.node_reward, this.getSectionReward);
    this.challagenInfoUpdate();
  }

  challagenInfoUpdate(): void {
    const { sectionId = 1, round = 1 } = HangUpModule.Ins.challengeInfo ?? {};
    if (!HangUpModule.Ins.challengeInfo) return;
    const { stage_rounds, lb_boss_wave, lb_wave_name, lb_wave, pro_battle_2, endBossIcon } = this.ui;
    const rounds = roundsOf(sectionId);
    // A boss's life bar replaces the row.
    stage_rounds.active = HangUpModule.Ins.getRoundType(sectionId, round) === Round.Normal;
    lb_boss_wave.node.active = !stage_rounds.active;
    lb_boss_wave.string = lb_wave_name.string = i18n`第${sectionId}关`;
    lb_wave.string = `${round}/${rounds}`;
    endBossIcon.source = endIcon(sectionId, rounds);
    const count = Math.min(rounds - 1, DOTS);
    pro_battle_2.children.forEach((dot, i) => {
      dot.active = i < count;
      dot.x = (108 / count) * i - 45;
      dot.getComponent(GameSprite)!.source = HangupPathUtils.getUIPath(i + 1 < round ? "common_img_yd1" : "common_img_yd2");
    });
    this.showCup();
  }

  private showCup(): void {
    const { node_reward, lb_reward, lb_reward_level, img_cup, img_cup_gray, img_cup_red } = this.ui;
    const section = HangUpModule.Ins.getNextRewardSectionID();
    const isReached = HangUpModule.Ins.dueRewardSections.length > 0;
    node_reward.node.active = section > 0;
    lb_reward_level.string = section ? String(section) : "";
    const caption = isReached ? i18n("可领取") : i18n("未解锁");
    lb_reward.string = section ? caption : "";
    img_cup.active = img_cup_red.active = isReached;
    img_cup_gray.active = section > 0 && !isReached;
  }

  private getSectionReward(): void {
    const { dueRewardSections } = HangUpModule.Ins;
    for (const sectionId of dueRewardSections) HangUpSystemProxy.Ins.GetAchievementRewardsRequest({ sectionId });
    if (!dueRewardSections.length) openScreen("HangupRewardPreviewView");
  }
}

const roundsOf = (section: number): number => HangUpLO.get(section)?.round?.length ?? 0;

/** Returns the icon at the end of the row: that of the seventh round, counted on into the next section if this one is shorter. */
function endIcon(section: number, rounds: number): string {
  const seventh = DOTS + 1;
  const isInSection = rounds >= seventh;
  const iconSection = isInSection ? section : section + 1;
  const iconRound = isInSection ? seventh : seventh % rounds;
  if (!HangUpLO.get(iconSection)) return "";
  return HangupPathUtils.getUIPath(HangupRoundTypeIcon[HangUpModule.Ins.getRoundType(iconSection, iconRound)]);
}
