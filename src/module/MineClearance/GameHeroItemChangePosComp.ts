import { type Node, NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { AbyssMazeHeroInfo_AbyssMazeHero_S2C as HeroInfo } from "@/proxy/proto/AbyssMazeHeroProto";
import { openScreen } from "../common/openScreen";
import { showCopy } from "../hero/formationSelecter/CopiesSelecter";
import { GameHeroItemComp } from "./GameHeroItemComp";

/** The heroes of the run on their positions. A tap shows one, or has a fallen one revived. */
@RefClass
export class GameHeroItemChangePosComp extends BaseComponent<Iterable<HeroInfo>> {
  /** The first position first. */
  posNodes: Node[] = [];

  override onEnable(): void {
    for (const node of this.posNodes) this.listen(node, NodeEvent.TouchEnd, () => this.openSkillSelectView(node));
  }

  override setData(heroes: Iterable<HeroInfo>): void {
    super.setData(heroes);
    const all = [...heroes];
    this.posNodes.forEach((node, i) => (node.getComponent(GameHeroItemComp)!.data = { hero: all.find(({ hero }) => hero?.pos === i + 1) }));
  }

  private openSkillSelectView(slot: Node): void {
    const { hero } = slot.getComponent(GameHeroItemComp)!.data;
    if (!hero) return;
    if (hero.isAlive) showCopy(hero);
    else openScreen("RiseView");
  }
}
