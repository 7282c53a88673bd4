import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import type { SChalInfo_SeasonArena_S2C as Rival } from "@/proxy/proto/SeasonArenaProto";
import { PlayerRow } from "../player/PlayerRow";
import { NO_CAPTURE } from "../player/showPlayer";

export interface ChallengeRow {
  rival: Rival;
  /** The rival's server, if rivals come from several. */
  server?: string;
  onChallenge(rival: Rival): void;
}

/** A rival of the arenas. */
@RefClass
export class SeasonArenaChallengeItem extends bind(PlayerRow, {
  power_lb: GameLabel,
  integral_lb: GameLabel,
  challenge_Btn: CommonButtonComponent,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.challenge_Btn, () => this.data.onChallenge(this.data.rival));
  }

  override setData(row: ChallengeRow): void {
    super.setData(row);
    const { baseInfo, grade = 0 } = row.rival;
    Object.assign(this.ui.playerHead, NO_CAPTURE);
    this.showBaseInfo(baseInfo!, row.server);
    this.ui.power_lb.string = NumberFormatUtils.formatNumStyle1(baseInfo?.fightCap);
    this.ui.integral_lb.string = String(grade);
  }
}
