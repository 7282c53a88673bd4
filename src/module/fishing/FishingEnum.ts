import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { EColorType_Common_Enum as Color } from "@/proxy/proto/CommonProto";

export interface FishColorConfig {
  /** The colour of texts. */
  color: string;
  /** The frame. */
  colorIcon: string;
  /** Plays on the rating. */
  rateffectAction: string;
  rateImageSource: string;
  /** Plays on a new attribute of gear. */
  refreshAttrEffect: string;
}

const look = (color: string, frame: string, rate: string, image: string, refresh: string): FishColorConfig => ({
  color,
  colorIcon: ResPathUtils.getCommonTexturePath(`item_frame/common_img_wpkuang${frame}`),
  rateffectAction: rate && `ui_pinzhi_${rate}`,
  rateImageSource: image && `heroDerma/new_ui/auto/pifu_img_chdi${image}`,
  refreshAttrEffect: `ui_xilianchenggong${refresh && `_${refresh}`}`,
});

/** How each colour of fish looks. */
export const FISH_COLOR_CONFIG: Readonly<Record<number, FishColorConfig>> = {
  [Color.EColorTypeWhite]: look("#ffffff", "07", "", "", ""),
  [Color.EColorTypeGreen]: look("#76de79", "01", "lv", "5", "qing"),
  [Color.EColorTypeBlue]: look("#79ceff", "02", "lan", "6", "lan"),
  [Color.EColorTypePurple]: look("#F686ED", "03", "zi", "4", "zi"),
  [Color.EColorTypeOrange]: look("#ffa55d", "04", "cheng", "3", "huang"),
  [Color.EColorTypeRed]: look("#ff6e6e", "05", "hong", "1", "hong"),
  [Color.EColorTypeLegend]: look("#ffe455", "06", "huang", "2", "huang"),
};

/** What automatic fishing keeps. */
export enum FishingHostSwitchType {
  /** Fish from a colour on. */
  Color = 0,
  /** Fish of a kind. */
  Type = 1,
}

export enum FishingEventType {
  /** All of it: a cast under way is forgotten. */
  FishingInfoUpdate,
  FishingListUpdate,
  FishEquipInfoUpdate,
  FishingSellResultUpdate,
  FishingHistoryUpdate,
  FishingBoxLevelUpdate,
  FishingBoxLevelWaiting,
  FishingBoxProgressUpdate,
  FishingBaitUpdate,
  FishingHandBookUpdate,
  FishingDebugInfoUpdate,
  FishingExpInfoUpdate,
  FishingLevelInfoUpdate,
  FishingChangeResultUpdate,
  FishingCommitOrderSuccess,
  FishingHostChange,
  FishingHandBookChapterSelected,
  GetHandbookTargetRewardRResponse,
  FishLookOverFishUpdate,
  FishingStatueUpdate,
  FishBaitUpdate,
  FishingPowerInfoUpdate,
}

export enum FishingStatusType {
  /** No cast runs, or it was reset. */
  Normal,
  /** The server has answered. */
  Start,
  /** Now it shows what has bitten. */
  Result,
}
