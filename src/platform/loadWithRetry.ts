/** Milliseconds between two checks for the server. */
const CHECK_MILLISECONDS = 3000;
/** Milliseconds after which players go on without knowing whether there is a new version. */
const VERSION_TIMEOUT_MILLISECONDS = 5000;
/** Browsers may keep pages for days, and answer from there. */
const FRESH: RequestInit = { cache: "no-cache" };

/** Loads a part of the code. If that fails, calls `onFailure`, waits for the server and tries once more, then reloads the page. */
export async function loadWithRetry<T>(load: () => Promise<T>, onFailure = (): void => {}): Promise<T> {
  try {
    return await load();
  } catch {
    onFailure();
    await waitForServer();
  }
  // Still fails if the server has a newer version, or if the browser never retries a failed import within one page.
  return load().catch(() => reload());
}

/** Waits for the server, then reloads the page. */
export async function reloadOnceOnline(): Promise<void> {
  await waitForServer();
  await reload();
}

/** Reloads the page if the server has another version of code or data by now. Pages with live updates carry no version. */
export async function reloadIfOutdated(): Promise<void> {
  const { digests } = document.documentElement.dataset;
  if (!digests) return;
  const code = document.querySelector("script[type=module]")!.getAttribute("src")!;
  const options: RequestInit = { ...FRESH, signal: AbortSignal.timeout(VERSION_TIMEOUT_MILLISECONDS) };
  const now = await fetch(location.href, options).then((reply) => (reply.ok ? reply.text() : undefined)).catch(() => undefined);
  if (now && !(now.includes(code) && now.includes(digests))) await reload();
}

async function waitForServer(): Promise<void> {
  do await new Promise((next) => setTimeout(next, CHECK_MILLISECONDS));
  while (!(await fetch("/agent.js", FRESH).catch(() => undefined))?.ok);
}

function reload(): Promise<never> {
  location.reload();
  return new Promise(() => {});
}
