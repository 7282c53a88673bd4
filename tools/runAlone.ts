import { once } from "node:events";
import { connect, createServer, Server, type Socket } from "node:net";
import { existsSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { digestOf } from "./files";

export function lockPath(name: string): string {
  // Windows paths are case-insensitive: C:\ and c:\ are the same.
  const socketName = `dogs-${digestOf(process.platform === "win32" ? name.toLowerCase() : name)}`;
  // An abstract socket has no file that two later processes could both delete.
  if (process.platform === "linux") return `\0${socketName}`;
  return process.platform === "win32" ? `\\\\.\\pipe\\${socketName}` : `${tmpdir()}/${socketName}`;
}

/** Opens a local socket that only one process can own at a time. Others get a connection to the owner, who receives it in `greet`. */
export async function lockOrConnect(name: string, greet: (visitor: Socket) => void): Promise<Server | Socket> {
  const path = lockPath(name);
  for (;;) {
    try {
      const server = createServer((visitor) => greet(visitor.on("error", () => {})));
      await once(server.listen(path), "listening");
      return server;
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code !== "EADDRINUSE") throw error;
    }
    try {
      const connection = connect(path);
      await once(connection, "connect");
      return connection.on("error", () => {});
    } catch (error) {
      // The file is left over from a killed process.
      if ((error as NodeJS.ErrnoException).code === "ECONNREFUSED" && existsSync(path)) rmSync(path, { force: true });
    }
  }
}

/** Runs an action that only one process in this folder may run at a time. Others wait until it's done or dead. */
export async function runAlone(act: () => Promise<void>): Promise<void> {
  const waiting = new Set<Socket>();
  for (;;) {
    const lock = await lockOrConnect(process.cwd(), (visitor) => waiting.add(visitor));
    if (!(lock instanceof Server)) {
      await new Promise((done) => lock.on("close", done).resume());
      continue;
    }
    try {
      return await act();
    } finally {
      lock.close();
      for (const socket of waiting) socket.destroy();
    }
  }
}
