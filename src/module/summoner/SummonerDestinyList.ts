import { HeroAttrItemComponent } from "@/component/ui/HeroAttrItemComponent";
import { SkillBaseLO } from "@/config/battle";
import type { SummonerDestinyLO } from "@/config/summoner";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { ScrollView } from "@/engine/components/ScrollView";
import { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { openScreen } from "../common/openScreen";
import { SummonerSkillDetailPanel } from "./SummonerSkillDetailPanel";

/** A node of the manual: learned, or the next one to learn. */
interface DestinyEntry {
  cfg: SummonerDestinyLO;
  actived: boolean;
  selected: boolean;
}

const GLOW = "summoner/new_spine/ui_xlsc_xz/ui_xlsc_xz";

@RefClass
export class SummonerDestinyItem extends bind(BaseComponent<DestinyEntry>, {
  skill_bg1: Node,
  attrIcon: GameSprite,
  skillIcon: GameSprite,
  selectEffect: GameSpine,
  attrItem: HeroAttrItemComponent,
  skillName: GameLabel,
}) {
  override onEnable(): void {
    this.onPress(this, this.explain);
  }

  override setData(entry: DestinyEntry): void {
    super.setData(entry);
    const { cfg, actived, selected } = entry;
    const { skill_bg1, attrIcon, skillIcon, selectEffect, attrItem, skillName } = this.ui;
    const skill = SkillBaseLO.get(cfg.desSkill?.[0] ?? 0);
    this.getComponent(GameButton)!.enabled = !!skill;
    for (const node of [skill_bg1, skillIcon.node, skillName.node]) node.active = !!skill;
    attrIcon.node.active = attrItem.node.active = !skill;
    selectEffect.node.active = selected;
    if (selected) {
      selectEffect.source = GLOW;
      selectEffect.restartLoop(skill ? "ui_xlsc_xz2" : "ui_xlsc_xz");
    }
    if (skill) {
      skillIcon.source = ResPathUtils.getShuzhiPath(skill.iconName);
      skillName.string = skill.name;
      UIUtils.setGrey(skill_bg1, !actived);
      UIUtils.setGrey(skillIcon.node, !actived);
      return;
    }
    attrIcon.source = `summoner/new_ui/auto/destinyAttrs/${cfg.icon}${actived ? "" : "2"}`;
    const [type, value] = cfg.baseAttr[0]!;
    attrItem.data = { type, value, valuePrefix: "+", showAttrIcon: false };
  }

  private explain(): void {
    openScreen(SummonerSkillDetailPanel, { skill: this.data.cfg.desSkill![0]! });
  }
}

/** Positions of the nodes in one round of the path, from the middle of its upper edge. The next round follows below. */
const ROUND = [
  [-178.5, -105], [51.5, -129], [221, -230], [133.5, -396], [-88, -314], [-218.5, -484.5], [89.5, -560], [206, -700], [-55.5, -671],
] as const;
const ROUND_HEIGHT = 722;
/** Where the marks between two nodes stand, as parts of the distance. */
const MARK_PARTS = [0.36, 0.5, 0.64];
const MARK_COLORS = { learned: 0xffd65c, ahead: 0xffffff };

function placeOf(index: number): { x: number; y: number } {
  const [x, y] = ROUND[index % ROUND.length]!;
  return { x, y: y - Math.floor(index / ROUND.length) * ROUND_HEIGHT };
}

/** The path through the manual. Belongs on the node of its scroll view. */
@RefClass
export class SummonerDestinyList extends BaseComponent<DestinyEntry[]> {
  item: Prefab | null = null;
  point: Prefab | null = null;
  ground: Prefab | null = null;
  itemContent: Node | null = null;
  private readonly items: SummonerDestinyItem[] = [];
  private readonly marks: Node[][] = [];

  override setData(entries: DestinyEntry[]): void {
    super.setData(entries);
    if (!this.items.length) this.build(entries.length);
    entries.forEach((entry, i) => {
      this.items[i]!.data = entry;
      for (const mark of this.marks[i] ?? []) mark.color = entry.actived ? MARK_COLORS.learned : MARK_COLORS.ahead;
    });
  }

  /** Brings a node into the middle of the view. */
  scrollToIndex(index: number, seconds = 0): void {
    this.getComponent(ScrollView)!.scrollToOffset({ y: -placeOf(index).y - this.node.height / 2 }, seconds);
  }

  /** A node of the path, to place an effect. */
  getItem(index: number): Node | undefined {
    return this.items[index]?.node;
  }

  private build(count: number): void {
    const add = (prefab: Prefab, x: number, y: number): Node => {
      const node = prefab.instantiate();
      node.setPosition(x, y);
      this.itemContent!.addChild(node);
      return node;
    };
    const rounds = Math.ceil(count / ROUND.length);
    this.itemContent!.height = rounds * ROUND_HEIGHT + 100;
    for (let i = 0; i <= rounds; i++) add(this.ground!, 0, -i * ROUND_HEIGHT);
    for (let i = 0; i < count - 1; i++) {
      const from = placeOf(i);
      const to = placeOf(i + 1);
      this.marks.push(MARK_PARTS.map((part) => add(this.point!, from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part)));
    }
    for (let i = 0; i < count; i++) {
      const { x, y } = placeOf(i);
      this.items.push(add(this.item!, x, y).getComponent(SummonerDestinyItem)!);
    }
  }
}
