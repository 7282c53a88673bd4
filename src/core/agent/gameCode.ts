import { loadAllClasses } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { HostState, State } from "@/extension/basecore/state";
import { host } from "@/platform/host";

type Callback = () => void;

const newPart = () => ({ isLoaded: false, isLoading: false, callbacks: [] as Callback[] });
/** The parts of the code by the function that loads them. A restart runs the main part again, but not the others. */
const parts = { loadMain: new State(newPart), loadScreens: new HostState(newPart), loadMapEditor: new HostState(newPart) } as const;

/** Calls back once a part of the code is loaded. The first call starts the loading. */
function whenPartLoaded(loader: keyof typeof parts, callback: Callback): void {
  const part = parts[loader].value;
  if (part.isLoaded) return callback();
  part.callbacks.push(callback);
  if (part.isLoading) return;
  part.isLoading = true;
  const done = (): void => {
    // The client may have restarted meanwhile.
    if (part !== parts[loader].value) return;
    part.isLoaded = true;
    for (const waiting of part.callbacks.splice(0)) Stage.Ins.guard(waiting);
  };
  const load = host.now[loader];
  if (load) load(done);
  else done();
}

/** Calls back once the game behind the login screen is loaded. */
export const whenGameLoaded = (callback: Callback): void => whenPartLoaded("loadMain", callback);

/** Calls back once all other screens are loaded. */
export const whenScreensLoaded = (callback: Callback): void => whenPartLoaded("loadScreens", callback);

export const whenMapEditorLoaded = (callback: Callback): void => whenPartLoaded("loadMapEditor", callback);

/** Whether an unknown class may still be loaded. */
export const areScreensComing = (): boolean => !!host.now.loadScreens && !parts.loadScreens.value.isLoaded;

loadAllClasses.fill(() => new Promise((done) => whenScreensLoaded(done)));
