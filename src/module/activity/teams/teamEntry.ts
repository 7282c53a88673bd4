import type { TimerComponent } from "@/component/ui/TimerComponent";
import { i18n } from "@/extension/language/i18n";
import type { TeamType_TeamExpedition_Enum as Type } from "@/proxy/proto/TeamExpeditionProto";
import { TeamExpeditionModule, TeamExpeditionModuleEventType as Event } from "../../TeamExpeditionModule/TeamExpeditionModule";
import { ActivityModule } from "../ActivityModule";

/** Has the activities rechecked whenever the player's team of this type changes. */
export function updateOnTeamChange(type: Type, codes: readonly number[]): void {
  const recheck = (_event: number, [changedType]: [Type]): void => {
    if (changedType === type) ActivityModule.Ins.refresh(codes);
  };
  for (const event of [Event.CreateTeam, Event.UdpateTeamInfo, Event.UnTeamInviteList] as const) {
    TeamExpeditionModule.Ins.addListener(event, recheck);
  }
}

/** Whether the player's team has room, or a player without a team is invited. */
export const hasTeamDot = (type: Type): boolean => TeamExpeditionModule.Ins.getTeamHaveRedByType(type);

/** Tells what the countdown in a page's head is for. */
export function nameCountdown(timer: TimerComponent): void {
  timer.decorate = (time) => i18n`活动倒计时:${time}`;
}
