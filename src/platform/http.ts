import { HostState } from "@/extension/basecore/state";

const TIMEOUT_MILLISECONDS = 15_000;

/** Gets the text at a web address. Rejects when there is no answer. */
export type HttpGet = (address: string) => Promise<{ status: number; text: string }>;

const web: HttpGet = async (address) => {
  // Browsers would keep passwords with the addresses, on the disk, and for days the game's settings, if these are a plain file.
  const reply = await fetch(address, { cache: "no-store", signal: AbortSignal.timeout(TIMEOUT_MILLISECONDS) });
  return { status: reply.status, text: await reply.text() };
};

const current = new HostState<HttpGet>(() => web);

export const http = {
  get: (address: string): ReturnType<HttpGet> => current.value(address),
  use: (port: HttpGet): void => void (current.value = port),
};
