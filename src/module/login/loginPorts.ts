import type { TableParser } from "@/config/parser/TableParser";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { port } from "@/extension/basecore/port";
import { i18n } from "@/extension/language/i18n";

/** Functions that the game's code provides for the login. */
export const loginPorts = {
  /** Opens an announcement; with `auto` only a new one. */
  announcement: port((_type: "Channel" | "Game", auto: boolean): void => {
    if (!auto) PopMgr.Ins.show(i18n("暂无公告"));
  }),
  /** Opens the players' forum. */
  community: port((): void => {}),
  /** Plays an opening scene once it is loaded, unless it has been played or there is none. */
  openScene: port((_scene: number, ready: () => void, done: () => void): void => {
    ready();
    done();
  }),
  /** Opens the mini-game that can come before the main screen. */
  fullMiniGame: port((): void => {}),
  requestCommonInfo: port((_done: (reply: { err?: number }) => void): void => {}),
  /** The parser of the main bundle, whose record classes come with the game's code. */
  configParser: port((): TableParser => {
    throw new Error("the game's tables are not loaded yet");
  }),
};
