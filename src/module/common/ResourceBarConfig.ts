import { State } from "@/extension/basecore/state";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { openScreen } from "./openScreen";

/** Behaviour of a cell in the resource bar. */
export interface ResourceBarWay {
  /** Whether `openDetail` is available; always by default. */
  isOpen?(): boolean;
  openDetail?(): void;
  /** Whether the cell has a red dot. */
  hasDot?(): boolean;
  /** Calls `act` whenever `hasDot` may have changed. Returns a function that stops this. */
  watch?(act: () => void): () => void;
}

/** By entity type and code; features add their own. */
export const RESOURCE_BAR_WAY_CONFIG = new State((): Record<number, Record<number, ResourceBarWay>> => ({
  [Entity.EEntityTypeMoney]: {
    [Currency.EPropertyTypeDiamond]: { openDetail: () => openScreen("RechargeView") },
  },
}));

export function getResourceBarWay(type: number, code: number): ResourceBarWay {
  return RESOURCE_BAR_WAY_CONFIG.value[type]?.[code] ?? {};
}
