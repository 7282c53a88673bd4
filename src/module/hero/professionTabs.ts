import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { PROFESSION_CONFIG } from "@/core/constant/ClientEnum";
import { HeroProfessionType_Hero_Enum as Profession } from "@/proxy/proto/HeroProto";

const { Warrior, Enchanter, Assassinator, Pastor, Assistor, Shooter } = Profession;

/** Offers the professions as tabs; a second tap on one shows all heroes again: `TabBarComponent.NONE`. */
export function offerProfessions(bar: TabBarComponent, choose: (profession: number) => void): void {
  bar.canDisselect = true;
  bar.currentIndex = TabBarComponent.NONE;
  bar.onItemSelectCallback = choose;
  const all = [Warrior, Enchanter, Assassinator, Pastor, Assistor, Shooter];
  bar.data = all.map((index) => ({ index, icon: PROFESSION_CONFIG[index].tabIcon }));
}
