import { GeneralConfig } from "@/core/config/GeneralConfig";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { BaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import BattelFormation from "../battle/component/BattelFormation";
import { PlayerHeadDataComponent } from "../player/PlayerHeadDataComponent";

export interface OpponentData {
  baseInfo?: BaseInfo_GameDef_S2C;
  heroList?: Iterable<{ pos?: number; code?: number }>;
}

/** An opponent and their team. */
@RefClass
export class Opponent extends bind(BaseComponent<OpponentData>, {
  opponent_head: PlayerHeadDataComponent,
  playerName: GameLabel,
  playerServer: GameLabel,
  playerLevel: GameLabel,
  playerFightCap: GameLabel,
  heroes: BattelFormation,
}) {
  override setData(data: OpponentData): void {
    super.setData(data);
    const { baseInfo = {}, heroList = [] } = data;
    const { opponent_head, playerName, playerServer, playerLevel, playerFightCap, heroes } = this.ui;
    opponent_head.setData({ baseInfo });
    playerName.string = baseInfo.name ?? "";
    // The server id is optional, but the player's id contains it.
    const server = baseInfo.originalServerId || GeneralConfig.getOriginServerIdByPlayerId(baseInfo.playerId);
    playerServer.string = baseInfo.playerId ? `[S${server}]` : "";
    playerLevel.string = baseInfo.playerId ? i18n`LV.${baseInfo.level ?? 0}` : "";
    playerFightCap.string = powerText(baseInfo.fightCap);
    heroes.data = {
      list: Array.from(heroList, (hero) => ({
        type: Entity.EEntityTypeHero, code: hero.code ?? 0, pos: hero.pos ?? 0, originData: hero,
      })),
    };
  }
}
