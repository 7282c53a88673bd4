import type { ExpressionParser } from "@/extension/utils/ExpressionParser";

/** The functions that the formulas of skills may call. */
export function BattleExpressionFuntion(parser: ExpressionParser): void {
  parser.addFunction("skillEffectNum", () => 3);
  parser.addFunction("readStringData", ([blackboard, key]) => (blackboard as { readStringData(key: string): unknown }).readStringData(key));
}
