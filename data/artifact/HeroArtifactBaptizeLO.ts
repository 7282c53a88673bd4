import { EAttrType_Battle_Enum as Attr } from "@/proxy/proto/BattleProto";
import { EColorType_Common_Enum as Color } from "@/proxy/proto/CommonProto";

/** The most that a red entry gives. */
const ATTRS = [
  [Attr.Atk, 4000], [Attr.Life, 30000], [Attr.Defence, 1600], [Attr.Crit, 600], [Attr.CritHurt, 1500], [Attr.Tough, 800], [Attr.Hurt, 500],
  [Attr.FreeHurt, 500],
] as const;

const QUALITIES = [
  { quality: Color.EColorTypeGreen, weight: 40, share: 0.2 },
  { quality: Color.EColorTypeBlue, weight: 30, share: 0.35 },
  { quality: Color.EColorTypePurple, weight: 18, share: 0.55 },
  { quality: Color.EColorTypeOrange, weight: 9, share: 0.75 },
  { quality: Color.EColorTypeRed, weight: 3, share: 1 },
];

export default QUALITIES.flatMap(({ quality, weight, share }) =>
  ATTRS.map(([type, most]) => {
    const [low, middle, high] = [0.6, 0.85, 1].map((part) => Math.round((most * share * part) / 10) * 10);
    return {
      code: quality * 100 + type, attrQuality: quality, attrGroup: type, attrType: type, attrWeight: weight,
      attrRange: [[3, [low, middle]], [1, [middle, high]]],
    };
  }),
);
