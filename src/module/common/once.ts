import { agentPorts } from "@/core/agent/AgentMgr";
import { onceRenewed } from "@/core/manager/renewal";
import { State } from "@/extension/basecore/state";
import { type Asked, Outcome } from "@/extension/socket/Asked";

const pending = new State(() => new Map<string, Asked>());

/** Asks for something unless that is under way already, however often its window has been opened since: one answer serves all. */
export function once<A extends Asked | undefined>(what: string, ask: () => A): Asked | A {
  const known = pending.value.get(what);
  const asked = known ?? ask();
  if (asked && !known) hold(what, asked);
  return asked;
}

/** Buys what costs more each time, unless the last purchase is still under way: only its answer tells what the next one costs. */
export function buyInTurn(what: string, buy: () => Asked | void): boolean {
  const key = `buy ${what}`;
  if (pending.value.has(key)) return false;
  const asked = buy();
  if (asked) hold(key, asked);
  return true;
}

function hold(what: string, asked: Asked): void {
  pending.value.set(what, asked);
  whenKnown(asked, () => pending.value.delete(what));
}

/** Once the server has said what became of a request. A late answer comes before that to a later request, or never. */
export function whenKnown(asked: Asked, then: () => void): void {
  asked.ended((outcome) => {
    if (outcome === Outcome.Timeout) whenKnown(agentPorts.proxies().LoginGame.PingRequest({}), then);
    else if (outcome === Outcome.Lost) onceRenewed(then);
    else then();
  });
}
