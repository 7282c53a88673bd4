import { createHash } from "node:crypto";
import { readFile, stat } from "node:fs/promises";
import type { IncomingMessage, RequestListener, ServerResponse } from "node:http";
import { extname, join, normalize } from "node:path";
import { promisify } from "node:util";
import zlib from "node:zlib";
import { digestOf } from "../../tools/files";

const gzip = promisify<Uint8Array, Buffer>(zlib.gzip);
const brotli = promisify<Uint8Array, zlib.BrotliOptions, Buffer>(zlib.brotliCompress);
/** Quality at which Brotli is as fast as gzip, and smaller. */
const QUICK = { params: { [zlib.constants.BROTLI_PARAM_QUALITY]: 5 } };

const TYPES: Record<string, string> = {
  ".json": "application/json",
  ".png": "image/png",
  ".svg": "image/svg+xml",
  ".flac": "audio/flac",
  ".js": "text/javascript",
  ".html": "text/html; charset=utf-8",
  ".css": "text/css",
};

/** Content security policy of the game's page. */
const POLICY = "default-src 'self'; connect-src 'self' ws:; img-src 'self' data: blob: https:; object-src 'none'; base-uri 'none'";

/** Adds the page's inline scripts to the policy. */
function policyOf(page: string): string {
  const scripts = [...page.matchAll(/<script>(?<code>.*?)<\/script>/gs)].map(({ groups }) => groups!.code!);
  const sources = scripts.map((code) => `'sha256-${createHash("sha256").update(code).digest("base64")}'`);
  return `${POLICY}; script-src 'self' ${sources.join(" ")}`;
}

/** Files whose names change with their content. */
const NAMED_BY_CONTENT = /^\/code\/.*-[\w-]{8}\.\w+$/;

/** Cache control of what never changes. */
export const KEPT_FOR_GOOD = "max-age=31536000, immutable";

/** Files that are already compressed. */
const PACKED = /\.(png|jpg|webp|flac|woff2)$/;

/** Ends a response, compressed as the client accepts it. `packed` is the Brotli version made by the build. */
export async function sendPacked(
  request: IncomingMessage, response: ServerResponse, bytes: Uint8Array, packed?: Uint8Array,
): Promise<void> {
  const encoding = ["br", "gzip"].find((name) => request.headers["accept-encoding"]?.includes(name));
  if (encoding) response.setHeader("content-encoding", encoding);
  if (encoding === "br") response.end(packed ?? (await brotli(bytes, QUICK)));
  else response.end(encoding === "gzip" ? await gzip(bytes) : bytes);
}

/**
 * Serves a folder's files below the path `at`. Browsers cache files that are named by their content for good, and revalidate all others.
 */
export const staticPages =
  (folder: string, at = ""): RequestListener =>
  async (request, response) => {
    try {
      const { pathname, search } = new URL(`http://localhost${request.url}`);
      const file = join(folder, normalize(decodeURIComponent(pathname === "/" ? "/index.html" : pathname.slice(at.length))));
      const { size, mtimeMs } = await stat(file);
      const etag = `"${size}-${mtimeMs}"`;
      const bytes = await readFile(file);
      const isNamedByContent = NAMED_BY_CONTENT.test(pathname) || (!!search && search === `?${digestOf(bytes)}`);
      response.setHeader("cache-control", isNamedByContent ? KEPT_FOR_GOOD : "no-cache").setHeader("etag", etag);
      if (request.headers["if-none-match"] === etag) return void response.writeHead(304).end();
      const type = TYPES[extname(file)] ?? "application/octet-stream";
      const policy = file.endsWith(".html") ? policyOf(bytes.toString()) : POLICY;
      response.setHeader("content-type", type).setHeader("content-security-policy", policy);
      if (PACKED.test(file)) return void response.end(bytes);
      const packed = file.endsWith(".js") ? await readFile(`${file}.br`).catch(() => undefined) : undefined;
      await sendPacked(request, response, bytes, packed);
    } catch {
      response.writeHead(404).end();
    }
  };
