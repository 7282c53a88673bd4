import { once } from "node:events";
import { connect, createServer, Server, type Socket } from "node:net";
import { existsSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { digestOf } from "./files";

export function lockPath(name: string): string {
  // Windows paths are case-insensitive: C:\ and c:\ are the same.
  const door = `dogs-${digestOf(process.platform === "win32" ? name.toLowerCase() : name)}`;
  // An abstract socket has no file that two later processes could both delete.
  if (process.platform === "linux") return `\0${door}`;
  return process.platform === "win32" ? `\\\\.\\pipe\\${door}` : `${tmpdir()}/${door}`;
}

/** Opens a local socket that only one process can own at a time. Others get a connection to the owner, who receives it in `greet`. */
export async function lockOrConnect(name: string, greet: (visitor: Socket) => void): Promise<Server | Socket> {
  const path = lockPath(name);
  for (;;) {
    try {
      const own = createServer((visitor) => greet(visitor.on("error", () => {})));
      await once(own.listen(path), "listening");
      return own;
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code !== "EADDRINUSE") throw error;
    }
    try {
      const other = connect(path);
      await once(other, "connect");
      return other.on("error", () => {});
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
    const door = await lockOrConnect(process.cwd(), (visitor) => waiting.add(visitor));
    if (!(door instanceof Server)) {
      await new Promise((done) => door.on("close", done).resume());
      continue;
    }
    try {
      return await act();
    } finally {
      door.close();
      for (const socket of waiting) socket.destroy();
    }
  }
}
