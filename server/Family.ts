import type { Catalogue, Fill } from "@/extension/socket/fields";
import { type Family as FamilyName, ModuleIds } from "@/proxy/ModuleIds";
import type { Session } from "./Session";

type Fields<C> = C extends new () => infer M ? Fill<M> : never;
type ReplyOf<C extends Catalogue, Name extends string, F extends string> = `${Name}R_${F}_S2C` extends keyof C
  ? C[`${Name}R_${F}_S2C`]
  : never;

/** One handler a request, named after it: takes the message and gives the reply's fields. */
export type Handlers<C extends Catalogue, F extends string> = {
  [K in keyof C as K extends `${infer Name}_${F}_C2S` ? Name : never]?: (
    message: InstanceType<C[K]>,
    session: Session,
  ) => Fields<K extends `${infer Name}_${F}_C2S` ? ReplyOf<C, Name, F> : never> | void;
};

export interface Family {
  module: number;
  name: string;
  catalogue: Catalogue;
  handlers: Record<string, ((message: object, session: Session) => object | void) | undefined>;
}

/**
 * A family's answers. A handler that can't do what is asked calls `refuse`, or something that does, such as `settle` and
 * `row`; a request without a handler is refused as not built. The player reads why.
 */
export function family<const F extends FamilyName, C extends Catalogue>(name: F, catalogue: C, handlers: NoInfer<Handlers<C, F>>): Family {
  return { module: ModuleIds[name], name, catalogue, handlers: handlers as unknown as Family["handlers"] };
}
