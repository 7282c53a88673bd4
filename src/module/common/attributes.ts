import type { HeroAttr } from "@/component/ui/HeroAttrItemComponent";
import type { Attribute } from "@/config/table";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { sumAttributes } from "@/rules/attributes";
import { openScreen } from "./openScreen";

/** Returns rows with name, icon and value. */
export const plainAttrRows = (attrs: Iterable<Attribute>): HeroAttr[] => Array.from(attrs, ([type, value]) => ({ type, value }));

/** Returns rows with a plus before the value, and the icon only if asked for. */
export const attrRows = (attrs: Iterable<Attribute>, { showAttrIcon = false } = {}): HeroAttr[] =>
  Array.from(attrs, ([type, value]) => ({ type, value, valuePrefix: "+", showAttrIcon }));

/** Shows the sum of attributes, or a message if there are none. */
export function showTotal(attrs: Iterable<Attribute>, emptyText: string): void {
  const sums = sumAttributes(attrs);
  if (sums.length) openScreen("HeroRuneAttrDetailView", attrRows(sums, { showAttrIcon: true }));
  else PopMgr.Ins.show(emptyText);
}
