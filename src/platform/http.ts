import { HostState } from "@/extension/basecore/state";

/** How long an answer may take. The network may be gone, so it's short at first. */
const LIMIT_MILLISECONDS = { first: 15_000, longest: 45_000 };

/** Gets the text at a web address. Rejects when there is no answer. */
export type HttpGet = (address: string) => Promise<{ status: number; text: string }>;

/** How long the next answer may take, by the address without its parameters. */
const limits = new HostState(() => new Map<string, number>());

const web: HttpGet = async (address) => {
  const [server = ""] = address.split("?");
  const { first, longest } = LIMIT_MILLISECONDS;
  const begin = performance.now();
  try {
    // Browsers would keep passwords with the addresses, on the disk, and for days the game's settings, if these are a plain file.
    const signal = AbortSignal.timeout(limits.value.get(server) ?? first);
    const reply = await fetch(address, { cache: "no-store", signal });
    return { status: reply.status, text: await reply.text() };
  } finally {
    // When all players come at once, a server that still answers those who have given up would never get through.
    const doubled = (performance.now() - begin) * 2;
    limits.value.set(server, Math.min(Math.max(doubled, first), longest));
  }
};

const current = new HostState<HttpGet>(() => web);

export const http = {
  get: (address: string): ReturnType<HttpGet> => current.value(address),
  use: (port: HttpGet): void => void (current.value = port),
};
