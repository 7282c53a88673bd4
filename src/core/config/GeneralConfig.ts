import type { Triple } from "@/config/table";
import { parseColor } from "@/engine/color";
import type { Rect } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import { List } from "@/extension/basecore/List";
import { i18n } from "@/extension/language/i18n";
import { Mathf } from "@/extension/utils/Mathf";
import { entityPorts, type IEntityDataLoader } from "@/module/common/entites/entities";
import { EntityLO } from "@/module/common/entites/EntityLO";
import { mergeAmounts, toRewards } from "@/rules/costs";
import { ATTR_CONFIG, BaseItemType, COLOR_2_FONT_COLOR, ITEM_COLOR_2_FRAME, ITEM_COLOR_2_FRAME_PLUS } from "../constant/ClientEnum";
import { ResPathUtils } from "../utils/ResPathUtils";

/** An amount of an entity, for reward lists. */
export interface RewardRecord {
  type: number;
  code: number;
  num: number;
}

/** Stored value of 100 %, for attributes in percent. */
const denominator = 10000;
/** Stored value of 1, for plain attributes. */
const scaleRatio = 100;
/** A unique attribute's type is this plus the plain attribute's type. */
const UNIQUE_TYPE = 1000;
/** Player ids per server. */
const PLAYERS_PER_SERVER = 100000;

/** Pictures of the stars, a tier each. */
const STARS = ["xingxing", "xxzi", "xxcheng", "xxhong", "dxxjin", "dxxzi", "dxxcheng", "dxxhong"];
/** Pixels between a bubble and its slot, or the sides of the screen. */
const BUBBLE_GAP = 10;

const attribute = (type: number) => ATTR_CONFIG[type > UNIQUE_TYPE ? type - UNIQUE_TYPE : type];
/** Types up to 10 are plain amounts. */
const isPercent = (type: number): boolean => !!attribute(type) && type % UNIQUE_TYPE > 10;

/** Display rules that many screens share. */
export const GeneralConfig = {
  denominator,
  scaleRatio,

  // Attributes

  /** Returns the displayed value, cut to so many decimals. Plain amounts are whole. */
  getAttrValue(type: number, value: number | null | undefined, decimals = 2): number {
    if (!value || value <= 0) return 0;
    return isPercent(type) ? Mathf.limitFloor((value * 100) / denominator, decimals) : Math.floor(value / scaleRatio);
  },

  getAttrSuffix: (type: number): string => (isPercent(type) ? "%" : ""),

  getAttrValueStr: (type: number, value: number | null | undefined, decimals?: number): string =>
    GeneralConfig.getAttrValue(type, value, decimals) + GeneralConfig.getAttrSuffix(type),

  getAttrName: (type: number): string => i18n(attribute(type)?.name ?? ""),
  getAttrColor: (type: number): number => Number(attribute(type)?.color ?? "0xFFFFFF"),
  getAttrIcon: (type: number): string => attribute(type)?.icon ?? "",
  getMagicalAttrIcon: (type: number): string => attribute(type)?.magical_icon ?? "key error",
  /** Whether it's a unique attribute. */
  isWholeAttrType: (type: number): boolean => type > UNIQUE_TYPE,

  /** Returns the number before the "%": all fishing attributes are percentages. */
  getFishingAttrValue: (_type: number, value: number | null | undefined, decimals = 2): number =>
    Mathf.limitFloor(((value ?? 0) * 100) / denominator, decimals),

  // Qualities and stars

  /** Returns the text colour of a quality. */
  getColorByColor: (color: number): string => COLOR_2_FONT_COLOR[color] ?? COLOR_2_FONT_COLOR[0]!,

  /** Stars come in tiers of five, each with its own picture. */
  getHeroStarInfo(level: number, big = false): { src: string; num: number } {
    const name = STARS[Math.ceil(level / 5) - 1] ?? STARS[0];
    const src = ResPathUtils.getCommonTexturePath(`star/common_img_${name}${big ? "_01" : ""}`);
    return { src, num: level > 0 ? level % 5 || 5 : 0 };
  },

  /** Pixels between two stars, the same for all levels. They overlap. */
  getHeroStarGapForBaseItem: (_level?: number): number => -6,

  // Rewards

  entityOf: (triple: Triple | undefined): RewardRecord | undefined => GeneralConfig.convertRewardList(triple && [triple])[0],

  convertRewardList: (triples: Iterable<Triple> | null | undefined): RewardRecord[] => toRewards(triples ?? []),

  convertRewardListToList: (triples: Iterable<Triple> | null | undefined): List<RewardRecord> =>
    List.of(GeneralConfig.convertRewardList(triples)),

  /** Merges two lists and adds up equal entities. */
  rewardsAdd: (first: Iterable<Triple> | null | undefined, second: Iterable<Triple> | null | undefined): Triple[] =>
    mergeAmounts([...(first ?? []), ...(second ?? [])]),

  /** Returns an entity's name, quality and icon, or undefined for a type without them. */
  getEntityConfigByCode: (type: number, code: number): IEntityDataLoader | undefined => entityPorts.loader(new EntityLO(type, code, 1)),

  /** Places a bubble above the tapped slot, or below it where there is no room, and inside the root. */
  setItemDetailViewPos(slot: Rect, panel: Node, root: Node): void {
    const area = root.worldRect;
    const { width, height } = panel.worldRect;
    const above = slot.y + slot.height + BUBBLE_GAP;
    const y = above + height <= area.y + area.height ? above : slot.y - BUBBLE_GAP - height;
    const corner = {
      x: Mathf.clamp(slot.x + (slot.width - width) / 2, area.x + BUBBLE_GAP, area.x + area.width - width - BUBBLE_GAP),
      y: Mathf.clamp(y, area.y, area.y + area.height - height),
    };
    const place = panel.parent!.toLocal({ x: corner.x + width * panel.anchorX, y: corner.y + height * panel.anchorY });
    panel.setPosition(place.x, place.y);
  },

  // Players

  getOriginServerIdByPlayerId: (id: unknown): number => (typeof id === "number" ? Math.floor(id / PLAYERS_PER_SERVER) : -1),
};

entityPorts.picture.fill(ResPathUtils.getShuzhiPath);
entityPorts.quality.fill((color, itemType) => {
  const frames = itemType === BaseItemType.Plus ? ITEM_COLOR_2_FRAME_PLUS : ITEM_COLOR_2_FRAME;
  return { frame: frames[color] ?? "", textColor: parseColor(GeneralConfig.getColorByColor(color)) };
});
