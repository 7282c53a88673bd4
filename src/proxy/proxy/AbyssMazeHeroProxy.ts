import { MineClearanceModule, MineClearanceModuleEventType as Event } from "@/module/MineClearance/MineClearanceModule";
import * as AbyssMazeHeroProto from "../proto/AbyssMazeHeroProto";
import { proxy } from "../proxy";

export class AbyssMazeHeroProxy extends proxy("AbyssMazeHero", AbyssMazeHeroProto, {
  GetAbyssMazeHeroInfoRResponse({ heroList }) {
    MineClearanceModule.Ins.updateHeroList(heroList);
  },

  AbyssMazeHeroListPPush({ heroList }) {
    MineClearanceModule.Ins.updateHeroList(heroList);
  },

  ResurrectionRResponse({ heroList }) {
    if (heroList) MineClearanceModule.Ins.updateHeroList(heroList);
    else this.GetAbyssMazeHeroInfoRequest();
  },

  ClearHeroListRResponse({ heroList }) {
    MineClearanceModule.Ins.updateFormationList(heroList);
  },

  PutHeroOnRResponse({ formation }) {
    MineClearanceModule.Ins.updateFormation(formation, Event.fakeExtend);
  },

  PutHeroDownRResponse({ formation }) {
    MineClearanceModule.Ins.updateFormation(formation, Event.fakePutDown);
  },

  ChangeFormationRResponse({ formation }) {
    MineClearanceModule.Ins.updateFormation(formation, Event.fakeExtend);
  },
}) {}
