import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { HeroTransformModule, HeroTransformEventType as Event } from "@/module/heroTransform/HeroTransformModule";
import * as TransformHeroProto from "../proto/TransformHeroProto";
import { callBack, proxy } from "../proxy";

const pay = (cost: TransformHeroProto.TransformHeroR_TransformHero_S2C["clientCost"]): void =>
  EntityDataParser.Ins.handleClientRewardAndCost(undefined, cost, false);

export class TransformHeroProxy extends proxy("TransformHero", TransformHeroProto, {
  GetTransformHeroInfoRResponse({ heroList, transformInfo }) {
    HeroTransformModule.Ins.updateTransformHeroList(heroList, true);
    HeroTransformModule.Ins.updateTransformInfo(transformInfo);
  },

  FinishTransformHeroRResponse({ heroList, transformInfo }) {
    HeroTransformModule.Ins.updateTransformHeroList(heroList, true);
    HeroTransformModule.Ins.updateTransformInfo(transformInfo);
  },

  /** Without a step, another hero has been chosen. */
  TransformHeroRResponse({ clientCost, hero, transformInfo, step }) {
    pay(clientCost);
    if (hero) HeroTransformModule.Ins.updateTransformHeroList([hero]);
    HeroTransformModule.Ins.updateTransformInfo(transformInfo);
    if (step) HeroTransformModule.Ins.dispatchEvent(Event.TransformStepDone, [step.type ?? 0, step.level ?? 0]);
    else HeroTransformModule.Ins.dispatchEvent(Event.TransformHeroChosen);
  },

  TransformHeroPPush({ type = 0, level = 0 }) {
    HeroTransformModule.Ins.dispatchEvent(Event.TransformStepDone, [type, level]);
  },

  TransformHeroSecondPPush({ heroList }) {
    HeroTransformModule.Ins.updateTransformHeroList(heroList);
  },

  ChooseTransformBuffRResponse: callBack,

  ResetTransformHeroBuffRResponse({ clientCost }) {
    pay(clientCost);
    HeroTransformModule.Ins.dispatchEvent(Event.TransformBuffReset);
  },

  GetTransformingHeroInfoRResponse({ transformInfo }, args) {
    HeroTransformModule.Ins.updateTransformInfo(transformInfo);
    HeroTransformModule.Ins.dispatchEvent(Event.GetCurTransformHeroInfo, args);
  },

  ReduceTransformingTimeByADRResponse({ transformInfo }) {
    HeroTransformModule.Ins.updateTransformInfo(transformInfo);
    HeroTransformModule.Ins.dispatchEvent(Event.AdvCallBack);
  },

  ReduceTransformingTimeByItemRResponse({ clientCost, transformInfo }) {
    pay(clientCost);
    HeroTransformModule.Ins.updateTransformInfo(transformInfo);
    HeroTransformModule.Ins.dispatchEvent(Event.ReduceTransformingTimeByItemRResponse);
  },
}) {}
