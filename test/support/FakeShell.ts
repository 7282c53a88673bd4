import { shell } from "@/platform/shell";

/** The app shell around a native client. Records its calls; the test sends the answers. */
export class FakeShell {
  readonly calls: Record<string, unknown>[] = [];
  private receive: (text: string) => void = () => {};

  constructor() {
    shell.use({
      call: (text) => void this.calls.push(JSON.parse(text)),
      listen: (handler) => {
        this.receive = handler;
        return () => {};
      },
    });
  }

  answer(method: string, record: object = {}): void {
    this.receive(JSON.stringify({ method, ...record }));
  }
}
