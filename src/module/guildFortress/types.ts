/** Flags for what players can do on a map. */
export const GuildFortressModuleEnum = {
  GuildFortressMapMove: 1,
  GuildFortressMapMouseWheelScale: 2,
  GuildFortressMapTwoFingerScale: 4,
  GuildFortressMapTileClick: 8,
  GuildFortressMapTileMoushLocaltion: 16,
} as const;

/** Lists of the fighters in a building. */
export enum GuildFortressBuildPlayerListSubView {
  Teammate = 0,
  Enemy = 1,
  Fight = 2,
}
