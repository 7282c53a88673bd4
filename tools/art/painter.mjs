// A thread that draws pages into files: plain JavaScript, since Node compiles no TypeScript there.
import { copyFileSync, renameSync, writeFileSync } from "node:fs";
import { parentPort, threadId } from "node:worker_threads";
import { Resvg } from "@resvg/resvg-js";
import { png } from "./png.mjs";
import { webp } from "./webp.mjs";

parentPort?.on("message", async (/** @type {import("./painters").Order | undefined} */ order) => {
  if (!order) return parentPort?.close();
  const { drawing, boxes, kept, file } = order;
  const image = new Resvg(drawing, { font: { loadSystemFonts: false } }).render();
  writeFileSync(`${kept}.${threadId}`, boxes ? await webp(image, boxes) : png(image));
  renameSync(`${kept}.${threadId}`, kept);
  copyFileSync(kept, file);
});
