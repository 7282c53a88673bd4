import { ins, lasting } from "@/extension/basecore/state";
import type { BaseEntityDataLoader, IEntityData } from "./BaseEntityDataLoader";
import { CostList } from "./CostList";
import { entityPorts } from "./entities";
import { EntityGetWayType } from "./EntityActionType";
import { RewardList } from "./RewardList";

type LoaderClass = new (data: IEntityData) => BaseEntityDataLoader;

const classes = lasting(new Map<number, LoaderClass>());

/** Class decorator: registers the loader for a type of entity. */
export const RegisterEntityLoader = (type: number) => (cls: LoaderClass): void => {
  classes.set(type, cls);
};

/** Creates the loaders with which screens show entities, and checks costs. */
export class EntityDataLoader {
  static get Ins(): EntityDataLoader {
    return ins(EntityDataLoader);
  }

  /** Returns undefined for types that aren't shown. */
  getDataLoader(data: IEntityData): BaseEntityDataLoader | undefined {
    const Loader = classes.get(data.type);
    return Loader && new Loader(data);
  }

  getDataLoaderByTypeCode(type: number, code: number): BaseEntityDataLoader | undefined {
    return this.getDataLoader({ type, code });
  }

  getRewardList(records: Iterable<IEntityData>): RewardList {
    return new RewardList([...records].flatMap(({ type, code, num = 0 }) => [type, code, num]));
  }

  /** Whether the player can pay all triples together. With `showTip` they are told what is missing. */
  checkEnough(triples: Iterable<readonly number[]>, showTip = false, way = EntityGetWayType.Text): boolean {
    return new CostList([...triples].flat()).checkEnough(showTip, way);
  }
}

/** Whether the player can pay. If not, a panel shows what is missing and how to get it. */
export const canPay = (costs: Iterable<readonly number[]>): boolean =>
  EntityDataLoader.Ins.checkEnough(costs, true, EntityGetWayType.Panel);

entityPorts.loader.fill((entity) => EntityDataLoader.Ins.getDataLoader(entity));
