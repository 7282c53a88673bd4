import { ListView } from "@/component/ui/list/ListView";
import { EncodeUtils } from "@/core/http/EncodeUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Layout } from "@/engine/components/Layout";
import { Toggle } from "@/engine/components/Toggle";
import { ease } from "@/engine/ease";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { AnnouncementPanelType, isStopped, setStopped } from "./announcements";
import { CommonModule } from "./CommonModule";

interface Entry {
  /** The title's text. */
  titleSrc: string;
  /** Path of the title's picture. */
  bgSrc: string;
  desc: string;
}

/** A section of an announcement, which can be folded. */
@RefClass
export class AnnouncementPanelItem extends bind(BaseComponent<Entry>, {
  gp_title: Node,
  lb_title: GameLabel,
  img_title: GameSprite,
  container: Node,
  lb_content: GameRichText,
  btn_dropDown: GameButton,
}) {
  private isFolded = false;

  override onEnable(): void {
    this.onPress(this.ui.btn_dropDown, this.fold);
  }

  override onDisable(): void {
    stopTweens(this.ui.lb_content.node);
  }

  override setData(entry: Entry): void {
    super.setData(entry);
    const { gp_title, lb_title, img_title, lb_content } = this.ui;
    gp_title.active = entry.titleSrc !== "";
    lb_title.string = entry.titleSrc;
    img_title.source = entry.bgSrc;
    img_title.node.active = entry.bgSrc !== "";
    lb_content.string = `\n${EncodeUtils.decodeWebStr(entry.desc)}\n`;
  }

  private fold(): void {
    const { container, lb_content, btn_dropDown } = this.ui;
    this.isFolded = !this.isFolded;
    const foldedY = lb_content.node.height + 50;
    btn_dropDown.node.angle = this.isFolded ? 180 : 0;
    stopTweens(lb_content.node);
    if (!container.active) {
      container.active = true;
      // The layout resets the text's position first.
      container.getComponent(Layout)!.updateLayout();
      lb_content.node.y = foldedY;
    }
    tween(lb_content.node)
      .to(0.3, { y: this.isFolded ? foldedY : 0 }, { ease: ease.inOutBack })
      .call(() => {
        container.active = !this.isFolded;
      })
      .start();
  }
}

/** What the publisher announces. */
@RefClass
export class AnnouncementPanel extends bind(BasePanel, { lb_title: GameLabel, list_content: ListView, cb_tips: Toggle }) {
  static override readonly demo = { type: AnnouncementPanelType.Game };

  override skinName = "resources/prefabs/common/announcementPanel";
  override ignoreWidgetTopAdjust = true;
  private type = AnnouncementPanelType.Channel;

  override updateView({ type }: { type: AnnouncementPanelType }): void {
    this.type = type;
    const { lb_title, list_content, cb_tips } = this.ui;
    lb_title.string = i18n(type === AnnouncementPanelType.Channel ? "运营公告" : "游戏公告");
    cb_tips.isChecked = isStopped(type);
    const { titles = [], imgs = [], contents = [] } = CommonModule.Ins.announcements[type] ?? {};
    list_content.dataProvider = titles.map((titleSrc, i): Entry => {
      return { titleSrc, bgSrc: imgs[i] ?? "", desc: (contents[i] ?? "").replaceAll("&#039;", "'") };
    });
  }

  override onClose(): void {
    setStopped(this.type, this.ui.cb_tips.isChecked);
  }
}
