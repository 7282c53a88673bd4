/** The moment at which tests begin, whatever day it is; CLOCK names another one, such as 2028-02-29T23:59+08:00. */
const { CLOCK = "2026-03-11T10:00+08:00", BROWSER } = process.env;
const begin = Date.parse(CLOCK);

class TestDate extends Date {
  constructor(...args: [] | [number]) {
    super(...(args.length ? args : [TestDate.now()]) as [number]);
  }

  static override now = (): number => Math.floor(begin + process.uptime() * 1000);
}

// A browser has its own.
if (!BROWSER) globalThis.Date = TestDate as DateConstructor;
