import { inspect, isDeepStrictEqual } from "node:util";
import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { LoginStageType } from "@/core/agent/LoginStageType";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { LogMgr } from "@/extension/log/LogMgr";
import { LoginMgr } from "@/module/login/LoginMgr";
import type { NetRecontentView } from "@/module/net/NetRecontentView";
import { storage } from "@/platform/storage";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { startServer } from "../server";
import type { Faults } from "../server/faults";
import { settle } from "../server/settle";
import type { World } from "../server/World";
import { startClient, until } from "../test/support/client";
import { bothHoldings } from "../test/support/holdings";
import { canStart, isInGame, pressStart } from "../test/support/screens";
import type { Random } from "./support/Random";

/** Approximate number of answers in a login. */
const STEPS = 14;
const GREETING = "登录成功，欢迎回来";
const BONE = 30000001;

/**
 * Logs players in one after another in the same page: new ones, known ones, and some who switch the account. Every third login meets a
 * damaged answer or a broken network. All must reach the game and hold what is theirs.
 */
export default async function logins(random: Random, rounds: number, isOver = (): boolean => false): Promise<void> {
  const server = await startServer();
  const { world } = server;
  const known = ["demo"];
  world.report = (from, error) => {
    if (from === "server") throw error;
  };
  for (let i = 0; i < Math.max(rounds / 100, 12) && !isOver(); i++) {
    const device = new Map<string, string>();
    storage.use({ get: (key) => device.get(key), set: (key, value) => !!device.set(key, value), remove: (key) => void device.delete(key) });
    const after = random.int(STEPS);
    const faults: Faults = i % 3 ? {} : random.pick([{ broken: after }, { cut: { after, times: 1 } }, { cut: { after, times: Infinity } }]);
    const fault = JSON.stringify(faults);
    Object.assign(world.faults, { broken: undefined, cut: undefined }, faults);
    const errors: unknown[] = [];
    Object.assign(AgentMgr.Ins, { account: i && random.int(2) ? random.pick(known) : "", selectServer: undefined });
    if (i) agentPorts.restart();
    else startClient(server);
    await null; // The restart waits for the running frame.
    LogMgr.sink = (level, values) => level === "error" && errors.push(values);

    await play(world, random.int(4) ? undefined : random.pick(known)).catch((error: Error) => {
      throw new Error(`login ${i} with ${fault}: ${error.message}`);
    });
    if (errors.length && i % 3) throw new Error(`login ${i}: ${inspect(errors)}`);
    const { account } = AgentMgr.Ins;
    const player = Object.values(world.accounts[account]!.players)[0]!;
    // A lost last answer arrives over the next connection.
    await until(() => isDeepStrictEqual(...bothHoldings(player))).catch(() => {
      const [client, held] = bothHoldings(player);
      throw new Error(`login ${i} with ${fault}: ${account} holds ${inspect(client)}, not ${inspect(held)}`);
    });
    if (!known.includes(account)) known.push(account);
    settle(player, [], [[Entity.EEntityTypeItem, BONE, 1 + random.int(1000)]]);
  }
  await server.close();
}

/** Presses buttons until the player is on the main screen. The network works again once an error message is shown. */
async function play({ faults }: World, otherAccount?: string): Promise<void> {
  await until(() => {
    PopMgr.Ins.show = (text) => void (text === GREETING || (faults.cut = undefined));
    if (LoginMgr.Ins.loginStageType === LoginStageType.ServerAway) faults.cut = undefined;
    if (canStart(LoginStageType.DoLoginSucc, LoginStageType.StartLoginFaild)) {
      if (otherAccount) AgentMgr.Ins.login(otherAccount);
      else pressStart();
      otherAccount = undefined;
    }
    return isInGame();
  });
  faults.cut = undefined;
  await until(() => {
    const lost = UIMgr.Ins.getView<NetRecontentView>("NetRecontentView");
    if (lost?.isInit && lost.ui.dialogNode.active) lost.ui.btn_confirm.dispatchEvent(BtnEventType.OnTouchTap);
    return !lost;
  });
}
