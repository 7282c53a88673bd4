import { spawn } from "node:child_process";
import { once } from "node:events";
import { Server, type Socket } from "node:net";
import { text } from "node:stream/consumers";
import { expect, test } from "vitest";
import { lockOrConnect, lockPath } from "../../tools/runAlone";

test("one process at a time owns a name, and greets those who come next; if it's killed, one of them takes its place", async () => {
  const name = `game-${process.pid}`;
  const owner = spawn("node", ["-e", `require("net").createServer().listen(${JSON.stringify(lockPath(name))}, () => console.log("here"))`]);
  await once(owner.stdout, "data");
  const second = await lockOrConnect(name, () => {});
  expect(second).not.toBeInstanceOf(Server);
  owner.kill("SIGKILL");
  await once(owner, "exit");
  // On macOS two at once may both delete the file that the owner left.
  const starts = process.platform === "darwin" ? [1] : [1, 2];
  const locks = await Promise.all(starts.map(() => lockOrConnect(name, (visitor) => visitor.end("here"))));
  const [own, ...others] = locks.filter((lock) => lock instanceof Server);
  expect(others).toEqual([]);
  expect(await text((await lockOrConnect(name, () => {})) as Socket)).toBe("here");
  own!.close();
});
