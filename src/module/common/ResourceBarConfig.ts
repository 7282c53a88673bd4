import { PropertyColorLO } from "@/config/item";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { State } from "@/extension/basecore/state";
import type { EventHandler } from "@/extension/eventListener/Listener";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Module } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { BagModule } from "../bag/BagModule";
import { touchGoldEventType } from "../touchGold/touchGoldEventType";
import { touchGoldModule } from "../touchGold/touchModule";
import { WalletModule } from "../wallet/WalletModule";
import { openScreen } from "./openScreen";

/** How a cell of the resource bar hears of its entity, and what it offers. */
export interface ResourceBarWay {
  addEvent(target: object, handler: EventHandler): void;
  removeEvent(target: object, handler: EventHandler): void;
  /** Without it the way is always open. */
  isOpen?(): boolean;
  openDetail?(): void;
  /** Whether a red dot calls for it. */
  isNews?(): boolean;
}

/** Some currencies count together with another one. */
function codesOf(code: number): number[] {
  const other = PropertyColorLO.find(Entity.EEntityTypeMoney, code)?.re_code;
  return other ? [code, other] : [code];
}

export const currencyWay = (code: number): ResourceBarWay => ({
  addEvent: (target, handler) => codesOf(code).forEach((one) => WalletModule.Ins.addListener(one, handler, target)),
  removeEvent: (target, handler) => codesOf(code).forEach((one) => WalletModule.Ins.removeListener(one, handler, target)),
});

export const itemWay = (code: number): ResourceBarWay => ({
  addEvent: (target, handler) => BagModule.Ins.addItemListen(code, handler, target),
  removeEvent: (target, handler) => BagModule.Ins.removeItemListen(code, handler, target),
});

/** Gold leads to the gold hand once that's open, with a dot while a free use waits. */
function goldWay(): ResourceBarWay {
  const purse = currencyWay(Currency.EPropertyTypeGold);
  return {
    addEvent(target, handler) {
      purse.addEvent(target, handler);
      touchGoldModule.Ins.addListener(touchGoldEventType.updateInfo, handler, target);
    },
    removeEvent(target, handler) {
      purse.removeEvent(target, handler);
      touchGoldModule.Ins.removeListener(touchGoldEventType.updateInfo, handler, target);
    },
    isOpen: () => UnlockMgr.Ins.checkPass(Module.TouchGoldHand).allow,
    openDetail: () => openScreen("TouchGoldView"),
    isNews: () => touchGoldModule.Ins.freeLeft > 0,
  };
}

/** By entity type and code; features add their own. What stands nowhere here is heard of through its holder alone. */
export const RESOURCE_BAR_WAY_CONFIG = new State((): Record<number, Record<number, ResourceBarWay>> => ({
  [Entity.EEntityTypeMoney]: {
    [Currency.EPropertyTypeDiamond]: { ...currencyWay(Currency.EPropertyTypeDiamond), openDetail: () => openScreen("RechargeView") },
    [Currency.EPropertyTypeGold]: goldWay(),
  },
}));

export function getResourceBarWay(type: number, code: number): ResourceBarWay {
  return RESOURCE_BAR_WAY_CONFIG.value[type]?.[code] ?? (type === Entity.EEntityTypeMoney ? currencyWay : itemWay)(code);
}
