import { expect, test, vi } from "vitest";
import "@/extension/game/GameButton";
import "@/module/test/TestLoginView";
import { EditBox } from "@/engine/components/EditBox";
import { GameLabel } from "@/extension/game/GameLabel";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { startServer } from "../../server";
import { until, useServer } from "../support/client";
import { show, tap } from "../support/scene";

test("a developer's scene logs in without the login screens and asks for a battle", async () => {
  const server = await startServer();
  try {
    useServer(server);
    await fetch(`${server.url}/account?action=register&username=wang&password=wang`);
    const scene = show({
      TestLoginView: {
        phpUrl: `${server.url}/account`,
        battelPlayerID: 100001,
        EditBox_Name: { $: "name.EditBox" },
        EditBox_pw: { $: "password.EditBox" },
        EditBox_login: { $: "login.GameButton" },
        Label_serve: { $: "server.GameLabel" },
      },
      children: { name: { EditBox: {} }, password: { EditBox: {} }, login: { size: [100, 50], GameButton: {} }, server: { GameLabel: {} } },
    });
    const battle = vi.spyOn(TestProxy.Ins, "BattleTestRequest");
    for (const name of ["name", "password"]) scene.find(name)!.getComponent(EditBox)!.enter("wang");
    tap(scene.find("login")!);
    await until(() => battle.mock.calls.length);
    expect(battle.mock.calls[0]![0]).toEqual({ playerId: 100001 });
    expect(scene.find("server")!.getComponent(GameLabel)!.string).toBe("月光森林");
  } finally {
    await server.close();
  }
});
