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

/** Expands the parts of file and clip names that differ by colour. */
const look = (parts: { color: string; frame: string; rate?: string; image?: number; refresh?: string }): FishColorConfig => ({
  color: parts.color,
  colorIcon: ResPathUtils.getCommonTexturePath(`item_frame/common_img_wpkuang${parts.frame}`),
  rateffectAction: parts.rate ? `ui_pinzhi_${parts.rate}` : "",
  rateImageSource: parts.image ? `heroDerma/new_ui/auto/pifu_img_chdi${parts.image}` : "",
  refreshAttrEffect: parts.refresh ? `ui_xilianchenggong_${parts.refresh}` : "ui_xilianchenggong",
});

/** Colours, frames and animations by colour of the fish. */
export const FISH_COLOR_CONFIG: Readonly<Record<number, FishColorConfig>> = {
  [Color.EColorTypeWhite]: look({ color: "#ffffff", frame: "07" }),
  [Color.EColorTypeGreen]: look({ color: "#76de79", frame: "01", rate: "lv", image: 5, refresh: "qing" }),
  [Color.EColorTypeBlue]: look({ color: "#79ceff", frame: "02", rate: "lan", image: 6, refresh: "lan" }),
  [Color.EColorTypePurple]: look({ color: "#F686ED", frame: "03", rate: "zi", image: 4, refresh: "zi" }),
  [Color.EColorTypeOrange]: look({ color: "#ffa55d", frame: "04", rate: "cheng", image: 3, refresh: "huang" }),
  [Color.EColorTypeRed]: look({ color: "#ff6e6e", frame: "05", rate: "hong", image: 1, refresh: "hong" }),
  [Color.EColorTypeLegend]: look({ color: "#ffe455", frame: "06", rate: "huang", image: 2, refresh: "huang" }),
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
