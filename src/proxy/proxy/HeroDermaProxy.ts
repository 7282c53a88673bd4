import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { HeroDermaModule } from "@/module/hero_derma/HeroDermaModule";
import * as HeroDermaProto from "../proto/HeroDermaProto";
import { proxy } from "../proxy";

export class HeroDermaProxy extends proxy("HeroDerma", HeroDermaProto, {
  GetHeroDermaInfoRResponse({ dermaList, handbookList }) {
    HeroDermaModule.Ins.addSkins(dermaList);
    HeroDermaModule.Ins.markClaimed(handbookList);
  },

  /** The screen that asked presents the new skin itself. */
  HeroDermaActivateRResponse: ({ clientReward }) => EntityDataParser.Ins.applyReward(clientReward),

  HeroDermaListPPush({ dermaList }) {
    HeroDermaModule.Ins.addSkins(dermaList);
  },

  HeroDermaHandbookActivateRResponse(reply) {
    if (reply.code) HeroDermaModule.Ins.markClaimed([reply.code]);
  },
}) {}
