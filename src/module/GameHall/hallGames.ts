import { ADV_FUNTION_NAME, type AdPlace } from "@/core/constant/ClientEnum";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { EMiniGameType_Common_Enum as Game, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { GameHallModuleEventType as Event } from "./GameHallModuleEventType";

export interface HallGame {
  type: Game;
  playName: string;
  moduleId: Feature;
  isBlock?(): boolean;
  /** Opened with a level. */
  view: string;
  /** What pays for a hint, and what a granted one raises. */
  hint: { place: AdPlace; event: Event };
}

/** The games of the hall. */
export const hallGames: readonly HallGame[] = [
  {
    type: Game.MineGameLine, playName: "一笔连星", moduleId: Feature.MiniGameLine,
    view: "MiniGameLineView", hint: { place: ADV_FUNTION_NAME.miniLine, event: Event.OnSaveGoatShowTips },
  },
  {
    type: Game.MiniGamePipe, playName: "水管工汪", moduleId: Feature.MiniGamePipe, view: "MiniGameWaterPipeView",
    hint: { place: ADV_FUNTION_NAME.miniWaterPipe, event: Event.OnSavePipeShowTips },
  },
  {
    type: Game.Alpaca, playName: "叠叠消", moduleId: Feature.Alpaca, view: "MiniGameMatch3View",
    hint: { place: ADV_FUNTION_NAME.match3UseItem, event: Event.OnMatch3ItemsUpdate },
  },
];

export const hallGame = (type: number): HallGame => hallGames.find((game) => game.type === type)!;

/** Those that the player can play. */
export const openGames = (): HallGame[] =>
  hallGames.filter(({ moduleId, isBlock }) => !isBlock?.() && UnlockMgr.Ins.checkPass(moduleId).allow);
