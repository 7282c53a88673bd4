import { PropertyColorLO } from "@/config/item";
import { State } from "@/extension/basecore/state";
import type { EventHandler } from "@/extension/eventListener/Listener";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { BagModule } from "../bag/BagModule";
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

/** By entity type and code; features add their own. What stands nowhere here is heard of through its holder alone. */
export const RESOURCE_BAR_WAY_CONFIG = new State((): Record<number, Record<number, ResourceBarWay>> => ({
  [Entity.EEntityTypeMoney]: {
    [Currency.EPropertyTypeDiamond]: { ...currencyWay(Currency.EPropertyTypeDiamond), openDetail: () => openScreen("RechargeView") },
  },
}));

export function getResourceBarWay(type: number, code: number): ResourceBarWay {
  return RESOURCE_BAR_WAY_CONFIG.value[type]?.[code] ?? (type === Entity.EEntityTypeMoney ? currencyWay : itemWay)(code);
}
