import { ACTIVITY_ENTRANCE as Entrance } from "@/core/constant/ClientEnum";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { recruit } from "@/rules/activity/recruit";
import type { ResourceBarData } from "../common/ResourceBarComponent";
import { ActivityConfig } from "./ActivityConfig";
import { ActivityModule, activityPorts } from "./ActivityModule";

type Bar = ResourceBarData["data"];

/** Returns the resources that a window's bar shows while an activity's page is open. */
export function barOf(code: number, entrance: Entrance): Bar {
  const context = ActivityModule.Ins.contextOf(code);
  const { bar, hasMoney = true } = ActivityConfig.Ins.getConfig(code) ?? {};
  const pageResources = Array.from((context && bar?.(context)) ?? [], ([type, item]): Bar[number] => [type, item]);
  if (pageResources.length && !hasMoney) return pageResources;
  const usualResources = usualBar(entrance);
  const isUsual = ([type, item]: Bar[number]): boolean =>
    usualResources.some(([usualType, usualItem]) => usualType === type && usualItem === item);
  return [...usualResources, ...pageResources.filter((resource) => !isUsual(resource))];
}

/** Returns the resources of all pages, each with a "+" to get more. */
function usualBar(entrance: Entrance): Bar {
  const vouchers = activityPorts.vouchers();
  const config = entrance === Entrance.QIANCHOU ? ActivityModule.Ins.configOf(Act.OverseasRecruit, recruit) : undefined;
  const [, ticket] = config?.t_const?.cost?.[0] ?? [];
  return [
    [Entity.EEntityTypeMoney, Currency.EPropertyTypeDiamond, true],
    [Entity.EEntityTypeMoney, Currency.EPropertyTypeGold, true],
    ...[vouchers, ticket].flatMap((item): Bar => (item ? [[Entity.EEntityTypeItem, item, true]] : [])),
  ];
}
