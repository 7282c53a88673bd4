import { State } from "@/extension/basecore/state";
import { ConstLO, ErrorCodeLO } from "../preload";
import type { BundleHeader } from "./layout";
import { TableParser } from "./TableParser";

const header = new State<BundleHeader | undefined>(() => undefined);

/** Parses the tables that are needed before the login. */
export class PreloadConfigParser extends TableParser {
  static get branch(): string | undefined {
    return header.value?.branch;
  }

  static get version(): number {
    return header.value?.version ?? 0;
  }

  protected readonly tables = [ConstLO, ErrorCodeLO];

  protected done(read: BundleHeader): void {
    header.value = read;
  }
}
