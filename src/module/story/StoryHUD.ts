import { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { DirectionType } from "@/rules/battle/BattleClientDef";
import { lineOf, roleLook } from "./roleLook";
import type { StoryDialogue } from "./StoryDialogue";

const BAR_HEIGHT = 110;

/** A story's stage: its roles, what they say, and the black bars above and below. */
@RefClass
export class StoryHUD extends BaseComponent {
  static readonly BG_APPEAR_DURATION = 0.25;

  bgLayer: Node | null = null;
  objsLayer: Node | null = null;
  msgLayer: Node | null = null;
  top_black: Node | null = null;
  bottom_black: Node | null = null;
  dialogue: StoryDialogue | null = null;
  talkPrefab: Prefab | null = null;
  private readonly roles = new Map<number, RoleSpine>();

  override onDestroy(): void {
    this.clear();
  }

  addRole(role: number, x: number, y: number, direction: DirectionType, scale: number): void {
    this.removeRole(role);
    const node = new Node(`role${role}`);
    const spine = node.addComponent(RoleSpine);
    const look = roleLook(role);
    spine.defaultAction = ROLE_ACTION.DJ;
    spine.source = look.source;
    spine.scale = look.scale * scale;
    spine.isFlipX = direction === DirectionType.Back;
    node.setPosition(x, y);
    node.zIndex = -Math.round(y);
    this.objsLayer?.addChild(node);
    this.roles.set(role, spine);
  }

  getRole(role: number): RoleSpine | undefined {
    return this.roles.get(role);
  }

  removeRole(role: number): void {
    this.roles.get(role)?.node.destroy();
    this.roles.delete(role);
  }

  /** Shows a speech bubble. Returns a function that removes it. */
  talk(role: number, line: number): () => void {
    const speaker = this.roles.get(role);
    const bubble = this.talkPrefab?.instantiate();
    if (!speaker || !bubble) return () => {};
    bubble.getComponentInChildren(GameLabel)!.string = lineOf(line);
    const { x, y } = speaker.node;
    const placeBubble = (): void => bubble.setPosition(x, y + speaker.getTopPosition().y + 20);
    placeBubble();
    // The height is known once the model has loaded.
    speaker.setLoadCompletedHandle(placeBubble);
    this.msgLayer?.addChild(bubble);
    return () => {
      speaker.removeLoadCompletedHandle();
      bubble.destroy();
    };
  }

  playDialogue(line: number, role: number, options: readonly number[], done: (option: number) => void): void {
    if (this.dialogue) this.dialogue.show(line, role, options, done);
    else done(0);
  }

  playStage(): void {
    this.setBlackOpacity(255, StoryHUD.BG_APPEAR_DURATION);
    this.moveBars(BAR_HEIGHT);
  }

  endStage(): void {
    this.dialogue?.hide();
    this.setBlackOpacity(0, StoryHUD.BG_APPEAR_DURATION);
    this.moveBars(0);
  }

  setBlackOpacity(opacity: number, seconds: number, done?: () => void): void {
    const { bgLayer } = this;
    if (!bgLayer) return done?.();
    stopTweens(bgLayer);
    tween(bgLayer).to(seconds, { opacity }).call(() => done?.()).start();
  }

  clear(): void {
    for (const role of [...this.roles.keys()]) this.removeRole(role);
    this.dialogue?.clear();
  }

  private moveBars(height: number): void {
    for (const bar of [this.top_black, this.bottom_black]) {
      if (bar) tween(bar).to(StoryHUD.BG_APPEAR_DURATION, { height }).start();
    }
  }
}
