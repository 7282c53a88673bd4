import { type Catalogue, type Command, commandsOf, type Fill, type MessageClass } from "@/extension/socket/fields";
import { type Family as FamilyName, ModuleIds } from "@/proxy/ModuleIds";
import type { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Session } from "./Session";

type MessageOf<T> = T extends new () => infer M ? M : never;

/** One handler a request, named after it: takes the message and gives the reply's fields. */
export type Handlers<C> = {
  [K in keyof C as K extends `${infer Name}_${string}_C2S` ? Name : never]?: (
    message: MessageOf<C[K]>,
    session: Session,
  ) => (K extends `${infer Name}_${string}_C2S` ? Fill<MessageOf<C[Extract<keyof C, `${Name}R_${string}_S2C`>]>> : never) | void;
};

export interface Family {
  name: string;
  /** Its requests are refused until the player has opened this; `null` is always open. */
  feature: Feature | null;
  module: number;
  commands: readonly Command[];
  handlers: Record<string, ((message: object, session: Session) => object | void) | undefined>;
  /** Single requests that open otherwise. */
  locks?: Readonly<Record<string, Feature | null | undefined>>;
  /** Runs after the answer to a player's request of whatever family, and after what they have paid for has come. */
  after?(session: Session): void;
}

/**
 * A family's answers. A handler that can't do what is asked calls `refuse`, or something that does, such as `settle` and
 * `row`; a request without a handler is refused as not built. The player reads why.
 */
export function family<C extends Catalogue>(
  name: FamilyName,
  feature: Family["feature"],
  catalogue: C,
  handlers: NoInfer<Handlers<C>>,
  more?: { locks?: { [K in keyof NoInfer<Handlers<C>>]?: Feature | null }; after?: Family["after"] },
): Family {
  const answers = handlers as unknown as Family["handlers"];
  return { name, feature, module: ModuleIds[name], commands: commandsOf(catalogue), handlers: answers, ...more };
}

/** What a request lists: each once, and no more than a screen shows. */
export const listed = <T>(all: Iterable<T> = []): T[] => [...new Set(all)].slice(0, 100);

const declarations = import.meta.glob<Catalogue>("/src/proxy/proto/*Proto.ts", { eager: true });

/** Where each message belongs, whether its family answers here or not. */
const places = new Map(
  Object.entries(declarations).flatMap(([path, catalogue]) => {
    const module = ModuleIds[path.match(/(\w+)Proto\.ts$/)![1] as FamilyName];
    return commandsOf(catalogue).map(({ cls, number }) => [cls, { module, command: number }] as const);
  }),
);

export const placeOf = (cls: MessageClass): { module: number; command: number } => places.get(cls)!;
