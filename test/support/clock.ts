/** The moment at which tests begin, whatever day it is; CLOCK names another one, such as 2028-02-29T23:59+08:00. */
const { CLOCK = "2026-03-11T10:00+08:00", TEST_BROWSER } = process.env;
const begin = Date.parse(CLOCK);
const soon = setImmediate;
let moment: number | undefined;

/** What happens at once happens in one moment: no second ends between two lines of a test. */
function now(): number {
  if (moment === undefined) soon(() => (moment = undefined));
  return (moment ??= Math.floor(begin + process.uptime() * 1000));
}

class TestDate extends Date {
  constructor(...args: [] | [number]) {
    super(...(args.length ? args : [now()]) as [number]);
  }

  static override now = now;
}

// A browser has its own.
if (!TEST_BROWSER) globalThis.Date = TestDate as DateConstructor;

export {};
