import { RuneLO, RuneUnlockLO } from "@/config/equip";
import { HERO_RUNE_LEVEL } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GrayEffect } from "@/extension/components/GrayEffect";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import { ownRows } from "@/rules/rows";
import { isSlotOpen, typeOfSlot } from "@/rules/runes";
import { HangUpModule } from "../hangup/HangUpModule";
import { HeroRuneDataLoader } from "./RuneEntity";

/** Pictures of empty positions, by rune type. */
const EMPTY_ICONS = ["", "hongkong", "lvkong", "lankong"];

interface RunePlace {
  pos: number;
  runeData?: Rune;
  /** Empty positions of other players' heroes show nothing. */
  isMyself: boolean;
  /** The best position for the next rune. */
  isBest?: boolean;
  choose(): void;
}

/** One of the positions where a hero wears runes. */
@RefClass
export class RuneBaseItemComp extends bind(BaseComponent<RunePlace>, {
  runeIcon: GameSprite,
  runeEffect: GameSpine,
  emptyIcon: GameSprite,
  choose: Node,
  runeLevel: GameLabel,
  lockIcon: Node,
  lockLb: GameLabel,
  redPoint: Node,
  nodeGray: GrayEffect,
}) {
  override onEnable(): void {
    this.onPress(this, () => this.data.choose());
  }

  override setData(place: RunePlace): void {
    super.setData(place);
    const { runeIcon, runeEffect, emptyIcon, runeLevel, lockIcon, lockLb, redPoint, nodeGray } = this.ui;
    const { pos, runeData, isMyself, isBest } = place;
    const row = RuneLO.get(runeData?.code ?? 0);
    const isLocked = !runeData && (!isMyself || !isSlotOpen(pos, HangUpModule.Ins.sectionId, ownRows));
    const stage = isLocked && isMyself ? nextStage(pos) : 0;
    runeIcon.source = row ? ResPathUtils.getShuzhiPath(row.icon) : "";
    const { effectSource, effectAnim } = HeroRuneDataLoader.of(runeData ?? {});
    runeEffect.source = effectSource;
    runeEffect.repeat(effectAnim);
    runeLevel.string = HERO_RUNE_LEVEL[row?.level ?? 0] ?? "";
    emptyIcon.node.active = !runeData;
    emptyIcon.source = `rune/new_ui/fuwen_iocn_${EMPTY_ICONS[typeOfSlot(pos)]}`;
    lockIcon.opacity = isLocked ? 255 : 0;
    lockLb.string = stage ? i18n`${stage}关` : "";
    nodeGray.enabled = isLocked && !stage;
    redPoint.active = !!isBest;
  }

  setChooseType(opacity: number): void {
    this.ui.choose.opacity = opacity;
  }
}

/** Stage that opens a position, if it's the next one to open; otherwise 0. */
function nextStage(pos: number): number {
  const stages = RuneUnlockLO.rows.map(({ condition }) => condition);
  const nextToOpen = Math.min(...stages.filter((stage) => stage >= HangUpModule.Ins.sectionId));
  return RuneUnlockLO.get(pos)?.condition === nextToOpen ? nextToOpen : 0;
}
