import type { Triple } from "@/config/table";
import { uniques } from "@/rules/activity/gifts";
import { HANGER } from "../../summoner/items";
import { giftRun, type Pack } from "../giftRun";
import { DIAMOND, packFor, RED_CHIP, TICKET } from "../packs";

const [HERO, SKIN, TRAINER_SKIN] = [4, 10, 11];
/** In items of their own, which the wardrobe takes. */
export const SKIN_ITEMS = { shadow: 54700601, stars: 54700602 };
const hanger = (num: number): Triple => [3, HANGER, num];

const packs = (...all: [title: string, price: number, look: readonly unknown[], ...rewards: Triple[]][]): Pack[] =>
  all.map(([title, price, look, ...rewards]) => ({ title, price, look, rewards }));

export default [
  giftRun({
    code: 45006, entrance: 22, after: 30, days: 14, title: "虚空来客", banner: "它们只在夜里出现",
    help: "每位来客只能带回家一次。已经拥有的狗将不能重复购买。", look: ["crescent-moon", "purple"],
    packs: packs(
      ["星空萨摩", 198, [41001100, "stars", "虚空狗将，毛里藏着一整片星空。"], [HERO, 41001100, 1], ...packFor(30, DIAMOND, TICKET)],
      ["暗影灵缇", 198, [41001000, "shadow", "虚空狗将，只看得见影子。"], [HERO, 41001000, 1], ...packFor(30, DIAMOND, TICKET)],
      ["博美公主", 98, [41000601, "rose", "一声撒娇，全队满血。"], [HERO, 41000601, 1], ...packFor(30, DIAMOND, RED_CHIP)],
    ),
  }, uniques),
  giftRun({
    code: 46006, entrance: 22, after: 30, days: 14, title: "时装精品", banner: "换上新衣，再出发", look: ["t-shirt", "pink"],
    packs: packs(
      ["冰雪公主", 68, [1107, "snow", "传说"], [SKIN, 1107, 1], ...packFor(12, DIAMOND)],
      ["太空将军", 68, [1109, "shadow", "传说"], [SKIN, 1109, 1], ...packFor(12, DIAMOND)],
      ["太空领航员", 98, [100005, "stars", "训练师时装", 1], [TRAINER_SKIN, 100005, 1], hanger(2)],
    ),
  }, uniques),
  giftRun({
    code: 47006, entrance: 22, after: 30, days: 14, title: "虚空礼装", banner: "献给虚空的两位客人",
    help: "每套礼装只能购买一次。购买后，狗将就能在皮肤衣橱里换上它。", look: ["top-hat", "night"],
    packs: packs(
      ["暗影礼装", 128, [1111, "shadow"], [3, SKIN_ITEMS.shadow, 1], ...packFor(18, DIAMOND, TICKET)],
      ["星河礼装", 128, [1112, "stars"], [3, SKIN_ITEMS.stars, 1], ...packFor(18, DIAMOND, TICKET)],
    ),
  }, uniques),
];
