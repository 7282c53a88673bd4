import { ins } from "@/extension/basecore/state";
import { type EventArgs, Listener } from "@/extension/eventListener/Listener";
import { type Catalogue, type Descriptor, define, type Fill, type MessageClass, messageName } from "@/extension/socket/fields";
import type { ProtoHandler } from "@/extension/socket/ProtoInfo";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { type Family, ModuleIds } from "./ModuleIds";

/** One method a request, named after it; requests without fields take no message. */
type Requests<C extends Catalogue> = {
  [K in keyof C as K extends `${infer Name}_${string}_C2S` ? `${Name}Request` : never]: C[K]["fields"] extends Record<string, never>
    ? (args?: EventArgs) => void
    : (message: Fill<InstanceType<C[K]>>, args?: EventArgs) => void;
};

type Incoming<K> = K extends `${infer Name}_${string}_S2C` ? Name : never;
type HandlerName<Name> = Name extends `${string}R` ? `${Name}Response` : Name extends `${string}P` ? `${Name}Push` : never;

/** What happens on replies and pushes: `GetHeroInfoRResponse` on the reply GetHeroInfoR, `OnNewDayPPush` on the push OnNewDayP. */
type Handlers<C extends Catalogue> = {
  [K in keyof C as HandlerName<Incoming<K>>]?: (message: InstanceType<C[K]> & { isDelay?: boolean }, args: EventArgs) => void;
};

// A conditional type, since only that is resolved early enough to give the handlers' parameters their types.
type HandlerTable<C extends Catalogue> = C extends unknown ? Handlers<C> & ThisType<Proxy<C>> : never;

type Proxy<C extends Catalogue> = Listener & { readonly _m: number; readonly _s: SocketMgr } & Requests<C>;

/**
 * Base class of a family's proxy: registers the messages of the catalogue on creation, sends the requests and runs the
 * handlers. Messages in `receiveErr` reach their handler with an `err` above 0 too.
 */
export function proxy<C extends Catalogue>(
  family: Family,
  catalogue: C,
  handlers: HandlerTable<C> = {} as never,
  receiveErr: readonly Incoming<keyof C>[] = [],
): { new (): Proxy<C> & Handlers<C>; readonly Ins: Proxy<C> & Handlers<C> } {
  const descriptors: Record<string, (() => Descriptor) | undefined> = define(catalogue);
  const messages = Object.entries(catalogue as unknown as Record<string, MessageClass>).map(([className, cls], index) => {
    const name = messageName(className);
    return { name, command: index + 1, cls, descriptor: descriptors[`${className}_Def`], isRequest: className.endsWith("_C2S") };
  });

  class FamilyProxy extends Listener {
    static get Ins(): FamilyProxy {
      return ins(this);
    }

    readonly _m = ModuleIds[family];
    readonly _s = SocketMgr.Ins;

    constructor() {
      super();
      this._s.registerModuleName(this._m, `${family}Proxy`);
      const all = handlers as Record<string, ProtoHandler | undefined>;
      for (const { name, command, cls, descriptor } of messages) {
        const handler = all[`${name}Response`] ?? all[`${name}Push`];
        const takesErrors = (receiveErr as readonly string[]).includes(name);
        this._s.register(this._m, command, name, cls, descriptor, handler?.bind(this), false, takesErrors);
      }
    }
  }

  Object.assign(FamilyProxy.prototype, handlers);
  for (const { name, command, descriptor, isRequest } of messages) {
    if (!isRequest) continue;
    const send = descriptor
      ? function (this: FamilyProxy, message: object, args?: EventArgs) {
          this._s.send(this._m, command, message, args);
        }
      : function (this: FamilyProxy, args?: EventArgs) {
          this._s.send(this._m, command, null, args);
        };
    Object.assign(FamilyProxy.prototype, { [`${name}Request`]: send });
  }
  return FamilyProxy as never;
}

/** The handler of a reply that only its request's callback waits for. */
export function callBack(message: object | undefined, [done]: EventArgs): void {
  if (typeof done === "function") done(message);
}
