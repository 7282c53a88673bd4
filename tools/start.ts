// Packs the data, starts the local server and the client, and prints the address.
import { createServer } from "vite";
import { startServer } from "../server";
import pack from "./pack";

export default async function start([port]: string[]): Promise<void> {
  await pack();
  const client = await createServer({ server: { middlewareMode: true }, appType: "spa" });
  const server = await startServer({ port: Number(port ?? process.env.PORT ?? 8080), file: ".cache/server.json", pages: client.middlewares });
  console.log(`\n  The game is at ${server.url}\n`);
}
