import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";
import { onceReconnected } from "./reconnect";

/**
 * Keeps the last sent version of lists that are always sent as a whole. Until the server answers, screens show it and further changes build
 * on it, as the server's own data are older.
 */
export class LastSent<T> {
  private readonly sentLists = new Map<number, { request: SentRequest; list: T }>();

  /** `onChange` is called when a list has to be redrawn. */
  constructor(private readonly onChange: (key: number) => void = () => {}) {}

  /** Returns the sent list, until the server's data are valid again. */
  of(key = 0): T | undefined {
    return this.sentLists.get(key)?.list;
  }

  keep(request: SentRequest, list: T, key = 0): SentRequest {
    const sent = { request, list };
    const previous = this.sentLists.get(key);
    if (previous) previous.request.allowsEqual = true;
    this.sentLists.set(key, sent);
    this.onChange(key);
    const forget = (): void => {
      if (this.sentLists.get(key) !== sent) return;
      this.sentLists.delete(key);
      this.onChange(key);
    };
    return request.whenEnded((outcome) => {
      // Only the data after the reconnect tell whether the server got the list.
      if (outcome === Outcome.Lost) onceReconnected(forget);
      else forget();
    });
  }
}
