import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { showPlayer } from "../player/showPlayer";
import { SummonerUtils } from "../summoner/SummonerUtils";
import type { RankRowData } from "./RnakSubViewItem";

/** One of the first three on a podium; the place may be empty. */
@RefClass
export class RnakSubViewTop3Item extends bind(BaseComponent<RankRowData | undefined>, {
  role: RoleSpine,
  lb_name: GameLabel,
  lb_value: GameLabel,
}) {
  override onEnable(): void {
    this.onPress(this, () => {
      const { rankData, blockArrest, blockVisit, blockArrestTips } = this.data ?? {};
      const { playerId } = rankData?.playerBaseInfo ?? {};
      if (playerId) showPlayer(playerId, { blockArrest, blockVisit, blockArrestTips });
    });
  }

  override setData(row: RankRowData | undefined): void {
    super.setData(row);
    const { role, lb_name, lb_value } = this.ui;
    const { playerBaseInfo: player, key = 0 } = row?.rankData ?? {};
    this.getComponent(GameButton)!.enabled = !!player;
    role.source = player ? SummonerUtils.getSummonerSkinPath(player.dermaCode ?? 0) : "";
    role.playAction(ROLE_ACTION.DJ);
    lb_name.string = player?.name ?? i18n("虚位以待");
    lb_value.string = player ? (row!.decorateValueFunc?.(key) ?? String(key)) : "";
  }
}
