import type { MaterialCost } from "@/config/equip";
import { HeroArtifactUpgradeLO } from "@/config/heroArtifact";
import type { Triple } from "@/config/table";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import { ReformStep } from "@/rules/reform";
import { ownRows } from "@/rules/rows";
import { fitsStage, toyLevelRow, toyStageRow, toyStep } from "@/rules/toys";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { countOf } from "../common/stacks";
import { HeroArtifactModule } from "./HeroArtifactModule";

/** Checks whether the player's toys are enough for transformations. */
export const ToyTransformUtil = {
  checkCondition: (costs: Iterable<MaterialCost>, { code = 0 }: Toy): boolean => fitsStage(costs, code, ownRows),

  /** Whether there are toys enough for the next break. */
  checkHaveBreakCostToy({ uuid, code = 0, sectionLevel = 0 }: Toy): boolean {
    const costs = toyStageRow(code, sectionLevel + 1, ownRows)?.costs;
    if (!costs) return false;
    const materials = HeroArtifactModule.Ins.artifactList.filter((toy) => toy.uuid !== uuid && ToyTransformUtil.checkCondition(costs, toy));
    const needed = costs.reduce((sum, [_quality, _star, count]) => sum + count, 0);
    return countOf(materials) >= needed;
  },

  checkHaveTransformCosts({ code = 0, level = 0 }: Toy): boolean {
    const next = toyLevelRow(code, level + 1, ownRows);
    return !!next && EntityDataLoader.Ins.checkEnough(next.costs);
  },

  /** The price of the first level. Further ones take more of the same items. */
  getTransformCost: (): readonly Triple[] => [...HeroArtifactUpgradeLO.store].find(({ costs }) => costs.length)?.costs ?? [],

  checkHaveToyCanTransform: (): boolean => HeroArtifactModule.Ins.artifactList.some((toy) => toyStep(toy, ownRows) !== ReformStep.Done),
};
