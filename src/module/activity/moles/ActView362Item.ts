import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { bind } from "@/extension/view/ResBase";
import type { Act362RatType as Kind } from "@/rules/activity/moles";

/** Models by kind, and the names of their animations. */
export interface Rats {
  models: Readonly<Record<Kind, string>>;
  up: string;
  idle: string;
  down: string;
  hit: string;
  /** Picture that stays after one has fallen. */
  fallen?: string;
  /** Lanterns flare up as they come, and normal ones go on shining. */
  isLit?: boolean;
}

/** Strikes that a queen or king still takes, and all that are needed. */
export interface Life {
  remaining: number;
  total: number;
}

/** Scale from which a lantern's light shrinks as it flares up, and the seconds for that: as long as a hole's lantern takes to come up. */
const FLARE = { scale: 2.2, seconds: 0.3 };
/** Seconds in which a lantern collapses. */
const FALL_SECONDS = 0.2;

export interface Hole {
  rats: Rats;
  ratType: Kind;
  showRat: boolean;
  /** Hidden below a queen or king. */
  isCovered?: boolean;
  /** Lanterns that lie there collapse once more. */
  replaysFall?: boolean;
  life?: Life;
}

/** A hole with its mole. */
@RefClass
export class ActView362Item extends bind(ListItemRenderComponent<Hole>, {
  rat: RoleSpine, light: Node, fallen: GameSprite, gp_life: Node, lb_life: GameLabel,
}) {
  override setData(hole: Hole): void {
    super.setData(hole);
    const { rat, light, fallen } = this.ui;
    const { rats, ratType, showRat, isCovered, replaysFall, life } = hole;
    this.getComponent(GameButton)!.enabled = showRat || !!isCovered;
    rat.source = rats.models[ratType];
    rat.defaultAction = rats.idle;
    rat.playAction(rats.idle);
    rat.node.active = showRat;
    stopTweens(light);
    light.scale = 1;
    light.active = showRat && !!rats.isLit && !ratType;
    fallen.source = showRat || isCovered ? "" : (rats.fallen ?? "");
    if (fallen.source && replaysFall) this.fall(1);
    this.showLife(life);
  }

  showLife(life: Life | undefined): void {
    this.ui.gp_life.active = !!life;
    if (life) this.ui.lb_life.string = `${life.remaining}/${life.total}`;
  }

  doUpAnim(timeScale: number): void {
    const { light, fallen } = this.ui;
    const { rats, ratType } = this.data;
    fallen.source = "";
    this.play("up", timeScale);
    if (!rats.isLit) return;
    Object.assign(light, { active: true, scale: FLARE.scale });
    tween(light).to(FLARE.seconds / timeScale, { scale: 1 }).call(() => {
      light.active = !ratType;
    }).start();
  }

  doHitAnim(timeScale: number): void {
    this.play("hit", timeScale);
  }

  doDownAnim(timeScale: number): void {
    const { rat, light, fallen } = this.ui;
    const { rats, ratType } = this.data;
    stopTweens(light);
    light.active = false;
    if (ratType || !rats.fallen) return this.play("down", timeScale);
    rat.node.active = false;
    fallen.source = rats.fallen;
    this.fall(timeScale);
  }

  private fall(timeScale: number): void {
    const { node } = this.ui.fallen;
    stopTweens(node);
    Object.assign(node, { scaleX: 1, scaleY: 1.6 });
    tween(node)
      .to((0.6 * FALL_SECONDS) / timeScale, { scaleX: 1.2, scaleY: 0.7 })
      .to((0.4 * FALL_SECONDS) / timeScale, { scaleX: 1, scaleY: 1 })
      .start();
  }

  private play(animation: "up" | "hit" | "down", timeScale: number): void {
    const { rat } = this.ui;
    const returnsToIdle = animation !== "down";
    rat.node.active = true;
    rat.playOnceAction(this.data.rats[animation], undefined, returnsToIdle, timeScale);
  }
}
