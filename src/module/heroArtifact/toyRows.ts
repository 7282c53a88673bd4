import { AvatarLO, HeroLO } from "@/config/hero";
import { HeroArtifactLO } from "@/config/heroArtifact";
import type { Attribute } from "@/config/table";
import { i18n } from "@/extension/language/i18n";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import { HeroModule } from "../hero/HeroModule";
import { type AttrChange, attrChange } from "../hero/items/HeroUpgradeAttrItem";

/** The name of the species that makes more of a toy. */
export function favouriteOf({ exType }: HeroArtifactLO): string {
  const hero = exType ? HeroLO.store.getValues().getArray().find(({ subType }) => subType === exType) : undefined;
  return AvatarLO.get(hero?.avatarCode ?? 0)?.name ?? "";
}

/** Whether its wearer makes the most of a toy; another player's hero comes by its code. */
export function isFavoured({ code = 0, heroUuid }: Toy, wearerCode?: number): boolean {
  const { exType } = HeroArtifactLO.get(code) ?? {};
  if (!exType) return !!heroUuid;
  const wearer = (heroUuid && HeroModule.Ins.getHero(heroUuid)?.code) || wearerCode;
  return HeroLO.get(wearer ?? 0)?.subType === exType;
}

/** What the next star makes of a toy's attributes; at the last one they stay. */
export function starChanges(row: HeroArtifactLO): AttrChange[] {
  const next = HeroArtifactLO.get(row.nextCode) ?? row;
  const valueIn = (attrs: readonly Attribute[], type: number): number => attrs.find(([one]) => one === type)?.[1] ?? 0;
  const changes = [
    ...row.baseAttr.map(([type, value]) => attrChange(type, value, valueIn(next.baseAttr, type))),
    ...row.exAttr.map(([type, value]) => {
      const change = attrChange(type, value, valueIn(next.exAttr, type));
      return { ...change, name: i18n`专属${change.name}` };
    }),
  ];
  return changes.map((change, i) => ({ ...change, showBackground: i % 2 === 1 }));
}
