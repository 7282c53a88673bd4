import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { RuneModule, RuneModuleEventType as Event } from "@/module/rune/RuneModule";
import * as RuneProto from "../proto/RuneProto";
import { proxy } from "../proxy";

export class RuneProxy extends proxy("Rune", RuneProto, {
  GetRuneInfoRResponse({ runeList }) {
    RuneModule.Ins.replaceAll(runeList);
  },

  PutOnRuneRResponse({ runeList }) {
    RuneModule.Ins.updateRuneByList(runeList, Event.RunePutAndDown);
  },

  PutDownRuneRResponse({ runeList }) {
    RuneModule.Ins.updateRuneByList(runeList, Event.RunePutDownEvent);
  },

  RuneListPPush({ runeList }) {
    RuneModule.Ins.updateRuneByList(runeList, Event.RuneListUpdate);
  },

  /** Its screen shows the new rune after the effect, and takes the reward then. */
  CombineRuneRResponse(reply) {
    EntityDataParser.Ins.handleClientRewardAndCost(undefined, reply.clientCost, false);
    RuneModule.Ins.dispatchEvent(Event.CombineRuneRResponse, reply);
  },
}) {}
