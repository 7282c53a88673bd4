import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import type { BaseView } from "@/core/view/BaseView";
import { Mask } from "@/engine/components/Mask";
import { inRect } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { GameButton } from "@/extension/game/GameButton";
import { GameSprite } from "@/extension/game/GameSprite";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BattleControls } from "@/module/battle/component/BattleControls";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import { GuideModule } from "@/module/guide/GuideModule";
import { BTN_ID } from "@/module/main/MainBtnConfig";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { at } from "../../test/support/scene";
import { back, tapOrDrag } from "./actions";

/** Seconds at home between two rounds through the menus. */
const WATCH = 12;
/** Seconds away from home after which the player goes back. */
const ERRAND = 45;
/** Most taps of one button in a row, and seconds after which they are counted anew. */
const [STEPS, REST] = [12, 40];
/** Longest pause before a red dot that stays lit is tapped again, in seconds. */
const PAUSE = 120;
/** Greatest distance between a red dot and its button, in pixels. */
const REACH = 60;
/** Buttons that take, use or start something. */
const OFFER = /get|claim|ope$|sure|use|challenge|start|all$/i;
/** Buttons that start or skip a battle, or cast a line. */
const FIGHT = /challenge|sweep|btn_fishing/i;
/** Buttons of a dialog that don't serve its purpose. */
export const ASIDE = new RegExp(
  "close|create|help|delete|share|btn_f\\w+end|regect|search|item_node|base_?item|shells|skill|setting|account|avatar|head|phone|name" +
    "|flag|formation|reset|last|next|detail" +
    "|preview|review|attr|gp_rewards|min|max|\\d|cancel|resource|tab|skin|void|replace|down|unload|reborn|btn_off\\b",
  "i",
);
/** Buttons that come first: earnings, heroes and equipment. */
const FIRST = /^(btn_offline_reward|hit\/(hero|equipment))\b/;
/** Hub entries and tabs that offer more than their red dots tell, and seconds between two visits. */
const [PLACES, HABIT] = [new RegExp(`/LEFT_BOTTOM/|/entry${BTN_ID.FRIEND}/|tabbar/(shop|friend)`), 1000];
/** Gold and items are kept for heroes: shop goods may cost a tenth of them at most. */
const THRIFT = 10;
const SHOP = "ShopRefreshView";
/** Drags that scroll through the whole shop, and where each begins and ends. */
const [SHOP_DRAGS, LOW, HIGH] = [10, { x: 0, y: -250 }, { x: 0, y: 100 }];
const MIDDLE = { x: 0, y: 0 };
/** Screens that offer nothing. */
const IDLE = ["CommonRewardView", "HeroGetView", "PlayerInfoPanel"];

/** Decides what the player taps. */
export class Hand {
  isFighting = false;
  private now = 0;
  private secondsAtHome = 0;
  /** When the player was last at home, or busy with something that takes long. */
  private awaySince = 0;
  /** What was tapped last. */
  private last: Node | undefined;
  private shopDrags = 0;
  private readonly taps = new WeakMap<Node, { times: number; at: number }>();
  private readonly visits = new Map<string, number>();
  private readonly tappedDots = new Map<string, { at: number; pause: number }>();

  act(now: number): void {
    this.now = now;
    this.isFighting = false;
    const fight = Stage.Ins.scene!.getComponentsInChildren(BattleControls).find(({ ui }) => ui.panel.activeInHierarchy);
    if (fight) return fight.ui.btn_skip.node.active ? this.tap(fight.ui.btn_skip.node) : undefined;
    // A tap passes a story's line. Its questions need an answer.
    const story = UIMgr.Ins.getView("StoryView");
    if (story) {
      const answer = buttonsOf(story.root).find(({ name }) => name !== "btn_skip");
      return answer ? this.tap(answer) : tapOrDrag(MIDDLE);
    }
    const { curStep } = GuideModule.Ins;
    const target = curStep && GuideModule.Ins.targetOf(curStep);
    const dialog = UIMgr.Ins.getTopView(UILayerType.View);
    const front = dialog ?? UIMgr.Ins.getTopView(UILayerType.FullScreen);
    this.isFighting = front?.name === "HangUpView";
    if (target) {
      // If the target opens another screen, the taps meant for enemies would hit that.
      this.isFighting &&= target.isUnder(front!.root);
      this.awaySince = now;
      return this.tap(target);
    }
    this.secondsAtHome = this.isFighting ? this.secondsAtHome + 1 : 0;
    if (this.isFighting) this.awaySince = now;
    else if (now - this.awaySince > ERRAND) return back();
    if (!front?.isInit || (this.isFighting && this.secondsAtHome < WATCH)) return;
    if (!IDLE.includes(front.name) && this.use(front, !!dialog)) return;
    if (this.isFighting) this.secondsAtHome = 0;
    else back();
  }

  /** Taps one useful thing. Returns false if there is none. */
  private use({ name, root }: BaseView, isDialog: boolean): boolean {
    const buttons = buttonsOf(root);
    const isOffer = (node: Node): boolean => !ASIDE.test(pathTo(root, node)) && !this.tapsOf(node) && holdsPrice(node) !== false;
    const isStep = (node: Node): boolean => (isAffordable(node) || FIGHT.test(node.name)) && this.tapsOf(node) < STEPS;
    const step = buttons.find(isStep);
    const ten = buttons.find((node) => node.name === "a10Btn" && node !== this.last && step && holdsPrice(step, 10));
    const due = ten ?? step ?? (this.isFighting ? undefined : this.dotOf(markedIn(root)));
    if (!due && name === SHOP && this.shopDrags++ < SHOP_DRAGS) {
      this.awaySince = this.now;
      tapOrDrag(LOW, HIGH);
      return true;
    }
    const offer = isDialog ? buttons.find(isOffer) : undefined;
    // In the shop, the other tabs come before what else it offers.
    const next =
      due ??
      (name === SHOP ? undefined : offer) ??
      this.lookInto(buttons.filter((node) => PLACES.test(pathTo(null, node)))) ??
      (isDialog ? offer : this.dotOf([...markedIn(root), ...markedIn(UIMgr.Ins.getView("MainView")!.root)]));
    if (next) this.tap(next);
    return !!next;
  }

  private lookInto(places: readonly Node[]): Node | undefined {
    const place = places.find((node) => this.now - (this.visits.get(placeOf(node)) ?? -HABIT) >= HABIT);
    if (!place) return undefined;
    this.visits.set(placeOf(place), this.now);
    this.shopDrags = 0;
    return place;
  }

  private tap(node: Node): void {
    this.last = node;
    this.taps.set(node, { times: this.tapsOf(node) + 1, at: this.now });
    tapOrDrag(at(node));
  }

  private tapsOf(node: Node): number {
    const { times, at } = this.taps.get(node) ?? { times: 0, at: 0 };
    return this.now - at > REST ? 0 : times;
  }

  /** Returns the marked button that was tapped longest ago. Dots that stay lit are tapped less and less often. */
  private dotOf(dots: readonly Node[]): Node | undefined {
    const tried = (node: Node) => this.tappedDots.get(placeOf(node)) ?? { at: -PAUSE, pause: 0 };
    const due = dots.filter((node) => tried(node).at + tried(node).pause < this.now);
    const isFirst = (node: Node): number => Number(FIRST.test(pathTo(null, node)));
    const dot = due.sort((a, b) => isFirst(b) - isFirst(a) || tried(a).at - tried(b).at)[0];
    if (!dot) return undefined;
    const { at, pause } = tried(dot);
    this.tappedDots.set(placeOf(dot), { at: this.now, pause: this.now - at > PAUSE ? 2 : Math.min(2 * pause + 2, PAUSE) });
    return dot;
  }
}

export const buttonsOf = (root: Node): Node[] =>
  root.getComponentsInChildren(GameButton).filter((one) => one.enabledInHierarchy && isInView(one.node)).map(({ node }) => node);

/** Whether the player can pay the price on a button. Undefined without a price. */
function holdsPrice(node: Node, times = 1): boolean | undefined {
  const { type = 0, code = 0, num = 0 } = node.getComponent(ColorCostBtnComponent)?.cost ?? {};
  return type ? (EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.heldNum ?? 0) >= times * num : undefined;
}

/** Whether a button has a price that the player can easily pay without diamonds. */
function isAffordable(node: Node): boolean {
  const { cost, color } = node.getComponent(ColorCostBtnComponent) ?? {};
  const isPaidIn = (currency: Currency): boolean => cost?.type === Entity.EEntityTypeMoney && cost.code === currency;
  if (color === BTN_COLOR.GRAY || color === BTN_COLOR.SMALL_GREY || isPaidIn(Currency.EPropertyTypeDiamond)) return false;
  const isForHeroes = isPaidIn(Currency.EPropertyTypeGold) || cost?.type === Entity.EEntityTypeItem;
  return !!holdsPrice(node, isForHeroes && /shopCell/.test(pathTo(null, node)) ? THRIFT : 1);
}

/** Returns the buttons marked by a red dot or a full bowl, or the offer inside such a button. */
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

function isInView(node: Node): boolean {
  const { width, height } = Stage.Ins.size;
  const windows = [{ x: -width / 2, y: -height / 2, width, height }];
  for (let one = node.parent; one; one = one.parent) if (one.getComponent(Mask)) windows.push(one.worldRect);
  return windows.every((rect) => inRect(at(node), rect));
}

export function pathTo(root: Node | null, node: Node): string {
  const names: string[] = [];
  for (let one: Node | null = node; one && one !== root; one = one.parent) names.push(one.name);
  return names.join("/");
}

/** Identifies a button by path and position. */
function placeOf(node: Node): string {
  const { x, y } = at(node);
  return [pathTo(null, node), ...[x, y].map((place) => Math.round(place / 50))].join(" ");
}
