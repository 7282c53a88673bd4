import { afterEach, expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { Stage } from "@/engine/Stage";
import { BattleMain } from "@/module/battle/BattleMain";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { BattleModule } from "@/module/battle/BattleModule";
import { BattleShellView } from "@/module/battle/view/BattleShellView";
import { BattleModuleConfig } from "@/module/battle/vos/BattleModuleConfig";
import {
  BattleEntityType_Battle_Enum as Kind, EBattleType_Battle_Enum as Type, type SBattleInfoP_Battle_S2C,
} from "@/proxy/proto/BattleProto";
import { BattleProxy } from "@/proxy/proxy/BattleProxy";
import { type GameServer, startServer } from "../../server";
import { fight } from "../../server/fight";
import type { Session } from "../../server/Session";
import { startClient, until } from "../support/client";
import { enterGame } from "../support/screens";

let server: GameServer;
afterEach(() => server.close());

test("a battle that the server has fought is seen to end with the lives that it left", async () => {
  server = await startServer();
  startClient(server, "demo");
  await enterGame(until);

  const player = server.world.accounts.demo!.players[1]!;
  let sent!: SBattleInfoP_Battle_S2C;
  const push = (_: unknown, battle: SBattleInfoP_Battle_S2C): void => void (sent = battle);
  const session = { player, world: server.world, push } as unknown as Session;
  const foes = [{ code: 9002007, level: 40, life: 4, atk: 2, isBoss: true }, { code: 9002101, level: 40 }, { code: 9002004, level: 40 }];
  const { entityResults } = fight(session, Type.EBattleTypeEndlessTower, foes);

  BattleModule.Ins.setConfig(Type.EBattleTypeBattleBack, new BattleModuleConfig());
  BattleMgr.Ins.addListener(Type.EBattleTypeBattleBack, () => BattleMgr.Ins.startBattle(Type.EBattleTypeBattleBack));
  BattleProxy.Ins.BattlePlayBackRequest({ uuids: [sent.info!.uuid!], clientKey: "" });
  const main = () => UIMgr.Ins.getView(BattleShellView)?.ui.battleLayer.getComponentInChildren(BattleMain);
  await until(() => UIMgr.Ins.isOpenAndShowed("BattleShellView") && main()?.isBattleEnd());
  const records = main()!.entities.getArray();
  expect(records.map(({ type }) => type).slice(-3)).toEqual([Kind.Boss, Kind.Creep, Kind.Creep]);
  while (!UIMgr.Ins.isOpenAndShowed("BattleResultView")) {
    for (let i = 0; i < 20; i++) Stage.Ins.step(0.1);
    await new Promise((next) => setTimeout(next));
  }
  expect(records.map(({ entityId, life }) => [entityId, life])).toEqual(entityResults.map(({ entityId, life }) => [entityId, life]));
});
