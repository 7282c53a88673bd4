import { ConifgParserEventType } from "@/config/parser/ConifgParserEventType";
import type { TableParser } from "@/config/parser/TableParser";
import { BytesAsset } from "@/engine/assets";
import { Bundle, splitPath } from "@/engine/Bundle";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { BinaryReader } from "@/extension/stream/BinaryReader";
import { QuickLZ } from "@/extension/zlib/QuickLZ";
import { files } from "@/platform/files";

/** Returns a reader for a packed table file. */
export function unpack({ bytes }: BytesAsset): BinaryReader {
  return new BinaryReader(QuickLZ.decompress(bytes));
}

/** Replaces a file that can't be read, also in the browser's cache: a retry would get it again. */
export function renew({ _uuid: path }: BytesAsset): void {
  ResourceManager.sInstance.releaseUnused();
  const { bundleName, pathInBundle } = splitPath(path);
  const address = Bundle.get(bundleName)?.addressOf(pathInBundle) ?? path;
  files.fetchAhead?.(files.url(address), "reload").catch(() => {});
}

/** Loads and parses a packed table file; `done` gets the error, if any. Returns a function that stops loading. */
export function loadTables(path: string, parser: TableParser, done: (fault?: unknown) => void, onLoaded?: () => void): () => void {
  const id = ResourceManager.sInstance.load(path, BytesAsset, (error, asset) => {
    if (!asset) return done(error);
    onLoaded?.();
    const fail = (fault: unknown): void => {
      renew(asset);
      done(fault);
    };
    parser.addListener(ConifgParserEventType.Complete, () => done());
    for (const event of [ConifgParserEventType.ReadTabelError, ConifgParserEventType.TsNotMatch]) {
      parser.addListener(event, (_event, [fault]) => fail(fault));
    }
    try {
      parser.parse(unpack(asset));
    } catch (fault) {
      fail(fault);
    }
  });
  return () => ResourceManager.sInstance.stopLoad(id);
}
