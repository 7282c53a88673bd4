import { Stage } from "@/engine/Stage";
import type { BaseView } from "../view/BaseView";
import type { ViewCache } from "./ViewCache";

/** A view that will open by itself, as soon as it may. */
export interface OpenRequest {
  readonly name: string;
  readonly open: () => void;
  readonly mayOpen: () => boolean;
  /** The lowest comes first. */
  readonly rank: number;
  /** Whether its files are loaded. */
  isReady: boolean;
  /** The finished view, if the player had begun something else before it could appear. */
  readonly built?: ViewCache;
}

/** The views that will open by themselves. */
export class OpenRequests extends Set<OpenRequest> {
  /** The request whose view is being opened. */
  private current: OpenRequest | undefined;

  /** `hasRoom` tells whether a view can open now, `orderOf` which of two with the same rank comes first. */
  constructor(private readonly hasRoom: (view: string) => boolean, private readonly orderOf: (view: string) => number) {
    super();
  }

  /** Returns the requests for a view. One that is already built comes first. */
  for(view: string): OpenRequest[] {
    const requests = [...this].filter(({ name }) => name === view);
    return requests.sort((a, b) => Number(!!b.built) - Number(!!a.built));
  }

  /** Opens the next view that may open, with all requests for it that are ready. */
  openNext(): void {
    if (!this.size) return;
    const isFree = ({ name, isReady, mayOpen }: OpenRequest): boolean => isReady && this.hasRoom(name) && mayOpen();
    const inOrder = [...this].sort((a, b) => a.rank - b.rank || this.orderOf(b.name) - this.orderOf(a.name));
    // Asks from the last to the first: otherwise one that becomes free meanwhile would overtake those before it.
    const next = inOrder.reverse().filter(isFree).at(-1);
    if (!next) return;
    for (const request of this.for(next.name).filter(isFree)) this.fulfil(request, request);
  }

  /** Fulfils the requests for what the player opens now. Returns whether there were any. */
  fulfilSame(view: BaseView, data: unknown): boolean {
    const sameRequests = this.for(view.name).filter(({ built }) => view.showsAll || (!!built && hasAllOf(built.data, data)));
    // Removes all of them first, so that each is fulfilled once.
    for (const request of sameRequests) this.delete(request);
    for (const request of sameRequests) this.fulfil(request);
    return sameRequests.length > 0;
  }

  /** Opens a request's view. It counts as opened by `opener`, or by the player. */
  fulfil(request: OpenRequest, opener?: OpenRequest): void {
    this.delete(request);
    this.current = request.built ? undefined : opener;
    Stage.Ins.guard(request.open);
    this.current = undefined;
  }

  /** Returns the request that opens a view now, but only once: what this view opens in turn doesn't belong to it. */
  takeCurrent(): OpenRequest | undefined {
    const { current } = this;
    this.current = undefined;
    return current;
  }
}

/** Whether `data` has all values of `part`. */
function hasAllOf(data: unknown, part: unknown): boolean {
  if (!(data instanceof Object && part instanceof Object)) return data === part;
  return Object.entries(part).every(([key, value]) => (data as Record<string, unknown>)[key] === value);
}
