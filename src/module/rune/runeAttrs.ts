import type { HeroAttr } from "@/component/ui/HeroAttrItemComponent";
import { RuneLO } from "@/config/equip";
import type { Attribute } from "@/config/table";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";

export const attrRows = (attrs: Iterable<Attribute>, showAttrIcon = false): HeroAttr[] =>
  Array.from(attrs, ([type, value]) => ({ type, value, valuePrefix: "+", showAttrIcon, toFixed: 2 }));

export const chosenAttrs = ({ choseAttr }: Rune): Attribute[] => [...(choseAttr ?? [])];

/** What a rune gives by itself. */
export const baseAttrs = ({ code = 0, attr }: Rune): readonly Attribute[] => (attr?.length ? [...attr] : (RuneLO.get(code)?.attr ?? []));

/** What runes give together. */
export function totalAttrs(runes: Iterable<Rune>): Attribute[] {
  const sums = new Map<number, number>();
  for (const rune of runes) {
    const own = RuneLO.get(rune.code ?? 0)?.attr ?? [];
    for (const [type, value] of [...own, ...chosenAttrs(rune)]) sums.set(type, (sums.get(type) ?? 0) + value);
  }
  return [...sums];
}
