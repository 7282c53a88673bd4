import { HeroTransformModule, HeroTransformEventType as Event } from "@/module/heroTransform/HeroTransformModule";
import * as TransformHeroProto from "../proto/TransformHeroProto";
import { proxy } from "../proxy";

export class TransformHeroProxy extends proxy("TransformHero", TransformHeroProto, {
  GetTransformHeroInfoRResponse({ heroList, transformInfo }) {
    HeroTransformModule.Ins.updateTransformHeroList(heroList, true);
    HeroTransformModule.Ins.updateTransformInfo(transformInfo);
  },

  FinishTransformHeroRResponse({ heroList, transformInfo }) {
    HeroTransformModule.Ins.updateTransformHeroList(heroList, true);
    HeroTransformModule.Ins.updateTransformInfo(transformInfo);
  },

  /** A reply without a step only selects another hero. The screen celebrates a step before it shows the new data. */
  TransformHeroRResponse({ hero, transformInfo, step }) {
    if (step) HeroTransformModule.Ins.dispatchEvent(Event.TransformStepDone, [step.type ?? 0, step.level ?? 0]);
    if (hero) HeroTransformModule.Ins.updateTransformHeroList([hero]);
    HeroTransformModule.Ins.updateTransformInfo(transformInfo);
    if (!step) HeroTransformModule.Ins.dispatchEvent(Event.TransformHeroChosen);
  },

  TransformHeroPPush({ type = 0, level = 0 }) {
    HeroTransformModule.Ins.dispatchEvent(Event.TransformStepDone, [type, level]);
  },

  TransformHeroSecondPPush({ heroList }) {
    HeroTransformModule.Ins.updateTransformHeroList(heroList);
  },

  ResetTransformHeroBuffRResponse() {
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

  ReduceTransformingTimeByItemRResponse({ transformInfo }) {
    HeroTransformModule.Ins.updateTransformInfo(transformInfo);
    HeroTransformModule.Ins.dispatchEvent(Event.ReduceTransformingTimeByItemRResponse);
  },
}) {}
