import type { EventArgs } from "@/extension/eventListener/Listener";
import { type Answer, EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { MagicalModule, MagicalModuleEventType as Event } from "@/module/magical/MagicalModule";
import type { Magical_GameDef_S2C } from "../proto/GameDefProto";
import * as MagicalProto from "../proto/MagicalProto";
import { proxy } from "../proxy";

interface TreasureReply extends Answer {
  magicalList?: Iterable<Magical_GameDef_S2C>;
}

const update = ({ magicalList }: TreasureReply): void => MagicalModule.Ins.updateMagicalByList(magicalList);

/** Returned materials have no pop-up, since the screen shows them. */
function onReformed(event: Event, reply: TreasureReply, args: EventArgs): void {
  EntityDataParser.Ins.applyReward(reply.clientReward);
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

  PutOnMagicalRResponse: update,
  PutDownMagicalRResponse: update,
  UpGradeMagicalRResponse: update,
  UpStarMagicalRResponse: update,
  EngraveMagicalRResponse: update,
  RollbackMagicalRResponse: update,

  UpGradeReformMagicalRResponse: (reply, args) => onReformed(Event.MagicalTransformUpLevel, reply, args),
  UpSectionReformMagicalRResponse: (reply, args) => onReformed(Event.MagicalTransformUpSection, reply, args),
  UpstarReformMagicalRResponse: (reply, args) => onReformed(Event.MagicalTransformUpBigSection, reply, args),

  RollbackMagicalReformRResponse({ magical }) {
    if (magical) MagicalModule.Ins.addOrUpdateMagical(magical);
    MagicalModule.Ins.dispatchEvent(Event.MagicalTransformReset);
  },

  RollbackMagicalReformPreviewRResponse(reply) {
    MagicalModule.Ins.dispatchEvent(Event.MagicalTransformResetPreview, reply.clientRewardPreview);
  },
}) {}
