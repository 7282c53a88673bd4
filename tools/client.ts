import type { RequestListener, Server } from "node:http";
import { createServer } from "vite";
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
  const client = await createServer({ server: { middlewareMode: true, hmr: { server: http } }, appType: "spa", logLevel: "warn" });
  http.on("close", () => void client.close());
  return client.middlewares;
}
