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
  // Another start may read it meanwhile.
  const unfinished = `${kept}.${process.pid}-${threadId}`;
  writeFileSync(unfinished, boxes ? await webp(image, boxes) : png(image));
  renameSync(unfinished, kept);
  copyFileSync(kept, file);
});
