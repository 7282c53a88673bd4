import type { Node } from "@/engine/Node";
import type { ExclusiveGroup, UILayerType } from "@/extension/view/ViewEnums";
import { BaseView } from "../view/BaseView";
import type { ViewDarkMask } from "../view/ViewDarkMask";

export enum ViewState {
  /** Another view of its group is shown. */
  Waiting,
  // From here on the view has its place on the layer.
  Loading,
  Open,
  /** Its open animation is done. */
  Shown,
  Closing,
}

/** Views of one group show one at a time. */
export interface Turn {
  group: ExclusiveGroup;
  /** Of the waiting views, the one with the highest order opens first. */
  order: number;
}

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

/** Placeholder for a view whose code is still loading. */
export class ComingView extends BaseView {
  constructor(private readonly viewName: string) {
    super();
  }

  override get name(): string {
    return this.viewName;
  }
}

/** An open view with its place on screen. */
export interface ViewCache {
  view: BaseView;
  layer: UILayerType;
  data: unknown;
  /** Data for `updateView` that came before the view was built. */
  readonly updates: unknown[];
  state: ViewState;
  readonly turn?: Turn;
  /** Holds the view's root and, for a panel, its backdrop. */
  readonly box: Node;
  mask?: ViewDarkMask;
  /** Shown while the view loads. */
  sign?: Node;
  /** Blocks touches on the view and all beneath it until it appears. */
  cover?: Node;
  /** Ends the wait for its pictures. Undefined once it is visible. */
  reveal?: () => void;
  /** When its open animation ended, or a tap was last ignored as too early. */
  waitStartedAt: number;
  /** The request that opened it, if it opened by itself. */
  request?: OpenRequest;
}

/** Whether the prefab is instantiated. */
export const isBuilt = ({ state }: ViewCache): boolean => state >= ViewState.Open;
