import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import { State } from "@/extension/basecore/state";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { TimeMgr } from "@/extension/time/TimeMgr";

const PATIENCE = 8;

const turn = new State(() => Promise.resolve());

/** Translates a text on the platform. Replies don't name their text, so each text waits for the previous reply. */
export function translate(content: string, done: (text: string) => void): void {
  turn.value = turn.value.then(
    () =>
      new Promise((next) => {
        const end = (text = ""): void => {
          SDKMgr.Ins.removeListener(SDKMgrEvents.chatTranslation, heard);
          TimeMgr.Ins.remove(timer);
          done(text);
          next();
        };
        const heard = (_event: number, [answer]: EventArgs): void => end(answer?.result === "0" ? answer.contentTranslated : "");
        const timer = TimeMgr.Ins.callLater(PATIENCE, () => end());
        SDKMgr.Ins.addListener(SDKMgrEvents.chatTranslation, heard);
        SDKMgr.Ins.translateContent(content);
      }),
  );
}
