import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { BasePanel } from "@/core/view/BasePanel";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { TextAsset } from "@/engine/assets";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { bind } from "@/extension/view/ResBase";

export enum NoticeContentType {
  User = "user",
  Privacy = "privacy",
}

interface NoticeBoardData {
  type?: NoticeContentType;
  agree?(): void;
  /** Also when the player leaves without an answer. */
  reject?(): void;
}

const TITLES: Readonly<Record<NoticeContentType, string>> = { [NoticeContentType.User]: "用户协议", [NoticeContentType.Privacy]: "隐私协议" };
/** Languages that have their own texts; all others get English. */
const LANGUAGES = ["cn", "tw"];
const LINES_PER_ENTRY = 10;

/** Some lines of the text. */
@RefClass
export class NoticeBoardItem extends BaseComponent<{ text: string }> {
  override setData({ text }: { text: string }): void {
    this.getComponent(GameLabel)!.string = text;
  }
}

const elements = {
  lb_title: GameLabel,
  list: ListView,
  btn_agree: CommonButtonComponent,
  btn_reject: CommonButtonComponent,
  btn_close: GameButton,
};

/** An agreement that the player reads and accepts or not. */
@RefClass
export class NoticeBoardPanel extends bind(BasePanel, elements) {
  override skinName = "login/prefabs/view/login/notice_board";
  private textLoadId = 0;
  private hasAgreed = false;
  private data: NoticeBoardData = {};

  override addEvents(): void {
    const { btn_agree, btn_reject, btn_close } = this.ui;
    for (const button of [btn_reject, btn_close]) this.onPress(button, this.close);
    this.onPress(btn_agree, () => {
      this.hasAgreed = true;
      this.close();
    });
  }

  override removeEvents(): void {
    ResourceManager.sInstance.stopLoad(this.textLoadId);
  }

  override updateView(data: NoticeBoardData = {}): void {
    this.data = data;
    const { type = NoticeContentType.User } = data;
    const { languageForServers: language } = ZoneUtils.Ins;
    // Only an answer closes a question.
    this.isClickMaskerToClose = !data.agree;
    const path = `login/notice/${type}_${LANGUAGES.includes(language) ? language : "en"}`;
    this.ui.lb_title.string = i18n(TITLES[type]);
    this.textLoadId = ResourceManager.sInstance.load(path, TextAsset, (error, asset) => {
      this.textLoadId = 0;
      if (error) this.logError(path, error);
      this.update(asset?.text);
    });
  }

  override onClose(): void {
    if (this.hasAgreed) this.data.agree?.();
    else this.data.reject?.();
  }

  /** Shows a text from its beginning. */
  update(text = ""): void {
    const { list } = this.ui;
    const lines = text.replaceAll("&#039;", "'").split("\n");
    const entries: { text: string; isCustom: boolean }[] = [];
    for (let i = 0; i < lines.length; i += LINES_PER_ENTRY) {
      entries.push({ text: lines.slice(i, i + LINES_PER_ENTRY).join("\n"), isCustom: false });
    }
    list.scrollView?.scrollToTop();
    list.dataProvider = entries;
  }
}
