type Handler = (...args: never[]) => void;

/** Node events by name. A handler may remove itself or others while an event is on its way. */
export class Emitter {
  private readonly table = new Map<string, { handler: Handler; owner: unknown }[]>();

  on(type: string, handler: Handler, owner?: unknown): void {
    this.table.set(type, [...(this.table.get(type) ?? []), { handler, owner }]);
  }

  off(type: string, handler: Handler, owner?: unknown): void {
    const remaining = (this.table.get(type) ?? []).filter((listener) => listener.handler !== handler || listener.owner !== owner);
    if (remaining.length) this.table.set(type, remaining);
    else this.table.delete(type);
  }

  offOwner(owner: unknown): void {
    for (const [type, listeners] of [...this.table]) {
      for (const listener of listeners) if (listener.owner === owner) this.off(type, listener.handler, owner);
    }
  }

  has(type: string): boolean {
    return this.table.has(type);
  }

  emit(type: string, ...args: unknown[]): void {
    for (const listener of this.table.get(type) ?? []) {
      if (this.table.get(type)?.includes(listener)) (listener.handler as (...args: unknown[]) => void).apply(listener.owner, args);
    }
  }
}
