import { ins, State } from "@/extension/basecore/state";
import { type EventArgs, Listener } from "@/extension/eventListener/Listener";
import type { Asked } from "@/extension/socket/Asked";
import { type Catalogue, type Command, commandsOf, type Fill } from "@/extension/socket/fields";
import type { ProtoHandler } from "@/extension/socket/ProtoInfo";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { type Answer, heardRewards, settleAnswer } from "@/module/common/entites/EntityDataParser";
import { type Family, ModuleIds } from "./ModuleIds";

type MessageOf<T> = T extends new () => infer M ? M : never;
type ReplyOf<C, Name extends string> = MessageOf<C[Extract<keyof C, `${Name}R_${string}_S2C`>]>;

/** What comes back to the reply's handler: by rule who waits for the reply, then what the handler wants to know. */
type Args<Reply> = readonly [
  done?: ((reply: Reply & Delayed) => void) | string | number | boolean | null | { readonly [key: string]: unknown },
  ...rest: unknown[],
];

/** One method a request, named after it; requests without fields take no message. */
type Requests<C> = {
  [K in keyof C as K extends `${infer Name}_${string}_C2S` ? `${Name}Request` : never]: K extends `${infer Name}_${string}_C2S`
    ? C[K] extends { readonly fields: Record<string, never> }
      ? (args?: Args<ReplyOf<C, Name>>) => Asked
      : (message: Fill<MessageOf<C[K]>>, args?: Args<ReplyOf<C, Name>>) => Asked
    : never;
};

type Incoming<K> = K extends `${infer Name}_${string}_S2C` ? Name : never;
type HandlerName<Name> = Name extends `${string}R` ? `${Name}Response` : Name extends `${string}P` ? `${Name}Push` : never;

/** `isDelay` is on a message that the login's data contain already; see `SocketMgr.contained`. */
interface Delayed {
  isDelay?: boolean;
}

/** What happens on replies and pushes: `GetHeroInfoRResponse` on the reply GetHeroInfoR, `OnNewDayPPush` on the push OnNewDayP. */
type Handlers<C> = {
  [K in keyof C as HandlerName<Incoming<K>>]?: (message: MessageOf<C[K]> & Delayed, args: EventArgs) => void;
};

// A conditional type, since only that is resolved early enough to give the handlers' parameters their types.
type HandlerTable<C> = C extends unknown ? Handlers<C> & ThisType<Proxy<C>> : never;

type Proxy<C> = Listener & { readonly _m: number; readonly _s: SocketMgr } & Requests<C>;

/** What was asked, by what comes back to the reply's handler. */
const messages = new State(() => new WeakMap<EventArgs, Record<string, unknown>>());
/** What has come back with the message that is being handled. */
const answered = new State<EventArgs>(() => []);

/**
 * For whoever hears of a reply by an event, since the player may look at something else by now: whether the request had the
 * fields of one of these subjects. Pushes and late replies can be about anything.
 */
export function isAbout(...subjects: Readonly<Record<string, unknown>>[]): boolean {
  const message = messages.value.get(answered.value);
  const isIn = ([key, value]: [string, unknown]): boolean => key in message! && JSON.stringify(message![key]) === JSON.stringify(value);
  return !message || subjects.some((subject) => Object.entries(subject).every(isIn));
}

/**
 * Base class of a family's proxy: registers the messages of the family's file on creation, sends the requests and runs
 * the handlers. A reply's cost counts before its handler runs; afterwards who waits for the reply hears of it, and the reward is
 * shown unless it has been taken. Those in `unsettled` do nothing but what their handler says. Messages in `receiveErr` reach
 * their handler with an `err` above 0 too.
 */
export function proxy<C extends Catalogue>(
  family: Family,
  catalogue: C,
  handlers: HandlerTable<C> = {} as never,
  receiveErr: readonly Incoming<keyof C>[] = [],
  unsettled: readonly Incoming<keyof C>[] = [],
): { new (): Proxy<C> & Handlers<C>; readonly Ins: Proxy<C> & Handlers<C> } {
  const own: Record<string, ProtoHandler | undefined> = { ...handlers };
  const commands = commandsOf(catalogue);
  for (const { name } of commands.filter((command) => command.name.endsWith("R"))) {
    const handler = own[`${name}Response`] ?? (() => {});
    own[`${name}Response`] = (unsettled as readonly string[]).includes(name) ? handler : settled(handler);
  }

  class FamilyProxy extends Listener {
    static get Ins(): FamilyProxy {
      return ins(this);
    }

    readonly _m = ModuleIds[family];
    readonly _s = SocketMgr.Ins;

    constructor() {
      super();
      this._s.registerModuleName(this._m, `${family}Proxy`);
      for (const { name, number, cls } of commands) {
        const handler = own[`${name}Response`] ?? own[`${name}Push`];
        const hear: ProtoHandler = (message, args) => {
          if ((message as Answer).clientReward instanceof Object && !this._s.contained) heardRewards.value++;
          const before = answered.value;
          answered.value = args;
          try {
            handler!.call(this, message, args);
          } finally {
            answered.value = before;
          }
        };
        this._s.register(this._m, number, name, cls, handler && hear, (receiveErr as readonly string[]).includes(name));
      }
    }
  }

  Object.assign(FamilyProxy.prototype, own, Object.fromEntries(commands.filter(({ isRequest }) => isRequest).map(request)));
  return FamilyProxy as never;
}

const request = ({ name, number, cls }: Command): [string, (this: { _s: SocketMgr; _m: number }, ...args: never[]) => Asked] => [
  `${name}Request`,
  Object.keys(cls.fields).length
    ? function (message: Record<string, unknown>, args: EventArgs = []) {
        messages.value.set(args, message);
        return this._s.send(this._m, number, message, args);
      }
    : function (args?: EventArgs) {
        return this._s.send(this._m, number, null, args);
      },
];

/** A refused reply brings nothing. */
function settled(handler: ProtoHandler): ProtoHandler {
  return function (this: unknown, reply: Answer & { err?: number }, args) {
    const handle = (): void => {
      handler.call(this, reply, args);
      callBack(reply, args);
    };
    if (reply.err! > 0) handle();
    else settleAnswer(reply, handle);
  };
}

/** Gives a reply to who waits for it. */
export function callBack(reply: object | undefined, [done]: EventArgs): void {
  if (typeof done === "function") done(reply);
}
