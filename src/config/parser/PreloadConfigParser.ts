import { State } from "@/extension/basecore/state";
import { ConstLO, ErrorCodeLO } from "../preload";
import type { BundleHeader } from "./layout";
import { TableParser } from "./TableParser";

const loadedHeader = new State<BundleHeader | undefined>(() => undefined);

/** Parses the tables that are needed before the login. */
export class PreloadConfigParser extends TableParser {
  static get branch(): string | undefined {
    return loadedHeader.value?.branch;
  }

  static get version(): number {
    return loadedHeader.value?.version ?? 0;
  }

  protected readonly tables = [ConstLO, ErrorCodeLO];

  protected done(header: BundleHeader): void {
    loadedHeader.value = header;
  }
}
