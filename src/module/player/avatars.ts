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
  /** Rarity. The rarer come first. */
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
  /** For a frame. */
  whereToGet?: string;
}

/** Rarities that sort skins first, then items, then heroes. */
const SKIN_COLOR = 999999;
const ITEM_COLOR = 222;

/** Affordable ones first, then owned ones, then the rarer; of equals the later ones. */
const inOrder = (choices: Choice[]): Choice[] =>
  choices.reverse().sort((a, b) => Number(!!b.isCanAct) - Number(!!a.isCanAct) || Number(b.isGet) - Number(a.isGet) || b.color - a.color);

/** The last picture that the player has uploaded. */
const lastPhoto = (): string => UserCacheMgr.Ins.getData<{ imageUrl?: string }>(PlayerModule.AutoAvatar)?.imageUrl ?? "";

/** For players who wear a picture of their own: puts on a newly uploaded one, or else remembers the worn one for the list. */
export function keepPhoto(): void {
  const { playerInfo, uploadPhotoStatus } = PlayerModule.Ins;
  const avatar = lastPhoto();
  if (!playerInfo?.avatar?.startsWith("http") || avatar === playerInfo.avatar) return;
  if (avatar && uploadPhotoStatus === Status.UploadDone) {
    playerInfo.avatar = avatar;
    PlayerInfoProxy.Ins.ChangeAvatarRequest({ avatar });
  } else if (uploadPhotoStatus === Status.None) {
    UserCacheMgr.Ins.saveData(PlayerModule.AutoAvatar, { imageUrl: playerInfo.avatar });
  }
}

export function photoChoices(): Choice[] {
  const { playerInfo, uploadPhotoStatus } = PlayerModule.Ins;
  const wornPhoto = playerInfo?.avatar?.startsWith("http") ? playerInfo.avatar : "";
  const photo = wornPhoto || lastPhoto();
  const tile = { type: Entity.EEntityTypeItem, code: 0, name: i18n("自定义头像"), color: 0, isGet: true, isUsed: false, condition: "" };
  const isUploading = ![Status.None, Status.UploadDone].includes(uploadPhotoStatus);
  const choices: Choice[] = [];
  if (!SDKMgr.Ins.getPerformConfig(PerformType.HideCustomAvatar, 0)) {
    choices.push({ ...tile, photo: PhotoTile.Upload, picture: "" });
    if (isUploading) choices.push({ ...tile, photo: PhotoTile.Photo, picture: "" });
  }
  const isBeingReplaced = !!wornPhoto && isUploading;
  if (photo && !isBeingReplaced) choices.push({ ...tile, photo: PhotoTile.Photo, picture: photo, isUsed: !!wornPhoto });
  return choices;
}

export function avatarChoices(): Choice[] {
  const currentPicture = PlayerModule.Ins.playerInfo?.avatar || firstAvatar();
  const choiceOf = (avatarCode: number, choice: Omit<Choice, "picture" | "name" | "isUsed">): Choice => {
    const { avatar2: picture = "", name = "" } = AvatarLO.get(avatarCode) ?? {};
    return { ...choice, picture, name, isUsed: picture === currentPicture };
  };
  const skinChoice = (type: Entity, code: number, isGet: boolean): Choice => {
    const condition = i18n`解锁${AvatarLO.get(code)?.name ?? ""}皮肤可激活`;
    // Only heroes are sent with a code.
    return choiceOf(code, { type, code: 0, color: SKIN_COLOR, isGet, condition });
  };
  const heroes = HeroModule.Ins.avatars.map(({ hero, isGet }) => {
    const condition = i18n`该角色达到${hero.initStar}星可激活`;
    return choiceOf(hero.avatarCode, { type: Entity.EEntityTypeHero, code: hero.subType, color: hero.color, isGet, condition });
  });
  const summonerSkins = SummonerDermaLO.rows.map(({ code, startDerma }) =>
    skinChoice(Entity.EEntityTypeSummonerDerma, code, !!startDerma || SummonerSkinModule.Ins.checkSkinHasGet(code)),
  );
  const heroSkins = HeroDermaLO.rows.map(({ code }) =>
    skinChoice(Entity.EEntityTypeDerma, code, !!HeroDermaModule.Ins.getDermaInfoByCode(code)),
  );
  const avatarItems = ItemLO.rows.filter(({ type }) => (type as ItemType) === ItemType.EPropTypeAvatar);
  const items = avatarItems.map(({ id, effect: picture, name, desc: condition }): Choice => {
    const isGet = BagModule.Ins.getItemNumByID(id) > 0;
    const isUsed = picture === currentPicture;
    return { type: Entity.EEntityTypeItem, code: 0, picture, name, color: ITEM_COLOR, isGet, isUsed, condition };
  });
  const choices = inOrder([...heroes, ...summonerSkins, ...heroSkins, ...items].filter(({ picture }) => picture));
  // Of choices with the same picture, only the first stays.
  return choices.filter(({ picture }, i) => choices.findIndex((choice) => choice.picture === picture) === i);
}

export function frameChoices(): Choice[] {
  const wornFrame = Number(PlayerModule.Ins.playerInfo?.frame) || 0;
  const choices = SummonerFrameLO.rows.map((row): Choice => {
    const { code, frameIcon, frameName, color, costs, frameShowtime, jumpModule } = row;
    const frame = PlayerFrameModule.Ins.getFrame(code);
    const isGet = !!frame;
    const isCanAct = !isGet && PlayerFrameModule.Ins.canActivate(costs);
    return {
      type: Entity.EEntityTypeFrame,
      code,
      picture: frameIcon,
      name: frameName,
      color,
      isGet,
      isUsed: code === wornFrame,
      condition: frameShowtime,
      isCanAct,
      expiredDt: frame?.expiredDt,
      whereToGet: WayLO.get(jumpModule)?.desc,
    };
  });
  return inOrder(choices);
}
