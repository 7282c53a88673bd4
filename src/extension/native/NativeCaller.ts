import { shell } from "@/platform/shell";
import { ins } from "../basecore/state";
import { Listener } from "../eventListener/Listener";

export enum NativeCallerEventType {
  /** The app shell has answered; the argument is its record. */
  Received = 0,
}

/** The bridge to the app shell. */
export class NativeCaller extends Listener {
  static get Ins(): NativeCaller {
    return ins(NativeCaller);
  }

  private readonly stop = shell.now?.listen((text) => this.receive(text));

  constructor() {
    super();
    if (!shell.now) this.logWarning("there is no app shell");
  }

  call(text: string): void {
    shell.now?.call(text);
  }

  dispose(): void {
    this.stop?.();
  }

  private receive(text: string): void {
    let answer: unknown;
    try {
      answer = JSON.parse(text);
    } catch (error) {
      return this.logError("the app shell's answer is no JSON", error);
    }
    this.dispatchEvent(NativeCallerEventType.Received, answer);
  }
}
