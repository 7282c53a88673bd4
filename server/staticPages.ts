import { readFile } from "node:fs/promises";
import type { RequestListener } from "node:http";
import { extname, join, normalize } from "node:path";

const TYPES: Record<string, string> = {
  ".json": "application/json",
  ".png": "image/png",
  ".wav": "audio/wav",
  ".js": "text/javascript",
  ".html": "text/html; charset=utf-8",
  ".css": "text/css",
};

/** What the game's page may load and run. */
const POLICY = "default-src 'self'; connect-src 'self' ws:; img-src 'self' data: blob: https:; object-src 'none'; base-uri 'none'";

/** Serves the files of a folder. */
export const staticPages =
  (folder: string): RequestListener =>
  async (request, response) => {
    try {
      const { pathname } = new URL(`http://localhost${request.url}`);
      const file = join(folder, normalize(decodeURIComponent(pathname === "/" ? "/index.html" : pathname)));
      const bytes = await readFile(file);
      const type = TYPES[extname(file)] ?? "application/octet-stream";
      response.writeHead(200, { "content-type": type, "content-security-policy": POLICY }).end(bytes);
    } catch {
      response.writeHead(404).end();
    }
  };
