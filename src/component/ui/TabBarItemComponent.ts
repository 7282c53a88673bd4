import { UIUtils } from "@/core/utils/UIUtils";
import type { Node } from "@/engine/Node";
import { parseTextColor } from "@/engine/richText";
import { stopTweens } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import type { GameLabel } from "@/extension/game/GameLabel";
import type { GameSpine } from "@/extension/game/GameSpine";
import type { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import type { NoticeOptions } from "@/module/notice/NoticeImg";
import { NoticeMgr } from "@/module/notice/NoticeMgr";

/** Data of a tab. Pictures are paths, colours hexadecimal texts. */
export interface TabData {
  /** The bar's `currentIndex` while this tab is selected. */
  index: number;
  /** The tab translates it. */
  text?: string;
  textSize?: number;
  /** Text colour, selected or not. */
  fontFixedColor?: string;
  icon?: string;
  iconSelect?: string;
  background?: string;
  backgroundSelected?: string;
  /** Shown only while selected, as are the animation and the bobbing of the icon. */
  foreground?: string;
  spineInfo?: { path: string; action: string; isLoop?: boolean };
  needFlowEffect?: boolean;
  /** Key of the tab's red dot. Prefabs with the child "dot" show it by `isDue` instead. */
  notice?: number;
  isDue?: boolean;
  noticeParams?: NoticeOptions;
  onClick?(index: number): void;
  /** Set by the bar. */
  isSelected?: boolean;
}

const NOTICE_DELAY_SECONDS = 0.3;
const BOB = { height: 15, time: 0.5 };

/** Base of all tabs. Selects the tab when tapped, and shows its red dot, caption and icon. */
export abstract class BaseTabBarItem extends BaseComponent<TabData> {
  iconSprite: GameSprite | null = null;
  textLabel: GameLabel | null = null;
  textColorSelected = "0xffffff";
  textColorNormal = "0xffffff";
  /** Node that gets the red dot. By default the child "noticeParent". */
  noticeParent: Node | null = null;
  /** Set by the bar. */
  onTap: () => void = () => {};
  private noticeTimer = 0;
  private noticeBound = 0;

  override onLoad(): void {
    this.noticeParent ??= this.node.find("noticeParent");
  }

  override onEnable(): void {
    const button = this.getComponent(GameButton);
    if (button) {
      // The player may come back to a page that is still loading.
      button.awaitsReplies = false;
      this.onPress(button, () => {
        if (this.touchEnabled) this.onTap();
      });
    }
    if (this.data) this.setData(this.data);
  }

  override onDisable(): void {
    this.clearNoticeTimer();
    this.bindNotice(0);
  }

  override setData(tab: TabData): void {
    super.setData(tab);
    this.clearNoticeTimer();
    if (this.enabledInHierarchy) {
      this.noticeTimer = TimeMgr.Ins.callLater(NOTICE_DELAY_SECONDS, () => {
        this.noticeTimer = 0;
        this.bindNotice(tab.notice ?? 0);
      });
    }
    if (tab) this.updateWhenDataChanged();
  }

  clearNoticeTimer(): void {
    TimeMgr.Ins.remove(this.noticeTimer);
    this.noticeTimer = 0;
  }

  updateWhenDataChanged(): void {
    const dot = this.node.find("dot");
    if (dot) dot.active = !!this.data.isDue;
    this.showIcon(this.data);
    this.showText(this.data);
  }

  private showIcon({ isSelected, icon = "", iconSelect }: TabData): void {
    const { iconSprite } = this;
    if (!iconSprite) return;
    iconSprite.source = (isSelected && iconSelect) || icon;
    iconSprite.enabled = !!iconSprite.source;
  }

  private showText({ isSelected, text, textSize, fontFixedColor }: TabData): void {
    const { textLabel } = this;
    if (!textLabel) return;
    textLabel.enabled = !!text;
    if (!text) return;
    textLabel.string = i18n(text);
    if (textSize) textLabel.fontSize = textSize;
    const color = fontFixedColor ?? (isSelected ? this.textColorSelected : this.textColorNormal);
    textLabel.node.color = parseTextColor(color) ?? textLabel.node.color;
  }

  protected get touchEnabled(): boolean {
    return true;
  }

  /** Picture for the tab's state. Undefined keeps the prefab's. */
  protected get backgroundPath(): string | undefined {
    const { isSelected, background, backgroundSelected } = this.data;
    return (isSelected ? backgroundSelected : undefined) ?? background;
  }

  private bindNotice(key: number): void {
    const { noticeParent, noticeBound } = this;
    if (!noticeParent) return;
    if (noticeBound && noticeBound !== key) NoticeMgr.Ins.removeNoticeListener(noticeBound, noticeParent);
    if (key) NoticeMgr.Ins.addNoticeListener(key, noticeParent, this.data.noticeParams);
    this.noticeBound = key;
  }
}

/** A tab that supports all fields of `TabData`. */
@RefClass
export class TabBarItemComponent extends BaseTabBarItem {
  /** Empty texts leave the outline as it is. */
  textOutlineColorSelected = "";
  textOutlineColorNormal = "";
  backgroundSprite: GameSprite | null = null;
  foregroundSprite: GameSprite | null = null;
  spine: GameSpine | null = null;
  /** Shown while selected, if the record has no background. */
  selectedNode: Node | null = null;
  touchEnableWhenSelected = true;
  /** The icon's resting height while it bobs. */
  private originY: number | undefined;

  override onDisable(): void {
    super.onDisable();
    this.stopBobbing();
  }

  override updateWhenDataChanged(): void {
    super.updateWhenDataChanged();
    const { isSelected, text, needFlowEffect } = this.data;
    const outline = parseTextColor(isSelected ? this.textOutlineColorSelected : this.textOutlineColorNormal);
    if (this.textLabel && text && outline !== undefined) this.textLabel.outlineColor = outline;
    this.showBackground(this.data);
    this.showForeground(this.data);
    this.playSpine(this.data);
    if (isSelected && needFlowEffect && this.enabledInHierarchy) this.bob();
    else this.stopBobbing();
  }

  private showBackground({ isSelected = false }: TabData): void {
    const { backgroundSprite, selectedNode, backgroundPath } = this;
    if (backgroundSprite && backgroundPath !== undefined) backgroundSprite.source = backgroundPath;
    if (selectedNode) selectedNode.active = isSelected && backgroundPath === undefined;
  }

  private showForeground({ isSelected = false, foreground }: TabData): void {
    const { foregroundSprite } = this;
    if (!foregroundSprite) return;
    if (foreground !== undefined) foregroundSprite.source = foreground;
    foregroundSprite.node.active = isSelected;
  }

  private playSpine({ isSelected, spineInfo }: TabData): void {
    const { spine } = this;
    if (!spine) return;
    const isPlayed = !!isSelected && !!spineInfo;
    spine.node.active = isPlayed;
    if (!isPlayed) return;
    spine.source = spineInfo.path;
    spine.play(spineInfo.action, spineInfo.isLoop);
  }

  protected override get touchEnabled(): boolean {
    return this.touchEnableWhenSelected || !this.data.isSelected;
  }

  private bob(): void {
    const icon = this.iconSprite?.node;
    if (!icon || this.originY !== undefined) return;
    this.originY = icon.y;
    UIUtils.bob(icon, BOB.height, BOB.time);
  }

  private stopBobbing(): void {
    const icon = this.iconSprite?.node;
    if (!icon || this.originY === undefined) return;
    stopTweens(icon);
    icon.y = this.originY;
    this.originY = undefined;
  }
}

/** A plain tab: icon, caption and background. */
@RefClass
export class GameTabBarItemComponent extends BaseTabBarItem {
  background: GameSprite | null = null;

  override updateWhenDataChanged(): void {
    super.updateWhenDataChanged();
    const { background, backgroundPath } = this;
    if (background && backgroundPath !== undefined) background.source = backgroundPath;
  }
}
