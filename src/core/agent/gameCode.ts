import { loadAllClasses } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { HostState, State } from "@/extension/basecore/state";
import { host } from "@/platform/host";

type Call = () => void;

const part = () => ({ isLoaded: false, isLoading: false, waiting: [] as Call[] });
// A restart runs the main part again, but not the others.
const parts = { loadMain: new State(part), loadScreens: new HostState(part), loadMapEditor: new HostState(part) } as const;

/** Calls back once a part of the code is loaded. The first call starts the loading. */
function whenPartLoaded(loader: keyof typeof parts, call: Call): void {
  const run = parts[loader].value;
  if (run.isLoaded) return call();
  run.waiting.push(call);
  if (run.isLoading) return;
  run.isLoading = true;
  const done = (): void => {
    // The client may have restarted meanwhile.
    if (run !== parts[loader].value) return;
    run.isLoaded = true;
    for (const one of run.waiting.splice(0)) Stage.Ins.guard(one);
  };
  const load = host.now[loader];
  if (load) load(done);
  else done();
}

/** Calls back once the game behind the login screen is loaded. */
export const whenGameLoaded = (call: Call): void => whenPartLoaded("loadMain", call);

/** Calls back once all other screens are loaded. */
export const whenScreensLoaded = (call: Call): void => whenPartLoaded("loadScreens", call);

export const whenMapEditorLoaded = (call: Call): void => whenPartLoaded("loadMapEditor", call);

/** Whether an unknown class may still be loaded. */
export const areScreensComing = (): boolean => !!host.now.loadScreens && !parts.loadScreens.value.isLoaded;

loadAllClasses.fill(() => new Promise((done) => whenScreensLoaded(done)));
