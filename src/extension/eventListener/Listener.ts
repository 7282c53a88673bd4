import { Stage } from "@/engine/Stage";
import { type AnyClass, RefClass } from "../basecore/ClassUtils";
import { Dictionary } from "../basecore/Dictionary";
import { List } from "../basecore/List";
import { BaseLog } from "../log/BaseLog";
import { type IPoolInstance, PoolMgr } from "../pool/PoolMgr";

// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type EventArgs = any[];
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type EventHandler = (event: number, args: any) => void;

/** Argument types by event. */
export interface Events {
  readonly [event: number]: EventArgs;
}
/** The argument types of an enum's events: those in `Args`, none for the rest. */
export type Carries<E extends number, Args = object> = { readonly [K in E]: K extends keyof Args ? Args[K] : [] };
export type EventOf<S extends IListener> = keyof S["events"] & number;

/** An object that raises events. */
export interface IListener {
  readonly events: Events;
  addListener(event: number, handler: EventHandler, owner?: object): void;
  removeListener(event: number, handler: EventHandler, owner?: object): void;
  dispatchEvent(event: number, ...args: EventArgs): void;
}

/** One subscription. `reuseCount` changes when the pool reuses it, so that a running dispatch skips it. */
@RefClass
export class ListenerHandlerVo implements IPoolInstance {
  handler: EventHandler | undefined;
  target: object | undefined;
  reuseCount = 0;

  impl(): void {}

  recover(): void {
    this.handler = this.target = undefined;
    this.reuseCount++;
  }
}

/** Adds the event table to any base class. */
export function Listening<B extends AnyClass<object>>(Base: B) {
  abstract class Listening extends Base implements IListener {
    /** Only a type: a class declares its events here, so that senders and listeners are checked. */
    declare readonly events: Events;
    private subscriptions: Dictionary<number, List<ListenerHandlerVo>> | undefined;

    addListener<E extends keyof this["events"] & number>(
      event: E,
      handler: (event: E, args: this["events"][E]) => void,
      owner?: object,
    ): void {
      this.subscriptions ??= new Dictionary();
      if (!this.subscriptions.contains(event)) this.subscriptions.add(event, new List());
      const subscription = PoolMgr.Ins.impl(ListenerHandlerVo);
      subscription.handler = handler as EventHandler;
      subscription.target = owner;
      this.subscriptions.getValue(event)!.add(subscription);
    }

    removeListener(event: number, handler: EventHandler, owner?: object): void {
      const list = this.subscriptions?.getValue(event);
      const subscription = list?.removeAt(list.getIndexByFunc((entry) => entry.handler === handler && entry.target === owner));
      if (subscription) PoolMgr.Ins.recover(subscription);
    }

    /** An error in a handler stops neither the other handlers nor the caller. */
    dispatchEvent<E extends keyof this["events"] & number>(event: E, ...args: this["events"][E]): void {
      const list = this.subscriptions?.getValue(event)?.getArray();
      const calls = list?.map((subscription) => ({ subscription, reuseCount: subscription.reuseCount }));
      for (const { subscription, reuseCount } of calls ?? []) {
        // A handler may have removed a later one.
        if (subscription.reuseCount !== reuseCount) continue;
        Stage.Ins.guard(() => subscription.handler!.call(subscription.target, event, args));
      }
    }

    clearListeners(): void {
      this.subscriptions?.foreach((_event, list) => list.forEach((subscription) => PoolMgr.Ins.recover(subscription)));
      this.subscriptions = undefined;
    }
  }
  return Listening;
}

/** Base of managers, feature controllers and proxies. */
export class Listener extends Listening(BaseLog) {}

export enum SimpleEventType {
  Start = 0,
  Complete = 1,
}

export enum BaseModuleEventType {
  Update = 0,
}
