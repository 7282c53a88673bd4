import { HostState, lasting } from "@/extension/basecore/state";
import { download, Refusal } from "./download";

/** Reads the files of the packaged and remote asset folders. */
export interface Files {
  /** The bytes at an address: relative to the packaged assets, or a whole web address. Rejects when there are none. */
  read(address: string): Promise<Uint8Array>;
  /** The address under which the browser itself can load a packaged file. */
  url(address: string): string;
  /** Hears what the content of files is known by, so that browsers can keep them unasked. */
  know?(digests: Record<string, string>): void;
  /** Has the browser keep what is at such an address, for when it is needed. What fails is fetched then. */
  fetchAhead?(url: string): Promise<unknown>;
}

/** Seconds between the tries of a load that the network fails. */
const PAUSES = [0.5, 2];

/** Waits out a short gap in the network. */
export async function patiently<T>(load: () => Promise<T>, pauses = PAUSES): Promise<T> {
  for (const pause of pauses) {
    try {
      return await load();
    } catch (error) {
      if (error instanceof Refusal) throw error;
      await new Promise((done) => setTimeout(done, pause * 1000));
    }
  }
  return load();
}

/** By address; the page itself knows those of the bundles' indexes. */
const known = lasting(new Map<string, string>());

const web: Files = {
  read: (address) => patiently(() => download(web.url(address))),
  url(address) {
    if (/^(https?|data|blob):/.test(address)) return address;
    const digest = known.get(address);
    return `assets/${address}${digest ? `?${digest}` : ""}`;
  },
  know(digests) {
    for (const [address, digest] of Object.entries(digests)) known.set(address, digest);
  },
  fetchAhead: (url) => fetch(url, { priority: "low" }).then((reply) => reply.arrayBuffer()).catch(() => {}),
};

if (typeof document !== "undefined") web.know!(JSON.parse(document.documentElement.dataset.digests ?? "{}"));

const none: Files = { read: (address) => Promise.reject(new Refusal(`${address}: no page`)), url: web.url };

const current = new HostState<Files>(() => (typeof document === "undefined" ? none : web));

/** The contents of a data URI, which a page may show but not fetch. */
function readData(uri: string): Uint8Array {
  const [, base64, text] = /^data:[^,]*?(;base64)?,(.*)$/s.exec(uri) ?? [];
  if (text === undefined) throw new Error("malformed data URI");
  return base64 ? Uint8Array.from(atob(text), (char) => char.charCodeAt(0)) : new TextEncoder().encode(decodeURIComponent(text));
}

export const files: Files & { use(port: Files): void } = {
  get know() {
    return current.value.know;
  },
  get fetchAhead() {
    return current.value.fetchAhead;
  },
  read: async (address) => (address.startsWith("data:") ? readData(address) : current.value.read(address)),
  url: (address) => current.value.url(address),
  use: (port) => void (current.value = port),
};
