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

/** Units a second of those who go back to their places. */
const MOVE_BACK_SPEED = 1600;

const { createParser } = BehaviorTreeParserFactory;

const sequence = new SequenceBtNodeVo();
const always = new TrueBtNodeVo();
const missing = new SkillMissingBtNodeVo();
const hits = node(HitBtNodeVo, { Type: CompositeType.Sequence, IsMerge: true, MergeCount: 1 });
const back = node(PlayNextSkillBtNodeVo, { Child: node(MoveBackBtNodeVo, { Speed: MOVE_BACK_SPEED }) });
const counts = node(BattleSkillPlayDoneBtNodeVo, { IsAction: false });
const done = new BattleSkillPlayDoneBtNodeVo();

function around(data: BaseBtNodeVo, ...children: BaseBtNodeParser[]): BaseBtNodeParser {
  const parser = createParser(data);
  for (const child of children) parser.addChild(child);
  return parser;
}

/** A skin may give a skill the looks of another. */
function looksOf({ skill: { skillId, sourceId } }: BattleResVo, context: BattleBuilderContext): BaseBtNodeVo {
  const skin = context.getHeroDermaCode(sourceId);
  const other = skin && SkillBaseLO.get(skillId)?.derma?.getArray().find((pair) => pair?.get(0) === skin)?.get(1);
  return SkillBTDataLoader.Ins.getSkillBtVo(other || skillId)?.Node ?? missing;
}

/** The results of each skill apart; what else they bring about belongs to the one before it. */
function castsOf(results: readonly BattleResVo[]): BattleResVo[][] {
  const casts: BattleResVo[][] = [];
  for (const one of results) {
    const { skillId, sourceId, effectId } = one.skill;
    const cast = casts.findLast(([first]) => first!.skill.skillId === skillId && first!.skill.sourceId === sourceId);
    if (skillId && (!cast || !effectId)) casts.push([one]);
    else (cast ?? casts.at(-1))?.push(one);
  }
  return casts;
}

function cast(results: readonly BattleResVo[], context: BattleBuilderContext): BaseBtNodeParser {
  const [first] = results;
  const entityID = first!.skill.sourceId;
  const looks = looksOf(first!, context);
  const group = createParser(hits);
  const shown = results.filter(({ skill }) => skill.skillId && skill.effectId);
  for (const result of shown.length ? shown : [first!]) group.addChild(createParser(looks, result));
  return around(
    sequence,
    createParser(node(EntityStartBtNodeVo, { entityID }), ...results),
    around(always, group),
    createParser(node(EntityEndBtNodeVo, { entityID })),
    createParser(back, first!),
  );
}

type Builder = (results: readonly BattleResVo[], context: BattleBuilderContext) => BaseBtNodeParser;

/** An action, with all others that it set off behind it. */
const action: Builder = (results, context) => around(sequence, ...castsOf(results).map((one) => cast(one, context)));
/** What happens by itself. */
const event: Builder = (results) => createParser(counts, ...results);

const builders: Record<BattleResTypes, Builder> = {
  [BattleResTypes.Skill]: action,
  [BattleResTypes.SkillAI]: action,
  [BattleResTypes.Buff]: event,
  [BattleResTypes.Unknown]: event,
  [BattleResTypes.Cmd]: (results, context) =>
    around(sequence, around(always, createParser(looksOf(results[0]!, context), ...results)), createParser(counts, ...results)),
};

/** Turns results into the trees that show them. */
export const BattleBuilderMgr = {
  /** The tree of one action of an entity, with all that it brought about; one beside the others keeps nobody waiting. */
  buildWithCommand: (results: readonly BattleResVo[], context: BattleBuilderContext, isBeside = false): BaseBtNodeParser =>
    around(sequence, builders[results[0]!.resType](results, context), createParser(isBeside ? counts : done, ...results)),

  /** The tree of one command of the player; none when there is nothing to show. */
  buildWithSingleCommand: (result: BattleResVo, context: BattleBuilderContext): BaseBtNodeParser | undefined =>
    result.target.entityId ? builders[BattleResTypes.Cmd]([result], context) : undefined,
};
