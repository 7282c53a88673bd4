import { HeroLO } from "@/config/hero";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { i18n } from "@/extension/language/i18n";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { SECTION_STEPS } from "@/rules/heroTransform";
import { command, json, number, numberOr } from "../gm/command";
import { addRewards, order, orderCommand } from "../gm/orders";
import { HeroModule } from "./HeroModule";

const SHIBA_NINJA = 41000001;

/** Returns the heroes that players can have. The table also contains enemies. */
const heroesOf = (star: number): HeroLO[] =>
  HeroLO.rows.filter(({ initStar, isVoidHero, isShow }) => initStar === star && !isVoidHero && isShow);

command("allNStartHero", { star: number }, ({ star }) => addRewards(heroesOf(star).map(({ code }) => [Entity.EEntityTypeHero, code, 1])));

// Players who have that dog get chips. A new one takes a free position.
command("addKind", {}, () =>
  order("addHeroNew", { code: SHIBA_NINJA, num: 1 }, ({ clientReward }) => {
    const { uuid, pos } = clientReward?.heros?.get(0) ?? {};
    const freePos = HeroModule.Ins.firstEmptyPos;
    if (uuid && !pos && freePos) HeroProxy.Ins.HeroPutOnRequest({ uuid, pos: freePos });
  }),
);

command("customTransformHero", { slot: numberOr(1), level: numberOr(1) }, ({ slot, level }) => {
  const uuid = HeroModule.Ins.uuidListOnPos[slot - 1];
  if (uuid) order("setHeroTransform", { uuid, level: SECTION_STEPS * level });
  else PopMgr.Ins.show(i18n("不存在对应位置英雄"));
});

function pairsOf(typed = ""): [type: number, value: number][] | undefined {
  const pairs = json<[number, number][]>(typed || "[]");
  return Array.isArray(pairs) && pairs.every(Array.isArray) ? pairs : undefined;
}

/** Attributes count in hundredths, rates in ten-thousandths. */
command("addAttr", { slot: number, pairs: pairsOf }, ({ slot: pos, pairs }) => {
  const attrs = new Dictionary<number, number>();
  for (const [type, value] of pairs) attrs.add(type, value);
  if (pos) TestProxy.Ins.AddAttrRequest({ pos, attrs });
});

orderCommand("ClearHeroBag");
