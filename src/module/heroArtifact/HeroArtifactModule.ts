import { HeroArtifactLO } from "@/config/heroArtifact";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import { HeroArtifactProxy } from "@/proxy/proxy/HeroArtifactProxy";
import { entityPorts } from "../common/entites/entities";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { EntityGetWayType } from "../common/entites/EntityActionType";
import { HeroArtifactEventType, ToyHistory } from "./ToyHistory";

export { HeroArtifactEventType };

/** A price, with what can pay it. */
export interface StarCost {
  type: number;
  code: number;
  num: number;
  held: number;
}

/** The player's toys. Those that nobody wears and that haven't been changed stand in one stack for each code. */
@MVCRegister
export class HeroArtifactModule extends ToyHistory {
  static get Ins(): HeroArtifactModule {
    return ins(HeroArtifactModule);
  }

  override readonly moduleId = Feature.HeroArtifact;
  private readonly toys = new Map<string, Toy>();

  get artifactList(): Toy[] {
    return [...this.toys.values()];
  }

  override askData(): void {
    HeroArtifactProxy.Ins.GetHeroArtifactInfoRequest();
  }

  getArtifact(uuid = ""): Toy | undefined {
    return this.toys.get(uuid);
  }

  /** What a hero wears. */
  getHeroArtifact(heroUuid: string): Toy | undefined {
    return heroUuid ? this.artifactList.find((toy) => toy.heroUuid === heroUuid) : undefined;
  }

  getHeroArtifactList(heroUuid: string): Toy[] {
    return this.artifactList.filter((toy) => heroUuid && toy.heroUuid === heroUuid);
  }

  updateArtifactByList(toys: Iterable<Toy> = []): void {
    for (const toy of toys) {
      if ((toy.num ?? 0) > 0) this.toys.set(toy.uuid ?? "", toy);
      else this.toys.delete(toy.uuid ?? "");
    }
    this.dispatchEvent(HeroArtifactEventType.ArtifactListUpdate);
  }

  isArtifactBaptizeEmpty({ baptizeAttr }: Toy): boolean {
    return !baptizeAttr?.getKeys().length;
  }

  /** Copies that can be used as material. */
  getToyCanUseNum(code: number): number {
    return this.count(code, true);
  }

  /** Copies that are worn or have been changed. */
  getWearToyNumByCode(code: number): number {
    return this.count(code, false);
  }

  /** What a toy's next star takes; it doesn't pay for itself. */
  getUpStarCosts(toy: Toy): StarCost[] {
    const { costs = [] } = HeroArtifactLO.get(toy.code ?? 0) ?? {};
    return costs.map(([type, code, num]) => {
      const isItself = type === Entity.EEntityTypeHeroArtifact && code === toy.code && this.isFree(toy);
      return { type, code, num, held: (EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.heldNum ?? 0) - (isItself ? 1 : 0) };
    });
  }

  isArtifactCanUpStar(toy: Toy, showTip = false): boolean {
    if (!HeroArtifactLO.get(toy.code ?? 0)?.nextCode) return false;
    const lack = this.getUpStarCosts(toy).find(({ held, num }) => held < num);
    const loader = lack && EntityDataLoader.Ins.getDataLoaderByTypeCode(lack.type, lack.code);
    if (loader && showTip) entityPorts.showLack(loader, EntityGetWayType.Text);
    return !lack;
  }

  private isFree(toy: Toy): boolean {
    return !toy.heroUuid && this.isArtifactBaptizeEmpty(toy);
  }

  private count(code: number, free: boolean): number {
    return this.artifactList.reduce((sum, toy) => sum + (toy.code === code && this.isFree(toy) === free ? (toy.num ?? 0) : 0), 0);
  }
}
