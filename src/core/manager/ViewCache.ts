import type { Node } from "@/engine/Node";
import type { ExclusiveGroup, UILayerType } from "@/extension/view/ViewEnums";
import { BaseView } from "../view/BaseView";
import type { ViewDarkMask } from "../view/ViewDarkMask";

export enum State {
  /** Another view of its group shows. */
  Waiting,
  // From here on it has its place among the others.
  Loading,
  Open,
  /** Its open animation is done. */
  Shown,
  Closing,
}

/** Views of one group show one at a time. */
export interface Turn {
  group: ExclusiveGroup;
  order: number;
}

/** A view that comes by itself isn't there before it may open. */
export interface Request {
  readonly name: string;
  readonly open: () => void;
  readonly mayOpen: () => boolean;
  /** The lowest comes first. */
  readonly rank: number;
  /** What it's made of has been fetched. */
  isReady: boolean;
  /** It stood already, but the player had begun something else before it could be seen. */
  readonly built?: ViewCache;
}

/** Holds the place of a view whose code is still on its way. */
export class ComingView extends BaseView {
  constructor(private readonly of: string) {
    super();
  }

  override get name(): string {
    return this.of;
  }
}

/** An open view with its place on screen. */
export interface ViewCache {
  view: BaseView;
  layer: UILayerType;
  data: unknown;
  /** What came for `updateView` before the view stood. */
  readonly updates: unknown[];
  state: State;
  readonly turn?: Turn;
  /** Holds the view's root and, for a panel, its backdrop. */
  readonly box: Node;
  mask?: ViewDarkMask;
  /** While it loads. */
  sign?: Node;
  /** Until it can be seen: keeps touches from it and from all beneath. */
  cover?: Node;
  /** Until it comes in: ends the wait for its pictures. */
  reveal?: () => void;
  /** When its open animation was done, or it was last tapped to close it. */
  touchedAt: number;
  /** By which it has come by itself. */
  request?: Request;
}

/** Its prefab stands. */
export const isBuilt = ({ state }: ViewCache): boolean => state >= State.Open;
