import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { HeroArtifactEventType as Event, HeroArtifactModule } from "@/module/heroArtifact/HeroArtifactModule";
import * as HeroArtifactProto from "../proto/HeroArtifactProto";
import { proxy } from "../proxy";

export class HeroArtifactProxy extends proxy("HeroArtifact", HeroArtifactProto, {
  GetHeroArtifactInfoRResponse({ heroArtifactList, historyList }) {
    HeroArtifactModule.Ins.updateArtifactByList(heroArtifactList);
    HeroArtifactModule.Ins.updateHistory(historyList);
  },

  ArtifactHistoryListPPush({ historyList }) {
    HeroArtifactModule.Ins.updateHistory(historyList);
  },

  GetHeroArtifactStarPointRResponse({ history }) {
    if (history) HeroArtifactModule.Ins.updateHistory([history]);
    HeroArtifactModule.Ins.dispatchEvent(Event.ArtifactStarPoint);
  },

  HeroArtifactListPPush({ heroArtifactList }) {
    HeroArtifactModule.Ins.updateArtifactByList(heroArtifactList);
  },

  HeroArtifactPutOnRResponse({ heroArtifactList }) {
    HeroArtifactModule.Ins.updateArtifactByList(heroArtifactList);
    HeroArtifactModule.Ins.dispatchEvent(Event.ToyPutOnAndDown);
  },

  HeroArtifactPutDownRResponse({ heroArtifactList }) {
    HeroArtifactModule.Ins.updateArtifactByList(heroArtifactList);
    HeroArtifactModule.Ins.dispatchEvent(Event.ToyPutOnAndDown);
  },

  HeroArtifactNewUpStarRResponse(reply, args) {
    HeroArtifactModule.Ins.updateArtifactByList(reply.heroArtifactList);
    EntityDataParser.Ins.handleClientRewardAndCost(undefined, reply.clientCost, false);
    HeroArtifactModule.Ins.dispatchEvent(Event.ToyUpStar, [reply, args]);
  },
}) {}
