import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { FrameInfo_Frame_S2C, GetFrameInfoR_Frame_S2C } from "@/proxy/proto/FrameProto";
import { FrameProxy } from "@/proxy/proxy/FrameProxy";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { PlayerModuleEventType } from "./PlayerModuleEventType";

/** The avatar frames that the player owns. */
@MVCRegister
export class PlayerFrameModule extends BaseModule {
  static get Ins(): PlayerFrameModule {
    return ins(PlayerFrameModule);
  }

  private readonly frames = new Map<number, FrameInfo_Frame_S2C>();

  getFrame(frameId: number): FrameInfo_Frame_S2C | undefined {
    return this.frames.get(frameId);
  }

  override onEnterGame(): void {
    this.frames.clear();
    FrameProxy.Ins.GetFrameInfoRequest();
  }

  override onExitGame(): void {
    this.frames.clear();
  }

  actFrameRequest(frameId: number): void {
    FrameProxy.Ins.ActivateFrameRequest({ frameId });
  }

  frameDataBack({ frameList }: GetFrameInfoR_Frame_S2C): void {
    for (const frame of frameList ?? []) this.store(frame);
  }

  /** Replaces all frames. */
  updateList(frames: Iterable<FrameInfo_Frame_S2C> = []): void {
    this.frames.clear();
    for (const frame of frames) this.store(frame);
    this.dispatchEvent(PlayerModuleEventType.framePass);
  }

  updateFrameReward(frame: FrameInfo_Frame_S2C): void {
    this.store(frame);
    this.dispatchEvent(PlayerModuleEventType.frameAct, frame.frameId);
  }

  private store(frame: FrameInfo_Frame_S2C): void {
    this.frames.set(frame.frameId ?? 0, frame);
  }
}

@RegisterEntityParser(Entity.EEntityTypeFrame)
export class PlayerFrameEntityParser extends BaseEntityParser<FrameInfo_Frame_S2C> {
  handleClientReward(): void {
    PlayerFrameModule.Ins.updateFrameReward(this.record);
  }

  handleClientCost(): void {}
}
