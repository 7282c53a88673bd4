import { RuneLO } from "@/config/equip";
import type { Attribute } from "@/config/table";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";

export const chosenAttrs = ({ choseAttr }: Rune): Attribute[] => [...(choseAttr ?? [])];

/** A rune's own attributes. */
export const baseAttrs = ({ code = 0, attr }: Rune): readonly Attribute[] => (attr?.length ? [...attr] : (RuneLO.get(code)?.attr ?? []));

/** A rune's own and chosen attributes. */
export const allAttrs = (rune: Rune): Attribute[] => [...(RuneLO.get(rune.code ?? 0)?.attr ?? []), ...chosenAttrs(rune)];
