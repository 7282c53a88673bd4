import { RefClass } from "@/extension/basecore/ClassUtils";
import { Dictionary } from "@/extension/basecore/Dictionary";
import type { AbyssMazeHeroInfo_AbyssMazeHero_S2C as HeroInfo } from "@/proxy/proto/AbyssMazeHeroProto";
import { AbyssMazeHeroProxy } from "@/proxy/proxy/AbyssMazeHeroProxy";
import { openScreen } from "../common/openScreen";
import { DragBoard } from "../hero/DragBoard";
import { showCopy } from "../hero/formationSelecter/CopiesSelecter";
import { GameHeroItemComp } from "./GameHeroItemComp";
import { MineClearanceModule } from "./MineClearanceModule";

/** The heroes of the run on their positions. A tap shows one or revives a fallen one; dragging swaps places. */
@RefClass
export class GameHeroItemChangePosComp extends DragBoard<Iterable<HeroInfo>> {
  override setData(heroes: Iterable<HeroInfo>): void {
    super.setData(heroes);
    const { heroPositions } = MineClearanceModule.Ins;
    const heroesByPosition = new Map(Array.from(heroes, (info) => [heroPositions[info.hero?.uuid ?? ""], info]));
    for (let pos = 1; pos <= this.posNodes.length; pos++) this.cell(pos).data = { hero: heroesByPosition.get(pos) };
    if (this.isDragging) this.setLifted(this.from, true);
  }

  protected uuidOn(pos: number): string | undefined {
    return this.cell(pos).data?.hero?.hero?.uuid;
  }

  protected setLifted(pos: number, isLifted: boolean): void {
    this.cell(pos).ui.mainNode.active = !isLifted;
  }

  protected onTap(_uuid: string, pos: number): void {
    const { hero } = this.cell(pos).data;
    if (hero?.isAlive) showCopy(hero);
    else openScreen("RiseView");
  }

  protected move(from: number, to: number): void {
    const swapped: Record<number, number> = { [from]: to, [to]: from };
    const { heroPositions, sentTeam } = MineClearanceModule.Ins;
    const team = Object.fromEntries(Object.entries(heroPositions).map(([uuid, pos]) => [uuid, swapped[pos] ?? pos]));
    const formation = Dictionary.of(Object.entries(team).map(([uuid, pos]) => [pos, uuid]));
    sentTeam.keep(AbyssMazeHeroProxy.Ins.ChangeFormationRequest({ formation }), team);
  }

  private cell(pos: number): GameHeroItemComp {
    return this.posNodes[pos - 1]!.getComponent(GameHeroItemComp)!;
  }
}
