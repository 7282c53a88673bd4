import { AvatarLO, HeroLO } from "@/config/hero";
import { ItemLO } from "@/config/item";
import { NationalFlagLO, VipUpgradeLO } from "@/config/player";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import { ModifyBagP_Bag_S2C } from "@/proxy/proto/BagProto";
import type { PublicPlayerDetailInfo_PlayerInfo_S2C, PublicPlayerInfo_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import * as PlayerInfoProto from "@/proxy/proto/PlayerInfoProto";
import { EEntityType_Common_Enum as Entity, type MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EPropType_Prop_Enum as ItemType } from "@/proxy/proto/PropProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { toRewards } from "@/rules/costs";
import { numR } from "../../tools/version";
import { change } from "../attempt";
import { countDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import { family, limitList } from "../Family";
import { tankLevel } from "../fishing/tanks";
import { equipsOf } from "../hero/equips";
import { heroRecords, mainTeam } from "../hero/heroes";
import { lineUp, powerOfTeam } from "../hero/lineUps";
import { heldPieces } from "../hero/pieces";
import { vehicleInfo } from "../hero/vehicles";
import { trainerSkins } from "../hero/wardrobe";
import { magicalRecord } from "../holdings/magical";
import { runeRecord } from "../holdings/rune";
import { toyRecord } from "../holdings/toy";
import { caughtAt, earnings, identityOf, masterOf, petsOf } from "../home/pets";
import { payments } from "../payment/payments";
import type { Player } from "../Player";
import { baseInfo, checkName, playerInfo, profile, vipOf, wallet } from "../profile";
import type { Session } from "../Session";
import { settle } from "../settle";
import { constant, row, rows } from "../tables";
import { tellTeams } from "../team/teams";
import { announcement } from "../web/announcements";
import { questionnaireIds } from "../web/questionnaire";
import { bindPhone } from "../web/phones";
import { ownsPhoto } from "../web/photos";
import type { World } from "../World";
import { speciesOf } from "./hero";

const NAME_LENGTH = 14;
const DIAMONDS_A_LEVEL = 5;
/** For a new version of the client: diamonds and recruit tickets. */
const VERSION_REWARD: Triple[] = [[Entity.EEntityTypeMoney, Currency.EPropertyTypeDiamond, 100], [Entity.EEntityTypeItem, 30000102, 3]];

/** A player with the team that fights in `feature` and its power; without a feature, with all heroes. */
function publicInfo(player: Player, world: World, feature?: Feature): Fill<PublicPlayerInfo_PlayerInfo_S2C> {
  const info = baseInfo(player, world);
  if (!feature) return { baseInfo: info, heroList: heroRecords(player) };
  const heroList = lineUp(player, feature);
  return { baseInfo: { ...info, fightCap: powerOfTeam(heroList) }, heroList };
}

/** What the heroes of the main team wear. */
function details(player: Player): Fill<PublicPlayerDetailInfo_PlayerInfo_S2C> {
  const team = mainTeam(player).map(({ uuid }) => uuid);
  const worn = <T extends { heroUuid?: string }>(gear: readonly T[]): T[] =>
    gear.filter(({ heroUuid = "" }) => team.includes(heroUuid));
  return {
    heroList: heroRecords(player),
    equipList: worn(equipsOf(player)),
    runeList: worn(heldPieces(player, "runes")).map(runeRecord),
    heroArtifactList: worn(heldPieces(player, "toys")).map(toyRecord),
    magicalList: worn(heldPieces(player, "magicals")).map(magicalRecord),
    fishTanks: team.map((heroUuid) => ({ heroUuid, level: tankLevel(player, heroUuid) })),
    vehicleInfo: vehicleInfo(player),
  };
}

/** Others load an avatar, so it must be the player's upload, the platform's, or the picture of a hero or skin that they have had. */
function ownsAvatar(player: Player, avatar: string, { photoHost, platformHost }: World): boolean {
  if (platformHost && avatar.startsWith(platformHost)) return true;
  if (avatar.startsWith(photoHost)) return ownsPhoto(player, avatar.slice(photoHost.length));
  const species = speciesOf(player);
  const faces = rows(HeroLO).all.filter(({ subType }) => species.includes(subType)).map(({ avatarCode }) => avatarCode);
  const items = rows(ItemLO).all.filter(({ type }) => (type as ItemType) === ItemType.EPropTypeAvatar);
  if (items.some(({ id, effect }) => effect === avatar && player.holdings.items[id])) return true;
  const skins = (player.holdings.heroSkins ?? []).map(({ code }) => code);
  return [...faces, ...skins, ...trainerSkins(player)].some((code) => rows(AvatarLO).get(code)?.avatar2 === avatar);
}

export default family("PlayerInfo", null, PlayerInfoProto, {
  GetPlayerInfo: (_message, { player, world }) => playerInfo(player, world),

  GetPlayerMoney: (_message, { player }) => ({ playerMoney: wallet(player) }),

  ChangeName({ name = "" }, { player, world }) {
    checkName(name, NAME_LENGTH);
    if (world.players.some((other) => other.name === name)) refuse(ErrorCode.NameTaken);
    const record = profile(player);
    // The first name is free.
    const { clientCost } = settle(player, record.named ? constant<Triple[]>("ChangeNameCosts") : []);
    change(player, { name });
    record.named = true;
    tellTeams(player, world);
    return { clientCost };
  },

  ChangeAvatar({ avatar = "" }, { player, world }) {
    if (!ownsAvatar(player, avatar, world)) refuse(ErrorCode.BadRequest);
    profile(player).avatar = avatar;
  },

  ChangeFrame({ code = 0 }, { player }) {
    if (code && !player.holdings.frames.some(({ frameId }) => frameId === code)) refuse(ErrorCode.Missing);
    profile(player).frame = code ? String(code) : "";
    return { frameId: code };
  },

  ChangeNationalFlag({ nationalFlag = 0 }, { player }) {
    profile(player).nationalFlag = row(NationalFlagLO, nationalFlag).id;
    return { nationalFlag };
  },

  GetBindPhoneCheckInfo: (_message, { player }) => ({ canBind: !profile(player).phone }),

  SureBindPhoneSuccess({ phoneNum = "" }, session) {
    const { player } = session;
    const { phone, provenPhone } = profile(player);
    if (phone || !phoneNum || provenPhone !== phoneNum) refuse(ErrorCode.BadRequest);
    session.push(ModifyBagP_Bag_S2C, { clientReward: bindPhone(player, phoneNum) });
  },

  GetUpdateVersionRwd(_message, { player }) {
    const record = profile(player);
    const version = record.newVersion;
    if (!version) refuse(ErrorCode.UpgradeClaimed);
    const { clientReward } = settle(player, [], VERSION_REWARD);
    record.newVersion = 0;
    return { version, clientReward };
  },

  GetPublicPlayer: ({ playerId, moduleId }, { world }) => ({ publicPlayer: publicInfo(world.findPlayer(playerId), world, moduleId) }),

  GetPublicPlayers: ({ playerIds, moduleId }, { world }) => ({
    publicPlayers: limitList(playerIds).map((id) => publicInfo(world.findPlayer(id), world, moduleId)),
  }),

  GetBasePlayerInfo: ({ playerId }, { world }) => ({ baseInfo: baseInfo(world.findPlayer(playerId), world) }),

  GetMultiBasePlayerInfos: ({ playerIds }, { world }) => ({
    baseInfos: limitList(playerIds).map((id) => baseInfo(world.findPlayer(id), world)),
  }),

  GetPublicPlayerDetailInfo: ({ playerId }, { world }) => ({ detailInfo: details(world.findPlayer(playerId)) }),

  /** `gives` is the gold earned for the master. */
  GetPublicPlayerMaster({ playerId }, { world }) {
    const player = world.findPlayer(playerId);
    const master = masterOf(player, world);
    const gives = toRewards([[Entity.EEntityTypeMoney, Currency.EPropertyTypeGold, earnings(player, world)]]);
    return { masterInfo: { identity: identityOf(player, world), publicPlayer: master && publicInfo(master, world), gives } };
  },

  GetPublicPlayerPets({ playerId }, { world }) {
    const pets = petsOf(world.findPlayer(playerId), world);
    return { publicPlayer: pets.map((pet) => ({ baseInfo: baseInfo(pet, world), catchDt: caughtAt(pet, world) })) };
  },

  GetVipLevelGift({ vipLevel = 0 }, session) {
    const { player, world } = session;
    const { gifts } = payments(player, world.now);
    if (vipLevel > profile(player).vipLevel || gifts.includes(vipLevel)) refuse(ErrorCode.BadRequest);
    const { costs, gifts: reward } = row(VipUpgradeLO, vipLevel);
    const { clientCost, clientReward } = settle(player, costs.triples, reward.triples);
    gifts.push(vipLevel);
    session.push(ModifyBagP_Bag_S2C, { clientCost });
    session.push(PlayerInfoProto.PushPlayerVipP_PlayerInfo_S2C, { playerVipInfo: vipOf(player, world) });
    return { clientReward };
  },

  GetQuestionnaireInfo: (_message, { player, world }) => ({ questionnaireIds: questionnaireIds(player, world) }),
}, {
  pushChanges(session) {
    countSpending(session);
    rewardLevels(session);
  },
});

/** Announces a new client version until its reward has been claimed. */
export function announceVersion(session: Session): void {
  const { player, world } = session;
  const record = profile(player);
  if (record.version && record.version < Number(numR)) record.newVersion = Number(numR);
  record.version = Number(numR);
  if (!record.newVersion) return;
  const { content } = announcement("game", world.languageOf(player)).data;
  session.push(PlayerInfoProto.PushUpdateVersionP_PlayerInfo_S2C, {
    version: record.newVersion, clientReward: JSON.stringify(VERSION_REWARD), context: content.join("<br/><br/>"),
  });
}

/** Counts diamonds spent anywhere. */
function countSpending(session: Session): void {
  const { player } = session;
  const spent = player.holdings.spent?.[Currency.EPropertyTypeDiamond] ?? 0;
  const record = profile(player);
  if (spent > record.spent) countDeed(session, When.ConsumeDiamond, spent - record.spent);
  record.spent = spent;
}

/** Gives diamonds for new levels. */
function rewardLevels(session: Session): void {
  const { player } = session;
  const { level } = player.holdings;
  const record = profile(player);
  const lastLevel = record.lastLevel || level;
  record.lastLevel = level;
  if (level <= lastLevel) return;
  const diamonds = (level - lastLevel) * DIAMONDS_A_LEVEL;
  const { clientReward } = settle(player, [], [[Entity.EEntityTypeMoney, Currency.EPropertyTypeDiamond, diamonds]]);
  session.push(PlayerInfoProto.LevelUpRewardP_PlayerInfo_S2C, { level, clientReward });
}
