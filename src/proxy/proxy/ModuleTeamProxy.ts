import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { EHeroEventType } from "@/module/hero/EHeroEventType";
import { HeroModule } from "@/module/hero/HeroModule";
import { TeamFormationModule } from "@/module/teamFormation/TeamFormationModule";
import * as ModuleTeamProto from "../proto/ModuleTeamProto";
import { callBack, proxy } from "../proxy";

/** Refreshes the hero screens, which mark team members. */
const refreshHeroScreens = (): void => HeroModule.Ins.dispatchEvent(EHeroEventType.HeroListUpdate);

export class ModuleTeamProxy extends proxy("ModuleTeam", ModuleTeamProto, {
  GetModuleTeamInfoRResponse(reply) {
    TeamFormationModule.Ins.onGetModuleTeamInfoRResponse(reply);
    refreshHeroScreens();
  },

  ChangeModuleHeroListRResponse(reply) {
    TeamFormationModule.Ins.onChangeModuleHeroListRResponse(reply);
    refreshHeroScreens();
  },

  ChangeModuleTeamPetRResponse(reply) {
    TeamFormationModule.Ins.onChangeModuleTeamPetRResponse(reply);
    refreshHeroScreens();
  },

  ModuleHeroListPPush(push) {
    TeamFormationModule.Ins.onModuleHeroListPPush(push);
  },

  HeroPutDownRResponse(reply, args) {
    HeroModule.Ins.addHeroList(reply.heroList);
    EntityDataParser.Ins.handleClientRewardAndCost(reply.clientReward);
    TeamFormationModule.Ins.onChangeModuleHeroListRResponse(reply);
    refreshHeroScreens();
    callBack(undefined, args);
  },
}, { unsettled: ["HeroPutDownR"] }) {}
