import type { HeroAttr } from "@/component/ui/HeroAttrItemComponent";
import { SkillBaseLO } from "@/config/battle";
import { AvatarLO, HeroLO } from "@/config/hero";
import { HeroArtifactLO } from "@/config/heroArtifact";
import type { Attribute } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { i18n } from "@/extension/language/i18n";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import { BattleFormationModule } from "../battleFormation/BattleFormationModule";
import { HeroModule } from "../hero/HeroModule";
import { type AttrChange, attrChange } from "../hero/items/HeroUpgradeAttrItem";

/** Returns the name of the hero that gets a toy's extra bonus. */
export function favouriteHeroName({ exType }: HeroArtifactLO): string {
  const hero = exType ? HeroLO.rows.find(({ subType }) => subType === exType) : undefined;
  return AvatarLO.get(hero?.avatarCode ?? 0)?.name ?? "";
}

/** Where a toy is shown. */
export interface ToyContext {
  isHandBook?: boolean;
  toyInfo?: Toy;
  /** Uuid of the hero that can put it on or take it off. */
  heroUUid?: string;
  /** Id of the numbered team in which that hero can wear it. */
  teamId?: number;
  /** Code of the hero that wears another player's toy. */
  otherPlayerHeroCode?: number;
}

/** Whether the hero who wears a toy gets its extra bonus. In a numbered team, the one who wears it there counts. */
export function hasExtraBonus({ isHandBook, toyInfo = {}, heroUUid = "", teamId, otherPlayerHeroCode }: ToyContext): boolean {
  if (isHandBook) return true;
  const { exType } = HeroArtifactLO.get(toyInfo.code ?? 0) ?? {};
  let wearer = toyInfo.heroUuid;
  if (teamId !== undefined) {
    const isWornInTeam = BattleFormationModule.Ins.getTeamArtifacrt(teamId, toyInfo.uuid ?? "", heroUUid);
    wearer = isWornInTeam ? heroUUid : "";
  }
  if (!exType) return !!wearer;
  const code = (wearer && HeroModule.Ins.getHero(wearer)?.code) || otherPlayerHeroCode;
  return HeroLO.get(code ?? 0)?.subType === exType;
}

const attrsOf = (attrs: readonly Attribute[]): HeroAttr[] => attrs.map(([type, value]) => ({ type, value, toFixed: 0 }));

/** Returns the effects of a toy without a skill, as names and values. */
const effectsOf = ({ exSkillDesc }: HeroArtifactLO): { name: string; value: string }[] =>
  exSkillDesc.split(";").filter(Boolean).map((effect) => {
    const [name = "", value = ""] = effect.split(":");
    return { name, value };
  });

/** Returns a toy's bonuses for any hero (`attrs`), and those for the hero that it's made for (`exAttrs`). */
export function toyAttrs(row: HeroArtifactLO): { attrs: HeroAttr[]; exAttrs: HeroAttr[]; skill: SkillBaseLO | null } {
  const attrs = attrsOf(row.baseAttr);
  const exAttrs = attrsOf(row.exAttr);
  const effects = effectsOf(row).map(({ name, value }): HeroAttr => ({ type: 0, directNameTxt: name, directValue: value }));
  (row.exType ? exAttrs : attrs).push(...effects);
  return { attrs, exAttrs, skill: effects.length ? null : SkillBaseLO.get(row.exSkill?.at(-1) ?? 0) };
}

/** Returns the toys sorted by colour and stars, the best first. */
export function sortByQuality(toys: readonly Toy[]): Toy[] {
  const rowOf = ({ code = 0 }: Toy) => HeroArtifactLO.get(code) ?? { color: 0, sectionLevel: 0 };
  return [...toys].sort((a, b) => rowOf(b).color - rowOf(a).color || rowOf(b).sectionLevel - rowOf(a).sectionLevel);
}

/**
 * Returns the changes of a toy's attributes with the next star, those for its own hero last. At the last star these stay the same, and the
 * others have no next value.
 */
export function starChanges(row: HeroArtifactLO): AttrChange[] {
  const next = HeroArtifactLO.get(row.nextCode);
  const changesOf = (attrs: readonly Attribute[], nextAttrs: readonly Attribute[] = attrs): AttrChange[] =>
    attrs.map(([type, value]) => {
      const [, nextValue] = nextAttrs.find(([nextType]) => nextType === type) ?? [];
      return {
        ...attrChange(type, value, nextValue),
        name: GeneralConfig.getAttrName(type),
        nameColor: GeneralConfig.getAttrColor(type),
        needHide: nextValue === undefined,
      };
    });
  const effectChange = ({ name, value }: { name: string; value: string }): AttrChange => {
    const nextValue = next ? effectsOf(next).find((effect) => effect.name === name)?.value : value;
    const suffix = value.endsWith("%") ? "%" : "";
    return {
      name,
      leftAttr: Number.parseFloat(value),
      rightAttr: Number.parseFloat(nextValue ?? value),
      leftAttrSuffix: suffix,
      rightAttrSuffix: suffix,
      needHide: nextValue === undefined,
    };
  };
  const favourite = favouriteHeroName(row);
  const changes = [
    ...changesOf(row.baseAttr, next?.baseAttr ?? []),
    ...(favourite ? [{ name: i18n("属性激活限定"), leftAttr: 0, rightAttr: 0, words: favourite }] : []),
    ...changesOf(row.exAttr, next?.exAttr),
    ...effectsOf(row).map(effectChange),
  ];
  return changes.map((change) => ({ ...change, showBackground: true }));
}

/** Returns the skill that the next star improves, before and after; at the last star, all skills of the toy. */
export function starSkills({ nextCode, exSkill, exSkillDesc }: HeroArtifactLO): number[] {
  if (exSkillDesc || !exSkill) return [];
  if (!nextCode) return exSkill;
  const next = HeroArtifactLO.get(nextCode)?.exSkill ?? [];
  const changedPlace = exSkill.findIndex((code, i) => next[i] && next[i] !== code);
  return changedPlace < 0 ? [] : [exSkill[changedPlace]!, next[changedPlace]!];
}
