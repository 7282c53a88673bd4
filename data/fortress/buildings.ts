// Names of the buildings on a map, by tile.
import { EMapGridType_GuildFortress_Enum as Kind } from "@/proxy/proto/GuildFortressProto";
import { type drawings, mapOf } from "./maps";

interface Names {
  /** Each with its guards, in the order in which they stand on the map. */
  names: readonly string[];
  guard: string;
}

const NAMES: Partial<Record<Kind, Names>> = {
  [Kind.Crystal]: {
    names: ["晨光港", "白帆港", "海鸥港", "灯塔港", "贝壳港", "月牙港", "珊瑚港", "潮汐港", "金沙港", "暖风港", "落日港", "星辰港"],
    guard: "大本营守卫",
  },
  [Kind.SmlBase]: { names: ["松果营地", "溪边营地", "蘑菇营地", "萤火营地", "风铃营地", "树洞营地"], guard: "巡逻犬" },
  [Kind.MidBase]: { names: ["磨坊村", "牧羊村", "南瓜村", "蜂蜜村", "铁匠村"], guard: "民兵犬" },
  [Kind.BigBase]: { names: ["橡木城", "赤枫城", "银杏城"], guard: "守城犬" },
  [Kind.Core]: { names: ["骨头神殿", "肉球神殿", "月嚎神殿"], guard: "神殿守护者" },
  [Kind.Fortress]: { names: ["狗王堡垒"], guard: "狗王近卫" },
};

export function buildingsOf(map: keyof typeof drawings): { id: number; name: string; guardname: string }[] {
  const named = new Map<Kind, number>();
  return [...mapOf(map).builds].flatMap(([id, { buildType }]) => {
    const place = named.get(buildType) ?? 0;
    named.set(buildType, place + 1);
    const kind = NAMES[buildType];
    return kind ? [{ id, name: kind.names[place]!, guardname: kind.guard }] : [];
  });
}
