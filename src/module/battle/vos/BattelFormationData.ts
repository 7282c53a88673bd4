import type { IEntityData } from "@/module/common/entites/BaseEntityDataLoader";

/** The members that the formation widget shows, by their positions from 1 on. */
export class BattelFormationData {
  list: (IEntityData & { pos: number })[] = [];
}
