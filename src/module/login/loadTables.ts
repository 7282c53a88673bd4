import { ConifgParserEventType } from "@/config/parser/ConifgParserEventType";
import type { TableParser } from "@/config/parser/TableParser";
import { BytesAsset } from "@/engine/assets";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { BinaryReader } from "@/extension/stream/BinaryReader";
import { QuickLZ } from "@/extension/zlib/QuickLZ";

/** Returns a reader for a packed table file. */
export function unpack({ bytes }: BytesAsset): BinaryReader {
  return new BinaryReader(QuickLZ.decompress(bytes));
}

/** Loads and parses a packed table file; `done` gets the error, if any. Returns a function that stops loading. */
export function loadTables(path: string, parser: TableParser, done: (fault?: unknown) => void, onLoaded?: () => void): () => void {
  const fail = (fault: unknown): void => {
    // A retry would get the broken file from the cache.
    ResourceManager.sInstance.releaseUnused();
    done(fault);
  };
  parser.addListener(ConifgParserEventType.Complete, () => done());
  for (const event of [ConifgParserEventType.ReadTabelError, ConifgParserEventType.TsNotMatch]) {
    parser.addListener(event, (_event, [fault]) => fail(fault));
  }
  const id = ResourceManager.sInstance.load(path, BytesAsset, (error, asset) => {
    if (!asset) return fail(error);
    onLoaded?.();
    try {
      parser.parse(unpack(asset));
    } catch (fault) {
      fail(fault);
    }
  });
  return () => ResourceManager.sInstance.stopLoad(id);
}
