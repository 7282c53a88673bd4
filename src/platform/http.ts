import { HostState } from "@/extension/basecore/state";

const TIMEOUT_MILLISECONDS = 15_000;

/** Gets the text at a web address. Rejects when there is no answer. */
export type HttpGet = (address: string) => Promise<{ status: number; text: string }>;

const web: HttpGet = async (address) => {
  // Settings of the game may be a plain file, which browsers would keep for days.
  const reply = await fetch(address, { cache: "no-cache", signal: AbortSignal.timeout(TIMEOUT_MILLISECONDS) });
  return { status: reply.status, text: await reply.text() };
};

const current = new HostState<HttpGet>(() => web);

export const http = {
  get: (address: string): ReturnType<HttpGet> => current.value(address),
  use: (port: HttpGet): void => void (current.value = port),
};
