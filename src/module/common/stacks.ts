/** Returns the total number of things. */
export const countOf = (stacks: Iterable<{ num?: number }>): number => [...stacks].reduce((sum, { num = 1 }) => sum + num, 0);

/** Returns a name for each copy of a stack. */
export const copiesOf = ({ uuid = "", num = 1 }: { uuid?: string; num?: number }): string[] =>
  Array.from({ length: num }, (_, i) => `${uuid}#${i}`);

export const stackOfCopy = (copy: string): string => copy.slice(0, copy.indexOf("#"));

/** Returns the number of copies per stack, as requests need it. */
export function countCopies(copies: Iterable<string>): { uuid: string; num: number }[] {
  const nums = new Map<string, number>();
  for (const copy of copies) {
    const uuid = stackOfCopy(copy);
    nums.set(uuid, (nums.get(uuid) ?? 0) + 1);
  }
  return Array.from(nums, ([uuid, num]) => ({ uuid, num }));
}
