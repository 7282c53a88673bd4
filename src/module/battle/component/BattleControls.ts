import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { List } from "@/extension/basecore/List";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { BATTLE_MAX_SPEED_RATE, BattleCampPosType as Camp } from "@/rules/battle/BattleClientDef";
import { CommonModule } from "../../common/CommonModule";
import { BattleModule, IDLE_BATTLES } from "../BattleModule";
import { BattlePathUtils } from "../utils/BattlePathUtils";
import type { BattleData } from "../vos/BattleData";
import type { BattleTeamData } from "../vos/BattleTeamData";
import { BattleBaseWidget } from "./BattleBaseWidget";
import { BattlePlayerAvatar } from "./BattlePlayerAvatar";

/** Whether the player may skip fights. With `showsReason`, a message says how to unlock that. */
export const canSkip = ({ showsReason = false } = {}): boolean =>
  CommonModule.Ins.isSkipBattleBtn || UnlockMgr.Ins.checkPass(Feature.FightSkip, showsReason).allow;

/** Frame of a full-screen battle: both sides, the round, the battle's name, and the buttons for speed and skipping. */
@RefClass
export class BattleControls extends bind(BattleBaseWidget, {
  panel: Node,
  team_left: BattlePlayerAvatar,
  team_right: BattlePlayerAvatar,
  lb_round: GameLabel,
  lb_name: GameLabel,
  btn_speed: GameButton,
  img_speed: GameSprite,
  btn_skip: GameButton,
}) {
  private battleType: BattleType | undefined;

  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.btn_speed, this.changeSpeed);
    this.onPress(this.ui.btn_skip, () => this.frame?.onSkip());
  }

  override onBattleDataChanged({ battleType, round, maxRound }: BattleData): void {
    const { panel, lb_round, lb_name, btn_speed, btn_skip } = this.ui;
    this.battleType = battleType;
    panel.active = battleType !== undefined && !IDLE_BATTLES.includes(battleType);
    lb_round.string = i18n`第${Math.max(round, 1)}/${maxRound}回合`;
    const config = battleType === undefined ? undefined : BattleModule.Ins.getConfig(battleType);
    lb_name.string = config?.name ?? "";
    btn_speed.node.active = UnlockMgr.Ins.checkPass(Feature.FightSpeed).allow;
    btn_skip.node.active = canSkip();
    this.showSpeed();
  }

  override onTeamInfoChanged(teams: List<BattleTeamData>): void {
    const { team_left, team_right } = this.ui;
    for (const team of teams) {
      const avatar = team.campPosType === Camp.Right ? team_right : team_left;
      avatar.data = team;
    }
  }

  private get frame() {
    return this.battleType === undefined ? undefined : BattleModule.Ins.getRuntime(this.battleType)?.frame;
  }

  private changeSpeed(): void {
    const { cacheVo } = BattleModule.Ins;
    cacheVo.speed = cacheVo.speed >= BATTLE_MAX_SPEED_RATE ? 1 : BATTLE_MAX_SPEED_RATE;
    BattleModule.Ins.saveCacheData();
    if (this.frame) this.frame.speed = cacheVo.speed;
    this.showSpeed();
  }

  private showSpeed(): void {
    const isFast = BattleModule.Ins.cacheVo.speed > 1;
    this.ui.img_speed.source = BattlePathUtils.getNewUIPath(isFast ? "common_btn_erbeisu" : "common_btn_yibeisu");
  }
}
