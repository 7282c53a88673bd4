import { SummonerFrameLO } from "@/config/summoner";
import type { Triple } from "@/config/table";
import type { BaseItemType } from "@/core/constant/ClientEnum";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { FrameInfo_Frame_S2C, GetFrameInfoR_Frame_S2C } from "@/proxy/proto/FrameProto";
import { FrameProxy } from "@/proxy/proxy/FrameProxy";
import { BaseEntityDataLoader } from "../common/entites/BaseEntityDataLoader";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import type { BaseItemRenderData } from "../common/entites/BaseItemRenderData";
import type { IEntityDataLoader } from "../common/entites/entities";
import { EntityDataLoader, RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { EntityLO } from "../common/entites/EntityLO";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { watchAvatars } from "./newAvatars";
import { PlayerModuleEventType } from "./PlayerModuleEventType";

/** The avatar frames that the player owns. */
@MVCRegister
export class PlayerFrameModule extends BaseModule {
  static get Ins(): PlayerFrameModule {
    return ins(PlayerFrameModule);
  }

  declare readonly events: Carries<PlayerModuleEventType, { [PlayerModuleEventType.frameAct]: [frameId?: number] }>;

  private readonly frames = new Map<number, FrameInfo_Frame_S2C>();

  getFrame(frameId: number): FrameInfo_Frame_S2C | undefined {
    return this.frames.get(frameId);
  }

  override askData(): void {
    FrameProxy.Ins.GetFrameInfoRequest();
  }

  override onEnterGame(): void {
    const { HANGUP_PLAYER, PLAYER_AVATAR, PlayerFrame } = NoticeType;
    NoticeMgr.Ins.setChildType(HANGUP_PLAYER, PlayerFrame);
    NoticeMgr.Ins.setChildType(PLAYER_AVATAR, PlayerFrame);
    watchAvatars();
    NoticeMgr.Ins.registerCB(PlayerFrame, this.frameCanActRedPoint, this);
  }

  udpateFrameEntranceRed(): void {
    NoticeMgr.Ins.updateNotice(NoticeType.PlayerFrame);
  }

  actFrameRequest(frameId: number): void {
    FrameProxy.Ins.ActivateFrameRequest({ frameId });
  }

  frameDataBack({ frameList }: GetFrameInfoR_Frame_S2C): void {
    for (const frame of frameList ?? []) this.store(frame);
    this.udpateFrameEntranceRed();
  }

  /** Replaces all frames. */
  updateList(frames: Iterable<FrameInfo_Frame_S2C> = []): void {
    this.frames.clear();
    for (const frame of frames) this.store(frame);
    this.dispatchEvent(PlayerModuleEventType.framePass);
    this.udpateFrameEntranceRed();
  }

  updateFrameReward(frame: FrameInfo_Frame_S2C): void {
    this.store(frame);
    this.dispatchEvent(PlayerModuleEventType.frameAct, frame.frameId);
    this.udpateFrameEntranceRed();
  }

  /** Whether the player can pay for a frame that they don't own. */
  frameCanActRedPoint(): boolean {
    return SummonerFrameLO.rows.some(({ code, costs }) => !this.frames.has(code) && this.canActivate(costs));
  }

  /** Frames without a price are gifts. */
  canActivate(costs: readonly Triple[]): boolean {
    return costs.length > 0 && EntityDataLoader.Ins.checkEnough(costs);
  }

  private store(frame: FrameInfo_Frame_S2C): void {
    this.frames.set(frame.frameId ?? 0, frame);
  }
}

/** A frame as an item. Screens that offer frames draw them larger. */
@RegisterEntityLoader(Entity.EEntityTypeFrame)
class FrameDataLoader extends BaseEntityDataLoader {
  get config(): { name: string; color: number; icon: string } | undefined {
    const row = SummonerFrameLO.get(this.code);
    return row ? { name: row.frameName, color: row.color, icon: row.frameIcon } : undefined;
  }

  get hasNum(): number {
    return PlayerFrameModule.Ins.getFrame(this.code) ? 1 : 0;
  }

  override getItemRenderData(itemType: BaseItemType): BaseItemRenderData {
    return Object.assign(super.getItemRenderData(itemType), { num: undefined, iconScale: 0.9 });
  }
}

@RegisterEntityParser(Entity.EEntityTypeFrame)
export class PlayerFrameEntityParser extends BaseEntityParser<FrameInfo_Frame_S2C> {
  override get entity(): EntityLO {
    return new EntityLO(this.type, this.record.frameId ?? 0, 1);
  }

  override get loader(): IEntityDataLoader {
    return new FrameDataLoader(this.entity);
  }

  override handleClientReward(): void {
    PlayerFrameModule.Ins.updateFrameReward(this.record);
  }
}
