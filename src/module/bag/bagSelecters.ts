import type { BTN_COLOR } from "@/core/constant/ClientEnum";
import { lasting } from "@/extension/basecore/state";
import type { EventArgs, IListener } from "@/extension/eventListener/Listener";
import { type EColorType_Common_Enum as Quality, EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EItemUseType_Prop_Enum as UseType, EPropType_Prop_Enum as ItemType } from "@/proxy/proto/PropProto";
import type { IEntityDataLoader } from "../common/entites/entities";
import { openScreen } from "../common/openScreen";
import { MagicalModule } from "../magical/MagicalModule";
import { NoticeType } from "../notice/NoticeType";
import { BagModule, BOX_TYPES, canCombine, isBox } from "./BagModule";
import { ItemDataLoader } from "./ItemEntity";

/** The kinds of things in the bag, in the order of their tabs. */
export enum BAG_ITEM_TYPE {
  ITEM = 1,
  CHIP = 2,
  GIFT = 3,
  ARTIFACT = 4,
  MAGICAL = 5,
  RUNE = 6,
}

/** An event that changes a list. `newUuidOf` tells which uuid an entry has since, if it can have another record. */
type ListChange = readonly [source: IListener, event: number, newUuidOf?: (args: EventArgs, uuid: string) => string | undefined];

/** A tab of the bag, which lists loaders of one kind. */
export interface IBagSelecter {
  type: BAG_ITEM_TYPE;
  desc: string;
  icon: string;
  getAllInfo(): IEntityDataLoader[];
  /** Caption of the use button, which is hidden without one. */
  useText?(info: IEntityDataLoader): string | undefined;
  onUseBtnClick?(info: IEntityDataLoader): void;
  /** Yellow by default. */
  useColor?(info: IEntityDataLoader): BTN_COLOR;
  /** Whether the entry has a red dot. */
  isDue?(info: IEntityDataLoader): boolean;
  /** Key of the tab's red dot. */
  notice?: number;
  /** Events that change the list, besides those of the bag. */
  listChanges?(): readonly ListChange[];
  /** How many there are, and the limit. */
  capacity?(): readonly [held: number, most: number];
  /** Action for all entries at once. */
  allAction?: { text: string; run(): void };
}

const selecters = lasting(new Map<BAG_ITEM_TYPE, IBagSelecter>());

/** Adds a tab to the bag. Each feature adds its own. */
export function bagSelecter(selecter: IBagSelecter): void {
  selecters.set(selecter.type, selecter);
}

export const bagSelecters = (): IBagSelecter[] => [...selecters.values()].sort((a, b) => a.type - b.type);

export const QUALITIES: readonly Quality[] = [1, 2, 3, 4, 5, 6];

/** Tickets, which open the exchange panel. */
const TICKETS: readonly ItemType[] = [ItemType.EPropTypeMagicalExchange, ItemType.EPropTypeRuneExchange];
const isGift = (kind: ItemType): boolean => BOX_TYPES.includes(kind) || TICKETS.includes(kind);

const kindOf = (info: IEntityDataLoader): ItemType => (info as ItemDataLoader).config?.type ?? ItemType.EPropTypeGemeral;
const heldOf = (fits: (kind: ItemType) => boolean): IEntityDataLoader[] =>
  BagModule.Ins.allItems.getArray().filter((info) => fits(kindOf(info))).sort((a, b) => b.color - a.color || a.code - b.code);

/** Returns how many boxes of treasures there is room for, or undefined if that's enough for all. */
function roomFor({ pool, hasNum }: ItemDataLoader): number | undefined {
  const [type] = pool[0] ?? [];
  if (type !== Number(Entity.EEntityTypeMagical)) return undefined;
  const [held, most] = MagicalModule.Ins.capacity;
  const room = Math.max(0, most - held);
  return hasNum > room ? room : undefined;
}

bagSelecter({
  type: BAG_ITEM_TYPE.ITEM,
  desc: "材料",
  icon: "tab/common_btn_cailiao",
  getAllInfo: () => heldOf((kind) => kind !== ItemType.EPropTypeChip && !isGift(kind)),
  isDue: (info) => info instanceof ItemDataLoader && canCombine(info),
  useText(info) {
    if (kindOf(info) === ItemType.EPropTypeChip2) return "合 成";
    return (info as ItemDataLoader).config?.useType ? "使 用" : undefined;
  },
  onUseBtnClick: (itemInfo) => openScreen("BagNonselectableItemUsePanel", { itemInfo: itemInfo as ItemDataLoader }),
});

bagSelecter({
  type: BAG_ITEM_TYPE.CHIP,
  desc: "碎片",
  icon: "tab/common_btn_suipian",
  getAllInfo: () => heldOf((kind) => kind === ItemType.EPropTypeChip),
});

bagSelecter({
  type: BAG_ITEM_TYPE.GIFT,
  desc: "礼盒",
  icon: "tab/common_btn_lihe",
  getAllInfo: () => heldOf(isGift),
  notice: NoticeType.bagItemRedpoint,
  isDue: (info) => info instanceof ItemDataLoader && isBox(info),
  useText: () => "使 用",
  onUseBtnClick: (info) => {
    if (TICKETS.includes(kindOf(info))) return openScreen("ItemBeItemView", info as ItemDataLoader);
    const itemInfo = info as ItemDataLoader;
    const isChoice = kindOf(info) === ItemType.EPropTypeSelectBox && itemInfo.config?.useType === UseType.Direct;
    openScreen(isChoice ? "BagItemUseView" : "BagNonselectableItemUsePanel", { itemInfo, maxNum: roomFor(itemInfo) });
  },
});
