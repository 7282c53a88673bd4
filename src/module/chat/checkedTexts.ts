import { PopMgr } from "@/core/popMessage/PopMgr";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { ChatModule } from "./ChatModule";

interface Text {
  text: string;
  /** Shown if the word service refuses the text. Without it, the cleaned text is sent. */
  refusal?: string;
}

/** Checks a screen's texts with the word service, then sends them once, unless the screen was closed meanwhile. */
export class CheckedTexts {
  private isBusy = false;

  constructor(private readonly isOpen = (): boolean => true) {}

  send(texts: readonly Text[], act: (texts: string[]) => SentRequest | undefined): void {
    if (this.isBusy) return;
    this.isBusy = true;
    const checkedTexts: string[] = [];
    const finish = (error?: string): void => {
      this.isBusy = false;
      if (error) PopMgr.Ins.show(i18n(error));
    };
    const checkNext = (): void => {
      if (!this.isOpen()) return finish();
      const next = texts[checkedTexts.length];
      if (!next) {
        const request = act(checkedTexts);
        if (request) request.whenEnded(() => finish());
        else finish();
        return;
      }
      ChatModule.Ins.sensitiveCheck(next.text, (error, passed, text) => {
        if (error) return finish("请求失败，请重试");
        if (!passed && next.refusal) return finish(next.refusal);
        checkedTexts.push(text);
        checkNext();
      }, undefined);
    };
    checkNext();
  }
}
