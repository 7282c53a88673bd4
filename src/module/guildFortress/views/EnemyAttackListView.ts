import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { UIMgr } from "@/core/manager/UIMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import { GuildFortressBattleEvent as Event } from "../battle/GuildFortressBattleEnum";
import { GuildFortressBattleMgr } from "../battle/GuildFortressBattleMgr";
import { GuildFortressFighterRow } from "../items/FighterRow";

/** Row of an enemy who marches towards a building of the player's guild. */
@RefClass
export class guildFortressEnemyAttackListViewEnemyItem extends bind(GuildFortressFighterRow, { locationBtn: GameButton }) {
  override onEnable(): void {
    this.onPress(this.ui.locationBtn, () => {
      const player = GuildFortressBattleMgr.Ins.getPlayerInfo(this.data.playerId);
      if (!player) return;
      GuildFortressBattleMgr.Ins.dispatchEvent(Event.LocationTile, player.gridId);
      UIMgr.Ins.close("guildFortressEnemyAttackListView");
    });
  }
}

/** Lists the enemy attacks that are on their way. */
@RefClass
export class guildFortressEnemyAttackListView extends bind(BasePanel, { enemyList: ScrollerListComponent }) {
  override skinName = "guildFortress/prefabs/guildFortressEnemyAttackListView";

  override addEvents(): void {
    this.listen(GuildFortressBattleMgr.Ins, Event.PlayerInfoUpdate, this.updateView);
  }

  override updateView(): void {
    this.ui.enemyList.replaceAll([...GuildFortressBattleMgr.Ins.getAttactMoveInfos()].map(({ playerId }) => ({ playerId })));
  }
}
