import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { inRect, type Point } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { GameButton } from "@/extension/game/GameButton";
import { GameSprite } from "@/extension/game/GameSprite";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BattleControls } from "@/module/battle/component/BattleControls";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import { GuideModule } from "@/module/guide/GuideModule";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { at } from "../../test/support/scene";
import { touch } from "./hands";

/** Seconds at home between two rounds through the menus. */
const WATCH = 12;
/** Seconds away from home after which the player goes back. */
const ERRAND = 45;
/** Taps of one button in a row, and seconds after which it's looked at anew. */
const [STEPS, REST] = [12, 40];
/** Seconds that a red dot which stays lit is left alone at most. */
const PAUSE = 120;
/** How far a red dot stands from its button at most. */
const REACH = 60;
/** What takes, uses or starts something. */
const OFFER = /get|claim|ope$|sure|use|challenge|start|all$/i;
/** Leads into a battle, or past one that was won before. */
const FIGHT = /challenge|sweep/i;
/** What a dialog has beside that which it is for. */
const ASIDE = new RegExp(
  "close|help|delete|share|friend|firend|item_node|skill|setting|account|avatar|phone|name|flag|formation|reset|last|next|detail" +
    "|preview|review|attr|gp_rewards|min|max|\\d|cancel|resource|tab|skin|void|replace|down|unload|reborn|btn_off\\b",
  "i",
);
/** What the player looks after first: earnings, heroes and what they wear. */
const FIRST = /^(btn_offline_reward|hit\/(hero|equipment))\b/;
/** Nothing is to be had there. */
const IDLE = ["CommonRewardView", "HeroGetView", "PlayerInfoPanel"];

/** Where the player taps. */
export class Hand {
  isFighting = false;
  private now = 0;
  private home = 0;
  private left = 0;
  private readonly taps = new Map<Node, { times: number; at: number }>();
  private readonly dots = new Map<string, { at: number; pause: number }>();

  act(now: number): void {
    this.now = now;
    this.isFighting = false;
    const fight = Stage.Ins.scene!.getComponentsInChildren(BattleControls).find(({ ui }) => ui.panel.activeInHierarchy);
    if (fight) return fight.ui.btn_skip.node.active ? this.tap(fight.ui.btn_skip.node) : undefined;
    const { curStep } = GuideModule.Ins;
    const target = curStep && GuideModule.Ins.targetOf(curStep);
    const dialog = UIMgr.Ins.getTopView(UILayerType.View);
    const front = dialog ?? UIMgr.Ins.getTopView(UILayerType.FullScreen);
    this.isFighting = front?.name === "HangUpView";
    if (target) {
      // Where it leads the next taps would hit whatever stands there.
      this.isFighting &&= target.isUnder(front!.root);
      return this.tap(target);
    }
    this.home = this.isFighting ? this.home + 1 : 0;
    if (this.isFighting) this.left = now;
    else if (now - this.left > ERRAND) return SDKMgr.Ins.androidBackBtn();
    if (!front?.isInit || (this.isFighting && this.home < WATCH)) return;
    const next = IDLE.includes(front.name) ? undefined : this.choose(front.root, !!dialog);
    if (next) this.tap(next);
    else if (this.isFighting) this.home = 0;
    else SDKMgr.Ins.androidBackBtn();
  }

  private choose(root: Node, isDialog: boolean): Node | undefined {
    const buttons = buttonsOf(root);
    const isOffer = (node: Node): boolean => !ASIDE.test(pathTo(root, node)) && !this.tapsOf(node);
    const isStep = (node: Node): boolean => (isAffordable(node) || FIGHT.test(node.name)) && this.tapsOf(node) < STEPS;
    return (
      buttons.find(isStep) ??
      (this.isFighting ? undefined : this.dotOf(markedIn(root))) ??
      (isDialog ? buttons.find(isOffer) : this.dotOf([...markedIn(root), ...markedIn(UIMgr.Ins.getView("MainView")!.root)]))
    );
  }

  private tap(node: Node): void {
    this.taps.set(node, { times: this.tapsOf(node) + 1, at: this.now });
    touch(at(node));
  }

  private tapsOf(node: Node): number {
    const { times, at } = this.taps.get(node) ?? { times: 0, at: 0 };
    return this.now - at > REST ? 0 : times;
  }

  /** The button with a red dot that was tapped longest ago. Those that stay lit wait longer and longer. */
  private dotOf(dots: readonly Node[]): Node | undefined {
    const tried = (node: Node) => this.dots.get(placeOf(node)) ?? { at: -PAUSE, pause: 0 };
    const due = dots.filter((node) => tried(node).at + tried(node).pause < this.now);
    const isFirst = (node: Node): number => Number(FIRST.test(pathTo(null, node)));
    const dot = due.sort((a, b) => isFirst(b) - isFirst(a) || tried(a).at - tried(b).at)[0];
    if (!dot) return undefined;
    const { at, pause } = tried(dot);
    this.dots.set(placeOf(dot), { at: this.now, pause: this.now - at > PAUSE ? 2 : Math.min(2 * pause + 2, PAUSE) });
    return dot;
  }
}

const buttonsOf = (root: Node): Node[] =>
  root.getComponentsInChildren(GameButton).filter((one) => one.enabledInHierarchy && isOnCanvas(at(one.node))).map(({ node }) => node);

/** It has a price that the player can pay without diamonds. */
function isAffordable(node: Node): boolean {
  const { cost, color } = node.getComponent(ColorCostBtnComponent) ?? {};
  if (!cost || color === BTN_COLOR.GRAY) return false;
  const { type, code, num = 0 } = cost;
  const isDiamonds = type === Entity.EEntityTypeMoney && code === Currency.EPropertyTypeDiamond;
  return !isDiamonds && (EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.heldNum ?? 0) >= num;
}

/** The buttons that red dots stand at, or what such a button offers; a full bowl. */
function markedIn(root: Node): Node[] {
  const buttons = buttonsOf(root);
  const isMark = ({ source, node: { name } }: GameSprite): boolean => !!source?.endsWith("/red_dot") || name === "img_icon_full";
  const isDot = (sprite: GameSprite): boolean => sprite.node.activeInHierarchy && isMark(sprite);
  const dots = root.getComponentsInChildren(GameSprite).filter(isDot);
  return dots.flatMap(({ node }) => {
    const { x, y } = at(node);
    const away = ({ worldRect: { x: left, y: low, width, height } }: Node): number =>
      Math.hypot(Math.max(left - x, 0, x - left - width), Math.max(low - y, 0, y - low - height)) + Math.sqrt(width * height) / 100;
    const [nearest] = buttons.toSorted((a, b) => away(a) - away(b));
    if (!nearest || away(nearest) > REACH) return [];
    return buttons.find((one) => one.parent === nearest && OFFER.test(one.name)) ?? nearest;
  });
}

function isOnCanvas({ x, y }: Point): boolean {
  const { width, height } = Stage.Ins.size;
  return inRect({ x, y }, { x: -width / 2, y: -height / 2, width, height });
}

export function pathTo(root: Node | null, node: Node): string {
  const names: string[] = [];
  for (let one: Node | null = node; one && one !== root; one = one.parent) names.push(one.name);
  return names.join("/");
}

/** Tells the rows of a list apart. */
function placeOf(node: Node): string {
  const { x, y } = at(node);
  return [pathTo(null, node), ...[x, y].map((place) => Math.round(place / 50))].join(" ");
}
