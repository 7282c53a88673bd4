import { readFile } from "node:fs/promises";
import { Refusal } from "@/platform/download";

const { fetch } = globalThis;

// What an ended test goes on loading is refused at once: tries of it would last into the next test, which may want the same.
globalThis.fetch = (address, options) => {
  const isPackaged = typeof address === "string" && !URL.canParse(address);
  return isPackaged ? Promise.reject(new Refusal(`${address}: nobody reads packaged files here`)) : fetch(address, options);
};

const reads = new Set<Promise<unknown>>();

export async function readPacked(address: string): Promise<Uint8Array> {
  const read = readFile(`build/assets/${address}`);
  reads.add(read);
  try {
    return new Uint8Array(await read);
  } finally {
    reads.delete(read);
  }
}

/** Waits for the files that are being read. */
export const allRead = (): Promise<unknown> => Promise.allSettled(reads);
