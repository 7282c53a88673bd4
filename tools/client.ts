import { EventEmitter } from "node:events";
import type { RequestListener, Server } from "node:http";
import { createServer } from "vite";
import { WebSocketServer } from "ws";
import { staticPages } from "../server/web/staticPages";
import { buildPages } from "./build";

/** The client built for one server: what others build meanwhile may be newer than what that one understands. */
export async function builtPages(name: string): Promise<RequestListener> {
  const folder = `build/pages/${name}`;
  await buildPages(folder);
  return staticPages(folder);
}

/** The client compiled as its files are asked for, over an HTTP server that is there already. */
export async function devPages(http: Server): Promise<RequestListener> {
  // Vite gets neither odd addresses nor pings: the first, and odd words after the second, would end the whole server.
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
