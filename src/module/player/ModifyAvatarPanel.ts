import { pop } from "@/component/effects/pop";
import { SummonerFrameLO } from "@/config/summoner";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { Countdown, TimerComponent } from "@/component/ui/TimerComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { BTN_COLOR, CLIENT_TYPE, UploadAvatarStatus as Status } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { avatarPath } from "@/core/utils/avatarPath";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { NoticeType } from "../notice/NoticeType";
import { avatarChoices, type Choice, frameChoices, keepPhoto, photoChoices, PhotoTile } from "./avatars";
import { markAvatarsSeen } from "./newAvatars";
import { PlayerFrameModule } from "./PlayerFrameModule";
import { PlayerHeadDataComponent } from "./PlayerHeadDataComponent";
import { PlayerModule } from "./PlayerModule";
import { PlayerModuleEventType } from "./PlayerModuleEventType";

interface Tile {
  choice: Choice;
  isChosen: boolean;
}

/** Seconds for which a full bar stays. */
const FULL_SECONDS = 0.5;
/** Placeholder for a missing photo. */
const SILHOUETTE = "friend/new_ui/jy_img_jianying";

function pictureOf({ photo, picture }: Choice): string {
  if (!photo || picture) return avatarPath(picture);
  return photo === PhotoTile.Upload ? "player/new_ui/gerenxinxi_img_xj" : SILHOUETTE;
}

@RefClass
export class ModifyAvatarPanelItem extends bind(ListItemRenderComponent<Tile>, {
  icon: GameSprite,
  lock: Node,
  used: Node,
  chosen: Node,
  red_dot: Node,
  bar: commonProgressBar,
}) {
  /** From 0 to 1. */
  private progress = 0;
  /** Seconds since the bar became full. */
  private fullSeconds = 0;

  override setData(tile: Tile): void {
    super.setData(tile);
    const { isGet, isUsed, isCanAct } = tile.choice;
    const { icon, lock, used, chosen, red_dot, bar } = this.ui;
    icon.source = pictureOf(tile.choice);
    bar.node.active = this.showsUpload;
    UIUtils.setGrey(icon.node, !isGet && !isCanAct);
    UIUtils.setBlack(icon.node, !!isCanAct);
    lock.active = !isGet;
    used.active = isUsed;
    if (tile.isChosen && !chosen.active) pop(chosen);
    chosen.active = tile.isChosen;
    red_dot.active = !!isCanAct;
  }

  private get showsUpload(): boolean {
    const { photo, picture } = this.data?.choice ?? {};
    const { uploadPhotoStatus: status } = PlayerModule.Ins;
    if (photo !== PhotoTile.Photo) return false;
    if (status === Status.UploadDone) return true;
    return !picture && status !== Status.None && status !== Status.Choosing;
  }

  /** The real progress is unknown: the bar slows down before its end until the upload is done. */
  override update(dt: number): void {
    if (!this.showsUpload) return;
    const isDone = PlayerModule.Ins.uploadPhotoStatus === Status.UploadDone;
    this.progress = isDone ? Math.min(1, this.progress + 4 * dt) : this.progress + 0.35 * dt * (0.85 - this.progress);
    this.ui.bar.init(this.progress, 1);
    if (this.progress < 1) return;
    this.fullSeconds += dt;
    if (this.fullSeconds < FULL_SECONDS) return;
    this.progress = this.fullSeconds = 0;
    PlayerModule.Ins.uploadPhotoStatus = Status.None;
  }
}

const UPLOAD_TEXTS: Partial<Record<Status, string>> = {
  [Status.Choosing]: "上传中", [Status.Uploading]: "上传中", [Status.isShenhe]: "审核中",
};

/** Lets the player choose a picture. */
function upload(): void {
  const { uploadPhotoStatus } = PlayerModule.Ins;
  if (uploadPhotoStatus === Status.Uploading) return PopMgr.Ins.show(i18n("上传头像中"));
  if (uploadPhotoStatus === Status.isShenhe) return PopMgr.Ins.show(i18n("头像审核中"));
  SDKMgr.Ins.sdk.upLoadPhoto();
  // Browsers may not tell if nothing was chosen.
  if (AgentConfig.Ins.clientType !== CLIENT_TYPE.H5) PlayerModule.Ins.uploadPhotoStatus = Status.Choosing;
}

/** Chooses the player's avatar and its frame. */
@RefClass
export class ModifyAvatarPanel extends bind(BasePanel, {
  head: PlayerHeadDataComponent,
  lb_name: GameLabel,
  lb_condition: GameLabel,
  lb_time: TimerComponent,
  lb_way: GameLabel,
  btn_use: ColorCostBtnComponent,
  list: ScrollerListComponent,
  tabbar: TabBarComponent,
}) {
  override skinName = "player/prefabs/ModifyAvatarSkin";
  private choices: Choice[] = [];
  private index = 0;

  override init(): void {
    const { tabbar, list } = this.ui;
    tabbar.data = [{ index: 0, text: i18n("头像") }, { index: 1, text: i18n("头像框"), notice: NoticeType.PlayerFrame }];
    tabbar.onItemSelectCallback = () => {
      list.scrollerView.scrollToTop();
      this.build();
    };
  }

  override addEvents(): void {
    const { list, btn_use } = this.ui;
    this.onPick(list, (_tile, index) => {
      this.index = index;
      this.draw();
      if (this.chosen?.photo === PhotoTile.Upload) upload();
    });
    this.onPress(btn_use, this.use);
    this.listen(PlayerFrameModule.Ins, PlayerModuleEventType.frameAct, () => {
      PopMgr.Ins.show(i18n("激活成功"));
      this.rebuild();
    });
    const { frameChange, PlayerInfoUpdate, PushAvatarPPush, uploadPhotoStatusUpdate } = PlayerModuleEventType;
    this.listen(PlayerModule.Ins, [frameChange, PlayerInfoUpdate, PushAvatarPPush, uploadPhotoStatusUpdate], this.rebuild);
    this.onLateReply(() => this.rebuild());
  }

  override updateView(): void {
    markAvatarsSeen();
    this.ui.tabbar.setIndex(0);
  }

  private build(): void {
    keepPhoto();
    this.choices = this.ui.tabbar.currentIndex ? frameChoices() : [...photoChoices(), ...avatarChoices()];
    const firstChoice = this.choices.find(({ isUsed }) => isUsed) ?? this.choices.find(({ photo }) => photo !== PhotoTile.Upload);
    this.index = Math.max(this.choices.indexOf(firstChoice!), 0);
    this.draw();
  }

  /** Keeps the choice, and frames in their places. After a finished upload, the worn avatar is selected. */
  private rebuild(): void {
    const { chosen: previousChoice, choices: previousChoices } = this;
    this.build();
    const placeOf = ({ code }: Choice): number => previousChoices.findIndex((choice) => choice.code === code);
    if (this.ui.tabbar.currentIndex) this.choices.sort((a, b) => placeOf(a) - placeOf(b));
    const wasUploading = previousChoice?.photo && !previousChoice.picture;
    if (wasUploading && PlayerModule.Ins.uploadPhotoStatus === Status.UploadDone) return;
    const index = this.choices.findIndex(({ code, picture, photo }) =>
      code === previousChoice?.code && photo === previousChoice.photo && picture === previousChoice.picture,
    );
    if (index < 0) return;
    this.index = index;
    this.draw();
  }

  private get chosen(): Choice | undefined {
    return this.choices[this.index];
  }

  private draw(): void {
    const { head, lb_name, btn_use, list } = this.ui;
    list.replaceAll(this.choices.map((choice, index): Tile => ({ choice, isChosen: index === this.index })));
    if (!this.chosen) return;
    const { type, code, picture, photo, name, isGet, isUsed, isCanAct } = this.chosen;
    const { avatar, frame } = PlayerModule.Ins.playerInfo!;
    const isFrame = type === Entity.EEntityTypeFrame;
    head.setData({ baseInfo: isFrame ? { avatar, frame: String(code) } : { avatar: picture, frame } });
    const isPhotoMissing = photo && !picture;
    const uploadText = isPhotoMissing ? UPLOAD_TEXTS[PlayerModule.Ins.uploadPhotoStatus] : undefined;
    if (isPhotoMissing) head.ui.img_avatar.source = uploadText ? SILHOUETTE : pictureOf(this.chosen);
    lb_name.string = uploadText ? i18n(uploadText) : name;
    this.showTerms(this.chosen, isFrame);
    const hasToActivate = isFrame && !isGet;
    if (isFrame && isUsed) {
      btn_use.string = i18n("卸 下");
      btn_use.color = BTN_COLOR.RED;
    } else if (hasToActivate) {
      btn_use.string = i18n("激 活");
      btn_use.color = isCanAct ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY;
    } else {
      btn_use.string = i18n("更 换");
      btn_use.color = BTN_COLOR.YELLOW;
    }
    btn_use.enabled = photo ? !!picture && !isUsed : isGet || type !== Entity.EEntityTypeItem;
    btn_use.cost = hasToActivate ? SummonerFrameLO.get(code)?.costs : null;
  }

  /** How to get it, and how long it lasts. */
  private showTerms({ type, isGet, condition, expiredDt = 0, whereToGet }: Choice, isFrame: boolean): void {
    const { lb_condition, lb_time, lb_way } = this.ui;
    const isTimed = isFrame && isGet && expiredDt > 0;
    lb_time.node.active = isTimed;
    lb_time.decorate = (time) => i18n`到期时限：${time}`;
    const requestFrames = (): void => {
      this.after(1, () => PlayerFrameModule.Ins.askData());
    };
    if (isTimed) lb_time.setLeftTime(expiredDt - TimerManager.Ins.getServerTime(), requestFrames, undefined, Countdown.DaysAndHours);
    if (isFrame) lb_condition.string = isTimed ? "" : i18n`到期时限：${isGet ? i18n("永久") : condition}`;
    else lb_condition.string = isGet && type !== Entity.EEntityTypeItem ? "" : condition;
    lb_way.string = whereToGet ? i18n`获取途径：${whereToGet}` : "";
  }

  private use(): void {
    const { chosen } = this;
    if (!chosen) return PopMgr.Ins.show(i18n("请选择头像"));
    const { type, code, picture: avatar, photo, isGet, isUsed, isCanAct, condition } = chosen;
    const isFrame = type === Entity.EEntityTypeFrame;
    if (photo) {
      PlayerInfoProxy.Ins.ChangeAvatarRequest({ avatar });
      this.close();
    } else if (isGet) {
      if (isFrame) PlayerInfoProxy.Ins.ChangeFrameRequest({ code: isUsed ? 0 : code });
      else PlayerInfoProxy.Ins.ChangeAvatarRequest({ type, code, avatar });
      this.close();
    } else if (isCanAct) {
      PlayerFrameModule.Ins.actFrameRequest(code);
    } else {
      PopMgr.Ins.show(isFrame ? i18n("道具不足") : condition);
    }
  }
}
