import { port } from "@/extension/basecore/port";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { AgentConfig } from "../agent/AgentConfig";
import { CLIENT_TYPE, PerformType } from "../constant/ClientEnum";
import { TimerManager } from "../manager/TimerManager";
import { SDKMgr } from "../utils/SDKMgr";
import type { SdkRecord } from "../utils/sdks/BaseSDK";
import { ZoneType } from "../utils/ZoneConfig";
import { ZoneUtils } from "../utils/ZoneUtils";
import { NodeRecordEventType as Event } from "./NodeRecordEventType";
import type { NodeRecordMgr } from "./NodeRecordMgr";
import { ReportType } from "./ReportTypeEnum";

export interface ReportedHero {
  uuid?: string;
  code?: number;
}

/** Functions that features provide to the reports. */
export const recordPorts = {
  /** When the role was created, in server seconds. */
  created: port(() => 0),
  vipLevel: port(() => 0),
  /** Current section of the idle battle. */
  section: port(() => 0),
  towerFloor: port(() => 0),
  heroes: port((): Iterable<ReportedHero> => []),
  /** Asks the player to rate the game. */
  askRating: port(() => {}),
  /** Offers the installed client at certain sections. */
  offerInstall: port((_section: number) => {}),
};

/** Sends a report by its name. Unknown names are ignored. */
export function report(name: string, data?: SdkRecord): void {
  const id = ReportType[name as keyof typeof ReportType];
  if (id) SDKMgr.Ins.nodeRecord(id, data);
}

/** Turns one kind of game event into reports. */
export interface INodeRecordEvent {
  init(source: NodeRecordMgr): void;
  doRecord(event: number, args: EventArgs): void;
  destroy(): void;
}

abstract class RecordEvent implements INodeRecordEvent {
  protected abstract readonly event: Event;
  declare protected source: NodeRecordMgr;

  init(source: NodeRecordMgr): void {
    this.source = source;
    source.addListener(this.event, this.doRecord, this);
  }

  abstract doRecord(event: number, args: EventArgs): void;

  destroy(): void {
    this.source.removeListener(this.event, this.doRecord, this);
  }
}

export class RechargeRecordEvent extends RecordEvent {
  override readonly event = Event.Recharge;

  doRecord(): void {
    report(AgentConfig.Ins.clientType === CLIENT_TYPE.H5 ? "First_Recharge" : "First_Purchase");
  }
}

export class NdRetainedRecordEvent extends RecordEvent {
  override readonly event = Event.NdRetained;

  doRecord(): void {
    const days = TimerManager.Ins.getHowManyDayAtoB(recordPorts.created(), TimerManager.Ins.getServerTime());
    report(`${days}d_retained`);
  }
}

/** The sections after which a region asks for a rating. */
const RATING_SECTIONS: Partial<Record<ZoneType, number[]>> = { KR: [50, 100], JA: [100], SEA: [30], EN: [50] };
/** The section at which players are asked to allow notifications. */
const NOTIFY_SECTION = 101;
/** The section after which the platform's floating tool shows. */
const TOOL_SECTION = 100;

export class ChallengeLevelRecordEvent extends RecordEvent {
  override readonly event = Event.ChallengeLevel;
  private isOpenShowTool = false;

  doRecord(_event: number, [previousSection]: EventArgs): void {
    const section = recordPorts.section();
    const showsTool = SDKMgr.Ins.getPerformConfig<number>(PerformType.ShowSDKTool, 1) === 1;
    if (showsTool && !this.isOpenShowTool && section > TOOL_SECTION) {
      this.isOpenShowTool = true;
      SDKMgr.Ins.sdk.showTool({ openFlag: "1" });
    }
    report("level_any");
    report(`level_${section - 1}`);
    const { area } = ZoneUtils.Ins;
    const canRate = area !== ZoneType.KR || AgentConfig.Ins.clientType === CLIENT_TYPE.Android;
    if (canRate && RATING_SECTIONS[area]?.includes(section)) recordPorts.askRating();
    // Without a previous section, the player has just logged in.
    if (section === NOTIFY_SECTION && previousSection && asksForNotifications(area)) {
      SDKMgr.Ins.sdk.cmd({ type: "ApplyNotification" });
    }
    recordPorts.offerInstall(section);
  }
}

/** Whether players of a region are asked to allow notifications. */
function asksForNotifications(area: ZoneType): boolean {
  const { AGENT_CODE } = AgentConfig.Ins;
  if (area === ZoneType.GAT) return AGENT_CODE === "oversea_tw_andr";
  if (area === ZoneType.EN) return AGENT_CODE === "oversea_en_andr";
  return area === ZoneType.JA || area === ZoneType.SEA;
}

/** Returns a class that always sends the same report. */
function fixedReport(event: Event, name: string, data?: SdkRecord): new () => INodeRecordEvent {
  return class extends RecordEvent {
    protected override readonly event = event;

    doRecord(): void {
      report(name, data);
    }
  };
}

export const RechargeSuccessRecordEvent = fixedReport(Event.RechargeSuccess, "RechargeSuccess");
export const JoinGangsRecordEvent = fixedReport(Event.JoinGangs, "Join_Gangs");
export const CreateGangsRecordEvent = fixedReport(Event.CreateGangs, "Create_Gangs");
export const FinishGuideRecordEvent = fixedReport(Event.FinishGuide, "finish_guide", { event_value: 4 });
export const ClickStoreRecordEvent = fixedReport(Event.ClickStore, "click_store");
export const AddFriendsRecordEvent = fixedReport(Event.AddFriends, "add_friends");
export const AcceptFriendsRecordEvent = fixedReport(Event.AcceptFriends, "accept_friends");

export class VipRecordEvent extends RecordEvent {
  override readonly event = Event.Vip;

  doRecord(): void {
    report(`Vip${recordPorts.vipLevel()}`);
  }
}

export class TowerRecordEvent extends RecordEvent {
  override readonly event = Event.Tower;

  /** The stored floor is still the one just passed. */
  doRecord(): void {
    report(`tower_${recordPorts.towerFloor() || 1}`);
  }
}

const BOXES: Readonly<Record<number, string>> = {
  34200001: "box_green",
  34200002: "box_blue",
  34200003: "box_purple",
  34200004: "box_orange",
  34200005: "box_red",
};

export class BoxRecordEvent extends RecordEvent {
  override readonly event = Event.box;

  doRecord(_event: number, [code, reply]: EventArgs): void {
    report(BOXES[code] ?? "");
    this.source.fristCharacterHandle(reply);
  }
}

export class MakeGashaponRecordEvent extends RecordEvent {
  override readonly event = Event.MakeGashapon;

  doRecord(_event: number, [reply]: EventArgs): void {
    report("first_draw");
    report("draw_character");
    this.source.fristCharacterHandle(reply);
  }
}

export class CharacterRecordEvent extends RecordEvent {
  override readonly event = Event.Character;

  doRecord(_event: number, [reply]: EventArgs): void {
    if (reply?.hero) report(`character_${reply.hero.starLevel ?? 0}`);
  }
}

export class ToyMakerRecordEvent extends RecordEvent {
  override readonly event = Event.ToyMaker;

  doRecord(_event: number, [reply]: EventArgs): void {
    const code = reply?.toyMaker?.code;
    if (code) report(code === 1 ? "draw_toy_normal" : "draw_toy_premium");
  }
}

export class UnlockRecordEvent extends RecordEvent {
  override readonly event = Event.Unlock;

  doRecord(_event: number, [openedFeatures]: EventArgs): void {
    const ids = Array.from(openedFeatures ?? [], ({ moduleId }) => moduleId);
    if (ids.includes(Feature.Magical)) report("unlock_divine_artifact");
  }
}

export class AddItemRecordEvent extends RecordEvent {
  override readonly event = Event.AddItem;

  doRecord(_event: number, [reward]: EventArgs): void {
    if (reward?.type === Entity.EEntityTypeMagical) report("first_divine_artifact");
  }
}

const POWER_MARKS = [100_000, 500_000, 1_000_000, 3_000_000, 5_000_000, 10_000_000];

export class CombatEffectivenessRecordEvent extends RecordEvent {
  override readonly event = Event.CombatEffectiveness;

  doRecord(_event: number, [power, previousPower]: EventArgs): void {
    if (!previousPower) return;
    for (const mark of POWER_MARKS) if (previousPower < mark && mark <= power) report(`Combat_effectiveness_${mark}`);
  }
}

export class GameOnLineTimeRecordEvent extends RecordEvent {
  /** Minutes online that are reported. Counting stops after the last. */
  static readonly gameTime: readonly number[] = [10, 30, 120, 240];
  override readonly event = Event.GameOlineTime;

  doRecord(_event: number, [seconds]: EventArgs): void {
    for (const minutes of GameOnLineTimeRecordEvent.gameTime) if (minutes * 60 <= seconds) report(`game_time_${minutes}minutes`);
  }
}

export const recordEvents: readonly (new () => INodeRecordEvent)[] = [
  RechargeRecordEvent,
  NdRetainedRecordEvent,
  ChallengeLevelRecordEvent,
  RechargeSuccessRecordEvent,
  JoinGangsRecordEvent,
  CreateGangsRecordEvent,
  FinishGuideRecordEvent,
  ClickStoreRecordEvent,
  AddFriendsRecordEvent,
  AcceptFriendsRecordEvent,
  VipRecordEvent,
  TowerRecordEvent,
  BoxRecordEvent,
  MakeGashaponRecordEvent,
  CharacterRecordEvent,
  ToyMakerRecordEvent,
  UnlockRecordEvent,
  AddItemRecordEvent,
  CombatEffectivenessRecordEvent,
  GameOnLineTimeRecordEvent,
];
