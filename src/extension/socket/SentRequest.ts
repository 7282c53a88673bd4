/** How a request ended. */
export enum Outcome {
  Reply,
  /** The reply is an error code. */
  Refused,
  Timeout,
  /** Not sent, or its connection has ended. */
  Lost,
}

/** A request under way. Its callbacks always run, however it ends. */
export class SentRequest {
  outcome: Outcome | undefined;
  /** An equal request is sent although this one waits: each tap counts, or a newer request has changed the same data. */
  allowsEqual = false;
  /** A reply that comes after the timeout still gets the request's arguments. */
  keepsArgs = false;
  /** If it's lost with the connection, it's sent again with the next one. */
  isRepeatable = false;
  /** Sent again: what it's about may have gone meanwhile, so the player isn't told if it's refused. */
  isRepeated = false;
  /** Runs the callbacks at the end. Replace it to see which requests they send. */
  runCallbacks = (run: () => void): void => run();
  private callbacks: ((outcome: Outcome) => void)[] = [];

  constructor(readonly message?: object | null) {}

  /** Calls back at the end, after the reply's handler, or at once if the request has already ended. */
  whenEnded(callback: (outcome: Outcome) => void): this {
    if (this.outcome === undefined) this.callbacks.push(callback);
    else callback(this.outcome);
    return this;
  }

  /** Sends another request once this one has been answered. Returns both as one, which ends as refused if `sendNext` sends nothing. */
  thenSend(sendNext: () => SentRequest | undefined): SentRequest {
    const both = new SentRequest();
    this.whenEnded((outcome) => {
      if (outcome !== Outcome.Reply) return both.end(outcome);
      const next = sendNext();
      if (next) next.whenEnded((nextOutcome) => both.end(nextOutcome));
      else both.end(Outcome.Refused);
    });
    return both;
  }

  end(outcome: Outcome): void {
    if (this.outcome !== undefined) return;
    this.outcome = outcome;
    this.runCallbacks(() => {
      for (const callback of this.callbacks.splice(0)) callback(outcome);
    });
  }
}
