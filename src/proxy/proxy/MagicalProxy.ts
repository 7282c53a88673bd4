import type { EventArgs } from "@/extension/eventListener/Listener";
import { type Answer, EntityDataParser, settleAnswer } from "@/module/common/entites/EntityDataParser";
import { MagicalModule, MagicalModuleEventType as Event } from "@/module/magical/MagicalModule";
import type { Magical_GameDef_S2C } from "../proto/GameDefProto";
import * as MagicalProto from "../proto/MagicalProto";
import { callBack, proxy } from "../proxy";

interface Changed extends Answer {
  magicalList?: Iterable<Magical_GameDef_S2C>;
}

/** Who waits for the reply finds the treasures as they are now. */
function changed(reply: Changed, args: EventArgs): void {
  settleAnswer(reply, () => {
    MagicalModule.Ins.updateMagicalByList(reply.magicalList);
    callBack(reply, args);
  });
}

/** The screen shows what comes back. */
function reformed(event: Event, reply: Changed, args: EventArgs): void {
  EntityDataParser.Ins.handleClientRewardAndCost(reply.clientReward, reply.clientCost, false);
  MagicalModule.Ins.updateMagicalByList(reply.magicalList);
  MagicalModule.Ins.dispatchEvent(event, reply, args);
}

export class MagicalProxy extends proxy("Magical", MagicalProto, {
  GetMagicalInfoRResponse({ magicalList, historyList, pointList }) {
    MagicalModule.Ins.replaceAll(magicalList);
    MagicalModule.Ins.updateHistory(historyList);
    MagicalModule.Ins.updatePoints(pointList);
  },

  PushMagicalListPPush({ magicalList }) {
    MagicalModule.Ins.updateMagicalByList(magicalList);
  },

  MagicalHistoryListPPush({ historyList }) {
    MagicalModule.Ins.updateHistory(historyList);
  },

  ActivateMagicalHandbookRResponse({ pointInfo }) {
    if (pointInfo) MagicalModule.Ins.updatePoints([pointInfo]);
  },

  PutOnMagicalRResponse: changed,
  PutDownMagicalRResponse: changed,
  UpGradeMagicalRResponse: changed,
  UpStarMagicalRResponse: changed,
  EngraveMagicalRResponse: changed,
  RollbackMagicalRResponse: changed,

  UpGradeReformMagicalRResponse: (reply, args) => reformed(Event.MagicalTransformUpLevel, reply, args),
  UpSectionReformMagicalRResponse: (reply, args) => reformed(Event.MagicalTransformUpSection, reply, args),
  UpstarReformMagicalRResponse: (reply, args) => reformed(Event.MagicalTransformUpBigSection, reply, args),

  RollbackMagicalReformRResponse({ clientReward, clientCost, magical }) {
    EntityDataParser.Ins.handleClientRewardAndCost(clientReward, clientCost);
    if (magical) MagicalModule.Ins.addOrUpdateMagical(magical);
    MagicalModule.Ins.dispatchEvent(Event.MagicalTransformReset);
  },

  RollbackMagicalReformPreviewRResponse(reply, args) {
    MagicalModule.Ins.dispatchEvent(Event.MagicalTransformResetPreview, reply.clientRewardPreview);
    callBack(reply, args);
  },
}) {}
