/** The time at which tests begin. The setting CLOCK changes it, such as to 2028-02-29T23:59+08:00. */
const { CLOCK = "2026-03-11T10:00+08:00", TEST_BROWSER } = process.env;
const TICK_MILLISECONDS = 5;
/** The most that a late tick adds: a frame of the tests. */
const FRAME_MILLISECONDS = 1000 / 30;
let moment = Date.parse(CLOCK);
let last = process.uptime();

/** On a busy machine the clock waits for the test. */
function tick(): void {
  const time = process.uptime();
  moment += Math.min((time - last) * 1000, FRAME_MILLISECONDS);
  last = time;
}
setInterval(tick, TICK_MILLISECONDS).unref();

/** Time only moves between two tasks, so that no second ends between two lines of a test. */
const now = (): number => Math.floor(moment);

class TestDate extends Date {
  constructor(...args: [] | [number]) {
    super(...(args.length ? args : [now()]) as [number]);
  }

  static override now = now;
}

const SystemDate = Date;
let current: unknown = TestDate;

// Browser tests use the real clock.
if (!TEST_BROWSER) {
  Object.defineProperty(globalThis, "Date", {
    configurable: true,
    get: () => current,
    // A test that has set another time ends by asking for the system's clock: the tests after it need this one.
    set(date) {
      current = date === SystemDate ? TestDate : date;
    },
  });
}

export {};
