import { UIMgr } from "@/core/manager/UIMgr";
import { ins, lasting } from "@/extension/basecore/state";
import { UIEventType } from "@/extension/view/ViewEnums";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { CommonModule, CommonModuleEventType } from "./CommonModule";
import type { RewardCell } from "./CommonRewardBaseItem";
import type { IEntityDataLoader } from "./entites/entities";
import { EntityDataLoader } from "./entites/EntityDataLoader";
import { rewardPorts } from "./entites/EntityDataParser";
import type { ICommonRewardData } from "./entites/ICommonRewardData";

/** For an entity that is new to the player: returns a function that opens its presentation and returns that screen's name. */
type Present = (loader: IEntityDataLoader) => (() => string) | undefined;

/** Types whose amounts are added up. */
const COUNTED: readonly number[] = [Entity.EEntityTypeMoney, Entity.EEntityTypeExp, Entity.EEntityTypeItem];

const presenterByType = lasting(new Map<number, Present>());
const presentOf: Present = (loader) => presenterByType.get(loader.type)?.(loader);

/** Has the reward pop-up present new entities of a type, such as heroes. Returns a function that undoes this. */
export function addRewardPresenter(type: number, present: Present): () => void {
  presenterByType.set(type, present);
  return () => presenterByType.delete(type);
}

/** Merges cells of the same thing, if its type is in `COUNTED` and `isApart` doesn't hold for them. */
export function mergeCells<Cell extends { entityLoader: IEntityDataLoader }>(
  cells: readonly Cell[], isApart = (_cell: Cell): boolean => false,
): Cell[] {
  const firstCells = new Map<string, Cell>();
  return cells.filter((cell) => {
    const { type, code, num } = cell.entityLoader;
    if (!COUNTED.includes(type) || isApart(cell)) return true;
    const first = firstCells.get(`${type},${code}`);
    if (first) first.entityLoader = EntityDataLoader.Ins.getDataLoader({ type, code, num: first.entityLoader.num + num })!;
    else firstCells.set(`${type},${code}`, cell);
    return !first;
  });
}

/** The rewards in the pop-up. They count once the pop-up has closed or couldn't open. */
export class ShownRewards {
  static get Ins(): ShownRewards {
    return ins(ShownRewards);
  }

  records: readonly ICommonRewardData[] = [];
  /** Presentations of the rewards that were new when they came. */
  private readonly presenters = new Map<IEntityDataLoader, () => string>();

  constructor() {
    UIMgr.Ins.addListener(UIEventType.Close, this.onClosed, this);
  }

  /** Adds a record. A draw first applies and removes the earlier ones, unless all of those came unasked. */
  add(record: ICommonRewardData): void {
    if (record.mulConfig && this.records.some(({ isUnasked }) => !isUnasked)) this.applyRewards();
    this.records = [...this.records, record];
    const knownCodes = new Set([...this.presenters.keys()].map(({ code }) => code));
    const listPresenters = record.serverReward?.presenters;
    for (const loader of record.entityList?.entites ?? []) {
      if (knownCodes.has(loader.code)) continue;
      knownCodes.add(loader.code);
      const present = listPresenters ? listPresenters.get(loader.code) : presentOf(loader);
      if (present) this.presenters.set(loader, present);
    }
  }

  /** The cells to show. Amounts are added up, except for draws, which show each result. */
  get cells(): RewardCell[] {
    const cells = this.records.flatMap(({ entityList, converted }) =>
      (entityList?.cloneJsList() ?? []).map((entityLoader, i): RewardCell => ({ entityLoader, rate: 1, isConverted: converted?.has(i) })),
    );
    if (this.records.some(({ mulConfig }) => mulConfig)) return cells;
    return mergeCells(cells, ({ isConverted, entityLoader }) => !!isConverted || this.presenters.has(entityLoader));
  }

  /** Opens the presentation of a new reward. Returns the screen's name, or undefined. */
  present(loader: IEntityDataLoader): string | undefined {
    return this.presenters.get(loader)?.();
  }

  private onClosed(_event: number, [name]: [string, boolean?]): void {
    const last = this.records.at(-1);
    if (name !== "CommonRewardView" || !last) return;
    this.applyRewards();
    CommonModule.Ins.dispatchEvent(CommonModuleEventType.CloseCommonRewardView, last);
  }

  private applyRewards(): void {
    const { records } = this;
    this.records = [];
    this.presenters.clear();
    for (const { serverReward } of records) serverReward?.handleClientReward();
  }
}

rewardPorts.presentersOf.fill(({ rewardList }) => new Map(rewardList.entites.getArray().flatMap((loader) => {
  const present = presentOf(loader);
  return present ? [[loader.code, present]] : [];
})));
