import type { IEntityData } from "@/module/common/entites/BaseEntityDataLoader";

/** Members shown by the formation widget. Positions start at 1. */
export class BattelFormationData {
  list: (IEntityData & { pos: number })[] = [];
}
