import { ListView } from "@/component/ui/list/ListView";
import { AvatarLO } from "@/config/hero";
import { UIUtils } from "@/core/utils/UIUtils";
import { Widget } from "@/engine/components/Widget";
import { Node, NodeEvent } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { HeroUtils } from "../hero/HeroUtils";
import { lineOf, roleLook } from "./roleLook";

/** Seconds from letter to letter, and from a line's end until it can be passed. */
const TALK_SPEED = 0.03;
const TalkDelay = 0.5;
/** X distance of the speaker, the listener and absent roles. */
const MODEL_APPEAR_POS = 200;
const MODEL_OTHER_POS = 220;
const MODEL_DISAPPEAR_POS = 800;
const MODEL_MOVE_DURATION = 0.3;
const LISTENER_COLOR = 0x9a9ab8;
/** Distance of the talk box from the screen's lower edge. */
const BOX_BOTTOM = { hidden: -280, shown: 120 };
const BOX_SECONDS = 0.25;
/** How dark the stage is while somebody speaks. */
const MASK_OPACITY = 90;
const ARROW_BOB = { height: 8, seconds: 0.4 };

/** An answer that the player can choose. */
@RefClass
export class StoryOption extends bind(BaseComponent<string>, { lb_option: GameLabel }) {
  override setData(text: string): void {
    super.setData(text);
    this.ui.lb_option.string = text;
  }
}

/** The talk box: types out a line beside its speaker. A tap continues. */
@RefClass
export class StoryDialogue extends bind(BaseComponent, {
  box: Node,
  masker: Node,
  lb_nameA: GameLabel,
  lb_nameB: GameLabel,
  lb_content: GameLabel,
  arrow_img: Node,
  mode_parent: Node,
  options: ListView,
}) {
  /** Role models and the side that each stands on. */
  private readonly models = new Map<number, { model: RoleSpine; side: 1 | -1 }>();
  private content = "";
  private answers: readonly number[] = [];
  private done: ((option: number) => void) | undefined;
  private delayTimer = 0;
  /** The line can be passed. */
  private isEnd = false;

  override onLoad(): void {
    UIUtils.bob(this.ui.arrow_img, ARROW_BOB.height, ARROW_BOB.seconds);
  }

  override onEnable(): void {
    this.listen(this.ui.masker, NodeEvent.TouchEnd, this.pass);
    this.onPick(this.ui.options, (_option, index) => this.end(index));
  }

  override onDestroy(): void {
    this.clear();
  }

  show(line: number, role: number, options: readonly number[], done: (option: number) => void): void {
    const { box, lb_content, lb_nameA, lb_nameB, arrow_img } = this.ui;
    this.done = done;
    this.answers = options;
    this.isEnd = false;
    this.content = lineOf(line);
    this.ui.options.dataProvider = [];
    box.active = true;
    this.slideBox(BOX_BOTTOM.shown);
    this.fadeMask(MASK_OPACITY);
    arrow_img.opacity = 0;
    lb_content.string = "";
    const { side } = this.getNewRole(role);
    const { name } = roleLook(role);
    lb_nameA.string = side < 0 ? name : "";
    lb_nameB.string = side > 0 ? name : "";
    HeroUtils.playVoiceOf(AvatarLO.get(role));
    for (const [standingRole, place] of this.models) {
      this.stand(place, { isSpeaker: standingRole === role, isOnSpeakersSide: place.side === side });
    }
    this.schedule(this.playTextHandler, TALK_SPEED);
  }

  hide(): void {
    this.slideBox(BOX_BOTTOM.hidden);
    for (const { model, side } of this.models.values()) {
      tween(model.node).to(MODEL_MOVE_DURATION, { x: side * MODEL_DISAPPEAR_POS }).start();
    }
  }

  clear(): void {
    TimeMgr.Ins.remove(this.delayTimer);
    this.unschedule(this.playTextHandler);
    for (const { model } of this.models.values()) model.node.destroy();
    this.models.clear();
    this.done = undefined;
  }

  /** Shows the next letter. */
  playTextHandler(): void {
    const { lb_content } = this.ui;
    const shownLetters = lb_content.string.length;
    if (shownLetters < this.content.length) lb_content.string = this.content.slice(0, shownLetters + 1);
    else this.showAll();
  }

  showAll(): void {
    this.unschedule(this.playTextHandler);
    this.ui.lb_content.string = this.content;
    TimeMgr.Ins.remove(this.delayTimer);
    this.delayTimer = TimeMgr.Ins.callLater(TalkDelay, this.delayEnd, this);
  }

  delayEnd(): void {
    this.isEnd = true;
    if (this.answers.length) this.ui.options.dataProvider = this.answers.map(lineOf);
    else this.ui.arrow_img.opacity = 255;
  }

  private pass(): void {
    if (this.isEnd && !this.answers.length) this.end(0);
    else if (!this.isEnd && this.ui.lb_content.string !== this.content) this.showAll();
  }

  private end(option: number): void {
    const { done } = this;
    this.done = undefined;
    this.ui.options.dataProvider = [];
    this.ui.arrow_img.opacity = 0;
    this.fadeMask(0);
    done?.(option);
  }

  private slideBox(bottom: number): void {
    const widget = this.ui.box.getComponent(Widget)!;
    stopTweens(widget);
    tween(widget).to(BOX_SECONDS, { bottom }).start();
  }

  private fadeMask(opacity: number): void {
    const { masker } = this.ui;
    stopTweens(masker);
    tween(masker).to(BOX_SECONDS, { opacity }).start();
  }

  /** Returns a role's model and side. One that hasn't spoken yet is created, out of sight. */
  private getNewRole(role: number): { model: RoleSpine; side: 1 | -1 } {
    const existing = this.models.get(role);
    if (existing) return existing;
    // The player stands on the left; others take the freer side.
    const countOnLeft = [...this.models.values()].filter(({ side }) => side < 0).length;
    const side = !role || countOnLeft * 2 <= this.models.size ? -1 : 1;
    const node = new Node(`speaker${role}`);
    const model = node.addComponent(RoleSpine);
    const { source, scale } = roleLook(role);
    model.defaultAction = ROLE_ACTION.DJ;
    model.source = source;
    model.scale = scale * 2.2;
    model.isFlipX = side > 0;
    node.setPosition(side * MODEL_DISAPPEAR_POS, 0);
    this.ui.mode_parent.addChild(node);
    const place = { model, side } as const;
    this.models.set(role, place);
    return place;
  }

  /** Moves a role to its place for the next line. Others on the speaker's side leave. */
  private stand(
    { model: { node }, side }: { model: RoleSpine; side: 1 | -1 },
    { isSpeaker, isOnSpeakersSide }: { isSpeaker: boolean; isOnSpeakersSide: boolean },
  ): void {
    let distance = MODEL_OTHER_POS;
    if (isSpeaker) distance = MODEL_APPEAR_POS;
    else if (isOnSpeakersSide) distance = MODEL_DISAPPEAR_POS;
    stopTweens(node);
    node.color = isSpeaker ? 0xffffff : LISTENER_COLOR;
    node.zIndex = isSpeaker ? 1 : 0;
    tween(node).to(MODEL_MOVE_DURATION, { x: side * distance }).start();
  }
}
