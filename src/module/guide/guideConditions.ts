import { BaseItem } from "@/component/ui/item/BaseItem";
import { UIMgr } from "@/core/manager/UIMgr";
import type { Node } from "@/engine/Node";
import { ExpressionParser } from "@/extension/utils/ExpressionParser";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BagModule } from "../bag/BagModule";
import { CommonModule } from "../common/CommonModule";
import { HangUpModule } from "../hangup/HangUpModule";
import { HeroModule } from "../hero/HeroModule";
import { HeroMainViewItem } from "../hero/items/HeroMainViewItem";
import { StoryMgr } from "../story/StoryMgr";

type Name = string | undefined;

const child = (view: Name, name: Name): Node | null | undefined => UIMgr.Ins.getView(view ?? "")?.getElm(name ?? "");

/** The button of the first hero who can be raised. */
function levelButton(): Node | undefined {
  const items = child("HeroMainView", "list")?.getComponentsInChildren(HeroMainViewItem) ?? [];
  return items.find(({ ui }) => ui.upLevelRed.active && ui.btn_up.node.active)?.ui.btn_up.node;
}

/** What the tutorial's rows can ask. */
const conditions = {
  section: () => HangUpModule.Ins.sectionId,
  menu: () => CommonModule.Ins.state,
  isClickTimeout: () => HangUpModule.Ins.isClickTimeout,
  isTorchEnabled: () => HangUpModule.Ins.torochEnableCode > 0,
  emoji: () => HangUpModule.Ins.hangupInfo?.emoji ?? 0,
  isEmojiActive: ([code]: [string]) => HangUpModule.Ins.isEmojiActivated(Number(code)),
  hasHero: ([subType]: [number?]) => !!subType && HeroModule.Ins.hasHeroBySubType(subType),
  heroCount: () => HeroModule.Ins.heroList.length,
  heroLevel: () => Math.max(0, ...HeroModule.Ins.heroList.map(({ level = 1 }) => level)),
  canLevelHero: () => HeroModule.Ins.getOnPosHerosInfo().some((hero) => HeroModule.Ins.isHeroCanUpLevelOrUpSection(hero)),
  hasView: () => !!UIMgr.Ins.getTopView(UILayerType.View) || UIMgr.Ins.isOpen("GuideOpenView") || StoryMgr.Ins.isStroyPlaying(),
  isOpen: ([view]: [string]) => UIMgr.Ins.isOpenAndShowed(view),
  /** The name of the panel in front of all others, once it stands. */
  topView: () => UIMgr.Ins.shownNames.find((name) => name === UIMgr.Ins.getTopView(UILayerType.View)?.name),
  itemCount: ([code]: [number]) => BagModule.Ins.getItemNumByID(code),
  chosenItem: () => child("BagView", "item")?.getComponent(BaseItem)?.loader?.code,
  child: ([view, name, index]: [Name, Name, number?]) => (index === undefined ? child(view, name) : child(view, name)?.children[index]),
  levelButton,
};

export function guideParser(): ExpressionParser {
  const parser = new ExpressionParser();
  for (const [name, run] of Object.entries(conditions)) parser.addFunction(name, run as (args: unknown[]) => unknown);
  return parser;
}
