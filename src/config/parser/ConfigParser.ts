import { State } from "@/extension/basecore/state";
import { mainTables } from "../mainTables";
import type { BundleHeader } from "./layout";
import { TableParser } from "./TableParser";

const version = new State(() => 0);

/** Parses the main bundle. */
export class ConfigParser extends TableParser {
  static get version(): number {
    return version.value;
  }

  protected readonly tables = mainTables;

  protected done(header: BundleHeader): void {
    version.value = header.version;
  }
}
