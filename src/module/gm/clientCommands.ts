import { AgentConfig, pathVersion } from "@/core/agent/AgentConfig";
import { PerformType } from "@/core/constant/ClientEnum";
import { GameMgr } from "@/core/manager/GameMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { Stage } from "@/engine/Stage";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { LogMgr } from "@/extension/log/LogMgr";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { ActivityModule } from "../activity/ActivityModule";
import { ChatModule } from "../chat/ChatModule";
import { CommonModule } from "../common/CommonModule";
import { StoryMgr } from "../story/StoryMgr";
import { command, number, numberOr, text } from "./command";
import { GMSwitchLangView } from "./GMSwitchLangView";
import { GMTsetAct423, parseBoard } from "./GMTsetAct423";
import { ProfilerView } from "./ProfilerView";

/** Seconds from the command "emptyLabel" to its restart. */
const RESTART_DELAY = 2;

// The game reconnects automatically.
command("testoffline", {}, () => SocketMgr.Ins.testClose());
command("storyTest", { id: number }, ({ id }) => StoryMgr.Ins.playStory(id));
command("setSpeed", { factor: number }, ({ factor }) => {
  if (factor > 0) Stage.Ins.speed = factor;
});
command("showProfiler", {}, () => {
  if (UIMgr.Ins.isOpen(ProfilerView)) UIMgr.Ins.close(ProfilerView);
  else UIMgr.Ins.open(ProfilerView, UILayerType.GM);
});
command("openActivityView", { code: numberOr(0) }, ({ code }) => {
  if (code) ActivityModule.Ins.openViewByCode(code);
  else PopMgr.Ins.show(i18n("请输入活动code"));
});
command("skipBattle", {}, () => {
  CommonModule.Ins.isSkipBattleBtn = true;
});
command("switchLanguage", {}, () => UIMgr.Ins.open(GMSwitchLangView, UILayerType.GM));
command("sensitiveCheck", { text }, ({ text: words }) => {
  if (!SDKMgr.Ins.getPerformConfig(PerformType.ChatDetect, "")) return PopMgr.Ins.show(i18n("未开启敏感词检测"));
  ChatModule.Ins.sensitiveCheck(words, (error, _passed, allowed) => LogMgr.log(error, allowed), undefined);
});
command("emptyLabel", {}, () => {
  GameLabel.__empty = !GameLabel.__empty;
  TimeMgr.Ins.callLater(RESTART_DELAY, () => GameMgr.Ins.restart());
});
// The version becomes a part of paths, so it has to be valid.
command("setNumR", { version: (typed) => pathVersion(typed) || undefined }, ({ version }) => {
  AgentConfig.Ins.numR = version;
});
command("testAct423", { grid: text }, ({ grid }) => {
  if (parseBoard(grid)) UIMgr.Ins.open(GMTsetAct423, UILayerType.GM, [grid]);
  else PopMgr.Ins.show(i18n("输入正确数组格式"));
});
// The game has no such equipment.
for (const name of ["allNStartEquip", "allNStartNewEquip"]) command(name, {}, () => PopMgr.Ins.show(i18n("没有这类装备")));
