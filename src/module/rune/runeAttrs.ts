import { RuneLO } from "@/config/equip";
import type { Attribute } from "@/config/table";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";

export const chosenAttrs = ({ choseAttr }: Rune): Attribute[] => [...(choseAttr ?? [])];

/** A rune's own attributes, or else those of its kind. */
export const baseAttrs = ({ code = 0, attr }: Rune): readonly Attribute[] => (attr?.length ? [...attr] : (RuneLO.get(code)?.attr ?? []));

/** What a rune adds to the totals: the attributes of its kind, and the chosen ones. */
export const allAttrs = (rune: Rune): Attribute[] => [...(RuneLO.get(rune.code ?? 0)?.attr ?? []), ...chosenAttrs(rune)];
