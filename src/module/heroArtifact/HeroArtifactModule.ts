import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import { HeroArtifactProxy } from "@/proxy/proxy/HeroArtifactProxy";

export enum HeroArtifactEventType {
  ArtifactListUpdate = 0,
  ToyPutOnAndDown = 4,
  ToyUpStar = 5,
}

/** The player's toys. Those that nobody wears and that haven't been changed stand in one stack for each code. */
@MVCRegister
export class HeroArtifactModule extends BaseModule {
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

  private isFree(toy: Toy): boolean {
    return !toy.heroUuid && this.isArtifactBaptizeEmpty(toy);
  }

  private count(code: number, free: boolean): number {
    return this.artifactList.reduce((sum, toy) => sum + (toy.code === code && this.isFree(toy) === free ? (toy.num ?? 0) : 0), 0);
  }
}
