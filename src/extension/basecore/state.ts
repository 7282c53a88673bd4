/**
 * Everything the running client remembers outside its objects lives here: single instances (`ins`) and
 * module state (`State`). `resetAll` forgets it all, for a restart in the same page and between test files.
 */
type Class<T> = new () => T;

/** Marks a module's value that `resetAll` keeps: it's filled as modules load, or exists once per page. */
export const lasting = <T>(value: T): T => value;

const instances = lasting(new Map<Class<object>, object>());
const states = lasting(new Set<State<unknown>>());

/** The one instance of a class, created on first use. */
export function ins<T extends object>(cls: Class<T>): T {
  let instance = instances.get(cls) as T | undefined;
  if (!instance) {
    instance = new cls();
    instances.set(cls, instance);
  }
  return instance;
}

/** The instance of a class if it has been created already. */
export function existingInstance<T extends object>(cls: Class<T>): T | undefined {
  return instances.get(cls) as T | undefined;
}

/** Returns all instances and state values, to search them for memory leaks. */
export const allStateValues = (): unknown[] => [...instances.values(), ...[...states].map((state) => state.value)];

/** A module's mutable value, made on first use and forgotten by `resetAll`. */
export class State<T> {
  private box: { value: T } | undefined;

  constructor(private readonly make: () => T) {
    states.add(this as State<unknown>);
  }

  get value(): T {
    this.box ??= { value: this.make() };
    return this.box.value;
  }

  set value(value: T) {
    this.box = { value };
  }

  reset(): void {
    this.box = undefined;
  }
}

/** A value provided by the host, such as its storage; a restart in the same page keeps it. */
export class HostState<T> extends State<T> {}

/** Disposes of all instances, last created first, and resets all states; `keepsHostState` leaves out each `HostState`. */
export function resetAll({ keepsHostState = false } = {}): void {
  const lastFirst = [...instances.values()].reverse();
  for (const instance of lastFirst) (instance as { dispose?(): void }).dispose?.();
  instances.clear();
  for (const state of states) {
    if (!keepsHostState || !(state instanceof HostState)) state.reset();
  }
}
