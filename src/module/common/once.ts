import { agentPorts } from "@/core/agent/AgentMgr";
import { onceReconnected } from "@/core/manager/reconnect";
import { firstTime } from "@/extension/basecore/firstTime";
import { State } from "@/extension/basecore/state";
import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";

const pendingRequests = new State(() => new Map<string, SentRequest>());

/** Whether the request with this key has been sent, and it isn't certain yet how it ends. */
export const isUnderWay = (key: string): boolean => pendingRequests.value.has(key);

/** Sends a request, unless the one with the same key is still under way. Then it returns that one. */
export function requestOnce<A extends SentRequest | undefined>(key: string, send: () => A): SentRequest | A {
  const pending = pendingRequests.value.get(key);
  if (pending) return pending;
  const request = send();
  if (request) addPending(key, request);
  return request;
}

/**
 * Buys something whose price rises, unless the last purchase is under way: only its reply tells the new price. Returns whether `buy` was
 * called.
 */
export function buyUnlessPending(name: string, buy: () => SentRequest | void): boolean {
  const key = `buy ${name}`;
  if (pendingRequests.value.has(key)) return false;
  const request = buy();
  if (request) addPending(key, request);
  return true;
}

function addPending(key: string, request: SentRequest): void {
  pendingRequests.value.set(key, request);
  whenOutcomeKnown(request, () => pendingRequests.value.delete(key));
}

/** Calls back once a request's outcome is certain. After a timeout it sends a ping: a late reply comes before the ping's, or never. */
export function whenOutcomeKnown(request: SentRequest, callback: () => void): void {
  const end = firstTime(callback);
  request.whenEnded((outcome) => {
    if (outcome === Outcome.Reply || outcome === Outcome.Refused) return end();
    onceReconnected(end);
    // The ping's reply may be late, too.
    if (outcome === Outcome.Timeout) agentPorts.proxies().LoginGame.PingRequest({}, [end]).keepsArgs = true;
  });
}
