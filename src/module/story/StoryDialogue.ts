import { ListView } from "@/component/ui/list/ListView";
import { AvatarLO } from "@/config/hero";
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
  private delay = 0;
  /** The line can be passed. */
  private isEnd = false;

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
    arrow_img.opacity = 0;
    lb_content.string = "";
    const { side } = this.getNewRole(role);
    const [speaks, listens] = side < 0 ? [lb_nameA, lb_nameB] : [lb_nameB, lb_nameA];
    speaks.string = roleLook(role).name;
    HeroUtils.playVoiceOf(AvatarLO.get(role));
    listens.string = "";
    for (const [one, place] of this.models) this.stand(place, one === role, place.side === side);
    this.schedule(this.playTextHandler, TALK_SPEED);
  }

  hide(): void {
    this.ui.box.active = false;
    for (const { model, side } of this.models.values()) {
      tween(model.node).to(MODEL_MOVE_DURATION, { x: side * MODEL_DISAPPEAR_POS }).start();
    }
  }

  clear(): void {
    TimeMgr.Ins.remove(this.delay);
    this.unschedule(this.playTextHandler);
    for (const { model } of this.models.values()) model.node.destroy();
    this.models.clear();
    this.done = undefined;
  }

  /** Shows the next letter. */
  playTextHandler(): void {
    const { lb_content } = this.ui;
    const shown = lb_content.string.length;
    if (shown < this.content.length) lb_content.string = this.content.slice(0, shown + 1);
    else this.showAll();
  }

  showAll(): void {
    this.unschedule(this.playTextHandler);
    this.ui.lb_content.string = this.content;
    TimeMgr.Ins.remove(this.delay);
    this.delay = TimeMgr.Ins.callLater(TalkDelay, this.delayEnd, this);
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
    this.ui.arrow_img.opacity = 0;
    done?.(option);
  }

  private getNewRole(role: number): { model: RoleSpine; side: 1 | -1 } {
    const known = this.models.get(role);
    if (known) return known;
    // The player stands on the left; others take the freer side.
    const left = [...this.models.values()].filter(({ side }) => side < 0).length;
    const side = !role || left * 2 <= this.models.size ? -1 : 1;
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

  /** A role on the speaker's side leaves. */
  private stand({ model, side }: { model: RoleSpine; side: 1 | -1 }, speaks: boolean, isBeside: boolean): void {
    const { node } = model;
    const place = speaks ? MODEL_APPEAR_POS : isBeside ? MODEL_DISAPPEAR_POS : MODEL_OTHER_POS;
    stopTweens(node);
    node.color = speaks ? 0xffffff : LISTENER_COLOR;
    node.zIndex = speaks ? 1 : 0;
    tween(node).to(MODEL_MOVE_DURATION, { x: side * place }).start();
  }
}
