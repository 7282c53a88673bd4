import { readFile } from "node:fs/promises";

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
