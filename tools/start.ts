// Packs the data, starts the local server and the client, and prints the address.
import { startServer } from "../server";
import { devPages } from "./client";
import pack from "./pack";

export default async function start([port]: string[]): Promise<void> {
  await pack();
  const server = await startServer({ port: Number(port ?? process.env.PORT ?? 8080), file: ".cache/server.json", pages: devPages });
  console.log(`\n  The game is at ${server.url}\n`);
}
