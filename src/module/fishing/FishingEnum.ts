import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { EColorType_Common_Enum as Color } from "@/proxy/proto/CommonProto";

export interface FishColorConfig {
  /** Text colour. */
  color: string;
  /** Path of the frame. */
  colorIcon: string;
  /** Animation on the rating. */
  rateffectAction: string;
  rateImageSource: string;
  /** Animation on a new attribute of gear. */
  refreshAttrEffect: string;
}

const look = (color: string, frame: string, rate: string, image: string, refresh: string): FishColorConfig => ({
  color,
  colorIcon: ResPathUtils.getCommonTexturePath(`item_frame/common_img_wpkuang${frame}`),
  rateffectAction: rate && `ui_pinzhi_${rate}`,
  rateImageSource: image && `heroDerma/new_ui/auto/pifu_img_chdi${image}`,
  refreshAttrEffect: `ui_xilianchenggong${refresh && `_${refresh}`}`,
});

/** Colours, frames and animations by colour of the fish. */
export const FISH_COLOR_CONFIG: Readonly<Record<number, FishColorConfig>> = {
  [Color.EColorTypeWhite]: look("#ffffff", "07", "", "", ""),
  [Color.EColorTypeGreen]: look("#76de79", "01", "lv", "5", "qing"),
  [Color.EColorTypeBlue]: look("#79ceff", "02", "lan", "6", "lan"),
  [Color.EColorTypePurple]: look("#F686ED", "03", "zi", "4", "zi"),
  [Color.EColorTypeOrange]: look("#ffa55d", "04", "cheng", "3", "huang"),
  [Color.EColorTypeRed]: look("#ff6e6e", "05", "hong", "1", "hong"),
  [Color.EColorTypeLegend]: look("#ffe455", "06", "huang", "2", "huang"),
};

/** Filters of automatic fishing. */
export enum FishingHostSwitchType {
  /** Lowest colour to keep. */
  Color = 0,
  /** Fish type to keep. */
  Type = 1,
}

export enum FishingEventType {
  /** All fishing data has been replaced. */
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
  /** No cast is under way. */
  Normal,
  /** The server has answered the cast. */
  Start,
  /** The result of the cast is shown. */
  Result,
}
