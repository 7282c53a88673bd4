import { spawn } from "node:child_process";
import { once } from "node:events";
import { Server, type Socket } from "node:net";
import { text } from "node:stream/consumers";
import { expect, test } from "vitest";
import { claim, doorOf } from "../../tools/alone";

test("one at a time has a name, and tells the next one where; a killed process leaves it", async () => {
  const name = `game-${process.pid}`;
  const owner = spawn("node", ["-e", `require("net").createServer().listen(${JSON.stringify(doorOf(name))}, () => console.log("here"))`]);
  await once(owner.stdout, "data");
  const second = await claim(name, () => {});
  expect(second).not.toBeInstanceOf(Server);
  owner.kill("SIGKILL");
  await once(owner, "exit");
  const third = (await claim(name, (visitor) => visitor.end("here"))) as Server;
  expect(await text((await claim(name, () => {})) as Socket)).toBe("here");
  third.close();
});
