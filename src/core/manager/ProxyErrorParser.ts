import { ErrorCodeLO } from "@/config/preload";
import { i18n } from "@/extension/language/i18n";
import { LogMgr } from "@/extension/log/LogMgr";
import type { IErrorParser } from "@/extension/socket/roles";

/** Shows the player the text of a server's error code. */
export class ProxyErrorParser implements IErrorParser {
  constructor(private readonly show: (notice: string) => void) {}

  error(module: number, command: number, code: number): void {
    const row = ErrorCodeLO.get(code);
    // Nothing tells the player why nothing happens. Errors are reported.
    if (!row) LogMgr.logError(`no text for error code ${code} of module ${module}, command ${command}`);
    if (row && row.showServerMsg > 0) this.show(i18n(row.errorStr));
  }
}
