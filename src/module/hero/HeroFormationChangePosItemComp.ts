import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { i18n } from "@/extension/language/i18n";
import { DragBoard } from "./DragBoard";
import type { FormationState, HeroEntry, PosMap, PutDown, PutOn, ShownHero } from "./formationSelecter/IFormationSelecter";
import { HeroModule } from "./HeroModule";
import { HeroUtils } from "./HeroUtils";
import { HeroFormationViewHeroFormationItemComponent as PositionCell } from "./items/HeroFormationViewHeroFormationItemComponent";

/** The callbacks run after the board has changed. */
export interface BoardData {
  uuid2PosMap?: PosMap;
  onHeroPutOn?(uuid: string, record: PutOn): void;
  onHeroPutDown?(uuid: string, record: PutDown): void;
  onHeroSwap?(from: number, to: number): void;
  /** For heroes that aren't the player's own, or look different in this team. */
  getHeroInfoFunc?(uuid: string): ShownHero | undefined;
  /** Checks of the owner, who then calls `confirmPutOn` or `confirmPutDown`. */
  tryHeroPutOn?(uuid: string): void;
  tryHeroPutDown?(uuid: string): void;
}

/** Returns one of the player's heroes in the form that boards show. */
function ownHeroInfo(uuid: string): ShownHero | undefined {
  const hero = HeroModule.Ins.getHero(uuid);
  return hero && { ...hero, profession: HeroUtils.getProfession(hero) };
}

/** The five positions of a team. A tap removes a hero. Dragging moves it, or swaps it with another one. */
@RefClass
export class HeroFormationChangePosItemComp extends DragBoard<BoardData> {
  /** Whether changes stay without a new team from the owner. */
  useLocalData = true;
  private uuid2Pos: PosMap = {};

  override setData(data: BoardData): void {
    super.setData(data);
    this.updateUuid2BattlePosMap(data.uuid2PosMap ?? {});
  }

  updateUuid2BattlePosMap(uuid2PosMap: PosMap): void {
    this.uuid2Pos = { ...uuid2PosMap };
    this.updateModels();
  }

  updateModels(): void {
    this.posNodes.forEach((_, i) => {
      const uuid = this.uuidOn(i + 1);
      this.cell(i + 1).data = { hero: uuid ? (this.data.getHeroInfoFunc ?? ownHeroInfo)(uuid) : undefined };
    });
    if (this.isDragging) this.cell(this.from).hideModel();
  }

  setModelFlipX(flip: boolean): void {
    this.posNodes.forEach((_, i) => (this.cell(i + 1).flipX = flip));
    this.updateModels();
  }

  // Positions

  get onPosCount(): number {
    return Object.keys(this.uuid2Pos).length;
  }

  getCurPosByUuid(uuid: string): number {
    return this.uuid2Pos[uuid] ?? 0;
  }

  getHeroPosByuuid(uuid: string): number | undefined {
    return this.uuid2Pos[uuid];
  }

  getCurFormationState(): FormationState {
    const formation = Dictionary.of(Object.entries(this.uuid2Pos).map(([uuid, pos]) => [pos, uuid]));
    return { formation, localUuid2PosMapCopy: { ...this.uuid2Pos } };
  }

  protected uuidOn(pos: number): string | undefined {
    return Object.keys(this.uuid2Pos).find((uuid) => this.uuid2Pos[uuid] === pos);
  }

  private cell(pos: number): PositionCell {
    return this.posNodes[pos - 1]!.getComponent(PositionCell)!;
  }

  // Changes

  /** Adds a hero that was tapped in the owner's list, or removes it. */
  operateHero({ hero: { uuid } }: { hero: Pick<HeroEntry, "uuid"> }): void {
    const { tryHeroPutOn, tryHeroPutDown } = this.data;
    if (this.getCurPosByUuid(uuid)) {
      if (tryHeroPutDown) tryHeroPutDown(uuid);
      else this.confirmPutDown({ uuid });
    } else if (this.findFreePos()) {
      if (tryHeroPutOn) tryHeroPutOn(uuid);
      else this.confirmPutOn({ uuid });
    }
  }

  confirmPutOn(record: PutOn): void {
    const { uuid } = record;
    if (this.getCurPosByUuid(uuid)) return;
    const freePos = this.findFreePos();
    if (freePos) this.change({ [uuid]: freePos }, () => this.data.onHeroPutOn?.(uuid, record));
  }

  /** Returns the first free position. If there is none, tells the player and returns 0. */
  private findFreePos(): number {
    const freePos = this.posNodes.findIndex((_, i) => !this.uuidOn(i + 1)) + 1;
    if (!freePos) PopMgr.Ins.show(i18n("上阵狗将已满，请先下阵一名狗将"));
    return freePos;
  }

  /** Removes or replaces a hero. A successor who is on the board already swaps places with it. */
  confirmPutDown(record: PutDown): void {
    const { uuid, replaceHeroUuid: successor } = record;
    const pos = this.getCurPosByUuid(uuid);
    if (!pos) return;
    if (this.onPosCount < 2 && !successor) return PopMgr.Ins.show(i18n("不能下阵所有狗将"));
    record.pos = pos;
    const moves: PosMap = successor ? { [uuid]: this.getCurPosByUuid(successor), [successor]: pos } : { [uuid]: 0 };
    this.change(moves, () => this.data.onHeroPutDown?.(uuid, record));
  }

  protected move(from: number, to: number): void {
    const moves: PosMap = { [this.uuidOn(from)!]: to };
    const displacedUuid = this.uuidOn(to);
    if (displacedUuid) moves[displacedUuid] = from;
    this.change(moves, () => this.data.onHeroSwap?.(from, to));
  }

  /** Changes the positions of some heroes. Those with 0 leave the board. */
  private change(moves: PosMap, onChanged: () => void): void {
    const before = this.uuid2Pos;
    const after = Object.fromEntries(Object.entries({ ...before, ...moves }).filter(([, pos]) => pos));
    this.uuid2Pos = after;
    onChanged();
    // The callback may have set a new team.
    if (!this.useLocalData && this.uuid2Pos === after) this.uuid2Pos = before;
    this.updateModels();
  }

  // Touches

  protected setLifted(pos: number, isLifted: boolean): void {
    const cell = this.cell(pos);
    if (isLifted) cell.hideModel();
    else cell.returnToNormal();
  }

  protected onTap(uuid: string): void {
    this.operateHero({ hero: { uuid } });
  }
}
