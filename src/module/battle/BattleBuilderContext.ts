import { Dictionary } from "@/extension/basecore/Dictionary";

/** What the presentations of one battle have in common. */
export class BattleBuilderContext {
  private readonly skins = new Dictionary<number, number>();

  /** An entity without a skin has no entry. */
  setHeroDermaCode(entityId: number, code?: number): void {
    if (code) this.skins.add(entityId, code);
  }

  getHeroDermaCode(entityId: number): number | undefined {
    return this.skins.getValue(entityId);
  }

  clearHeroDermaCode(): void {
    this.skins.clear();
  }
}
