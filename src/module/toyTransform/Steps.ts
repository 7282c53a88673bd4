import { SkillBaseLO } from "@/config/battle";
import type { Attribute } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { i18n } from "@/extension/language/i18n";
import { ReformStep } from "@/rules/reform";
import { entriesOf } from "@/rules/treasures";
import { type AttrChange, changesByType } from "../hero/items/HeroUpgradeAttrItem";
import { NUMERALS } from "../heroTransform/HeroTransformUtil";
import { MagicalUtil } from "../magical/MagicalUtil";
import { type TransformTarget, TransformKind } from "./Targets";

/** Number of stages of a toy, and of a treasure for each star. */
export const STAGES = 5;
/** The last one is only for finished toys. */
export const STAGE_NAMES = ["模拟阶段", "实验阶段", "调试阶段", "测试阶段", "成品阶段", "改造完成"];

interface StepChange {
  rows: AttrChange[];
  /** New skills, or a skill before and after the step. */
  skills: number[];
}

type Bonuses = { readonly attr: readonly Attribute[] };

const changeRow = (name: string, leftAttr: number, rightAttr: number, suffix = ""): AttrChange => ({
  name, leftAttr, rightAttr, leftAttrSuffix: suffix, rightAttrSuffix: suffix,
});

/** Changes of the next step; `capName` labels the highest level. */
export function nextChange(target: TransformTarget, capName = i18n("等级上限")): StepChange {
  const { level, stage, star } = target;
  const next = target.stageRow(stage + 1);
  const changes = (before: Bonuses | undefined, after: Bonuses | undefined): AttrChange[] =>
    changesByType(before?.attr, after?.attr, (type) => ({ name: GeneralConfig.getAttrName(type) }))
      .filter(({ leftAttr, rightAttr }) => leftAttr !== rightAttr);
  switch (target.step) {
    case ReformStep.Level: {
      const attrRows = changes(target.levelRow(level), target.levelRow(level + 1));
      return { rows: [changeRow(i18n("等级"), level, level + 1), ...attrRows], skills: [] };
    }
    case ReformStep.Section: {
      const cap = target.stageRow(stage + 2)?.level;
      const capRows = cap ? [changeRow(capName, next!.level, cap)] : [];
      return { rows: [...capRows, ...changes(target.stageRow(stage), next)], skills: next?.exSkill?.filter(Boolean) ?? [] };
    }
    case ReformStep.Star: {
      const bonusAt = (starLevel: number): number => Math.floor(target.starRow(starLevel)?.attr ?? 0);
      return { rows: [changeRow(i18n("神器全属性提升"), bonusAt(star), bonusAt(star + 1), "%")], skills: skillPair(target) };
    }
    case ReformStep.Done:
      return { rows: [], skills: [] };
  }
}

/** Returns the first skill that the next star improves, before and after. */
function skillPair({ record, star }: TransformTarget): number[] {
  for (const [_position, { id, level }] of "entry" in record ? entriesOf(record) : []) {
    const newSkill = MagicalUtil.getMagicalTransformSkillCfg(id, star + 1);
    const oldSkill = MagicalUtil.getMagicalTransformSkillCfg(id, star) ?? MagicalUtil.getMagicalAttrUpStarCfg(id, level)?.skill;
    if (newSkill) return oldSkill ? [oldSkill, newSkill] : [newSkill];
  }
  return [];
}

/** Names a new skill, or one that improves, with its levels before and after. */
export const skillTitle = (skills: readonly number[]): string => {
  const [first, second] = skills.map((code) => SkillBaseLO.get(code));
  if (!first) return "";
  return second ? `${first.name} ${i18n`Lv.${first.level}`} → ${i18n`Lv.${second.level}`}` : first.name;
};

/** Names of the completed stage and, for toys, of the next one. */
export function stageTitle({ kind, stage, star }: TransformTarget): string {
  const name = (place: number): string => i18n(STAGE_NAMES[place]!);
  if (kind === TransformKind.Toy) return `${name(stage - 1)} → ${name(stage)}`;
  return name((stage - 1) % STAGES) + NUMERALS[star];
}
