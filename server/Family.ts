import type { Catalogue, Fill } from "@/extension/socket/fields";
import { type Family as FamilyName, ModuleIds } from "@/proxy/ModuleIds";
import type { Session } from "./Session";

type Fields<C> = C extends new () => infer M ? Fill<M> : never;
type ReplyOf<C extends Catalogue, Name extends string, F extends string> = `${Name}R_${F}_S2C` extends keyof C ? C[`${Name}R_${F}_S2C`] : never;

/** One handler a request, named after it: takes the message and gives the reply's fields, an error code alone, or nothing for no reply. */
export type Handlers<C extends Catalogue, F extends string> = {
  [K in keyof C as K extends `${infer Name}_${F}_C2S` ? Name : never]?: (
    message: InstanceType<C[K]>,
    session: Session,
  ) => Fields<K extends `${infer Name}_${F}_C2S` ? ReplyOf<C, Name, F> : never> | number | undefined;
};

export interface Family {
  module: number;
  name: string;
  catalogue: Catalogue;
  handlers: Record<string, (message: object, session: Session) => object | number | undefined>;
}

/** A family's answers. Requests without a handler are refused with an error that the player reads. */
export function family<const F extends FamilyName, C extends Catalogue>(name: F, catalogue: C, handlers: NoInfer<Handlers<C, F>>): Family {
  return { module: ModuleIds[name], name, catalogue, handlers: handlers as unknown as Family["handlers"] };
}
