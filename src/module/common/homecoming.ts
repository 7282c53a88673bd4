import { UIMgr } from "@/core/manager/UIMgr";
import { ins } from "@/extension/basecore/state";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";

/** Another screen has taken the place of the main one. */
function isAway(): boolean {
  const screen = UIMgr.Ins.getTopView(UILayerType.FullScreen);
  return (!!screen && screen.name !== "HangUpView") || !!UIMgr.Ins.getTopView(UILayerType.View)?.isOpaque;
}

class Homecoming {
  waiting: (() => void)[] = [];

  constructor() {
    for (const event of [UIEventType.Open, UIEventType.Close] as const) UIMgr.Ins.addListener(event, this.look, this);
  }

  look(): void {
    if (!isAway()) for (const act of this.waiting.splice(0)) act();
  }
}

/** For what comes by itself and would disturb on other screens: at once, or when the player is back on the main one. */
export function whenHome(act: () => void): void {
  ins(Homecoming).waiting.push(act);
  ins(Homecoming).look();
}
