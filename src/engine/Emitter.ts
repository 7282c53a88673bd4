type Handler = (...args: never[]) => void;

/** Node events by name. A handler may remove itself or others while an event is on its way. */
export class Emitter {
  private readonly table = new Map<string, { handler: Handler; owner: unknown }[]>();

  on(type: string, handler: Handler, owner?: unknown): void {
    this.table.set(type, [...(this.table.get(type) ?? []), { handler, owner }]);
  }

  off(type: string, handler: Handler, owner?: unknown): void {
    const left = (this.table.get(type) ?? []).filter((s) => s.handler !== handler || s.owner !== owner);
    if (left.length) this.table.set(type, left);
    else this.table.delete(type);
  }

  offOwner(owner: unknown): void {
    for (const [type, list] of [...this.table]) for (const s of list) if (s.owner === owner) this.off(type, s.handler, owner);
  }

  has(type: string): boolean {
    return this.table.has(type);
  }

  emit(type: string, ...args: unknown[]): void {
    for (const s of this.table.get(type) ?? []) {
      if (this.table.get(type)?.includes(s)) (s.handler as (...a: unknown[]) => void).apply(s.owner, args);
    }
  }
}
