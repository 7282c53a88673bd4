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
    const clean: string[] = [];
    const end = (fault?: string): void => {
      this.isBusy = false;
      if (fault) PopMgr.Ins.show(i18n(fault));
    };
    const check = (left: readonly Text[]): void => {
      const [next, ...others] = left;
      if (!this.isOpen()) return end();
      if (!next) {
        const asked = act(clean);
        return asked ? void asked.whenEnded(() => end()) : end();
      }
      ChatModule.Ins.sensitiveCheck(next.text, (error, passed, text) => {
        if (error) return end("请求失败，请重试");
        if (!passed && next.refusal) return end(next.refusal);
        clean.push(text);
        check(others);
      }, undefined);
    };
    check(texts);
  }
}
