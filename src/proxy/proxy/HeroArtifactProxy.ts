import type { EventArgs } from "@/extension/eventListener/Listener";
import { HeroArtifactEventType as Event, HeroArtifactModule } from "@/module/heroArtifact/HeroArtifactModule";
import { exchangedToy } from "@/module/heroArtifact/followedToys";
import type { HeroArtifact_GameDef_S2C as Toy } from "../proto/GameDefProto";
import * as HeroArtifactProto from "../proto/HeroArtifactProto";
import { proxy } from "../proxy";

/** `args` has the uuid that the toy was asked for by. */
function onTransformed(event: Event, reply: { heroArtifactList?: Iterable<Toy> }, args: EventArgs): void {
  HeroArtifactModule.Ins.updateArtifactByList(reply.heroArtifactList);
  HeroArtifactModule.Ins.dispatchEvent(event, reply, args);
}

export class HeroArtifactProxy extends proxy("HeroArtifact", HeroArtifactProto, {
  GetHeroArtifactInfoRResponse({ heroArtifactList, historyList }) {
    HeroArtifactModule.Ins.updateArtifactByList(heroArtifactList, true);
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
    HeroArtifactModule.Ins.dispatchEvent(Event.ToyUpStar, reply, args);
  },

  UpGradeHeroArtifactRResponse: (reply, args) => onTransformed(Event.ToyUpGrade, reply, args),
  UpSectionHeroArtifactRResponse: (reply, args) => onTransformed(Event.ToyUpSection, reply, args),

  HeroArtifactRollbackRResponse({ heroArtifactList }) {
    HeroArtifactModule.Ins.updateArtifactByList(heroArtifactList);
    HeroArtifactModule.Ins.dispatchEvent(Event.ToyResetSuccsee);
  },

  HeroArtifactRollbackPreviewRResponse: (reply) => HeroArtifactModule.Ins.dispatchEvent(Event.ToyResetPre, reply),

  HeroArtifactBaptizeRResponse(reply, args) {
    HeroArtifactModule.Ins.updateArtifactByList(reply.heroArtifactList);
    HeroArtifactModule.Ins.dispatchEvent(Event.HeroArtifactBaptizeRResponse, reply, args);
  },

  /** The request passes both toys as they were before, the one shown on the screen first. */
  HeroArtifactBaptizeExchangeRResponse(reply, args) {
    HeroArtifactModule.Ins.updateArtifactByList(reply.heroArtifactList);
    const [shownToy, otherToy] = args as (Toy | undefined)[];
    if (!shownToy || !otherToy) return;
    const uuid = exchangedToy(shownToy, reply.heroArtifactList);
    if (uuid) HeroArtifactModule.Ins.dispatchEvent(Event.HeroArtifactBaptizeExchangeRResponse, reply, uuid);
    else this.logWarning("找不到洗练后的玩具");
  },

  HeroArtifactBaptizeResetRResponse(reply, args) {
    HeroArtifactModule.Ins.updateArtifactByList(reply.heroArtifactList);
    HeroArtifactModule.Ins.dispatchEvent(Event.HeroArtifactBaptizeResetRResponse, reply, args);
  },
}) {}
