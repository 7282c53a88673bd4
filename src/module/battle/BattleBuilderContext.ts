import { Dictionary } from "@/extension/basecore/Dictionary";

/** Data shared by the presentations of one battle. */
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
