import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { LogMgr } from "@/extension/log/LogMgr";
import { BagModule } from "@/module/bag/BagModule";
import { PlayerModule } from "@/module/player/PlayerModule";
import { PopMsgView } from "@/module/popMessage/PopMsgView";
import { storage } from "@/platform/storage";
import { startServer } from "../server";
import { startClient, until } from "../test/support/client";
import { canStart, enterGame, isInGame, pressStart } from "../test/support/screens";
import type { Random } from "./support/Random";

/** Of the client's time. */
const PATIENCE = 20;

/**
 * New players log in one after another in the same page. With each third one the links break at some step until he has been
 * told and tries again.
 */
export default async function logins(random: Random, rounds: number): Promise<void> {
  const server = await startServer();
  const { faults, accounts } = server.world;
  const players = new Set<number>();
  LogMgr.sink = () => {};
  try {
    for (let i = 0; i < rounds / 100; i++) {
      const device = new Map<string, string>();
      storage.use({ get: (key) => device.get(key), set: (key, value) => !!device.set(key, value), remove: (key) => void device.delete(key) });
      if (i) agentPorts.restart();
      else startClient(server);
      await until(canStart, PATIENCE);
      if (i % 3 === 0) {
        faults.cutAfter = random.int(5);
        pressStart();
        await until(() => isInGame() || (canStart() && UIMgr.Ins.isOpen(PopMsgView)), PATIENCE);
        faults.cutAfter = undefined;
      }
      if (!isInGame()) await enterGame((holds) => until(holds, PATIENCE));
      await until(() => !UIMgr.Ins.isOpen("NetRecontentView"), PATIENCE);

      const { account } = AgentMgr.Ins;
      const { playerId } = PlayerModule.Ins.playerInfo!;
      const [own] = Object.values(accounts[account]!.players);
      if (own!.playerId !== playerId || players.has(playerId!)) throw new Error(`${account} plays as ${playerId}`);
      if (BagModule.Ins.allItems.length !== Object.keys(own!.items).length) throw new Error(`${account} has somebody's items`);
      players.add(playerId!);
      BagModule.Ins.addItem({ code: 30000001, num: 1 });
    }
  } finally {
    await server.close();
  }
}
