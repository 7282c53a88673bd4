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

  CombineRuneRResponse: (reply) => RuneModule.Ins.dispatchEvent(Event.CombineRuneRResponse, reply),
}) {}
