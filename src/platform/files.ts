import { HostState, lasting } from "@/extension/basecore/state";
import { download, Refusal } from "./download";

/** Reads the files of the packaged and remote asset folders. */
export interface Files {
  /** The bytes at an address: relative to the packaged assets, or a whole web address. Rejects when there are none. */
  read(address: string): Promise<Uint8Array>;
  /** The address under which the browser itself can load a packaged file. */
  url(address: string): string;
  /** Hears what the content of files is known by, so that browsers can keep them unasked, and which come together in another one. */
  know?(digests: Record<string, string>, together?: Record<string, string[]>): void;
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

/** What brings a small file together with others, and its place there. */
const together = lasting(new Map<string, [file: string, index: number]>());
const brought = lasting(new Map<string, Promise<string[]>>());

async function readTogether(address: string): Promise<Uint8Array | undefined> {
  const [file, index] = together.get(address) ?? [];
  if (!file) return undefined;
  if (!brought.has(file)) {
    const texts = patiently(() => download(file)).then((bytes) => JSON.parse(new TextDecoder().decode(bytes)) as string[]);
    // Each comes alone then.
    brought.set(file, texts.catch(() => []));
  }
  const text = (await brought.get(file)!)[index!];
  return text === undefined ? undefined : new TextEncoder().encode(text);
}

const web: Files = {
  read: async (address) => (await readTogether(address)) ?? patiently(() => download(web.url(address))),
  url(address) {
    if (/^(https?|data|blob):/.test(address)) return address;
    const digest = known.get(address);
    return `assets/${address}${digest ? `?${digest}` : ""}`;
  },
  know(digests, all = {}) {
    for (const [address, digest] of Object.entries(digests)) known.set(address, digest);
    for (const [file, addresses] of Object.entries(all)) for (const [i, address] of addresses.entries()) together.set(address, [file, i]);
  },
  fetchAhead: (url) => fetch(url, { priority: "low" }).then((reply) => reply.arrayBuffer()).catch(() => {}),
};

if (typeof document !== "undefined") {
  const { digests = "{}", together = "{}" } = document.documentElement.dataset;
  web.know!(JSON.parse(digests) as Record<string, string>, JSON.parse(together) as Record<string, string[]>);
}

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
