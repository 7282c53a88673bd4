/** How a request came to its end. */
export enum Outcome {
  Reply,
  /** The reply is an error code. */
  Refused,
  Timeout,
  /** Not sent, or its connection has ended. */
  Lost,
}

/** A request on its way: whoever asked hears how it ends, whatever happens. */
export class Asked {
  outcome: Outcome | undefined;
  /** What it changes has been changed again since: the same request would be a new one. */
  isOvertaken = false;
  /** Runs what happens at the end, for who wants to know what that asks for. */
  around = (tell: () => void): void => tell();
  private heard: ((outcome: Outcome) => void)[] = [];

  /** Runs at the end, after the reply's handler; at once when the end has come already. */
  ended(callback: (outcome: Outcome) => void): this {
    if (this.outcome === undefined) this.heard.push(callback);
    else callback(this.outcome);
    return this;
  }

  /** Asks for something else once this has been answered. Gives both as one. */
  before(ask: () => Asked): Asked {
    const both = new Asked();
    this.ended((outcome) => {
      if (outcome === Outcome.Reply) ask().ended((last) => both.end(last));
      else both.end(outcome);
    });
    return both;
  }

  end(outcome: Outcome): void {
    if (this.outcome !== undefined) return;
    this.outcome = outcome;
    this.around(() => {
      for (const callback of this.heard.splice(0)) callback(outcome);
    });
  }
}
