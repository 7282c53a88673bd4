import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { LabelColorGradualEffect } from "@/component/effects/LabelColorGradualEffect";
import type { ACTIVITY_ENTRANCE as Entrance } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { BasePanel } from "@/core/view/BasePanel";
import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import type { SkeletonEvent } from "@/engine/skeleton/Rig";
import type { TrackEntry } from "@/engine/skeleton/Track";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { openScreen, type ScreenName } from "../common/openScreen";
import { ActivityModule } from "./ActivityModule";
import { ActPLTLabelConfig, type PosterText } from "./ActPLTLabelConfig";

const FOLDER = "ext_ui/activity/texiao/";
/** How far the "go" button and the countdown stand below the bone for them, in pixels. */
const BELOW_BONE = { go: 100, time: 200 };

/** A poster that a festival's button shows first each day. */
export interface Poster {
  /** The entrance whose window it leads to … */
  entrance?: Entrance;
  /** … or the activity that it belongs to. */
  activityCode?: number;
  /** Names of animations, separated by commas. */
  effect: string;
  /** Target of the "go" button. */
  jumpCode: number;
  /** A screen that "go" opens instead. */
  viewCla?: ScreenName;
}

/** A poster: plays its intro, then loops until the player follows or closes it. */
@RefClass
export class ActPLTView extends bind(BasePanel, {
  sp_main: Node, btn_go: CommonButtonComponent, closeBtn: GameButton, timeNode: Node, lb_time: GameLabel,
}) {
  static override readonly demo: Poster = { entrance: 12, effect: "ui_pailian_sea", jumpCode: 40 };
  override skinName = "activity/prefabs/views/ActPLTView";
  private poster!: Poster;
  private effects = new Map<string, GameSpine>();
  private loaded = 0;
  /** The intro is over. */
  private isLooping = false;

  override initRunData(poster: Poster): void {
    this.poster = poster;
  }

  override addEvents(): void {
    const { btn_go, closeBtn, lb_time } = this.ui;
    this.onPress(btn_go, this._onBtnGoTap);
    this.onPress(closeBtn, this.close);
    this.build();
    this.undo(() => this.clear());
    this.decorateTimer(lb_time);
  }

  private build(): void {
    const names = this.poster.effect.split(",");
    for (const name of names) {
      const key = name.split("/").at(-1)!;
      const spine = new GameSpine();
      this.effects.set(key, spine);
      const node = new Node(key);
      node.attach(spine);
      this.ui.sp_main.addChild(node);
      spine.setLoadCompletedHandle(() => this.onLoaded(key, spine));
      spine.source = FOLDER + (names.length > 1 ? name : `${name}/${name}`);
    }
  }

  private clear(): void {
    for (const { node } of this.effects.values()) node.destroy();
    this.effects.clear();
    this.loaded = 0;
    this.isLooping = false;
  }

  /** Starts all animations together once the last one has loaded. */
  private onLoaded(key: string, spine: GameSpine): void {
    spine.setLoadCompletedHandle();
    spine.setEventListener((entry, event) => this.onplay(entry, event));
    for (const text of ActPLTLabelConfig[key] ?? []) addText(text, spine);
    this.loaded++;
    if (this.loaded < this.effects.size) return;
    for (const [name, effect] of this.effects) effect.restartLoop(name);
    this.placeButtons();
  }

  /** Places the buttons on the poster's bones for them. */
  private placeButtons(): void {
    const { btn_go, closeBtn, timeNode } = this.ui;
    for (const spine of this.effects.values()) {
      const put = (node: Node, name: string, below = 0): void => {
        const bone = spine.findBone(name);
        if (bone) node.setPosition(bone.worldX, bone.worldY - below);
      };
      put(closeBtn.node, "gb");
      put(btn_go.node, "ljqw", BELOW_BONE.go);
      put(timeNode, "ljqw", BELOW_BONE.time);
    }
  }

  /** The part before the first event is the intro: only the rest loops. */
  onplay(entry: TrackEntry, { data }: SkeletonEvent): void {
    if (this.isLooping || !data.name) return;
    this.isLooping = true;
    Object.assign(entry, { animationStart: entry.trackTime, loop: true });
  }

  decorateTimer(label: GameLabel): void {
    const { entrance, activityCode = 0 } = this.poster;
    const { Ins } = ActivityModule;
    const end = entrance ? Ins.getEntranceEndDt(entrance) : Ins.getActivityEndDt(activityCode);
    this.ui.timeNode.active = end > 0;
    const remaining = (): number => end - TimerManager.Ins.getServerTime();
    const showRemaining = (): void => {
      label.string = TimerManager.Ins.getFormatBySecond2(remaining());
    };
    showRemaining();
    this.every(1, () => (end && remaining() < 0 ? this.close() : showRemaining()));
  }

  _onBtnGoTap(): void {
    const { entrance, jumpCode, viewCla } = this.poster;
    const { Ins } = ActivityModule;
    // Shows no other poster: `true` drops those that were to follow.
    Ins.showNextPLT(true);
    this.close();
    if (viewCla) return openScreen(viewCla);
    // If its target isn't running, it leads to another activity of the same window.
    const listed = entrance ? Ins.getActivityImgByEntrance(entrance) : [];
    const target = listed.find(({ id }) => id === jumpCode) ?? listed[0];
    Ins.openViewByCode(target?.id ?? jumpCode);
  }
}

function addText(text: PosterText, spine: GameSpine): void {
  const [bone] = spine.attachUtil.generateAttachedNodes(text.name);
  if (!bone) return;
  const { x, y, rotation = 0, fontSize, fixWidth, outlineSize, gradualBeginColor, gradualEndColor, anchorX } = text;
  const node = new Node(text.name);
  const label = new GameLabel();
  Object.assign(node, { x, y, angle: -rotation, color: parseColor(text.color) });
  Object.assign(label, { bold: true, fontSize, lineHeight: Math.floor(fontSize * 1.2), string: i18n(text.string) });
  if (outlineSize) Object.assign(label, { outlineWidth: outlineSize, outlineColor: parseColor(text.outline) });
  if (fixWidth) {
    Object.assign(label, { overflow: "shrink", wrap: false });
    node.setSize(fixWidth, label.lineHeight);
  }
  if (anchorX !== undefined) node.anchorX = anchorX;
  node.attach(label);
  if (gradualBeginColor && gradualEndColor) {
    const colours = { beginColor: parseColor(gradualBeginColor), endColor: parseColor(gradualEndColor) };
    node.attach(Object.assign(new LabelColorGradualEffect(), colours));
  }
  bone.addChild(node);
}
