import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { PoolMgr } from "@/extension/pool/PoolMgr";
import { bind } from "@/extension/view/ResBase";
import { GuildFortressBattlePlayerState as State } from "@/rules/guildFortress/fighters";
import { GuildFortressBattleEvent as Event } from "../battle/GuildFortressBattleEnum";
import { GuildFortressBattleMgr } from "../battle/GuildFortressBattleMgr";
import { GuildFortressModule } from "../GuildFortressModule";
import { GuildFortressModuleEnum as Can } from "../types";
import { GuildFortressMapEventType } from "./base/GuildFortressMapBase";
import { GuildFortressMap } from "./GuildFortressMap";

/** Duration of the map's movement to the player. */
const MOVE_SECONDS = 0.5;

/** Shows the current war on its map. */
@RefClass
export class GuildFortressWarMap extends bind(BaseComponent, { mapParentNode: Node, mapMoveLineItem: Node }) {
  map!: GuildFortressMap;

  override onEnable(): void {
    const war = GuildFortressBattleMgr.Ins;
    const map = PoolMgr.Ins.impl(GuildFortressMap);
    this.map = map;
    map.init(this.ui.mapParentNode);
    map.pinchStep = GuildFortressModule.Ins.GuildFortressTouch;
    map.mapCapacoty =
      Can.GuildFortressMapMove | Can.GuildFortressMapMouseWheelScale | Can.GuildFortressMapTileClick | Can.GuildFortressMapTwoFingerScale;
    map.setMoveLineNode(this.ui.mapMoveLineItem);
    map.loadMapData(GuildFortressModule.Ins.mapPath);
    this.undo(() => PoolMgr.Ins.recover(map));

    this.listen(map, GuildFortressMapEventType.PrepareComplete, () => {
      this.drawAll();
      this.locate();
    });
    this.listen(war, Event.MoveInfoUpdate, () => map.updateMoveLine(war.getAllShowMoveInfo()));
    this.listen(war, Event.BuildGuildUpdate, () => map.updateAllGroundColor());
    this.listen(war, Event.BuildStateUpdate, (_event, ids) => ids.forEach((id) => map.updateBuildEffect(id)));
    this.listen(war, Event.BuildInfoUpdate, (_event, ids) => ids.forEach((id) => map.updateBuildInfo(id)));
    this.listen(war, Event.PlayerStateUpdate, (_event, ids) => {
      if (!ids.length) return;
      map.updateAllBuildInfo();
      this.markPlayer();
    });
    this.listen(war, Event.LocationTile, (_event, [tile = -1, seconds]) => map.setMapPos(tile, Number(seconds) || 0));
    this.listen(war, Event.ClickMapEmpty, () => map.setSelectBuild(-1));
  }

  /** Centres the map on the player. */
  locate(): void {
    const me = GuildFortressBattleMgr.Ins.myPlayerInfo;
    if (me) GuildFortressBattleMgr.Ins.dispatchEvent(Event.LocationTile, me.gridId, MOVE_SECONDS);
  }

  private drawAll(): void {
    this.map.updateMoveLine(GuildFortressBattleMgr.Ins.getAllShowMoveInfo());
    this.map.updateAllGroundColor();
    this.map.updateAllBuildInfo();
    this.map.updateAllBuildEffect();
    this.markPlayer();
  }

  private markPlayer(): void {
    const { myPlayerInfo: me, myMoveInfo: move } = GuildFortressBattleMgr.Ins;
    if (!me) this.map.setPlayerIndex(-1, -1);
    else if (me.curState === State.Move && move) this.map.setPlayerIndex(move.originGridId, move.targetGridId);
    else this.map.setPlayerIndex(me.gridId, -1);
  }
}
