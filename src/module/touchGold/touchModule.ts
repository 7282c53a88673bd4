import { ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import { BaseModule } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import type { TouchGoldHandInfo_TouchGoldHand_S2C, TouchGoldR_TouchGoldHand_S2C } from "@/proxy/proto/TouchGoldHandProto";
import { TouchGoldHandProxy } from "@/proxy/proxy/TouchGoldHandProxy";
import { GOLD_HAND } from "@/rules/goldHand";
import { openScreen } from "../common/openScreen";
import { RESOURCE_BAR_WAY_CONFIG, type ResourceBarWay } from "../common/ResourceBarConfig";
import { touchGoldEventType } from "./touchGoldEventType";

const jumpToTouchGoldView = (): void => openScreen("TouchGoldView");

/** Gives gold a limited number of times per day. */
@MVCRegister
export class touchGoldModule extends BaseModule {
  static get Ins(): touchGoldModule {
    return ins(touchGoldModule);
  }

  declare readonly events: Carries<touchGoldEventType, { [touchGoldEventType.touchGold]: [reply: TouchGoldR_TouchGoldHand_S2C] }>;

  override readonly moduleId = Feature.TouchGoldHand;
  override readonly isDaily = true;
  /** Undefined until the server has sent it. */
  info: TouchGoldHandInfo_TouchGoldHand_S2C | undefined;

  get remainingFreeUses(): number {
    return this.info ? GOLD_HAND.free - (this.info.freeTimes ?? 0) : 0;
  }

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(Feature.TouchGoldHand, jumpToTouchGoldView);
    SDKMgr.Ins.onAdWatched(ADV_FUNTION_NAME.TouchGoldReward, () => this._advPlayFinish());
    RESOURCE_BAR_WAY_CONFIG.value[Entity.EEntityTypeMoney]![Currency.EPropertyTypeGold] = this.wayToGold;
  }

  /** Makes the gold in resource bars lead here once the feature is open, with a dot while there are free uses. */
  private get wayToGold(): ResourceBarWay {
    return {
      isOpen: () => UnlockMgr.Ins.checkPass(Feature.TouchGoldHand).allow,
      openDetail: jumpToTouchGoldView,
      hasDot: () => this.remainingFreeUses > 0,
      watch: (act) => {
        this.addListener(touchGoldEventType.updateInfo, act);
        return () => this.removeListener(touchGoldEventType.updateInfo, act);
      },
    };
  }

  override askData(): void {
    TouchGoldHandProxy.Ins.GetTouchGoldHandInfoRequest();
  }

  updateInfo(info: TouchGoldHandInfo_TouchGoldHand_S2C): void {
    this.info = info;
    this.dispatchEvent(touchGoldEventType.updateInfo);
  }

  private _advPlayFinish(): void {
    TouchGoldHandProxy.Ins.TouchGoldRequest({ watchAd: true }, [{ watchAd: true }]);
  }
}
