import { GuildFortressGridTypeLO } from "@/config/guild";
import { parseColor } from "@/engine/color";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import type { GetWarFieldsInfoR_GuildFortress_S2C as WarField } from "@/proxy/proto/GuildFortressProto";
import type { Cube } from "@/rules/guildFortress/GuildFortressMapUtil";
import { Land } from "@/rules/guildFortress/Land";
import { readMap } from "@/rules/guildFortress/mapData";
import type { GuildFortressFightType } from "@/rules/guildFortress/phases";
import { FortressRecords } from "./FortressRecords";
import { type GuildFortressBattleBuildInfoVo as Build, GuildFortressBattleEvent as Event } from "./GuildFortressBattleEnum";

const COLORS = [
  "#ff4e4e", "#ff5ec5", "#9b80ff", "#40beff", "#40be5a", "#26ffe8", "#d24aff", "#3d4fff", "#ffbfe9", "#841ccd", "#fff43d", "#ffa13d",
].map(parseColor);
const WHITE = 0xffffff;

/** Map of the war: paths of marches, and owners of tiles. */
export abstract class FortressLand extends FortressRecords {
  private land: Land | undefined;
  private loadId = 0;
  /** Tiles by guild id. */
  private readonly territories = new Map<number, Set<number>>();
  /** By tile. */
  private readonly colors = new Map<number, number>();

  override init(playerId: number, mapPath: string, field: WarField | undefined, fightType: GuildFortressFightType): void {
    super.init(playerId, mapPath, field, fightType);
    this.loadId = ResourceManager.sInstance.loadBytes(mapPath, (_error, bytes) => {
      const map = bytes ? readMap(bytes) : undefined;
      if (!map) return this.logError(`加载地图失败，数据不存在:${mapPath}`);
      this.land = new Land(map);
      for (const build of this.builds.getValues()) {
        const buildType = map.builds.getValue(build.buildId)?.buildType;
        const row = GuildFortressGridTypeLO.get(buildType ?? -1);
        if (row) Object.assign(build, { buildType, maxLife: row.hp, score: row.score });
        else this.logWarning("找不到建筑类型信息", build.buildId);
      }
      for (const { id } of this.guilds.getValues()) this.updateTerritory(id);
      this.updateColors();
      this.dispatchEvent(Event.BuildInfoUpdate, ...this.builds.getKeys());
      this.dispatchEvent(Event.BuildGuildUpdate, ...this.builds.getKeys());
    });
  }

  override clear(): void {
    super.clear();
    ResourceManager.sInstance.stopLoad(this.loadId);
    this.land = undefined;
    this.territories.clear();
    this.colors.clear();
  }

  getCubePos(index: number): Cube {
    return this.land?.cubeOf(index) ?? [-1, -1, -1];
  }

  getIndexPos(q: number, r: number, s: number): number {
    return this.land?.indexOf(q, r, s) ?? -1;
  }

  /** Returns the seconds of a march; 0 if there is no path. */
  getMoveCostTime(from: number, to: number): number {
    return this.findPath(from, to).length * this.war.oneGirdMoveCostTime;
  }

  getTileColor(index: number): number | undefined {
    return this.colors.get(index);
  }

  getGuildColor(guildId: number): number {
    return COLORS[this.getGuildInfo(guildId)?.colorId ?? -1] ?? WHITE;
  }

  /** Returns the path of a march, without the start and with the destination. */
  findPath(from: number, to: number, guildId = this.myGuildInfo?.id): number[] {
    return this.land?.findPath(guildId, this.builds.getValues(false), from, to) ?? [];
  }

  protected override onOwnerChange(build: Build, oldGuildId: number): void {
    super.onOwnerChange(build, oldGuildId);
    for (const id of [oldGuildId, build.guildId]) if (id) this.updateTerritory(id);
    this.updateColors();
  }

  private updateTerritory(guildId: number): void {
    if (this.land) this.territories.set(guildId, this.land.territoryOf(guildId, this.builds.getValues(false)));
  }

  /** Where territories overlap, the colour of the guild with the higher id is shown. */
  private updateColors(): void {
    this.colors.clear();
    for (const [guildId, tiles] of [...this.territories].sort(([a], [b]) => a - b)) {
      const color = this.getGuildColor(guildId);
      for (const tile of tiles) this.colors.set(tile, color);
    }
  }
}
