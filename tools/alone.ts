import { once } from "node:events";
import { connect, createServer, Server, type Socket } from "node:net";
import { existsSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { digestOf } from "./files";

export function doorOf(name: string): string {
  // Windows knows one folder by C:\ and by c:\.
  const door = `dogs-${digestOf(process.platform === "win32" ? name.toLowerCase() : name)}`;
  // No file, which two who come next could both clear away.
  if (process.platform === "linux") return `\0${door}`;
  return process.platform === "win32" ? `\\\\.\\pipe\\${door}` : `${tmpdir()}/${door}`;
}

/** A door that only one process has at a time, until its end; whoever comes later gets a link to it, which `greet` meets there. */
export async function claim(name: string, greet: (visitor: Socket) => void): Promise<Server | Socket> {
  const path = doorOf(name);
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
      // Nobody listens any more at what a killed process has left.
      if ((error as NodeJS.ErrnoException).code === "ECONNREFUSED" && existsSync(path)) rmSync(path, { force: true });
    }
  }
}

/** Does what no other start of the tools in this folder may do meanwhile: who comes later waits, until the first is done or dead. */
export async function alone(act: () => Promise<void>): Promise<void> {
  const waiting = new Set<Socket>();
  for (;;) {
    const door = await claim(process.cwd(), (visitor) => waiting.add(visitor));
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
