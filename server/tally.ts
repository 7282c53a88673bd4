/** Notes that so many more of something have been had. */
export function tally(all: { code: number; times: number }[], code: number, num: number): void {
  const known = all.find((one) => one.code === code);
  if (known) known.times += num;
  else all.push({ code, times: num });
}
