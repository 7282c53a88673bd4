import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import type { Triple } from "@/config/table";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BlackEffect } from "@/extension/components/BlackEffect";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { showOnce } from "@/extension/game/playOnce";
import { bind } from "@/extension/view/ResBase";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";

export interface CanView {
  place: number;
  looks: { normalImg: string; breakImg: string; openAnim: string };
  isBroken: boolean;
  /** What it held, once it's known. */
  prize: Triple | undefined;
}

const RISE = 46;

/** A can on its floor, and what has come out of it. */
@RefClass
export class ActView340Item extends bind(ListItemRenderComponent<CanView>, {
  can: GameSprite, open: GameSpine, found: Node, icon: GameSprite, lb_num: GameLabel,
}) {
  override setData(view: CanView): void {
    super.setData(view);
    const { can, open } = this.ui;
    const { looks: { normalImg, breakImg }, isBroken, prize } = view;
    this.getComponent(GameButton)!.enabled = !isBroken;
    can.source = (isBroken && breakImg) || normalImg;
    can.getComponent(BlackEffect)!.enabled = isBroken && !breakImg;
    open.node.active = false;
    this.show(isBroken ? prize : undefined);
  }

  private show(prize: Triple | undefined): void {
    const { found, icon, lb_num } = this.ui;
    stopTweens(found);
    found.y = 0;
    found.active = !!prize;
    if (!prize) return;
    const [type, code, num] = prize;
    icon.source = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.icon ?? "";
    lb_num.string = `X${num}`;
  }

  /** Breaks the can and shows its prize. */
  smash(prize: Triple | undefined): void {
    this.setData({ ...this.data, isBroken: true, prize });
    const { open, found } = this.ui;
    showOnce(open, this.data.looks.openAnim);
    tween(found).to(0.15, { y: RISE }).to(0.15, { y: 0 }).start();
  }

  override onDisable(): void {
    stopTweens(this.ui.found);
  }
}
