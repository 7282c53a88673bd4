import { AvatarLO, HeroDermaLO } from "@/config/hero";
import { ItemLO, WayLO } from "@/config/item";
import { SummonerDermaLO, SummonerFrameLO } from "@/config/summoner";
import { PerformType, UploadAvatarStatus as Status } from "@/core/constant/ClientEnum";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { firstAvatar } from "@/core/utils/avatarPath";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { i18n } from "@/extension/language/i18n";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropType_Prop_Enum as ItemType } from "@/proxy/proto/PropProto";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { BagModule } from "../bag/BagModule";
import { HeroDermaModule } from "../hero_derma/HeroDermaModule";
import { HeroModule } from "../hero/HeroModule";
import { SummonerSkinModule } from "../summoner/SummonerSkinModule";
import { PlayerFrameModule } from "./PlayerFrameModule";
import { PlayerModule } from "./PlayerModule";

/** Tiles for the player's own pictures. */
export enum PhotoTile {
  /** Uploads a picture. */
  Upload = 1,
  /** A picture, or one being uploaded. */
  Photo = 2,
}

/** An avatar or a frame to choose. */
export interface Choice {
  type: Entity;
  code: number;
  picture: string;
  name: string;
  color: number;
  isGet: boolean;
  isUsed: boolean;
  /** How to get it. */
  condition: string;
  photo?: PhotoTile;
  /** A frame that can be paid for now. */
  isCanAct?: boolean;
  /** Server time when an owned frame expires; 0 for never. */
  expiredDt?: number;
  /** Where to get the frame. */
  way?: string;
}

/** Affordable ones first, then owned ones, then the rarer; of equals the later ones. */
const inOrder = (choices: Choice[]): Choice[] =>
  choices.reverse().sort((a, b) => Number(!!b.isCanAct) - Number(!!a.isCanAct) || Number(b.isGet) - Number(a.isGet) || b.color - a.color);

/** The last picture that the player has uploaded. */
const lastPhoto = (): string => UserCacheMgr.Ins.getData<{ imageUrl?: string }>(PlayerModule.AutoAvatar)?.imageUrl ?? "";

/** If the player wears a picture of their own, replaces it by a finished upload, or without an upload remembers it for the list. */
export function keepPhoto(): void {
  const { playerInfo, uploadPhotoStatus } = PlayerModule.Ins;
  const avatar = lastPhoto();
  if (!playerInfo?.avatar?.startsWith("http") || avatar === playerInfo.avatar) return;
  if (avatar && uploadPhotoStatus === Status.UploadDone) {
    playerInfo.avatar = avatar;
    PlayerInfoProxy.Ins.ChangeAvatarRequest({ avatar });
  } else if (uploadPhotoStatus === Status.None) UserCacheMgr.Ins.saveData(PlayerModule.AutoAvatar, { imageUrl: playerInfo.avatar });
}

export function photoChoices(): Choice[] {
  const { playerInfo, uploadPhotoStatus } = PlayerModule.Ins;
  const worn = playerInfo?.avatar?.startsWith("http") ? playerInfo.avatar : "";
  const photo = worn || lastPhoto();
  const tile = { type: Entity.EEntityTypeItem, code: 0, name: i18n("自定义头像"), color: 0, isGet: true, isUsed: false, condition: "" };
  const isUploading = ![Status.None, Status.UploadDone].includes(uploadPhotoStatus);
  const uploads: Choice[] = [{ ...tile, photo: PhotoTile.Upload, picture: "" }];
  if (isUploading) uploads.push({ ...tile, photo: PhotoTile.Photo, picture: "" });
  return [
    ...(SDKMgr.Ins.getPerformConfig(PerformType.HideCustomAvatar, 0) ? [] : uploads),
    ...(photo && !(worn && isUploading) ? [{ ...tile, photo: PhotoTile.Photo, picture: photo, isUsed: !!worn }] : []),
  ];
}

export function avatarChoices(): Choice[] {
  const current = PlayerModule.Ins.playerInfo?.avatar || firstAvatar();
  const skins = [
    ...SummonerDermaLO.rows.map(({ code, startDerma }) => ({
      type: Entity.EEntityTypeSummonerDerma, code, isGet: !!startDerma || SummonerSkinModule.Ins.checkSkinHasGet(code),
    })),
    ...HeroDermaLO.rows.map(({ code }) => ({
      type: Entity.EEntityTypeDerma, code, isGet: !!HeroDermaModule.Ins.getDermaInfoByCode(code),
    })),
  ];
  const items = ItemLO.rows.filter(({ type }) => (type as ItemType) === ItemType.EPropTypeAvatar);
  const choices = [
    ...HeroModule.Ins.avatars.map(({ hero, isGet }) => ({
      type: Entity.EEntityTypeHero, code: hero.subType, avatar: hero.avatarCode, color: hero.color, isGet,
      condition: i18n`该角色达到${hero.initStar}星可激活`,
    })),
    ...skins.map((skin) => ({
      ...skin, code: 0, avatar: skin.code, color: 999999, condition: i18n`解锁${AvatarLO.get(skin.code)?.name ?? ""}皮肤可激活`,
    })),
  ].map(({ avatar, ...choice }): Choice => {
    const { avatar2: picture = "", name = "" } = AvatarLO.get(avatar) ?? {};
    return { ...choice, picture, name, isUsed: picture === current };
  });
  choices.push(...items.map(({ id, effect: picture, name, desc: condition }): Choice => {
    const isGet = BagModule.Ins.getItemNumByID(id) > 0;
    return { type: Entity.EEntityTypeItem, code: 0, picture, name, color: 222, isGet, isUsed: picture === current, condition };
  }));
  const shown = inOrder(choices.filter(({ picture }) => picture));
  return shown.filter(({ picture }, i) => shown.findIndex((other) => other.picture === picture) === i);
}

export function frameChoices(): Choice[] {
  const worn = Number(PlayerModule.Ins.playerInfo?.frame) || 0;
  const choices = SummonerFrameLO.rows.map((row): Choice => {
    const { code, frameIcon, frameName, color, costs, frameShowtime, jumpModule } = row;
    const frame = PlayerFrameModule.Ins.getFrame(code);
    const isGet = !!frame;
    const isCanAct = !isGet && PlayerFrameModule.Ins.canActivate(costs);
    return {
      type: Entity.EEntityTypeFrame, code, picture: frameIcon, name: frameName, color, isGet, isUsed: code === worn,
      condition: frameShowtime, isCanAct, expiredDt: frame?.expiredDt, way: WayLO.get(jumpModule)?.desc,
    };
  });
  return inOrder(choices);
}
