import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import { State } from "@/extension/basecore/state";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { TimeMgr } from "@/extension/time/TimeMgr";

const TIMEOUT_SECONDS = 8;

/** Resolves once the last text has its reply. */
const lastTranslation = new State(() => Promise.resolve());

/** Translates a text on the platform. Replies don't name their text, so each text waits for the previous reply. */
export function translate(content: string, done: (text: string) => void): void {
  lastTranslation.value = lastTranslation.value.then(
    () =>
      new Promise((resolve) => {
        const end = (): void => {
          SDKMgr.Ins.removeListener(SDKMgrEvents.chatTranslation, onReply);
          TimeMgr.Ins.remove(timer);
          resolve();
        };
        const onReply = (_event: number, [reply]: EventArgs): void => {
          end();
          done(reply?.result === "0" ? reply.contentTranslated : "");
        };
        const timer = TimeMgr.Ins.callLater(TIMEOUT_SECONDS, end);
        SDKMgr.Ins.addListener(SDKMgrEvents.chatTranslation, onReply);
        SDKMgr.Ins.translateContent(content);
      }),
  );
}
