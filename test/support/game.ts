import { afterEach, beforeEach } from "vitest";
import { type GameServer, startServer } from "../../server";
import { startClient, until } from "./client";
import { enterGame } from "./screens";

/** For each test a server of its own, and a player in the game: of an account, or a new one. */
export function startGame(account?: string, ready: () => unknown = () => true): { readonly server: GameServer } {
  let server: GameServer;
  beforeEach(async () => {
    server = await startServer();
    startClient(server, account);
    await enterGame(until);
    await until(ready);
  });
  afterEach(() => server.close());
  return {
    get server() {
      return server;
    },
  };
}
