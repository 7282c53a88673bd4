import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { LoginStageType } from "@/core/agent/LoginStageType";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { LogMgr } from "@/extension/log/LogMgr";
import { BagModule } from "@/module/bag/BagModule";
import type { NetRecontentView } from "@/module/net/NetRecontentView";
import { PlayerModule } from "@/module/player/PlayerModule";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { http, type HttpGet } from "@/platform/http";
import { storage } from "@/platform/storage";
import { startServer } from "../server";
import { startClient, until } from "../test/support/client";
import { canStart, isInGame, pressStart } from "../test/support/screens";
import type { Random } from "./support/Random";

const HTTP_STEPS = 4;
const LINK_STEPS = 6;
const WELCOME = "登录成功，欢迎回来";

const web: HttpGet = async (address) => {
  const reply = await fetch(address);
  return { status: reply.status, text: await reply.text() };
};

/**
 * New players log in one after another in the same page. For each third one the servers fail from some step on, until he has
 * been told. Each reaches the game, as himself.
 */
export default async function logins(random: Random, rounds: number): Promise<void> {
  const server = await startServer();
  const { faults, accounts } = server.world;
  const players = new Set<number>();
  let requests = Infinity;
  const repair = (): void => {
    faults.cutAfter = undefined;
    requests = Infinity;
  };
  http.use((address) => (requests-- > 0 ? web(address) : Promise.reject(new Error("no network"))));

  for (let i = 0; i < rounds / 100; i++) {
    const device = new Map<string, string>();
    storage.use({ get: (key) => device.get(key), set: (key, value) => !!device.set(key, value), remove: (key) => void device.delete(key) });
    const step = i % 3 ? Infinity : random.int(HTTP_STEPS + LINK_STEPS);
    if (step < HTTP_STEPS) requests = step;
    else if (step < Infinity) faults.cutAfter = step - HTTP_STEPS;
    if (i) agentPorts.restart();
    else startClient(server);
    await null; // The restart waits for the running frame.
    LogMgr.sink = () => {};

    await until(() => {
      PopMgr.Ins.show = (text) => void (text !== WELCOME && repair());
      if (canStart(LoginStageType.DoLoginSucc, LoginStageType.StartLoginFaild)) pressStart();
      return isInGame();
    }, 20).catch((error: Error) => {
      throw new Error(`login ${i}, failing from step ${step}: ${error.message}`);
    });
    repair();
    await until(() => {
      const lost = UIMgr.Ins.getView<NetRecontentView>("NetRecontentView");
      if (lost?.isInit && lost.ui.dialogNode.active) lost.ui.btn_confirm.dispatchEvent(BtnEventType.OnTouchTap);
      return !lost;
    }, 20);

    const { account } = AgentMgr.Ins;
    const { playerId } = PlayerModule.Ins.playerInfo!;
    const [own] = Object.values(accounts[account]!.players);
    if (own!.playerId !== playerId || players.has(playerId!)) throw new Error(`${account} plays as ${playerId}`);
    if (BagModule.Ins.allItems.length !== Object.keys(own!.items).length) throw new Error(`${account} has somebody's items`);
    players.add(playerId!);
    BagModule.Ins.addItem({ code: 30000001, num: 1 });
  }
  await server.close();
}
