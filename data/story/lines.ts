import type { Step, Stories } from "./kit";
import scenes from "./scenes";

const LINES_A_SCENE = 1000;

/** The scenes with the numbers of their texts, and the texts. */
export const stories = Object.entries(scenes as Stories).map(([id, steps]) => {
  const rows: { id: number; content: string }[] = [];
  const number = (content: string): number => rows.push({ id: Number(id) * LINES_A_SCENE + rows.length + 1, content }) && rows.at(-1)!.id;
  const numbered = steps.map(({ kind, fields, line, options }: Step) => ({
    kind,
    fields: { ...fields, ...(line !== undefined && { Line: number(line) }), ...(options && { Options: options.map(number) }) },
  }));
  return { id, steps: numbered, rows };
});
