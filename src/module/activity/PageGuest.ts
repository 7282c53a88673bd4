import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { TextDrawable } from "@/engine/components/Label";
import { Drawable } from "@/engine/components/Drawable";
import { Mask } from "@/engine/components/Mask";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { bind } from "@/extension/view/ResBase";
import { ActivityConfig } from "./ActivityConfig";

/** The dog whose clothes suit a page's colour. */
const GUESTS: Readonly<Record<string, string>> = {
  yellow: "1008", orange: "1004", red: "1001", pink: "1007", purple: "1005", blue: "1002", teal: "1006", green: "1003", brown: "1010",
  grey: "1002", white: "1007_a", gold: "1009", night: "1012",
};
/** Free pixels at the page's foot that the yard needs, and that the dog needs for its full size. */
const ROOM = { yard: 180, fullDog: 520 };
/** Seconds between two checks of the free space. */
const CHECK_SECONDS = 0.4;
/** Pixels between the yard and what is above it. */
const GAP = 24;

/** Fills free space at a page's foot with the dogs' yard, and with a dog if the page shows no other. */
@RefClass
export class PageGuest extends bind(BaseComponent<number>, { yard: Node, stand: Node, model: HeroDynamicModel }) {
  override onEnable(): void {
    this.schedule(this.fillSpace, CHECK_SECONDS, Infinity, CHECK_SECONDS / 4);
  }

  override onDisable(): void {
    this.unschedule(this.fillSpace);
    this.ui.yard.active = this.ui.stand.active = false;
  }

  override setData(code: number): void {
    super.setData(code);
    const [tone = ""] = ActivityConfig.Ins.getActivityImg(code)?.img_bg ?? [];
    const name = GUESTS[tone] ?? GUESTS.blue!;
    this.ui.model.model = ResPathUtils.getSkeletonPath(name);
  }

  private fillSpace(): void {
    const { yard, stand } = this.ui;
    const { parent } = this.node;
    const { y, height } = parent!.worldRect;
    const siblings = parent!.children.filter((child) => child !== this.node);
    // The yard begins above the buttons below a list.
    const foot = siblings.find((sibling) => sibling.name === "foot" && lowest(sibling, y) < Infinity);
    const floor = foot ? foot.worldRect.y + foot.worldRect.height : y;
    const lowerEdges = siblings.filter((sibling) => sibling !== foot).map((sibling) => lowest(sibling, y));
    const scale = height / parent!.height;
    const room = (Math.min(y + height, ...lowerEdges) - floor) / scale;
    yard.active = room >= ROOM.yard;
    yard.y = (floor - y) / scale + (foot ? yard.height : Math.min(room - GAP, yard.height));
    stand.active = yard.active && !siblings.some(showsDog);
    stand.scale = Math.min(room, ROOM.fullDog) / ROOM.fullDog;
    stand.y = (floor - y) / scale;
  }
}

const showsDog = (node: Node): boolean =>
  node.active && (node.getComponent(RoleSpine)?.source.startsWith("model/") || node.children.some(showsDog));

/** Returns the lowest world y at which a node shows something, but at least `floor`; masks raise that. */
function lowest(node: Node, floor: number): number {
  if (!node.active || !node.opacity) return Infinity;
  const { y, height } = node.worldRect;
  const childFloor = node.getComponent(Mask) ? Math.max(floor, y) : floor;
  const drawable = node.getComponent(Drawable);
  const isEmptyText = drawable instanceof TextDrawable && !drawable.string;
  const isVisible = drawable && height && !isEmptyText;
  return Math.min(isVisible ? Math.max(y, floor) : Infinity, ...node.children.map((child) => lowest(child, childFloor)));
}
