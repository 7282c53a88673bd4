import { ins } from "@/extension/basecore/state";
import { type EventArgs, Listener } from "@/extension/eventListener/Listener";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { type Catalogue, type Command, commandsOf, type Fill } from "@/extension/socket/fields";
import type { ProtoHandler } from "@/extension/socket/ProtoInfo";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { type Answer, applyReply, heardRewards } from "@/module/common/entites/EntityDataParser";
import { type Family, ModuleIds } from "./ModuleIds";

type MessageOf<T> = T extends new () => infer M ? M : never;
type ReplyOf<C, Name extends string> = MessageOf<C[Extract<keyof C, `${Name}R_${string}_S2C`>]>;

/** Arguments that the client passes along with a request to its reply's handler. By convention the first is a callback for the reply. */
type Args<Reply> = readonly [
  done?: ((reply: Reply & Delayed) => void) | string | number | boolean | null | { readonly [key: string]: unknown },
  ...rest: unknown[],
];

/** A method for each request, named after it. Requests without fields take no message. */
type Requests<C> = {
  [K in keyof C as K extends `${infer Name}_${string}_C2S` ? `${Name}Request` : never]: K extends `${infer Name}_${string}_C2S`
    ? C[K] extends { readonly fields: Record<string, never> }
      ? (args?: Args<ReplyOf<C, Name>>) => SentRequest
      : (message: Fill<MessageOf<C[K]>>, args?: Args<ReplyOf<C, Name>>) => SentRequest
    : never;
};

type Incoming<K> = K extends `${infer Name}_${string}_S2C` ? Name : never;
type HandlerName<Name> = Name extends `${string}R` ? `${Name}Response` : Name extends `${string}P` ? `${Name}Push` : never;

/** `isDelay` marks a message whose content is part of the login data already; see `SocketMgr.isAlreadyApplied`. */
interface Delayed {
  isDelay?: boolean;
}

/** Handlers of replies and pushes: `GetHeroInfoRResponse` for the reply GetHeroInfoR, `OnNewDayPPush` for the push OnNewDayP. */
type Handlers<C> = {
  [K in keyof C as HandlerName<Incoming<K>>]?: (message: MessageOf<C[K]> & Delayed, args: EventArgs) => void;
};

// Only a conditional type is resolved early enough to infer the handlers' parameter types.
type HandlerTable<C> = C extends unknown ? Handlers<C> & ThisType<Proxy<C>> : never;

/** `_m` is the family's module id, `_s` the connection. */
type Proxy<C> = Listener & { readonly _m: number; readonly _s: SocketMgr } & Requests<C>;

/**
 * For listeners of an event that a reply causes: whether the request was about one of these subjects, given by its fields. The player may
 * have moved on to another one. Pushes always match.
 */
export function isReplyAbout<Request extends object = never>(...subjects: NoInfer<Fill<Request>>[]): boolean {
  const message = SocketMgr.Ins.answeredRequest?.message as Record<string, unknown> | null | undefined;
  if (!message) return true;
  const isInMessage = ([key, value]: [string, unknown]): boolean =>
    key in message && JSON.stringify(message[key]) === JSON.stringify(value);
  return subjects.some((subject) => Object.entries(subject).every(isInMessage));
}

interface ProxyOptions<C> {
  /** Messages that reach their handler even if `err` is above 0. */
  receiveErr?: readonly Incoming<keyof C>[];
  /** Replies that only run their handler, if any. Cost, callback and reward are up to that. */
  unsettled?: readonly Incoming<keyof C>[];
}

/**
 * Returns the base class of a family's proxy. It registers the family's messages, sends requests and runs handlers. For a reply, it first
 * applies the cost, then runs the handler and the request's callback, then shows the reward unless the handler took it.
 */
export function proxy<C extends Catalogue>(
  family: Family,
  catalogue: C,
  handlers: HandlerTable<C> = {} as never,
  { receiveErr = [], unsettled = [] }: ProxyOptions<C> = {},
): { new (): Proxy<C> & Handlers<C>; readonly Ins: Proxy<C> & Handlers<C> } {
  const methods: Record<string, ProtoHandler | undefined> = { ...handlers };
  const commands = commandsOf(catalogue);
  for (const { name } of commands.filter((command) => command.name.endsWith("R"))) {
    const handler = methods[`${name}Response`] ?? (() => {});
    methods[`${name}Response`] = (unsettled as readonly string[]).includes(name) ? handler : withSettlement(handler);
  }
  const requests = commands.filter(({ isRequest }) => isRequest).map((command) => [`${command.name}Request`, requestMethod(command)]);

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
        const handler = methods[`${name}Response`] ?? methods[`${name}Push`];
        const onMessage: ProtoHandler = (message, args) => {
          if ((message as Answer).clientReward instanceof Object && !this._s.isAlreadyApplied) heardRewards.value++;
          handler!.call(this, message, args);
        };
        this._s.register(this._m, number, name, cls, handler && onMessage, (receiveErr as readonly string[]).includes(name));
      }
    }
  }

  Object.assign(FamilyProxy.prototype, methods, Object.fromEntries(requests));
  return FamilyProxy as never;
}

/** Returns the method that sends a request. Requests without fields take no message. */
function requestMethod({ number, cls }: Command): (this: { _s: SocketMgr; _m: number }, ...args: never[]) => SentRequest {
  if (!Object.keys(cls.fields).length) {
    return function (args?: EventArgs) {
      return this._s.send(this._m, number, null, args);
    };
  }
  return function (message: object, args?: EventArgs) {
    return this._s.send(this._m, number, message, args);
  };
}

/** Wraps a reply's handler with cost, callback and reward. A refused reply has no cost and reward. */
function withSettlement(handler: ProtoHandler): ProtoHandler {
  return function (this: unknown, reply: Answer & { err?: number }, args) {
    const handle = (): void => {
      handler.call(this, reply, args);
      callBack(reply, args);
    };
    if (reply.err! > 0) handle();
    else applyReply(reply, handle);
  };
}

/** Passes a reply to the request's callback. */
export function callBack(reply: object | undefined, [done]: EventArgs): void {
  if (typeof done === "function") done(reply);
}
