import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { openScreen, type ScreenName } from "../../common/openScreen";
import { NoticeMgr } from "../../notice/NoticeMgr";

/** Seconds between two looks at the red dots. */
const REFRESH_SECONDS = 0.5;

export interface FishingEntry {
  icon: string;
  text: string;
  screen: ScreenName;
  notices: readonly number[];
}

/** Button to another fishing screen. */
@RefClass
export class FishingEntryItem extends bind(BaseComponent<FishingEntry>, { img_entry: GameSprite, lb_entry: GameLabel }) {
  override onEnable(): void {
    this.onPress(this, () => openScreen(this.data.screen));
    this.schedule(this.showDot, REFRESH_SECONDS);
  }

  override setData(entry: FishingEntry): void {
    super.setData(entry);
    this.ui.img_entry.source = `fishing/new_ui/${entry.icon}`;
    this.ui.lb_entry.string = i18n(entry.text);
    this.showDot();
  }

  /** The keys' dots stand on the button's screen, and each in one place only. So the button has its own, which follows them. */
  private showDot(): void {
    NoticeMgr.Ins.setNoticeImg(this.node, this.data.notices.some((key) => NoticeMgr.Ins.isNoticeShow(key)), { x: 40, y: 50 });
  }
}
