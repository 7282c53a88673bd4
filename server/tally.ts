/** Notes that so many more of something have been had. */
export function tally(all: { code: number; times: number }[], code: number, num: number): void {
  const known = all.find((one) => one.code === code);
  if (known) known.times += num;
  else all.push({ code, times: num });
}

/** The same where they go by `id` and `num`. */
export function tallyById(all: { id: number; num: number }[], id: number, num: number): void {
  const known = all.find((one) => one.id === id);
  if (known) known.num += num;
  else all.push({ id, num });
}
