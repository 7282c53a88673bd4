import { retryPause } from "@/extension/basecore/retryPause";
import { HostState } from "@/extension/basecore/state";
import { download } from "./download";
import { withRetries } from "./files";
import type { Host } from "./host";

/** Seconds until the first check for a server that was away. */
const CHECK_SECONDS = 3;
/** Milliseconds after which players go on without knowing whether there is a new version. */
const VERSION_TIMEOUT_MILLISECONDS = 5000;
/** Milliseconds until a tab reloads for the same version again. While a release spreads, some servers and caches have the old page. */
const RELEASE_MILLISECONDS = 600_000;
/** A login opens two links in a row, to the login server and to the game server. One look at the version serves both. */
const LOGIN_MILLISECONDS = 1000;
const lastLook = new HostState(() => -Infinity);
/** The text of agent.js with which the page has begun, once it was asked for. */
const firstAgent = new HostState(() => "");
/** Browsers may keep pages for days, and answer from there. */
const FRESH: RequestInit = { cache: "no-cache" };

/** Loads a part of the code. If that fails, calls `onFailure`, waits for the server and tries again, then reloads the page. */
export async function loadWithRetry<T extends object>(load: () => Promise<T>, onFailure = (): void => {}): Promise<T> {
  // A server whose disk was full has empty scripts.
  const loadWhole = async (): Promise<T> => {
    const part = await load();
    if (!Object.keys(part).length) throw new Error("an empty script");
    return part;
  };
  try {
    return await withRetries(loadWhole);
  } catch {
    onFailure();
    await waitForServer();
  }
  // Still fails if the server has a newer version, or if the browser never retries a failed import within one page.
  return withRetries(loadWhole).catch(() => {
    const { loadAnew = reload } = globalThis as Host;
    loadAnew(true);
    return new Promise(() => {});
  });
}

/** Reloads the page if the server has another version of code or data by now. Pages with live updates carry no version. */
export async function reloadIfOutdated(): Promise<void> {
  const version = typeof document === "undefined" ? undefined : versionOf(document);
  if (!version || performance.now() - lastLook.value < LOGIN_MILLISECONDS) return;
  const options: RequestInit = { ...FRESH, signal: AbortSignal.timeout(VERSION_TIMEOUT_MILLISECONDS) };
  const text = await fetch(location.href, options).then((reply) => (reply.ok ? reply.text() : undefined)).catch(() => undefined);
  lastLook.value = performance.now();
  const versionNow = text && versionOf(new DOMParser().parseFromString(text, "text/html"));
  if (versionNow && versionNow !== version && noteReload(versionNow)) await reload();
}

/** Reloads the page if the server's agent.js isn't the one any more with which the page has begun. */
export async function reloadIfAgentChanged(): Promise<void> {
  const read = (cache: RequestCache): Promise<string> =>
    download("/agent.js", { cache }).then((bytes) => new TextDecoder().decode(bytes), () => "");
  firstAgent.value ||= await read("force-cache");
  const agent = await read("no-cache");
  // Some servers write another one for each request.
  if (agent && agent !== firstAgent.value && noteReload("/agent.js")) await reload();
}

/** Notes what the tab reloads for. Returns false if it did so lately: players go on with what the reload has brought. */
function noteReload(cause: string): boolean {
  try {
    if (Date.now() - Number(sessionStorage.getItem(cause)) < RELEASE_MILLISECONDS) return false;
    sessionStorage.setItem(cause, String(Date.now()));
    return true;
  } catch {
    // Tabs without storage only know whether they were reloaded.
    const [page] = performance.getEntriesByType("navigation") as PerformanceNavigationTiming[];
    return (page?.type ?? "reload") !== "reload" || performance.now() > RELEASE_MILLISECONDS;
  }
}

/**
 * The code and data of a page; none if it isn't the built game's, or only a part of it. Platforms may add scripts, and write attributes in
 * their own way.
 */
function versionOf(page: Document): string | undefined {
  const { digests } = page.documentElement.dataset;
  const script = page.querySelector("script[type=module][src*='/code/']")?.getAttribute("src");
  return digests && script ? script + digests : undefined;
}

async function waitForServer(): Promise<void> {
  let failures = 0;
  do {
    failures++;
    await new Promise((next) => {
      setTimeout(next, retryPause(failures, CHECK_SECONDS) * 1000);
      globalThis.addEventListener?.("online", next, { once: true });
    });
  } while (!(await download("/agent.js", FRESH).catch(() => undefined)));
}

function reload(): Promise<never> {
  location.reload();
  return new Promise(() => {});
}
