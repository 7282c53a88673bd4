import "@/component/effects/AnimationColorLoop";
import { GuidePlotLO } from "@/config/guide";
import { BaseView } from "@/core/view/BaseView";
import { copy } from "@/engine/copy";
import { Node } from "@/engine/Node";
import { tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { SpineAsset } from "@/extension/resources/parsers/assets";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";

export const openSceneModel = (name: string): string => `guide/spine/${name}/${name}`;

const ANIMATION = "kaichang";
const ROOT = "ATTACHED_NODE:root";
/** Usual scale of a page's root bone. Where that bone isn't scaled, the labels have to be. */
const PAGE_SCALE = 0.335;
const LABEL_SIZE = 200;
const FADE_SECONDS = 0.3;
const PAUSE_SECONDS = 1;

/** Plays an opening scene: animations with labels on their bones. */
@RefClass
export class GuideOpenView extends bind(BaseView, {
  spine: GameSpine,
  bg_shell: GameButton,
  lb_skip: GameButton,
  lb_temple: GameLabel,
  lb_next_tips: Node,
}) {
  static override demo(): string[] {
    return ["bone_lost", "bone_chase"];
  }

  override skinName = "guide/prefabs/open/guide_open_view";
  override isOpaque = true;
  override isBlockInputEvents = false;
  override isPlayDefaultCloseSound = false;
  override useDefaultAnimation = false;
  private _names: string[] = [];
  private _curIdx = 0;
  private _isEnd = false;
  private _schel = 0;

  override addEvents(): void {
    const { spine, bg_shell, lb_skip } = this.ui;
    this.onPress(bg_shell, () => {
      if (this._isEnd) this.close();
    });
    this.onPress(lb_skip, () => this.close());
    spine.setEventListener((_entry, { data }) => this.onSpineEvent(data.name));
    spine.setCompleteListener(() => this.onComplete());
    this.undo(() => {
      spine.setEventListener(null);
      spine.setCompleteListener(null);
      TimeMgr.Ins.remove(this._schel);
    });
  }

  override updateView(names: string[]): void {
    this._names = names;
    this._curIdx = 0;
    this.playNext();
  }

  /** Plays the next page, and preloads the one after it. */
  private playNext(): void {
    const { spine, bg_shell, lb_skip, lb_next_tips } = this.ui;
    const name = this._names[this._curIdx];
    this._isEnd = !name;
    // Until then, taps do nothing.
    bg_shell.ClickSound = this._isEnd ? AudioConfig.UI_Click_1 : "";
    lb_next_tips.active = !name;
    lb_skip.node.active = !!name;
    if (!name) {
      tween(lb_next_tips).to(0.6, { scaleX: 1.08, scaleY: 1.08 }).to(0.6, { scaleX: 1, scaleY: 1 }).repeat().start();
      return;
    }
    spine.source = openSceneModel(name);
    spine.restart(ANIMATION);
    const nextName = this._names[this._curIdx + 1];
    if (!nextName) return;
    this.after(PAUSE_SECONDS, () => ResourceManager.sInstance.preload([openSceneModel(nextName)], SpineAsset));
  }

  private onComplete(): void {
    this._curIdx++;
    TimeMgr.Ins.remove(this._schel);
    this._schel = TimeMgr.Ins.callLater(PAUSE_SECONDS, () => this.playNext());
  }

  /** Events are named `bone_action`. The action shows or hides the label on the bone. */
  private onSpineEvent(event: string): void {
    const [bone = "", action] = event.split("_");
    const [node] = this.ui.spine.attachUtil.generateAttachedNodes(bone);
    if (!node) return;
    if (action === "cx") this.showLabel(bone, node);
    else if (action === "xs" && node.children[0]) tween(node.children[0]).to(FADE_SECONDS, { opacity: 0 }).start();
  }

  private showLabel(bone: string, node: Node): void {
    const name = this._names[this._curIdx];
    const row = GuidePlotLO.rows.find((row) => row.name === name && row.node === bone);
    const label = copy(this.ui.lb_temple.node);
    node.addChild(label);
    label.active = true;
    label.setPosition(0, 0);
    label.scaleX = label.scaleY = 1 / scaleOf(node);
    label.setSize(row?.size?.get(0) || LABEL_SIZE, row?.size?.get(1) || LABEL_SIZE);
    label.getComponent(GameLabel)!.string = row?.desc ?? "";
  }
}

/** Returns by how much a label on a bone's node has to be scaled down, to be as large as all others. */
function scaleOf(node: Node): number {
  let scale = 1;
  let bone: Node | null = node;
  for (; bone && bone.name !== ROOT; bone = bone.parent) scale *= bone.scaleX;
  return bone?.scaleX === 1 ? scale / PAGE_SCALE : scale;
}
