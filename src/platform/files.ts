import { spread } from "@/extension/basecore/retryPause";
import { HostState, lasting } from "@/extension/basecore/state";
import { download, Refusal } from "./download";

/** Reads the files of the packaged and remote asset folders. */
export interface Files {
  /** Reads a path relative to the packaged assets, or a full URL. Rejects if there is no such file. */
  read(address: string): Promise<Uint8Array>;
  /** The address under which the browser itself can load a packaged file. */
  url(address: string): string;
  /** Takes the content hashes that make URLs cacheable, and lists of the small files that are packed together. */
  addDigests?(digests: Record<string, string>, packs?: Record<string, string[]>): void;
  /** Loads a URL into the browser's cache for later; with "reload", in place of what is there. Failures are ignored. */
  fetchAhead?(url: string, cache?: RequestCache): Promise<unknown>;
}

/** Seconds to wait before each retry of a failed load. */
const PAUSES = [0.5, 2];

/** Retries a load, to survive a short network outage. Retries go past the browser's cache, which may keep a broken answer for good. */
export async function withRetries<T>(load: (cache?: RequestCache) => Promise<T>, pauses = PAUSES): Promise<T> {
  let cache: RequestCache | undefined;
  for (const pause of pauses) {
    try {
      return await load(cache);
    } catch (error) {
      if (error instanceof Refusal) throw error;
      await new Promise((done) => setTimeout(done, spread(pause) * 1000));
    }
    cache = "reload";
  }
  return load(cache);
}

/** Puts its content's hash into a file's name. A new version stands beside the old one then, which open pages still need. */
export const namedByContent = (address: string, digest: string): string => address.replace(/\.\w+$/, `-${digest}$&`);

/** Content hashes by address. Those of the bundles' indexes stand in the page itself. */
const digestByAddress = lasting(new Map<string, string>());

/** The pack that contains a small file, and the file's index in it. */
const packPlaces = lasting(new Map<string, [file: string, index: number]>());
const loadedPacks = lasting(new Map<string, Promise<string[]>>());

/** Downloads a file of a release. A server whose disk is full has empty ones, which browsers may keep for good. */
async function downloadFilled(address: string, cache?: RequestCache): Promise<Uint8Array> {
  const bytes = await download(address, { cache });
  if (!bytes.length) throw new Error(`${address}: empty`);
  return bytes;
}

async function readFromPack(address: string): Promise<Uint8Array | undefined> {
  const [file, index] = packPlaces.get(address) ?? [];
  if (!file) return undefined;
  if (!loadedPacks.has(file)) {
    const bytes = withRetries((cache) => downloadFilled(file, cache));
    const texts = bytes.then((json) => JSON.parse(new TextDecoder().decode(json)) as string[]);
    // Without the pack each file is loaded on its own.
    loadedPacks.set(file, texts.catch(() => []));
  }
  const text = (await loadedPacks.get(file)!)[index!];
  return text === undefined ? undefined : new TextEncoder().encode(text);
}

const web: Files = {
  read: async (address) => (await readFromPack(address)) ?? withRetries((cache) => downloadFilled(web.url(address), cache)),
  url(address) {
    if (/^(https?|data|blob):/.test(address)) return address;
    const digest = digestByAddress.get(address);
    return `assets/${digest ? namedByContent(address, digest) : address}`;
  },
  addDigests(digests, packs = {}) {
    for (const [address, digest] of Object.entries(digests)) digestByAddress.set(address, digest);
    for (const [file, addresses] of Object.entries(packs)) {
      for (const [i, address] of addresses.entries()) packPlaces.set(address, [file, i]);
    }
  },
  fetchAhead: (url, cache) => fetch(url, { priority: "low", cache }).then((reply) => reply.arrayBuffer()).catch(() => {}),
};

if (typeof document !== "undefined") {
  const { digests = "{}", together = "{}" } = document.documentElement.dataset;
  web.addDigests!(JSON.parse(digests) as Record<string, string>, JSON.parse(together) as Record<string, string[]>);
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
  get addDigests() {
    return current.value.addDigests;
  },
  get fetchAhead() {
    return current.value.fetchAhead;
  },
  read: async (address) => (address.startsWith("data:") ? readData(address) : current.value.read(address)),
  url: (address) => current.value.url(address),
  use: (port) => void (current.value = port),
};
