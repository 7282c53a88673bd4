// Packs the data, starts the local server and the client, and prints the address.
import { ZoneType } from "@/core/utils/ZoneConfig";
import { startServer } from "../server";
import { Advice } from "./Advice";
import { devPages } from "./client";
import pack from "./pack";

export default async function start([port = process.env.PORT ?? "8080"]: string[]): Promise<void> {
  if (!/^\d+$/.test(port) || Number(port) > 65535) throw new Advice(`${port} is no port: give a number up to 65535, or 0 for a free one`);
  await pack();
  const server = await startServer({ port: Number(port), file: ".cache/world.json", pages: devPages }).catch(
    (error: NodeJS.ErrnoException) => {
      if (error.code === "EADDRINUSE") throw new Advice(`Port ${port} is taken. Another one: npm start ${Number(port) + 1}`);
      if (error.code === "EACCES") throw new Advice(`Port ${port} is not yours to take. Another one: npm start 8080`);
      throw error;
    },
  );
  // Here players choose among all the languages that the texts are written in.
  server.agent.zone = ZoneType.SEA;
  console.log(`\n  The game is at ${server.url}\n`);
}
