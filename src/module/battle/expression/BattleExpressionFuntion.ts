import type { ExpressionParser } from "@/extension/utils/ExpressionParser";

/** Adds the functions that skill formulas can call. */
export function BattleExpressionFuntion(parser: ExpressionParser): void {
  // Every skill counts as one with three effects.
  parser.addFunction("skillEffectNum", () => 3);
  parser.addFunction("readStringData", ([blackboard, key]) => (blackboard as { readStringData(key: string): unknown }).readStringData(key));
}
