import { MiniGameLineLO, MiniGameMatch3MapLO, MiniGamePipeLevelLO, MiniGameSaveGoatMapLO } from "@/config/minigame";
import { EMiniGameType_Common_Enum as Game } from "@/proxy/proto/CommonProto";
import type { Rows } from "./rows";

const TABLES = {
  [Game.Alpaca]: MiniGameMatch3MapLO,
  [Game.ProtectSheep]: MiniGameSaveGoatMapLO,
  [Game.MiniGamePipe]: MiniGamePipeLevelLO,
  [Game.MineGameLine]: MiniGameLineLO,
} as const;

/** Returns the levels of a mini game in order. */
export function levelsOf(type: number, tables: Rows): number[] {
  const table = TABLES[type as Game];
  if (!table) return [];
  const rows: readonly { id: number }[] = tables(table as typeof MiniGameLineLO).all;
  return [...new Set(rows.map(({ id }) => id))];
}
