import { afterEach, beforeEach } from "vitest";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { type GameServer, startServer } from "../../server";
import type { Player } from "../../server/Player";
import { startClient, until } from "./client";
import { enterGame } from "./screens";

interface Game {
  readonly server: GameServer;
  /** What the server holds of the demo account. */
  readonly demo: Player;
  /** What the player has been told since the test began. */
  readonly notices: readonly unknown[];
}

/** For each test a server of its own, and a player in the game: of an account, or a new one. */
export function startGame(account?: string, ready: () => unknown = () => true): Game {
  const notices: unknown[] = [];
  let server: GameServer;
  beforeEach(async () => {
    server = await startServer();
    startClient(server, account);
    const { show } = PopMgr.Ins;
    PopMgr.Ins.show = (text) => void (notices.push(text), show.call(PopMgr.Ins, text));
    await enterGame(until);
    await until(ready);
    notices.length = 0;
  });
  afterEach(() => server.close());
  return {
    notices,
    get server() {
      return server;
    },
    get demo() {
      return server.world.accounts.demo!.players[1]!;
    },
  };
}
