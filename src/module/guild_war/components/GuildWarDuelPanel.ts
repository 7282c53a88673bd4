import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ease } from "@/engine/ease";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { playOnce } from "@/extension/game/playOnce";
import { bind } from "@/extension/view/ResBase";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import type { BattleRecord_GuildWar_S2C as Duel } from "@/proxy/proto/GuildWarProto";
import type { LaneView } from "@/rules/guildWar";
import { PlayerHeadDataComponent } from "../../player/PlayerHeadDataComponent";
import { GuildWarModule } from "../GuildWarModule";
import { GuildWarFlyTargetPos } from "../types/GuildWarType";

const MOVE_SECONDS = 0.5;
const FLY_SECONDS = 0.8;
/** Pixels that the winner leaps towards the loser. */
const LEAP = 115;
/** Degrees that the loser turns while flying off. */
const WHIRL = 4800;
const FULL_PERCENT = 100;

/** The duel of a lane: both fighters, their remaining strength, and its end. */
@RefClass
export class GuildWarDuelPanel extends bind(BaseComponent<LaneView>, {
  player_l: Node,
  player_r: Node,
  head_l: PlayerHeadDataComponent,
  head_r: PlayerHeadDataComponent,
  power_pro_l: commonProgressBar,
  power_pro_r: commonProgressBar,
  jian_eff: Node,
  fighting_res: GameSpine,
  score_l: GameLabel,
  score_r: GameLabel,
}) {
  /** The duel whose end is playing or has played. */
  private shownDuel: Duel | undefined;
  private stop = (): void => {};

  override onDisable(): void {
    this.stop();
  }

  override setData(lane: LaneView): void {
    super.setData(lane);
    const { ui } = this;
    const { scores: [leftScore, rightScore], shown } = lane;
    ui.score_l.string = String(leftScore);
    ui.score_r.string = String(rightScore);
    const { duel, fighters: [leftId = 0, rightId = 0] = [], outcome } = shown ?? {};
    const isDecided = outcome === Result.EBattleResultWin || outcome === Result.EBattleResultLose;
    this.showFighter(leftId, ui.player_l, ui.head_l);
    this.showFighter(rightId, ui.player_r, ui.head_r);
    if (!isDecided) {
      this.stop();
      this.shownDuel = undefined;
      for (const head of [ui.head_l.node, ui.head_r.node]) {
        stopTweens(head);
        Object.assign(head, { x: 0, y: 0, angle: 0 });
      }
      ui.fighting_res.node.active = false;
      ui.jian_eff.active = !!duel;
    } else if (this.shownDuel !== duel) this.play(duel!, outcome === Result.EBattleResultWin);
    this.showPower(duel, leftId, isDecided);
  }

  private showFighter(id: number, side: Node, head: PlayerHeadDataComponent): void {
    const baseInfo = GuildWarModule.Ins.getBaseInfo(id);
    side.active = !!baseInfo;
    if (baseInfo) head.setData({ baseInfo });
  }

  /** Until the duel is decided, both fighters have the strength with which they came. */
  private showPower(duel: Duel | undefined, leftId: number, isDecided: boolean): void {
    const { power_pro_l, power_pro_r } = this.ui;
    for (const bar of [power_pro_l, power_pro_r]) bar.node.active = !!duel;
    if (!duel) return;
    const { challengerPower = 0, beChallengerPower = 0, challengerCostPower = 0, beChallengerCostPower = 0 } = duel;
    const shownChallengerPower = challengerPower + (isDecided ? 0 : challengerCostPower);
    const shownBeChallengerPower = beChallengerPower + (isDecided ? 0 : beChallengerCostPower);
    const isChallengerLeft = leftId === duel.challenger;
    power_pro_l.init(isChallengerLeft ? shownChallengerPower : shownBeChallengerPower, FULL_PERCENT);
    power_pro_r.init(isChallengerLeft ? shownBeChallengerPower : shownChallengerPower, FULL_PERCENT);
  }

  /** The winner leaps at the other, who flies off. */
  private play(duel: Duel, isLeftWinner: boolean): void {
    const { head_l, head_r, player_l, player_r, fighting_res, jian_eff } = this.ui;
    this.shownDuel = duel;
    jian_eff.active = false;
    const winner = isLeftWinner ? head_l.node : head_r.node;
    const loser = isLeftWinner ? head_r.node : head_l.node;
    const [x, y] = GuildWarFlyTargetPos[isLeftWinner ? 1 : 0];
    fighting_res.node.x = isLeftWinner ? player_l.x : player_r.x;
    tween(winner)
      .to(MOVE_SECONDS, { x: isLeftWinner ? LEAP : -LEAP }, { ease: ease.outBack })
      .call(() => {
        tween(loser).to(FLY_SECONDS, { x, y }).start();
        tween(loser).to(FLY_SECONDS, { angle: WHIRL }, { ease: ease.inQuad }).start();
        fighting_res.node.active = true;
        this.stop = playOnce(fighting_res, "ui_shengli_cx", () => fighting_res.repeat("ui_shengli_xh"));
      })
      .to(MOVE_SECONDS, { x: 0 }, { ease: ease.outBack })
      .start();
  }
}
