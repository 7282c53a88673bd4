import { ListView } from "@/component/ui/list/ListView";
import { ProgressBar } from "@/engine/components/ProgressBar";
import { parseColor } from "@/engine/color";
import { inRect, type Point } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { bind } from "@/extension/view/ResBase";
import { GuildFortressBattlePlayerState as State } from "@/rules/guildFortress/fighters";
import type { GuildFortressMapBuildTileVo } from "@/rules/guildFortress/mapData";
import {
  type GuildFortressBattleBuildInfoVo as Build, GuildFortressBattleBuildShowState as Shown,
} from "../battle/GuildFortressBattleEnum";
import { GuildFortressBattleMgr } from "../battle/GuildFortressBattleMgr";
import { GuildFortressMapBaseTile } from "./base/GuildFortressMapBaseTile";

const FREE_COLOR = parseColor("#919191");
/** Maximum number of heads over a building. */
const MAX_HEADS = 3;

/** Returns the fighters in a building, the strongest first; none while it's protected. */
export function fighterIdsIn(build: Build | undefined): number[] {
  if (!build || build.curState === Shown.Protect) return [];
  const fighters = GuildFortressBattleMgr.Ins.getBuildShowPlayers(build.buildId).filter(({ curState }) => curState !== State.Move);
  fighters.sort((a, b) => b.fightCap - a.fightCap);
  return fighters.getArray().map(({ playerId }) => playerId);
}

/** A building's life, name, owner and fighters. */
@RefClass
export class GuildFortressMapBuildInfo extends bind(BaseComponent<Build | undefined>, {
  buildHpBar: ProgressBar, hpTxt: GameLabel, buildHomeImg: Node, buildName: GameLabel, buildStateBg: GameSprite, buildState: GameLabel,
  playerList: ListView, playerMoreThan3: Node, buildNameGp: Node, lifeGp: Node, stateGp: Node, playerGp: Node,
}) {
  place(top: number, bottom: number): void {
    const { buildNameGp, lifeGp, stateGp, playerGp } = this.ui;
    buildNameGp.y = top;
    lifeGp.y = bottom;
    stateGp.y = bottom + 40;
    playerGp.y = top + 60;
  }

  override setData(build: Build | undefined): void {
    super.setData(build);
    const { ui } = this;
    const { curLife = 0, maxLife = 0, guildId = 0, originGuildId = 0, name = "" } = build ?? {};
    ui.buildHpBar.progress = maxLife ? curLife / maxLife : 0;
    ui.hpTxt.string = `${curLife}/${maxLife}`;
    ui.buildName.string = name;
    ui.buildHomeImg.active = !!originGuildId && originGuildId === guildId;
    const owner = GuildFortressBattleMgr.Ins.getGuildInfo(guildId);
    ui.buildState.string = guildId ? (owner?.name ?? i18n("错误信息")) : i18n("未占领");
    ui.buildStateBg.node.color = guildId ? GuildFortressBattleMgr.Ins.getGuildColor(guildId) : FREE_COLOR;
    const fighterIds = fighterIdsIn(build);
    ui.playerList.dataProvider = fighterIds.slice(0, MAX_HEADS).map((playerId) => ({ playerId }));
    ui.playerMoreThan3.active = fighterIds.length > MAX_HEADS;
  }
}

@RefClass
export class GuildFortressMapBuildInfoTile extends GuildFortressMapBaseTile<GuildFortressMapBuildTileVo> {
  private content: GuildFortressMapBuildInfo | undefined;

  protected override createNodes(): void {
    this.content = undefined;
  }

  /** Creates the content once the tile is on the map, which has the brush for it. */
  protected override draw(): void {
    if (!this.content && this.root) {
      const path = this.map?.getBrushVo("info_build")?.prefabPath;
      const prefab = path && ResourceManager.sInstance.getAsset(path, Prefab);
      if (!prefab) return;
      const node = prefab.instantiate();
      this.root.addChild(node);
      this.content = node.getComponent(GuildFortressMapBuildInfo)!;
    }
    this.content?.place(this.brush?.top ?? 0, this.brush?.bottom ?? 0);
  }

  /** Whether a point of the screen is on the building. */
  isTouchIn(at: Point): boolean {
    return !!this.brush && !!this.root && inRect(this.root.toLocal(at), this.brush.touchRect);
  }

  /** Whether a point of the screen is on the fighters' heads. */
  isOnHeads(at: Point): boolean {
    return !!this.content?.ui.playerList.node.hit(at);
  }

  updateInfo(build: Build | undefined): void {
    this.content?.setData(build);
  }
}
