import { shell } from "@/platform/shell";

/** The app shell around a native client: keeps what it is asked and answers what the test tells it to. */
export class FakeShell {
  readonly calls: Record<string, unknown>[] = [];
  private hear: (text: string) => void = () => {};

  constructor() {
    shell.use({
      call: (text) => void this.calls.push(JSON.parse(text)),
      listen: (handler) => {
        this.hear = handler;
        return () => {};
      },
    });
  }

  answer(method: string, record: object = {}): void {
    this.hear(JSON.stringify({ method, ...record }));
  }
}
