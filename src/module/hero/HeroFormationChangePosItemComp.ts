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
export function ownHeroInfo(uuid: string): ShownHero | undefined {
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
    if (this.getCurPosByUuid(uuid)) (tryHeroPutDown ?? ((one) => this.confirmPutDown({ uuid: one })))(uuid);
    else if (this.findFree()) (tryHeroPutOn ?? ((one) => this.confirmPutOn({ uuid: one })))(uuid);
  }

  confirmPutOn(record: PutOn): void {
    const { uuid } = record;
    const free = this.getCurPosByUuid(uuid) ? 0 : this.findFree();
    if (free) this.change({ [uuid]: free }, () => this.data.onHeroPutOn?.(uuid, record));
  }

  private findFree(): number {
    const free = this.posNodes.findIndex((_, i) => !this.uuidOn(i + 1)) + 1;
    if (!free) PopMgr.Ins.show(i18n("上阵狗将已满，请先下阵一名狗将"));
    return free;
  }

  /** Removes or replaces a hero. A successor who is on the board already swaps places with it. */
  confirmPutDown(record: PutDown): void {
    const { uuid, replaceHeroUuid: other } = record;
    const pos = this.getCurPosByUuid(uuid);
    if (!pos) return;
    if (this.onPosCount < 2 && !other) return PopMgr.Ins.show(i18n("不能下阵所有狗将"));
    record.pos = pos;
    this.change({ [uuid]: other ? this.getCurPosByUuid(other) : 0, ...(other && { [other]: pos }) }, () =>
      this.data.onHeroPutDown?.(uuid, record),
    );
  }

  protected move(from: number, to: number): void {
    const [uuid, other] = [this.uuidOn(from)!, this.uuidOn(to)];
    this.change({ [uuid]: to, ...(other && { [other]: from }) }, () => this.data.onHeroSwap?.(from, to));
  }

  private change(moves: PosMap, tell: () => void): void {
    const before = this.uuid2Pos;
    const after = (this.uuid2Pos = Object.fromEntries(Object.entries({ ...before, ...moves }).filter(([, pos]) => pos)));
    tell();
    // The callback may have set a new team.
    if (!this.useLocalData && this.uuid2Pos === after) this.uuid2Pos = before;
    this.updateModels();
  }

  // Touches

  protected setLifted(pos: number, isAway: boolean): void {
    const cell = this.cell(pos);
    if (isAway) cell.hideModel();
    else cell.returnToNormal();
  }

  protected onTap(uuid: string): void {
    this.operateHero({ hero: { uuid } });
  }
}
