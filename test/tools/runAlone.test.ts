import { spawn } from "node:child_process";
import { once } from "node:events";
import { Server, type Socket } from "node:net";
import { text } from "node:stream/consumers";
import { expect, test } from "vitest";
import { lockOrConnect, lockPath } from "../../tools/runAlone";

test("one at a time has a name, and tells the next one where; a killed process leaves it to one of those who come next", async () => {
  const name = `game-${process.pid}`;
  const owner = spawn("node", ["-e", `require("net").createServer().listen(${JSON.stringify(lockPath(name))}, () => console.log("here"))`]);
  await once(owner.stdout, "data");
  const second = await lockOrConnect(name, () => {});
  expect(second).not.toBeInstanceOf(Server);
  owner.kill("SIGKILL");
  await once(owner, "exit");
  // macOS knows no door without a file.
  const starts = process.platform === "darwin" ? [1] : [1, 2];
  const doors = await Promise.all(starts.map(() => lockOrConnect(name, (visitor) => visitor.end("here"))));
  const [own, ...others] = doors.filter((door) => door instanceof Server);
  expect(others).toEqual([]);
  expect(await text((await lockOrConnect(name, () => {})) as Socket)).toBe("here");
  own!.close();
});
