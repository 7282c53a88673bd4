import { HostType } from "@/core/agent/AgentEventType";
import type { CHAT_JUBAO_TYPE } from "@/core/constant/ClientEnum";
import { GameHttp } from "@/core/http/GameHttp";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { State } from "@/extension/basecore/state";
import { httpParams } from "@/extension/http/HttpMgr";
import { i18n } from "@/extension/language/i18n";
import { PlayerModule } from "../player/PlayerModule";

/** Seconds between two reports of the same message. */
const REPORT_CD = 5;
/** When each message was last reported. */
const reportTimes = new State(() => new WeakMap<object, number>());

/** Reports another player's text to the operators. */
export function report(
  type: CHAT_JUBAO_TYPE,
  message: object,
  from: { playerId?: number; name?: string },
  content = "",
  done = (): void => {},
): void {
  const now = TimerManager.Ins.getServerTime();
  if (now - (reportTimes.value.get(message) ?? 0) <= REPORT_CD) return PopMgr.Ins.show(i18n("操作频繁，请稍后5s后再试"));
  reportTimes.value.set(message, now);
  const { playerId, name } = PlayerModule.Ins.playerInfo!;
  const params = {
    action: "set_reportMsgApi",
    from_id: from.playerId,
    from_name: from.name ?? "",
    type,
    from_content: content,
    report_id: playerId,
    report_name: name ?? "",
  };
  GameHttp.get(HostType.GameCenter, httpParams(params), (error) => {
    PopMgr.Ins.addMidMsg(error ? i18n("举报失败") : i18n("举报成功"));
    if (!error) done();
  });
}
