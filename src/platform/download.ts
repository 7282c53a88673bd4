import { joinBytes } from "@/extension/basecore/joinBytes";

const TIMEOUT_MILLISECONDS = 20_000;

/** Matches error pages that some servers send with status 200 in place of a file. */
const PAGE = /^\s*<(!doctype )?html/i;

/** The server refused the file, so a retry won't help. */
export class Refusal extends Error {}

interface DownloadOptions {
  /** Gets the size of each chunk. */
  onChunk?(bytes: number): void;
  cache?: RequestCache;
}

/** Downloads a file. Rejects on an error status, on an error page in its place, or when no more data comes. */
export async function download(address: string, { onChunk, cache }: DownloadOptions = {}): Promise<Uint8Array> {
  const stop = new AbortController();
  const giveUp = (): void => stop.abort(new Error(`${address}: no answer`));
  let timer = setTimeout(giveUp, TIMEOUT_MILLISECONDS);
  try {
    const { ok, status, body } = await fetch(address, { signal: stop.signal, cache });
    if (!ok) throw new (status < 500 ? Refusal : Error)(`${address}: ${status}`);
    const chunks: Uint8Array[] = [];
    const reader = body?.getReader();
    for (let part = await reader?.read(); part?.value; part = await reader!.read()) {
      clearTimeout(timer);
      timer = setTimeout(giveUp, TIMEOUT_MILLISECONDS);
      chunks.push(part.value);
      onChunk?.(part.value.length);
    }
    const bytes = joinBytes(chunks);
    if (PAGE.test(new TextDecoder().decode(bytes.subarray(0, 50)))) throw new Error(`${address}: an error page`);
    return bytes;
  } finally {
    clearTimeout(timer);
  }
}
