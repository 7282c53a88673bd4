import { ErrorCodeLO } from "@/config/preload";
import { i18n } from "@/extension/language/i18n";
import type { IErrorParser } from "@/extension/socket/roles";

/** Shows the player the text of a server's error code. */
export class ProxyErrorParser implements IErrorParser {
  constructor(private readonly show: (notice: string) => void) {}

  error(_module: number, _command: number, code: number): void {
    const row = ErrorCodeLO.get(code);
    if (row && row.showServerMsg > 0) this.show(i18n(row.errorStr));
  }
}
