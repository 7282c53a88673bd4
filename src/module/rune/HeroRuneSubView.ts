import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { RuneLO } from "@/config/equip";
import type { Attribute } from "@/config/table";
import { COLOR_2_FONT_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { BaseView } from "@/core/view/BaseView";
import { parseColor } from "@/engine/color";
import { copy } from "@/engine/copy";
import { Node } from "@/engine/Node";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { MathLabel } from "@/extension/game/MathLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EColorType_Common_Enum as Color } from "@/proxy/proto/CommonProto";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import { RuneProxy } from "@/proxy/proxy/RuneProxy";
import { ownRows } from "@/rules/rows";
import { isSlotOpen, runesBySlot, typeOfSlot } from "@/rules/runes";
import { changeTeamHero, type TeamHero, teamRunes } from "../battleFormation/teamGear";
import { attrRows, showTotal } from "../common/attributes";
import { openScreen } from "../common/openScreen";
import { HangUpModule } from "../hangup/HangUpModule";
import { EHeroEventType } from "../hero/EHeroEventType";
import { HeroModule } from "../hero/HeroModule";
import { heroOf, type HeroSubject } from "../hero/subViews/HeroUpLevelSubView";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { allAttrs, baseAttrs, chosenAttrs } from "./runeAttrs";
import { RuneBaseItemComp } from "./RuneBaseItemComp";
import { RuneModule, RuneModuleEventType as Event } from "./RuneModule";

/** Positions of the runes, relative to the middle of the board. */
export const RunePos_Index: readonly (readonly [x: number, y: number])[] = [
  [-233, 175], [-132, 175], [-182.5, 85], [-233, -5], [-182.5, -95], [-233, -185], [-132, -185], [-182.5, -275], [-81.5, -275],
  [3, 175], [-47.5, 85], [53.5, 85], [-98, -5], [3, -5], [104, -5], [-47.5, -95], [53.5, -95], [3, -185],
  [131, 175], [232, 175], [181.5, 85], [232, -5], [181.5, -95], [131, -185], [232, -185], [80.5, -275], [181.5, -275],
];

const MAX_BASE_ATTRS = 2;

interface Subject extends HeroSubject {
  /** Runes of a hero that can only be viewed. */
  runeList?: Iterable<Rune>;
}

/** The rune page of a hero. */
@RefClass
export class HeroRuneSubView extends bind(BaseView, {
  runesNodePart: Node,
  runeBaseItem_creator: RuneBaseItemComp,
  rune_name: GameLabel,
  heroFight: MathLabel,
  empty: Node,
  attrList1: ListView,
  attrList: ListView,
  selectBtn: GameButton,
  allDownBtn: CommonButtonComponent,
  compoundBtn: GameButton,
  handBookBtn: GameButton,
  attrNumNode: GameButton,
}) {
  static override readonly demo = () => ({ myHeroUuid: HeroModule.Ins.getHeroBySubType(1001)?.uuid });

  override skinName = "rune/prefabs/heroRuneSubView";
  private subject: Subject = {};
  private cells: RuneBaseItemComp[] = [];
  private pos = 1;
  /** The position for which a rune is being chosen. */
  private targetPos = 1;

  override init(): void {
    const { runesNodePart, runeBaseItem_creator, heroFight } = this.ui;
    this.cells = RunePos_Index.map(([x, y]) => {
      const node = copy(runeBaseItem_creator.node);
      runesNodePart.addChild(Object.assign(node, { x, y, active: true }));
      return node.getComponent(RuneBaseItemComp)!;
    });
    runeBaseItem_creator.node.active = false;
    heroFight.format = NumberFormatUtils.formatNumStyle1;
  }

  override addEvents(): void {
    const { selectBtn, allDownBtn, compoundBtn, handBookBtn, attrNumNode } = this.ui;
    const module = RuneModule.Ins;
    this.listen(module, [Event.RuneListUpdate, Event.RunePutDownEvent], this.draw);
    this.listen(HeroModule.Ins, EHeroEventType.HeroListUpdate, this.drawPower);
    this.listen(module, Event.RunePutAndDown, this.onWorn);
    this.listen(module, Event.chooseRuneEvent, (_event, [uuid]) => this.wear(uuid as string));
    this.onPress(selectBtn, this.openPicker);
    this.onPress(allDownBtn, this.takeOffAll);
    this.onPress(compoundBtn, () => openScreen("RuneCombineView"));
    this.onPress(handBookBtn, () => openScreen("RuneHandBookView", { runes: [...this.runes.values()] }));
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.RuneCombine, compoundBtn.node, { x: 90, y: 26, scale: 0.8 }));
    this.onPress(attrNumNode, this.showTotals);
  }

  override updateView(subject: Subject = {}): void {
    this.subject = subject;
    if (!this.runes.has(this.pos)) this.pos = [...this.runes.keys()][0] ?? 1;
    this.draw();
  }

  private get isMyself(): boolean {
    return !this.subject.hero;
  }

  private get teamHero(): TeamHero | undefined {
    const { teamId, myHeroUuid: heroUuid = "" } = this.subject;
    return teamId ? { teamId, heroUuid } : undefined;
  }

  private get runes(): Map<number, Rune> {
    const { myHeroUuid = "", hero, runeList = [] } = this.subject;
    if (this.teamHero) return runesBySlot(teamRunes(this.teamHero), ownRows);
    if (!hero) return runesBySlot(RuneModule.Ins.getHeroRuneList(myHeroUuid), ownRows);
    return runesBySlot([...runeList].filter(({ heroUuid }) => heroUuid === hero.uuid), ownRows);
  }

  private draw(): void {
    const { runes, isMyself, bestPos, ui } = this;
    this.cells.forEach((cell, i) => {
      const pos = i + 1;
      cell.data = { pos, runeData: runes.get(pos), isMyself, isBest: pos === bestPos, choose: () => this.choose(pos) };
      cell.setChooseType(pos === this.pos && runes.has(pos) ? 255 : 0);
    });
    this.drawRune(runes.get(this.pos));
    this.drawPower();
    ui.selectBtn.node.active = isMyself && runes.has(this.pos);
    ui.allDownBtn.node.active = isMyself && runes.size > 0;
    ui.allDownBtn.string = this.teamHero ? i18n("用自己的") : i18n("全部卸下");
    ui.compoundBtn.node.active = isMyself;
  }

  private drawPower(): void {
    this.ui.heroFight.jump(heroOf(this.subject)?.fightCap ?? 0);
  }

  private get freePositions(): number[] {
    const { runes } = this;
    const { sectionId } = HangUpModule.Ins;
    return this.cells.map((_, i) => i + 1).filter((pos) => !runes.has(pos) && isSlotOpen(pos, sectionId, ownRows));
  }

  /** Position for the best unworn rune; 0 for none. */
  private get bestPos(): number {
    if (!this.isMyself || this.teamHero) return 0;
    const levelFor = (pos: number): number => RuneModule.Ins.bestFreeLevel(typeOfSlot(pos));
    const [bestPos = 0] = this.freePositions.filter((pos) => levelFor(pos) > 0).sort((a, b) => levelFor(b) - levelFor(a));
    return bestPos;
  }

  private drawRune(rune: Rune | undefined): void {
    const { rune_name, empty, attrList, attrList1 } = this.ui;
    const row = RuneLO.get(rune?.code ?? 0);
    const baseValues = new Map(rune && baseAttrs(rune));
    // A chosen attribute includes the base value of its type.
    const chosen = rune ? chosenAttrs(rune).map(([type, value]): Attribute => [type, value + (baseValues.get(type) ?? 0)]) : [];
    const chosenTypes = chosen.map(([type]) => type);
    const base = [...baseValues].filter(([type]) => !chosenTypes.includes(type));
    rune_name.string = row?.name ?? i18n("符文属性");
    rune_name.node.color = parseColor(COLOR_2_FONT_COLOR[row?.color ?? Color.EColorTypeRed]!);
    empty.active = !rune && this.isMyself;
    attrList.dataProvider = attrRows(base.slice(0, MAX_BASE_ATTRS));
    attrList1.dataProvider = attrRows(chosen, { showAttrIcon: true });
    attrList1.node.active = chosen.length > 0;
  }

  /** An open empty position offers the runes that fit. */
  private choose(pos: number): void {
    this.pos = pos;
    this.draw();
    if (!this.isMyself || this.runes.has(pos)) return;
    if (isSlotOpen(pos, HangUpModule.Ins.sectionId, ownRows)) this.openPicker();
    else PopMgr.Ins.show(i18n("通过更多关卡后开启"));
  }

  private openPicker(): void {
    this.targetPos = this.pos;
    const type = typeOfSlot(this.pos);
    const { teamHero } = this;
    if (!teamHero) return openScreen("RuneSelectView", { type });
    openScreen("BattleFormationRuneSelectView", { teamId: teamHero.teamId, type, worn: teamRunes(teamHero).map(({ uuid = "" }) => uuid) });
  }

  private wear(uuid: string): void {
    if (this.teamHero) {
      const place = this.placeFor(uuid);
      if (!place) return PopMgr.Ins.show(i18n("没有空位佩戴该符文"));
      const uuids = new Map([...this.runes].map(([pos, rune]) => [pos, rune.uuid]));
      uuids.set(place, uuid);
      this.pos = place;
      return changeTeamHero(this.teamHero, { runeUuidInfos: Array.from(uuids, ([pos, runeUuid]) => ({ uuid: runeUuid, num: 1, pos })) });
    }
    RuneProxy.Ins.PutOnRuneRequest({ uuid, heroUuid: this.subject.myHeroUuid, pos: this.targetPos });
  }

  /** Returns the position that was tapped. A rune of another type gets the first free one of that type, if there is any. */
  private placeFor(uuid: string): number | undefined {
    const type = RuneLO.get(RuneModule.Ins.getRuneByUuid(uuid)?.code ?? 0)?.type;
    return [this.targetPos, ...this.freePositions].find((pos) => typeOfSlot(pos) === type);
  }

  /** In a team, the hero gets back the runes worn outside it. */
  private takeOffAll(): void {
    if (this.teamHero) {
      const usualRunes = RuneModule.Ins.getHeroRuneList(this.subject.myHeroUuid ?? "");
      return changeTeamHero(this.teamHero, { runeUuidInfos: usualRunes.map(({ uuid }) => ({ uuid, num: 1 })) });
    }
    RuneProxy.Ins.PutDownRuneRequest({ uuids: Array.from(this.runes.values(), ({ uuid = "" }) => uuid) });
  }

  private onWorn(): void {
    AudioMgr.Ins.playSound(AudioConfig.UI_Equip);
    this.draw();
  }

  private showTotals(): void {
    showTotal([...this.runes.values()].flatMap(allAttrs), i18n("当前未佩戴任何符文"));
  }
}
