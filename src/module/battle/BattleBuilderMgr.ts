import { SkillBaseLO } from "@/config/battle";
import { type BaseBtNodeParser, type BaseBtNodeVo, BehaviorTreeParserFactory, node } from "@/core/behavior_tree/BtNode";
import { SequenceBtNodeVo } from "@/core/behavior_tree/composites";
import { HitBtNodeVo, TrueBtNodeVo } from "@/core/behavior_tree/decorators";
import { CompositeType } from "@/core/behavior_tree/types";
import type { BattleBuilderContext } from "./BattleBuilderContext";
import { BattleSkillPlayDoneBtNodeVo, EntityEndBtNodeVo, EntityStartBtNodeVo, SkillMissingBtNodeVo } from "./behavior/marks";
import { MoveBackBtNodeVo, PlayNextSkillBtNodeVo } from "./behavior/moves";
import { SkillBTDataLoader } from "./SkillBTDataLoader";
import { BattleResTypes, type BattleResVo } from "./vos/BattleResVo";

/** Speed at which fighters return to their places, in pixels per second. */
const MOVE_BACK_SPEED = 1600;

const { createParser } = BehaviorTreeParserFactory;

const sequence = new SequenceBtNodeVo();
const always = new TrueBtNodeVo();
const missing = new SkillMissingBtNodeVo();
const hits = node(HitBtNodeVo, { Type: CompositeType.Sequence, IsMerge: true, MergeCount: 1 });
const back = node(PlayNextSkillBtNodeVo, { Child: node(MoveBackBtNodeVo, { Speed: MOVE_BACK_SPEED }) });
const settle = node(BattleSkillPlayDoneBtNodeVo, { IsAction: false });
const endAction = new BattleSkillPlayDoneBtNodeVo();

function withChildren(data: BaseBtNodeVo, ...children: BaseBtNodeParser[]): BaseBtNodeParser {
  const parser = createParser(data);
  for (const child of children) parser.addChild(child);
  return parser;
}

/** Returns a skill's presentation, which may depend on the skin. */
function looksOf({ skill: { skillId, sourceId } }: BattleResVo, context: BattleBuilderContext): BaseBtNodeVo {
  const skin = context.getHeroDermaCode(sourceId);
  // Pairs of a skin and the skill whose presentation it uses.
  const skinSkills = (skin && SkillBaseLO.get(skillId)?.derma?.getArray()) || [];
  const skinSkill = skinSkills.find((pair) => pair?.get(0) === skin)?.get(1);
  return SkillBTDataLoader.Ins.getSkillBtVo(skinSkill || skillId)?.Node ?? missing;
}

/** Groups results by cast. Results without a skill belong to the cast before them. */
function castsOf(results: readonly BattleResVo[]): BattleResVo[][] {
  const casts: BattleResVo[][] = [];
  for (const result of results) {
    const { skillId, sourceId, effectId } = result.skill;
    const sameCast = casts.findLast(([first]) => first!.skill.skillId === skillId && first!.skill.sourceId === sourceId);
    // The caster's own result comes first, and names no effect.
    const isNewCast = skillId && (!sameCast || !effectId);
    if (isNewCast) casts.push([result]);
    else (sameCast ?? casts.at(-1))?.push(result);
  }
  return casts;
}

function buildCast(results: readonly BattleResVo[], context: BattleBuilderContext): BaseBtNodeParser {
  const [first] = results;
  const entityID = first!.skill.sourceId;
  const looks = looksOf(first!, context);
  const group = createParser(hits);
  const effectResults = results.filter(({ skill }) => skill.skillId && skill.effectId);
  for (const result of effectResults.length ? effectResults : [first!]) group.addChild(createParser(looks, result));
  return withChildren(
    sequence,
    createParser(node(EntityStartBtNodeVo, { entityID }), ...results),
    withChildren(always, group),
    createParser(node(EntityEndBtNodeVo, { entityID })),
    createParser(back, first!),
  );
}

type Builder = (results: readonly BattleResVo[], context: BattleBuilderContext) => BaseBtNodeParser;

/** An action, followed by those that it triggered. */
const action: Builder = (results, context) => withChildren(sequence, ...castsOf(results).map((cast) => buildCast(cast, context)));
/** Results without an action, such as those of buffs. */
const event: Builder = (results) => createParser(settle, ...results);

const builders: Record<BattleResTypes, Builder> = {
  [BattleResTypes.Skill]: action,
  [BattleResTypes.SkillAI]: action,
  [BattleResTypes.Buff]: event,
  [BattleResTypes.Unknown]: event,
  [BattleResTypes.Cmd]: (results, context) =>
    withChildren(sequence, withChildren(always, createParser(looksOf(results[0]!, context), ...results)), createParser(settle, ...results)),
};

/** Turns results into the trees that show them. */
export const BattleBuilderMgr = {
  /** Builds the tree of an entity's action and all that it triggered. With `isBeside`, no other action waits for it. */
  buildWithCommand: (results: readonly BattleResVo[], context: BattleBuilderContext, { isBeside = false } = {}): BaseBtNodeParser =>
    withChildren(sequence, builders[results[0]!.resType](results, context), createParser(isBeside ? settle : endAction, ...results)),

  /** Builds the tree of a player's command, or returns undefined if there is nothing to show. */
  buildWithSingleCommand: (result: BattleResVo, context: BattleBuilderContext): BaseBtNodeParser | undefined =>
    result.target.entityId ? builders[BattleResTypes.Cmd]([result], context) : undefined,
};
