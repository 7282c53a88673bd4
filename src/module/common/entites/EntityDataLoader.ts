import { ins, lasting } from "@/extension/basecore/state";
import type { BaseEntityDataLoader, IEntityData } from "./BaseEntityDataLoader";
import { CostList } from "./CostList";
import { entityPorts } from "./entities";
import { EntityGetWayType } from "./EntityActionType";
import { RewardList } from "./RewardList";

type LoaderClass = new (data: IEntityData) => BaseEntityDataLoader;

const classes = lasting(new Map<number, LoaderClass>());

/** Class decorator: what screens show of the entities of a type. */
export const RegisterEntityLoader = (type: number) => (cls: LoaderClass): void => void classes.set(type, cls);

/** Turns entities into what screens show of them, and compares costs with what the player holds. */
export class EntityDataLoader {
  static get Ins(): EntityDataLoader {
    return ins(EntityDataLoader);
  }

  /** None for a type that has nothing to show. */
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

  /** Whether the player can pay all of the triples at once; on request they are told what is short. */
  checkEnough(triples: Iterable<readonly number[]>, showTip = false, way = EntityGetWayType.Text): boolean {
    return new CostList([...triples].flat()).checkEnough(showTip, way);
  }
}

/** Whether the player can pay; who can't is told what is short, and where there is more of it. */
export const canPay = (costs: Iterable<readonly number[]>): boolean =>
  EntityDataLoader.Ins.checkEnough(costs, true, EntityGetWayType.Panel);

entityPorts.loader.fill((entity) => EntityDataLoader.Ins.getDataLoader(entity));
