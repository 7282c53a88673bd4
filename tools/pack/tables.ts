import { createHash } from "node:crypto";
import { rmSync } from "node:fs";
import { mainTables } from "@/config/mainTables";
import { ConstLO, ErrorCodeLO } from "@/config/preload";
import type { AnyTable } from "@/config/table";
import { ZoneInfo } from "@/core/utils/ZoneConfig";
import { store } from "@/extension/zlib/compress";
import { save } from "../files";
import { packBundle } from "../tables/bundle";
import { checkData } from "../tables/check";
import { readData } from "../tables/data";

export const inputs = [
  "data", "src/config", "src/core/constant", "src/core/utils/ZoneConfig.ts", "src/extension/stream", "src/module/common/entites",
  "src/proxy/proto", "src/rules", "tools/tables",
];

const branch = "trunk";
const preloadTables = [ConstLO, ErrorCodeLO];

/** Packs the data files into the client's bundles. Writes the main one under its version's name, too, for the server to offer. */
export default function packTables(folder: string): void {
  const files = readData();
  checkData([...preloadTables, ...mainTables], files);

  const packed = (tables: readonly AnyTable[], version: number): Uint8Array => packBundle(tables, files, { branch, version });
  // Browsers cache tables by version, so the version is a hash of all content, including the columns.
  const digest = createHash("sha1").update(packed(preloadTables, 0)).update(packed(mainTables, 0)).digest();
  const version = digest.readUInt32LE() % 1_000_000;
  const main = store(packed(mainTables, version));
  save(`${folder}/resources/config/${branch}/config.bin`, main);
  save(`${folder}/login/config/${branch}/preload_config.bin`, store(packed(preloadTables, version)));

  rmSync("build/remote/config", { recursive: true, force: true });
  // All regions use the same tables.
  for (const region of new Set(Object.values(ZoneInfo).map(({ config }) => config))) {
    save(`build/remote/config/${region}/config.${version}.bin`, main);
  }
}
