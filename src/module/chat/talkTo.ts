import { PopMgr } from "@/core/popMessage/PopMgr";
import type { BaseView } from "@/core/view/BaseView";
import { i18n } from "@/extension/language/i18n";
import { ChatProxy } from "@/proxy/proxy/ChatProxy";
import { openScreen, stillHere } from "../common/openScreen";
import { MailModule } from "../mail/MailModule";

/** Closes `panel` and opens a private talk with a player. */
export function talkTo(playerId: number, panel: BaseView): void {
  if (MailModule.Ins.isInBlackList(playerId)) return PopMgr.Ins.show(i18n("对方在你的黑名单中"));
  panel.close();
  const isHere = stillHere();
  const openTalk = (): void => {
    if (isHere()) openScreen("ChatPmView", { privateId: playerId });
  };
  ChatProxy.Ins.AddChatListRequest({ tPlayerId: playerId }, [openTalk]);
}
