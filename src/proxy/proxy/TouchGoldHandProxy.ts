import { UIMgr } from "@/core/manager/UIMgr";
import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { touchGoldEventType } from "@/module/touchGold/touchGoldEventType";
import { touchGoldModule } from "@/module/touchGold/touchModule";
import * as TouchGoldHandProto from "../proto/TouchGoldHandProto";
import type { TouchGoldHandInfo_TouchGoldHand_S2C } from "../proto/TouchGoldHandProto";
import { proxy } from "../proxy";

function update({ info }: { info?: TouchGoldHandInfo_TouchGoldHand_S2C }): void {
  if (info) touchGoldModule.Ins.updateInfo(info);
}

export class TouchGoldHandProxy extends proxy("TouchGoldHand", TouchGoldHandProto, {
  /** Without a record nothing has been used today. */
  GetTouchGoldHandInfoRResponse: ({ info = {} }) => update({ info }),
  TouchGoldPPush: update,

  /** The screen shows the gain itself, if it's open. */
  TouchGoldRResponse(reply) {
    if (UIMgr.Ins.isOpen("TouchGoldView")) EntityDataParser.Ins.applyReward(reply.clientReward);
    update(reply);
    touchGoldModule.Ins.dispatchEvent(touchGoldEventType.touchGold, reply);
  },
}) {}
