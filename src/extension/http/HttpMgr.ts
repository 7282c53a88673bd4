import { http } from "@/platform/http";
import { RefClass } from "../basecore/ClassUtils";
import { Dictionary } from "../basecore/Dictionary";
import { ins } from "../basecore/state";
import { BaseLog } from "../log/BaseLog";

export type HttpParams = Dictionary<string, string | number>;
export const httpParams = (values: Record<string, unknown>): HttpParams =>
  Dictionary.of(Object.entries(values).map(([name, value]) => [name, String(value)]));

/** Receives the error (null on success), the response's text and the caller's `context`. */
export type HttpCallback<C = unknown> = (error: Error | null, text: string, context: C) => void;

@RefClass
export class HttpMgr extends BaseLog {
  static get Ins(): HttpMgr {
    return ins(HttpMgr);
  }

  /** Uses https for all requests, whatever their address says. */
  isHttps = false;

  private closed = false;
  /** Matches characters that player names may not contain. With invisible ones, a name would look like another player's. */
  private readonly reg = /[^\p{L}\p{M}\p{N} _·-]|\p{Default_Ignorable_Code_Point}/u;
  private readonly rep_emoji = /\p{Extended_Pictographic}|[\u200d\u20e3\ufe0f]/u;

  /** Responses that arrive after a restart of the client are dropped. */
  get<C>(url: string, callback?: HttpCallback<C | undefined>, params?: HttpParams, context?: C): void {
    const done = (error: Error | null, text: string): void => {
      if (!this.closed) callback?.(error, text, context);
    };
    const answer = http.get(this.address(url, params)).then(
      ({ status, text }) => done(status < 400 ? null : new Error(`http ${status}`), text),
      (error: Error) => done(error, ""),
    );
    answer.catch((error) => this.logError(error));
  }

  dispose(): void {
    this.closed = true;
  }

  /** Whether a player's name may contain these characters. Without `check`, any may. */
  checkStrLegal(text: string, check: boolean): boolean {
    return !check || !(this.reg.test(text) || this.rep_emoji.test(text));
  }

  private address(url: string, params?: HttpParams): string {
    const query = [...(params ?? [])].map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(value)}`).join("&");
    let address = url;
    if (query) address += (url.includes("?") ? "&" : "?") + query;
    return this.isHttps ? address.replace(/^http:/, "https:") : address;
  }
}
