import { agentPorts } from "@/core/agent/AgentMgr";
import { onceReconnected } from "@/core/manager/renewal";
import { State } from "@/extension/basecore/state";
import { type Asked, Outcome } from "@/extension/socket/Asked";

const pending = new State(() => new Map<string, Asked>());

/** Sends a request, unless the same one is still under way. Then it returns that one. */
export function requestOnce<A extends Asked | undefined>(what: string, ask: () => A): Asked | A {
  const known = pending.value.get(what);
  const asked = known ?? ask();
  if (asked && !known) addPending(what, asked);
  return asked;
}

/** Buys something whose price rises, unless the last purchase is under way: only its reply tells the new price. */
export function buyUnlessPending(what: string, buy: () => Asked | void): boolean {
  const key = `buy ${what}`;
  if (pending.value.has(key)) return false;
  const asked = buy();
  if (asked) addPending(key, asked);
  return true;
}

function addPending(what: string, asked: Asked): void {
  pending.value.set(what, asked);
  whenOutcomeKnown(asked, () => pending.value.delete(what));
}

/** Calls `then` once a request's outcome is certain. After a timeout it sends a ping: a late reply comes before the ping's, or never. */
export function whenOutcomeKnown(asked: Asked, then: () => void): void {
  asked.whenEnded((outcome) => {
    if (outcome === Outcome.Timeout) whenOutcomeKnown(agentPorts.proxies().LoginGame.PingRequest({}), then);
    else if (outcome === Outcome.Lost) onceReconnected(then);
    else then();
  });
}
