import { lasting } from "./state";

// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type AnyClass<T = any> = abstract new (...args: any[]) => T;

const byName = lasting(new Map<string, AnyClass>());
const names = lasting(new Map<AnyClass, string>());

/** Class decorator: the class can be found, saved and opened by its name. */
export function RefClass<C extends AnyClass>(cls: C): void {
  const registered = byName.get(cls.name);
  if (registered && registered !== cls) throw new Error(`two classes are named ${cls.name}`);
  byName.set(cls.name, cls);
  names.set(cls, cls.name);
}

/** Classes by the name they are registered under. */
export const ClassUtils = {
  getClass<T = unknown>(name: string): (new () => T) | undefined {
    return byName.get(name) as (new () => T) | undefined;
  },

  getIns<T = unknown>(name: string): T | undefined {
    const cls = ClassUtils.getClass<T>(name);
    return cls && new cls();
  },

  /** The registered classes that derive from a class. */
  getSubclasses<T>(base: AnyClass<T>): (new () => T)[] {
    return [...byName.values()].filter((cls) => cls.prototype instanceof base) as (new () => T)[];
  },

  /** The name of a class or of an object's class; an unregistered subclass answers with its own class name. */
  getClassName(target: AnyClass | object | string): string {
    if (typeof target === "string") return target;
    const cls = (typeof target === "function" ? target : target.constructor) as AnyClass;
    return names.get(cls) ?? cls.name;
  },
};
