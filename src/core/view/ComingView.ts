import { BaseView } from "./BaseView";

/** Placeholder for a view whose code is still loading. */
export class ComingView extends BaseView {
  constructor(private readonly viewName: string) {
    super();
  }

  override get name(): string {
    return this.viewName;
  }
}
