import { deflateSync, inflateSync } from "fflate";
import { BinaryWriter } from "@/extension/stream/BinaryWriter";
import { QuickLZ } from "@/extension/zlib/QuickLZ";

/** Rows of a table: counters, codes, prices and names. */
const table = new BinaryWriter();
for (let i = 0, seed = 1; table.length < 4 << 20; i++) {
  seed = (seed * 48_271) % 2_147_483_647;
  for (const value of [i, 1000 + (i % 90), seed % 1000, (seed >> 8) % 12, i % 5 ? 0 : seed]) table.writeInt(value);
  table.writeString(`[[3,${10_000 + (seed % 700)},${(seed >> 4) % 50}],[1,${seed % 9},${i * 10}]]`);
  table.writeString(`英雄技能${seed % 300}：造成${(seed >> 6) % 400}%伤害`);
}
const packed = QuickLZ.compress(table.sourceBuffer);
const deflated = deflateSync(table.sourceBuffer);

export const name = "decompress 4 MB of tables, against inflate";
export const maxRatio = 1;
export const ours = (): unknown => QuickLZ.decompress(packed);
export const peer = (): unknown => inflateSync(deflated, { out: new Uint8Array(table.length) });
