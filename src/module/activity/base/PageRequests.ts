import { Json } from "@/extension/basecore/Json";
import { i18n } from "@/extension/language/i18n";
import { Outcome, type SentRequest } from "@/extension/socket/SentRequest";
import type { DoCommonOperationR_Activity_S2C as Operated } from "@/proxy/proto/ActivityProto";
import type { AnyRule } from "@/rules/activity";
import { CommonModule, CommonModuleEventType } from "../../common/CommonModule";
import { EntityDataParser } from "../../common/entites/EntityDataParser";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";
import { HeldReward } from "../HeldReward";
import type { ActivityPage } from "./ActivityPage";

type OnReward = (reward: HeldReward) => void;

/** A page's requests, one at a time. With `onReward`, the page animates the reply, and the reward waits for the end of that. */
export class PageRequests {
  /** The request under way. */
  private request: SentRequest | undefined;
  private awaitsAnimatedReply = false;
  private heldReward: HeldReward | undefined;
  /** Changes whenever the player leaves, so that replies to an earlier visit can be recognised. */
  private visit = 0;
  /** The data when the last request was sent. */
  private previousData: unknown;
  /** The stored data when the reply's animation began. */
  private dataAtReply: unknown;
  /** Begins the animation of a reply that came before the new data. */
  private playNewData: ((data: unknown) => void) | undefined;
  /** Called when the next reward pop-up closes. */
  private onPopUpClosed = (): void => {};

  constructor(
    private readonly page: ActivityPage<AnyRule>, private readonly isPageShown: () => boolean, private readonly redrawPage: () => void,
  ) {}

  /** Each request may change what is left and what it costs, so the next one has to wait. */
  get isBusy(): boolean {
    return !!this.request || this.holdsReward;
  }

  get holdsReward(): boolean {
    return !!this.heldReward;
  }

  /** Whether the page animates a reply, or will do so: until the end it keeps showing the data from before. */
  get keepsOldData(): boolean {
    return this.awaitsAnimatedReply || this.holdsReward;
  }

  /** If the player leaves before the reply, the reward is shown at once, even if he has come back. */
  send(args: object, onReward?: OnReward, { code = this.page.code, isClaim = false } = {}): SentRequest {
    const { visit } = this;
    const isHere = (): boolean => this.isPageShown() && this.visit === visit;
    const { Ins } = ActivityModule;
    const operation = { code, jsonArgs: JSON.stringify(args) };
    const onReply = (reply: Operated): void => {
      this.request = undefined;
      if (onReward && isHere()) this.hold(reply, onReward);
    };
    const request = isClaim ? Ins.getCommonReward(operation, undefined, onReply) : Ins.doCommonOperation(operation, undefined, onReply);
    this.request = request;
    this.previousData = Ins.getData(this.page.code);
    this.awaitsAnimatedReply = !!onReward && isHere();
    request.whenEnded((outcome) => {
      if (this.request === request) this.request = undefined;
      if (outcome === Outcome.Reply || !isHere()) return;
      this.awaitsAnimatedReply = false;
      if (this.heldReward) this.heldReward.show();
      else if (onReward) this.redrawPage();
    });
    return request;
  }

  /** Passes a reply's reward to the page. Those of follow-up operations are added to the first one. */
  private hold(reply: Operated, onReward: OnReward): void {
    this.awaitsAnimatedReply = false;
    this.heldReward ??= new HeldReward(
      (args, onNextReward) => {
        if (!this.request) this.send(args, onNextReward);
      },
      (onPopUpClosed) => this.release(onPopUpClosed),
    );
    this.heldReward.add(EntityDataParser.Ins.takeReward(reply.clientReward));
    const info = Json.parse(reply.info);
    this.heldReward.info = info && ActivityModule.Ins.withDefaults(this.page.code, info);
    onReward(this.heldReward);
    this.blockTouches(this.holdsReward);
  }

  private release(onPopUpClosed = (): void => {}): void {
    this.heldReward = undefined;
    this.blockTouches(false);
    this.onPopUpClosed = onPopUpClosed;
    this.redrawPage();
  }

  private blockTouches(isBlocked: boolean): void {
    CommonModule.Ins.dispatchEvent(CommonModuleEventType.BlockTouchEvent, isBlocked, i18n(this.page.busyText));
    // A page whose new data don't come can still be left.
    this.blockWindow(isBlocked && !this.playNewData);
  }

  private blockWindow(isBlocked: boolean): void {
    if (this.page.blocksWindow) ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.BLOCkVIEW, isBlocked);
  }

  whenDataArrives(reward: HeldReward, animate: (data: unknown, previousData: unknown) => void): void {
    const { previousData } = this;
    const storedData: unknown = ActivityModule.Ins.getData(this.page.code);
    const play = (data: unknown): void => {
      this.dataAtReply = ActivityModule.Ins.getData(this.page.code);
      animate(data, previousData);
    };
    const hasNewData = storedData !== previousData;
    if (reward.info) play(reward.info);
    else if (hasNewData) play(storedData);
    else this.playNewData = play;
  }

  onDataUpdate(): void {
    const play = this.playNewData;
    if (!play) return;
    this.playNewData = undefined;
    play(this.page.data);
    this.blockWindow(this.holdsReward);
  }

  applyShownData(data: unknown): void {
    const { Ins } = ActivityModule;
    const { code } = this.page;
    if (Ins.getData(code) === this.dataAtReply) Ins.setData(code, data);
  }

  onRewardPopUpClosed(): void {
    const { onPopUpClosed } = this;
    this.onPopUpClosed = () => {};
    onPopUpClosed();
  }

  /** The player leaves the page: a held reward doesn't wait any longer. */
  leave(): void {
    this.visit++;
    this.awaitsAnimatedReply = false;
    this.playNewData = undefined;
    if (this.page.skipsRewardPopUp) this.heldReward?.apply();
    else this.heldReward?.show();
    this.onPopUpClosed = () => {};
  }
}
