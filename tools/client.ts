import { EventEmitter } from "node:events";
import type { RequestListener, Server } from "node:http";
import { createServer } from "vite";
import { WebSocketServer } from "ws";
import { staticPages } from "../server/web/staticPages";
import { buildPages } from "./build";

/** Builds the client for one server, into a folder of its own: a later build may not match that server any more. */
export async function builtPages(name: string): Promise<RequestListener> {
  const folder = `build/pages/${name}`;
  await buildPages(folder);
  return staticPages(folder);
}

/** Serves the client on an existing HTTP server, compiling files on request. */
export async function devPages(http: Server): Promise<RequestListener> {
  // Keeps malformed addresses and pings from Vite: the former, and malformed data after the latter, would crash the server.
  const links = new EventEmitter() as Server;
  const pings = new WebSocketServer({ noServer: true });
  http.on("upgrade", (request, socket, head) => {
    if (!/^\/(\?|$)/.test(request.url!)) return;
    if (request.headers["sec-websocket-protocol"] !== "vite-ping") links.emit("upgrade", request, socket, head);
    else pings.handleUpgrade(request, socket, head, (link) => link.on("error", () => {}).close());
  });
  const client = await createServer({ server: { middlewareMode: true, hmr: { server: links } }, appType: "spa", logLevel: "warn" });
  http.on("close", () => void client.close());
  return client.middlewares;
}
