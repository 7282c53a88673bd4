import { RefClass } from "@/extension/basecore/ClassUtils";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { PlayerCard } from "./PlayerCard";
import { PlayerModule } from "./PlayerModule";
import { PlayerModuleEventType } from "./PlayerModuleEventType";

interface OtherPlayerData {
  playerId: number;
}

/** Another player's card. */
@RefClass
export class OtherPlayerInfoPanel extends PlayerCard {
  static override readonly demo = (): OtherPlayerData => ({ playerId: PlayerModule.Ins.playerInfo!.playerId! });
  override skinName = "player/prefabs/otherPlayerInfoPanel";

  override addEvents(): void {
    this.listen(PlayerModule.Ins, PlayerModuleEventType.onPublicPlayerInfoR, (_event: number, [player, asker]: EventArgs) => {
      if (asker !== this || !player?.baseInfo) return;
      this.tell(player.baseInfo);
      this.tellDeeds(player.baseInfo.fightCap, player.baseInfo.riskLayer, player.heroList);
    });
  }

  override updateView({ playerId }: OtherPlayerData): void {
    this.tell({ playerId });
    this.tellDeeds();
    PlayerModule.Ins.getPublicPlayerData(playerId, 0, 60, this);
  }
}
