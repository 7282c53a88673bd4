import { ADV_FUNTION_NAME, type AdPlace } from "@/core/constant/ClientEnum";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { EMiniGameType_Common_Enum as Game, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { ScreenName } from "../common/openScreen";
import { GameHallModuleEventType as Event } from "./GameHallModuleEventType";

export interface HallGame {
  type: Game;
  playName: string;
  moduleId: Feature;
  isBlock?(): boolean;
  /** Name of the view, which is opened with a level. */
  view: ScreenName;
  /** How it's played, a line for each picture. */
  lesson: readonly string[];
  /** The ad that pays for a hint, and the event raised once it's granted. */
  hint: { place: AdPlace; event: Event };
}

export const hallGames: readonly HallGame[] = [
  {
    type: Game.MineGameLine, playName: "一笔连星", moduleId: Feature.MiniGameLine, view: "MiniGameLineView",
    hint: { place: ADV_FUNTION_NAME.miniLine, event: Event.OnSaveGoatShowTips },
    lesson: ["从一颗星星开始画", "每条线只走一次", "全部连上就过关"],
  },
  {
    type: Game.MiniGamePipe, playName: "水管工汪", moduleId: Feature.MiniGamePipe, view: "MiniGameWaterPipeView",
    hint: { place: ADV_FUNTION_NAME.miniWaterPipe, event: Event.OnSavePipeShowTips },
    lesson: ["把水管拖到合适的地方", "接好以后，开闸放水", "水流到出口就过关"],
  },
  {
    type: Game.Alpaca, playName: "叠叠消", moduleId: Feature.Alpaca, view: "MiniGameMatch3View",
    hint: { place: ADV_FUNTION_NAME.match3UseItem, event: Event.OnMatch3ItemsUpdate },
    lesson: ["点一下没被压住的牌", "三张一样的会一起消失", "清空所有牌就过关"],
  },
  {
    type: Game.ProtectSheep, playName: "拯救山羊", moduleId: Feature.ProtectSheep, view: "MiniGameSaveGoatView",
    hint: { place: ADV_FUNTION_NAME.SaveGoatGetTips, event: Event.OnSaveGoatShowTips },
    lesson: ["画一条线，给山羊挡住蜜蜂", "一松手，线就会落下", "撑到时间结束就过关"],
  },
];

export const hallGame = (type: number): HallGame => hallGames.find((game) => game.type === type)!;

/** The games that the player can play. */
export const openGames = (): HallGame[] =>
  hallGames.filter(({ moduleId, isBlock }) => !isBlock?.() && UnlockMgr.Ins.checkPass(moduleId).allow);
