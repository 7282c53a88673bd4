import { State } from "@/extension/basecore/state";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { openScreen } from "./openScreen";

/** What a cell of the resource bar offers. */
export interface ResourceBarWay {
  /** Without it the way is always open. */
  isOpen?(): boolean;
  openDetail?(): void;
  /** Whether a red dot calls for it. */
  isNews?(): boolean;
  /** Calls back whenever that may have changed; the answer ends it. */
  follow?(act: () => void): () => void;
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
