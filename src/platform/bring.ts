/** Milliseconds between two looks for the server. */
const PAUSE = 3000;

/** Loads a part of the code, however often the link is lost; `told` hears of it. */
export async function bring<T>(load: () => Promise<T>, told = (): void => {}): Promise<T> {
  try {
    return await load();
  } catch {
    told();
    await serverBack();
  }
  // A part that still fails has gone with an older version, or this browser won't try it again within the same page.
  return load().catch(() => reload());
}

/** Loads the page anew once its server is there. */
export async function comeBack(): Promise<void> {
  await serverBack();
  await reload();
}

/** Loads the page anew if its server has another version of code or data by now; one that follows each change has none. */
export async function renew(): Promise<void> {
  const { digests } = document.documentElement.dataset;
  if (!digests) return;
  const code = document.querySelector("script[type=module]")!.getAttribute("src")!;
  const now = await fetch(location.href).then((reply) => (reply.ok ? reply.text() : undefined)).catch(() => undefined);
  if (now && !(now.includes(code) && now.includes(digests))) await reload();
}

async function serverBack(): Promise<void> {
  do await new Promise((next) => setTimeout(next, PAUSE));
  while (!(await fetch("/agent.js").catch(() => undefined))?.ok);
}

function reload(): Promise<never> {
  location.reload();
  return new Promise(() => {});
}
