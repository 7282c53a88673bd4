// Runs a server in a process of its own, and reports its address, its errors and its slow requests.
import type { Family } from "../../server/Family";
import { startServer } from "../../server";
import { addDemo } from "../../server/demo";
import { difference } from "../../server/difference";
import { Store } from "../../server/store";
import { backgroundSteps } from "../../server/workAhead";
import type { HostMessage } from "./Host";

/** Milliseconds that one request may take, and that answering and saving all of them may take. */
const [LIMIT, ALL] = [50, 250];
/** Milliseconds between two checks of the saved game. */
const LOOK = 10_000;

const [folder, ...players] = process.argv.slice(2);
const tell = (told: HostMessage): void => void process.send!(told);

/**
 * Reports slow calls. Counts the shorter of real time and processor time, as other processes lengthen the one and garbage collection on
 * several cores the other.
 */
function timed<A extends unknown[], R>(what: string, act: (...args: A) => R, limit = LIMIT): (...args: A) => R {
  return (...args) => {
    const before = process.cpuUsage();
    const begun = performance.now();
    try {
      return act(...args);
    } finally {
      const { user, system } = process.cpuUsage(before);
      const spent = Math.round(Math.min((user + system) / 1000, performance.now() - begun));
      if (spent > limit) tell({ slow: what, spent });
    }
  };
}

const families = import.meta.glob<Family | undefined>("../../server/families/*.ts", { eager: true, import: "default" });
for (const family of Object.values(families).flatMap((one) => one ?? [])) {
  const { name, handlers, pushChanges } = family;
  for (const [request, handler] of Object.entries(handlers)) handlers[request] = timed(`${name}.${request}`, handler!);
  if (pushChanges) family.pushChanges = timed(`what follows in ${name}`, pushChanges);
}

const server = await startServer({ folder });
const { world } = server;
world.report = (_from, error) => tell({ fault: error instanceof Error ? error.stack! : String(error) });
for (const [i, name] of players.entries()) {
  if (world.accounts[name]) continue;
  addDemo(world, name, 90001 + i);
  const { [name]: account } = world.accounts;
  delete world.accounts[name];
  world.addAccount(name, account!);
}
// Does the background work first, as a running server would have.
world.run(() => void [...backgroundSteps(world)]);
world.saveNow();
world.checkTime = timed("the clock", world.checkTime.bind(world));
world.saveNow = timed("saving", world.saveNow.bind(world), ALL);

/** Reports changes that the store wasn't told of: they would be lost after a restart. */
setInterval(() => {
  world.saveNow();
  const played = { accounts: { ...world.accounts }, shared: world.shared };
  const { accounts, shared } = new Store<typeof played>({ accounts: {}, shared: {} }, folder).value;
  for (const all of [played.accounts, accounts]) delete all.demo;
  const lost = difference({ accounts, shared }, JSON.parse(JSON.stringify(played)) as typeof played);
  if (lost) tell({ fault: `not saved: ${JSON.stringify(lost).slice(0, 500)}` });
}, LOOK);
process.once("disconnect", () => process.exit());
tell({ url: server.url });
