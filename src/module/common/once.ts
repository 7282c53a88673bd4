import { agentPorts } from "@/core/agent/AgentMgr";
import { onceReconnected } from "@/core/manager/renewal";
import { State } from "@/extension/basecore/state";
import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";

const pending = new State(() => new Map<string, SentRequest>());

/** Sends a request, unless the same one is still under way. Then it returns that one. */
export function requestOnce<A extends SentRequest | undefined>(what: string, ask: () => A): SentRequest | A {
  const known = pending.value.get(what);
  const asked = known ?? ask();
  if (asked && !known) addPending(what, asked);
  return asked;
}

/** Buys something whose price rises, unless the last purchase is under way: only its reply tells the new price. */
export function buyUnlessPending(what: string, buy: () => SentRequest | void): boolean {
  const key = `buy ${what}`;
  if (pending.value.has(key)) return false;
  const asked = buy();
  if (asked) addPending(key, asked);
  return true;
}

function addPending(what: string, asked: SentRequest): void {
  pending.value.set(what, asked);
  whenOutcomeKnown(asked, () => pending.value.delete(what));
}

/** Calls `then` once a request's outcome is certain. After a timeout it sends a ping: a late reply comes before the ping's, or never. */
export function whenOutcomeKnown(asked: SentRequest, then: () => void): void {
  asked.whenEnded((outcome) => {
    if (outcome === Outcome.Timeout) whenOutcomeKnown(agentPorts.proxies().LoginGame.PingRequest({}), then);
    else if (outcome === Outcome.Lost) onceReconnected(then);
    else then();
  });
}
