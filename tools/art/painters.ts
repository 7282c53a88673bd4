// Draws pages in threads, so that the other steps go on meanwhile.
import { once } from "node:events";
import { availableParallelism } from "node:os";
import { Worker } from "node:worker_threads";

/** A picture's edges on its page, in pixels. */
export type Box = [left: number, top: number, right: number, bottom: number];

export interface Order {
  /** In SVG. */
  drawing: string;
  pixels: number;
  /** Of a page whose pictures may be stretched. */
  boxes?: Box[];
  /** Where it's kept for the next time. */
  kept: string;
  file: string;
}

/** Each takes some hundred megabytes. */
const most = Math.min(8, availableParallelism());

const painters: { thread: Worker; pixels: number }[] = [];

/** Begins at once, since the caller may keep its own thread busy from now on. */
export function order(page: Order): void {
  if (painters.length < most) painters.push({ thread: new Worker("./tools/art/painter.mjs"), pixels: 0 });
  const next = painters.reduce((least, one) => (one.pixels < least.pixels ? one : least));
  next.pixels += page.pixels;
  next.thread.postMessage(page);
}

/** Once all pages that were ordered stand in their files. */
export async function painted(): Promise<void> {
  await Promise.all(
    painters.splice(0).map(({ thread }) => {
      thread.postMessage(undefined);
      return once(thread, "exit");
    }),
  );
}
