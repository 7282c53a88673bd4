import type { HttpGet } from "@/platform/http";

/** Asks the web as a browser does: with what servers have had it keep. */
export function browse(headers: Record<string, string> = {}): HttpGet {
  let cookie = "";
  return async (address) => {
    const reply = await fetch(address, { headers: { ...headers, cookie } });
    cookie = reply.headers.get("set-cookie")?.split(";")[0] ?? cookie;
    return { status: reply.status, text: await reply.text() };
  };
}
