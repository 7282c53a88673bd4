import { PerformType } from "@/core/constant/ClientEnum";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import type { IEntityDataLoader } from "./entites/entities";

const AMOUNT = 10000;

/** Gives developers a lot of an entity. Shown if the server's settings allow it. */
@RefClass
export class AddResButton extends BaseComponent<IEntityDataLoader> {
  override setData(loader: IEntityDataLoader): void {
    super.setData(loader);
    const isAllowed = !!SDKMgr.Ins.getPerformConfig(PerformType.AddResQuickly, 0);
    const isLocked = !!SDKMgr.Ins.getPerformConfig(PerformType.LockGM, 0);
    this.node.active = isAllowed && !isLocked;
  }

  override onEnable(): void {
    this.onPress(this, () => {
      const { type, code } = this.data;
      const rewards = `[[${type}, ${code}, ${AMOUNT}]]`;
      TestProxy.Ins.MakeTestOperRequest({ cmd: "AddRewards", extra: JSON.stringify({ rewards }) });
    });
  }
}
