import { basename } from "node:path";
import { type Catalogue, type Command, commandsOf, type Fill, type MessageClass } from "@/extension/socket/fields";
import { type Family as FamilyName, ModuleIds } from "@/proxy/ModuleIds";
import type { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Session } from "./Session";

type MessageOf<T> = T extends new () => infer M ? M : never;

/** One handler per request, by name: takes the message, returns the reply's fields. */
export type Handlers<C> = {
  [K in keyof C as K extends `${infer Name}_${string}_C2S` ? Name : never]?: (
    message: MessageOf<C[K]>,
    session: Session,
  ) => (K extends `${infer Name}_${string}_C2S` ? Fill<MessageOf<C[Extract<keyof C, `${Name}R_${string}_S2C`>]>> : never) | void;
};

export interface Family {
  name: string;
  /** The feature that a player must have unlocked for these requests; `null` for none. */
  feature: Feature | null;
  module: number;
  commands: readonly Command[];
  handlers: Record<string, ((message: object, session: Session) => object | void) | undefined>;
  /** Requests that need another feature, or none (`null`), by name. */
  locks?: Readonly<Record<string, Feature | null | undefined>>;
  /** Pushes what has changed for a player. Runs after their successful requests, of any family, and after other changes. */
  pushChanges?(session: Session): void;
}

/**
 * A family's handlers. To refuse a request, call `refuse` or something that does, such as `settle` or `row`; the player reads why. Requests
 * without a handler are refused as not built.
 */
export function family<C extends Catalogue>(
  name: FamilyName,
  feature: Family["feature"],
  catalogue: C,
  handlers: NoInfer<Handlers<C>>,
  more?: { locks?: { [K in keyof NoInfer<Handlers<C>>]?: Feature | null }; pushChanges?: Family["pushChanges"] },
): Family {
  const answers = handlers as unknown as Family["handlers"];
  return { name, feature, module: ModuleIds[name], commands: commandsOf(catalogue), handlers: answers, ...more };
}

/** Removes duplicates, and cuts a request's list to what a screen shows. */
export const limitList = <T>(entries: Iterable<T> = []): T[] => [...new Set(entries)].slice(0, 100);

const declarations = import.meta.glob<Catalogue>("/src/proxy/proto/*Proto.ts", { eager: true });

/** Module and command number of every message, handled here or not. */
const numbers = new Map(
  Object.entries(declarations).flatMap(([path, catalogue]) => {
    const name = basename(path, "Proto.ts") as FamilyName;
    const module = ModuleIds[name];
    return commandsOf(catalogue).map(({ cls, number }) => [cls, { module, command: number }] as const);
  }),
);

export const numbersOf = (cls: MessageClass): { module: number; command: number } => numbers.get(cls)!;
