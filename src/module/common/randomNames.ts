import { i18n } from "@/extension/language/i18n";
import { RandomUtils } from "@/extension/utils/RandomUtils";

type Words = readonly { adjective: string; noun: string }[];

/** Returns an adjective and a noun. If any fit, they aren't longer than a name may be: some languages have long words. */
export function fittingName(rows: Words, maxLength: number, gap = ""): string {
  const [adjectives, nouns] = (["adjective", "noun"] as const).map((kind) => rows.flatMap((row) => (row[kind] ? i18n(row[kind]) : [])));
  const names = adjectives!.flatMap((adjective) => nouns!.map((noun) => adjective + gap + noun));
  const fitting = names.filter(({ length }) => length <= maxLength);
  return RandomUtils.getRandomWord(fitting.length ? fitting : names);
}
