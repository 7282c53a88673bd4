import { UIMgr } from "@/core/manager/UIMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { UIEventType } from "@/extension/view/ViewEnums";
import { ActivityConfig, type Offer } from "./ActivityConfig";

/** What the device remembers of an activity's offers. */
interface Shown {
  /** The device's midnight. */
  day?: number;
  numbers?: number[];
}

/** Pages that open by themselves, as often as they may. Only an opening that the player sees counts. */
export class Offers {
  private readonly waiting = new Map<string, () => void>();

  constructor() {
    UIMgr.Ins.addListener(UIEventType.Open, this.onOpened, this);
  }

  consider(code: number, { once }: Offer, isFirst: boolean, open: () => void): void {
    const key = `Act${code}`;
    const shown = UserCacheMgr.Ins.getData<Shown>(key) ?? {};
    const day = new Date().setHours(0, 0, 0, 0);
    const { numbers = [] } = shown;
    const isDue = once === "day" ? shown.day !== day : once === "delivery" ? isFirst : !numbers.includes(once);
    if (!isDue) return;
    const note = typeof once === "number" ? { numbers: [...numbers, once] } : { day };
    this.waiting.set(ClassUtils.getClassName(ActivityConfig.Ins.getConfig(code)!.view!), () =>
      UserCacheMgr.Ins.saveData(key, { ...shown, ...note }),
    );
    open();
  }

  private onOpened(_event: number, [name]: EventArgs): void {
    this.waiting.get(name as string)?.();
    this.waiting.delete(name as string);
  }
}
