import type { HttpGet } from "@/platform/http";

/** Returns a function that sends requests with the cookie it has received, as browsers do. */
export function browse(headers: Record<string, string> = {}): HttpGet {
  let cookie = "";
  return async (address) => {
    const reply = await fetch(address, { headers: { ...headers, cookie } });
    cookie = reply.headers.get("set-cookie")?.split(";")[0] ?? cookie;
    return { status: reply.status, text: await reply.text() };
  };
}
