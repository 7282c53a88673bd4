import { ACTIVITY_ENTRANCE as Entrance } from "@/core/constant/ClientEnum";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import type { ResourceBarData } from "../common/ResourceBarComponent";
import { ActivityConfig } from "./ActivityConfig";
import { ActivityModule, activityPorts } from "./ActivityModule";

type Bar = ResourceBarData["data"];
type Held = readonly [type: number, code: number, ...rest: unknown[]];

// eslint-disable-next-line @typescript-eslint/no-explicit-any
const configOf = (code: number): any => ActivityModule.Ins.getInfo(code)?.config;
const energyOf = (code: number): Held | undefined => {
  const item = configOf(code + 2)?.[0] as number | undefined;
  return item ? [Entity.EEntityTypeItem, item] : undefined;
};
const gift = (code: number): Held | undefined => configOf(code)?.[6]?.[0];

/** Where settings name what pays, and the entry doesn't. */
const PAYING: Readonly<Record<number, (code: number) => Iterable<Held | undefined> | undefined>> = {
  [Act.ResourceRanking]: (code) => [energyOf(code)],
  [Act.ThanksgivingFeast]: (code) => [energyOf(code)],
  [Act.IWD_DogSendFlowers]: (code) => [gift(code)],
  1356: (code) => [gift(code)],
};

/** What a window shows of the player's holdings while an activity's page is open. */
export function barOf(code: number, entrance: Entrance): Bar {
  const seen = ActivityModule.Ins.seen(code);
  const paying = (seen && ActivityConfig.Ins.getConfig(code)?.bar?.(seen)) ?? PAYING[code]?.(code) ?? [];
  const bar = [...paying].flatMap((held): Bar => (held ? [[held[0], held[1]]] : []));
  return bar.length ? bar : usualBar(entrance);
}

function usualBar(entrance: Entrance): Bar {
  const vouchers = activityPorts.vouchers();
  const recruit: number | undefined = entrance === Entrance.QIANCHOU && configOf(Act.OverseasRecruit)?.t_const?.cost?.[0]?.[1];
  return [
    [Entity.EEntityTypeMoney, Currency.EPropertyTypeDiamond, true],
    [Entity.EEntityTypeMoney, Currency.EPropertyTypeGold, true],
    ...[vouchers, recruit].flatMap((item): Bar => (item ? [[Entity.EEntityTypeItem, item, true]] : [])),
  ];
}
