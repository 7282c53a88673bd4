import { ListView } from "@/component/ui/list/ListView";
import { UnlockLO } from "@/config/system";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { RewardList } from "../common/entites/RewardList";

export interface LevelUpData {
  from: number;
  level: number;
  rewards: RewardList;
}

/** Locks that the player's level opens. Their condition begins with the level. */
const LEVEL_LOCKS = [UnlockType.Level, UnlockType.LevelAndServerOpenDay, UnlockType.LevelAndGuildLevelAndServerOpenDay];

/** Returns a line for each feature that the reached levels have unlocked. */
function unlockedFeatures({ from, level }: LevelUpData): string[] {
  return UnlockLO.rows.flatMap(({ id, name, lockType, condition }) => {
    const [neededLevel = 0] = [condition ?? []].flat();
    const isReached = neededLevel > from && neededLevel <= level;
    const isUnlocked = LEVEL_LOCKS.includes(lockType) && isReached && UnlockMgr.Ins.checkPass(id).allow;
    return isUnlocked ? i18n`${name} 达到${neededLevel}级解锁` : [];
  });
}

/** Shows the new level, its rewards and unlocked features. */
@RefClass
export class PlayerLevelUpPanel extends bind(BasePanel, {
  lb_oldLevel: GameLabel,
  lb_newLevel: GameLabel,
  gp_rewards: ListView,
  gp_unlock: Node,
  lb_unlock: GameLabel,
}) {
  static override readonly demo: LevelUpData = { from: 45, level: 46, rewards: new RewardList([1, 2, 4600, 3, 30000001, 20]) };

  override skinName = "player/prefabs/playerLevelUpPanel";
  override tapDelaySeconds = 0.5;
  override isBlockInputEvents = false;

  override updateView(data: LevelUpData): void {
    const { lb_oldLevel, lb_newLevel, gp_rewards, gp_unlock, lb_unlock } = this.ui;
    lb_oldLevel.string = String(data.from);
    lb_newLevel.string = String(data.level);
    gp_rewards.dataProvider = data.rewards.cloneJsList();
    const features = unlockedFeatures(data);
    gp_unlock.active = features.length > 0;
    lb_unlock.string = features.join("\n");
  }

  override appear(): void {
    AudioMgr.Ins.playSound(AudioConfig.UI_Reward_Get);
  }

  /** Nothing flies from this panel: it just closes. */
  fly(): void {
    this.close();
  }
}
