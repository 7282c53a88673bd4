import { RuneLO } from "@/config/equip";
import type { Attribute } from "@/config/table";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";

export const chosenAttrs = ({ choseAttr }: Rune): Attribute[] => [...(choseAttr ?? [])];

/** What a rune gives by itself. */
export const baseAttrs = ({ code = 0, attr }: Rune): readonly Attribute[] => (attr?.length ? [...attr] : (RuneLO.get(code)?.attr ?? []));

/** All that a rune gives. */
export const allAttrs = (rune: Rune): Attribute[] => [...(RuneLO.get(rune.code ?? 0)?.attr ?? []), ...chosenAttrs(rune)];
