import { once } from "node:events";
import { connect, createServer, type Socket } from "node:net";
import { rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { digestOf } from "./files";

/** Does what no other start of the tools in this folder may do meanwhile: who comes later waits, until the first is done or dead. */
export async function alone(act: () => Promise<void>): Promise<void> {
  const name = `dogs-${digestOf(process.cwd())}`;
  const path = process.platform === "win32" ? `\\\\.\\pipe\\${name}` : `${tmpdir()}/${name}`;
  const waiting = new Set<Socket>();
  const door = createServer((socket) => waiting.add(socket.on("error", () => {})));
  const enter = async (): Promise<boolean> => {
    try {
      await once(door.listen(path), "listening");
      return true;
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code !== "EADDRINUSE") throw error;
      return false;
    }
  };
  while (!(await enter())) {
    const other = connect(path);
    // Nobody listens any more at what a killed process has left.
    other.on("error", ({ code }: NodeJS.ErrnoException) => code === "ECONNREFUSED" && rmSync(path, { force: true }));
    await new Promise((done) => other.on("close", done));
  }
  try {
    await act();
  } finally {
    door.close();
    for (const socket of waiting) socket.destroy();
  }
}
