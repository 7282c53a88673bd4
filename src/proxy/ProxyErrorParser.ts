import { ErrorCodeLO } from "@/config/preload";
import { PopMgr } from "@/core/popMessage/PopMgr";
import type { IErrorParser } from "@/extension/socket/roles";

/** Shows the player the text of a server's error code. */
export class ProxyErrorParser implements IErrorParser {
  error(_module: number, _command: number, code: number): void {
    const row = ErrorCodeLO.get(code);
    if (row && row.showServerMsg > 0) PopMgr.Ins.show(row.errorStr);
  }
}
