import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { HeroDermaModule } from "@/module/hero_derma/HeroDermaModule";
import * as HeroDermaProto from "../proto/HeroDermaProto";
import { answer, callBack, proxy } from "../proxy";

export class HeroDermaProxy extends proxy("HeroDerma", HeroDermaProto, {
  GetHeroDermaInfoRResponse({ dermaList, handbookList }) {
    HeroDermaModule.Ins.addSkins(dermaList);
    HeroDermaModule.Ins.receive(handbookList);
  },

  /** The new skin is introduced by who asked for it. */
  HeroDermaActivateRResponse(reply, args) {
    EntityDataParser.Ins.handleClientRewardAndCost(reply.clientReward, reply.clientCost, false);
    callBack(reply, args);
  },

  HeroDermaListPPush({ dermaList }) {
    HeroDermaModule.Ins.addSkins(dermaList);
  },

  HeroDermaHandbookActivateRResponse(reply, args) {
    if (reply.code) HeroDermaModule.Ins.receive([reply.code]);
    answer(reply, args);
  },
}) {}
