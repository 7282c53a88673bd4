import { TabBarComponent } from "@/component/ui/TabBarComponent";
import type { TabData } from "@/component/ui/TabBarItemComponent";
import { PROFESSION_CONFIG } from "@/core/constant/ClientEnum";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroProfessionType_Hero_Enum as Profession } from "@/proxy/proto/HeroProto";
import { HeroUtils } from "./HeroUtils";

const { Warrior, Enchanter, Assassinator, Pastor, Assistor, Shooter } = Profession;

export const professionTab = (index: Profession): TabData => {
  const { tabIcon: icon, name: text } = PROFESSION_CONFIG[index];
  return { index, icon, text };
};

/** Shows the professions as tabs. A second tap on one selects all heroes (`TabBarComponent.NONE`). */
export function showProfessionTabs(bar: TabBarComponent, choose: (profession: number) => void): void {
  bar.canDisselect = true;
  bar.currentIndex = TabBarComponent.NONE;
  bar.onItemSelectCallback = choose;
  bar.data = [Warrior, Enchanter, Assassinator, Pastor, Assistor, Shooter].map(professionTab);
}

/** Returns the heroes of a tab. A bound void hero has its partner's profession, if `find` knows the partner. */
export function filterByProfession(heroes: readonly Hero[], tab: number, find = finderIn(heroes)): Hero[] {
  return heroes.filter((hero) => {
    const profession = HeroUtils.getProfession(hero, find);
    return profession && (tab === TabBarComponent.NONE || !tab || tab === profession);
  });
}

const finderIn = (heroes: readonly Hero[]) => (uuid: string | undefined) => heroes.find((hero) => hero.uuid === uuid);
