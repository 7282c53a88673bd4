import { State } from "@/extension/basecore/state";
import { host } from "@/platform/host";

type Call = () => void;

const code = new State(() => ({ isHere: false, isComing: false, waiting: [] as Call[] }));

/** Calls back once the game's code is here, at once if it is. Who asks first has it fetched. */
export function withGame(call: Call): void {
  const run = code.value;
  if (run.isHere) return call();
  run.waiting.push(call);
  if (run.isComing) return;
  run.isComing = true;
  const done = (): void => {
    // The client may have begun anew meanwhile.
    if (run !== code.value) return;
    run.isHere = true;
    for (const one of run.waiting) one();
  };
  const { loadMain } = host.now;
  if (loadMain) loadMain(done);
  else done();
}
