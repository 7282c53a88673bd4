import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import type { List } from "@/extension/basecore/List";
import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { EHeroEventType } from "@/module/hero/EHeroEventType";
import { HeroModule } from "@/module/hero/HeroModule";
import type { Hero_GameDef_S2C, TransformHero_GameDef_S2C } from "../proto/GameDefProto";
import * as HeroProto from "../proto/HeroProto";
import { callBack, proxy } from "../proxy";

const updateHero = ({ hero }: { hero?: Hero_GameDef_S2C }): void => HeroModule.Ins.addHero(hero);

/** Updates a void hero, the first in the list, and its partner. Listeners also get its previous record. */
function updatePartners(event: EHeroEventType, heroes?: List<Hero_GameDef_S2C>, transforms?: List<TransformHero_GameDef_S2C>): void {
  const hero = heroes?.get(0);
  const previousRecord = HeroModule.Ins.getHero(hero?.uuid);
  HeroModule.Ins.addHeroList(heroes);
  if (hero) HeroModule.Ins.dispatchEvent(event, hero, previousRecord, transforms?.get(0) ?? undefined);
}

export class HeroProxy extends proxy("Hero", HeroProto, {
  GetHeroInfoRResponse: (reply) => HeroModule.Ins.onGetHeroInfoRequestR(reply),

  GetHeroCommonInfoRResponse(reply, args) {
    HeroModule.Ins.onGetHeroCommonInfoR(reply, args);
  },

  HeroHistoryListPPush({ historyList, historyTransformList }) {
    HeroModule.Ins.updateHistoryHeroInfo(historyList, historyTransformList);
  },

  GetHeroLastestInfoRResponse: ({ heroList }) => HeroModule.Ins.addHeroList(heroList),

  HeroInfoPPush({ heroList }) {
    HeroModule.Ins.addHeroList(heroList);
  },

  SingleHeroInfoPPush({ hero }) {
    HeroModule.Ins.addHero(hero);
  },

  // The main team

  GetHeroPutOnInfoRResponse({ heroList }) {
    HeroModule.Ins.addHeroList(heroList);
  },

  HeroPutOnInfoPPush({ heroList }) {
    HeroModule.Ins.addHeroList(heroList);
  },

  HeroPutOnRResponse: ({ heroList }) => HeroModule.Ins.addHeroList(heroList),

  HeroPutDownRResponse({ clientReward, heroList }, args) {
    EntityDataParser.Ins.handleClientRewardAndCost(clientReward);
    HeroModule.Ins.addHeroList(heroList);
    callBack(undefined, args);
  },

  HeroChangeFormationRResponse: ({ heroList }) => HeroModule.Ins.addHeroList(heroList),

  // Growth

  HeroUpGradeRResponse: updateHero,
  HeroUpSectionRResponse: updateHero,

  HeroUpStarRResponse(reply) {
    updateHero(reply);
    NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.Character, reply);
  },

  HeroRollbackRResponse({ clientReward, hero }) {
    EntityDataParser.Ins.applyReward(clientReward);
    HeroModule.Ins.addHero(hero);
  },

  /** Raises the event first, so that listeners still find the previous record. */
  AwakeHeroRResponse({ hero }) {
    HeroModule.Ins.dispatchEvent(EHeroEventType.HeroAwawkSuccess);
    HeroModule.Ins.addHero(hero);
  },

  /** The callback and the gains need the previous record, so the hero is updated last. */
  HeroFosterRResponse(reply, args) {
    EntityDataParser.Ins.handleClientRewardAndCost(undefined, reply.clientCost);
    callBack(reply, args);
    if (reply.hero) HeroModule.Ins.heroFosterData(reply.hero);
    HeroModule.Ins.addHero(reply.hero);
  },

  HeroFosterUpGradeRResponse: updateHero,

  // Void heroes

  BindVoidHeroRResponse({ heros, transformHeroes }) {
    updatePartners(EHeroEventType.BindVoidHeroRResponse, heros, transformHeroes);
  },

  BindVoidHeroPreviewRResponse({ previewHeroes }, [uuid]) {
    HeroModule.Ins.dispatchEvent(EHeroEventType.BindVoidHeroPreviewRResponse, previewHeroes?.get(0) ?? undefined, uuid);
  },

  UnbindVoidHeroRResponse({ heroes, transformHeroes }) {
    updatePartners(EHeroEventType.UnbindVoidHeroRResponse, heroes, transformHeroes);
  },

  ConvertHeroPreviewPPush({ previewHeroes }) {
    HeroModule.Ins.dispatchEvent(EHeroEventType.HeroPreview, previewHeroes);
  },

  // The handbook

  /** Its request passes the callback second. */
  GetHeroStarHandBookPointRResponse({ commonInfo }, args) {
    HeroModule.Ins.updateCommonInfo(commonInfo, args);
    callBack(undefined, args.slice(1));
  },

  GetHeroStarHandBookRewardRResponse({ clientReward, commonInfo }) {
    // Some servers only name the reward.
    if (commonInfo) HeroModule.Ins.updateCommonInfo(commonInfo);
    else this.GetHeroCommonInfoRequest();
    HeroModule.Ins.heroStarHandBookReward(clientReward);
  },

  HeroCommonInfoPPush(push) {
    HeroModule.Ins.updateCommonInfo(push.commonInfo);
    HeroModule.Ins.dispatchEvent(EHeroEventType.HeroTransform, push);
  },
}, { unsettled: ["HeroPutDownR", "GetHeroStarHandBookPointR", "HeroFosterR"] }) {}
