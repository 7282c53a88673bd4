import { SDKMgr } from "@/core/utils/SDKMgr";
import { Widget } from "@/engine/components/Widget";
import { type Tween, tween } from "@/engine/Tween";
import type { Node } from "@/engine/Node";
import type { List } from "@/extension/basecore/List";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { GameLabel } from "@/extension/game/GameLabel";
import type { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { EBattleSide_Battle_Enum as Side, EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { BattleUtils } from "../utils/BattleUtils";
import type { BattleData } from "../vos/BattleData";
import type { BattleTeamData } from "../vos/BattleTeamData";
import { BattleBaseWidget } from "./BattleBaseWidget";

/** Position on the main screen, in place of the stage's rounds. */
const HOME = { top: 128, horizontalCenter: -31 };
const HOME_SCALE = 0.8;

/** Total life of a boss and its companions. Hidden in battles without a named boss. */
@RefClass
export class BattleSumHPLine extends BattleBaseWidget {
  boos_name: GameLabel | null = null;
  icon: GameSprite | null = null;
  hpline: Node | null = null;
  /** Second bar, which follows the first with a delay. */
  hpline2: Node | null = null;
  lb_leftRound: GameLabel | null = null;
  lb_hp: GameLabel | null = null;
  lb_rate: GameLabel | null = null;
  /** Parent of all that is shown. */
  panel: Node | null = null;
  hpWidth = 0;
  private trail: Tween<Node> | undefined;
  /** Of the first bar. */
  private width = 0;

  override onBattleDataChanged({ boosName, bossIcon, round, maxRound, battleType }: BattleData): void {
    const { boos_name, icon, lb_leftRound, panel } = this;
    if (battleType === EBattleType_Battle_Enum.EBattleTypeHangUpSystem) {
      this.node.scale = HOME_SCALE;
      Object.assign(this.getComponent(Widget) ?? {}, HOME, { top: HOME.top + SDKMgr.Ins.appBarHeight });
    }
    if (panel) panel.active = boosName !== "";
    if (boos_name) boos_name.string = boosName;
    if (icon) icon.source = bossIcon;
    if (lb_leftRound) lb_leftRound.string = maxRound ? i18n`剩余${Math.max(maxRound - round, 0)}回合` : "";
  }

  override onTeamInfoChanged(teams: List<BattleTeamData>): void {
    const enemy = [...teams].find(({ camp }) => camp === Side.EBattleSideDefence);
    if (!enemy) return;
    const { hpline, hpline2, lb_hp, lb_rate, hpWidth } = this;
    const rate = enemy.sumMaxHp > 0 ? Math.min(Math.max(enemy.sumHp / enemy.sumMaxHp, 0), 1) : 0;
    this.width = hpWidth * rate;
    if (hpline) hpline.width = this.width;
    if (hpline2) this.follow(hpline2);
    if (lb_hp) lb_hp.string = BattleUtils.dealNumDisplay(enemy.sumHp);
    if (lb_rate) lb_rate.string = `${Math.ceil(rate * 100)}%`;
  }

  /** Hits don't hold back a bar that moves already, or those of a torch would do so for ever: it follows them afterwards. */
  private follow(bar: Node): void {
    const { width } = this;
    if (bar.width > width) {
      this.trail ??= tween(bar).delay(0.15).to(0.35, { width }).call(() => this.followAgain(bar)).start();
      return;
    }
    this.trail?.stop();
    this.trail = undefined;
    bar.width = width;
  }

  private followAgain(bar: Node): void {
    this.trail = undefined;
    this.follow(bar);
  }
}
