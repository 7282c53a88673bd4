import type { RequestListener, Server } from "node:http";
import { createServer } from "vite";

/** The client compiled as its files are asked for, over an HTTP server that is there already. */
export async function devPages(http: Server): Promise<RequestListener> {
  const client = await createServer({ server: { middlewareMode: true, hmr: { server: http } }, appType: "spa", logLevel: "warn" });
  http.on("close", () => void client.close());
  return client.middlewares;
}
