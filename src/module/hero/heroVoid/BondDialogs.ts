import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { HeroLO } from "@/config/hero";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { askFirst } from "../../common/CommonTipsDialog";
import { EHeroEventType } from "../EHeroEventType";
import { HeroDataLoader } from "../HeroEntity";
import { HeroModule } from "../HeroModule";
import { HeroUtils } from "../HeroUtils";
import { attrChanges, BASIC_ATTRS, striped } from "../items/HeroUpgradeAttrItem";
import { growthOf } from "../views/successViews";

/** The void hero before and after. */
const PAIR = { oldItem: BaseItem, newItem: BaseItem } as const;

function drawPair({ oldItem, newItem }: { oldItem: BaseItem; newItem: BaseItem }, before: Hero, after: Hero): void {
  for (const item of [oldItem, newItem]) Object.assign(item, { isShowNumLabel: false, isShowNameLabel: true });
  oldItem.loader = HeroDataLoader.of(before);
  newItem.loader = HeroDataLoader.of(after);
}

@RefClass
export class HeroVoidBindPreviewPanel extends bind(BasePanel, {
  ...PAIR,
  rows: ListView,
  btn_ok: CommonButtonComponent,
  btn_cancel: CommonButtonComponent,
}) {
  static override readonly demo = () => {
    const { oldHero, newHero } = growthOf(1011, { code: 41001040, transformLevel: 30 })();
    return { oldInfo: oldHero, newInfo: newHero, bindUuid: "" };
  };

  override skinName = "hero/heroVoid/heroVoidBindPreViewPanel";
  private data!: { oldInfo: Hero; newInfo: Hero; bindUuid: string };

  override addEvents(): void {
    this.listen(HeroModule.Ins, EHeroEventType.BindVoidHeroRResponse, (_event, [{ uuid, boundHeroUuid }]) => {
      const { oldInfo, bindUuid } = this.data;
      if (uuid === oldInfo.uuid || boundHeroUuid === bindUuid) this.close();
    });
    this.onPress(this.ui.btn_cancel, () => this.close());
    this.onPress(this.ui.btn_ok, () => {
      const { oldInfo, bindUuid: boundHeroUuid } = this.data;
      HeroProxy.Ins.BindVoidHeroRequest({ voidHeroUuid: oldInfo.uuid, boundHeroUuid });
      this.close();
    });
  }

  override updateView(data: typeof this.data): void {
    this.data = data;
    drawPair(this.ui, data.oldInfo, data.newInfo);
    this.ui.rows.dataProvider = striped(attrChanges(data.oldInfo, data.newInfo)).map((row, i) => {
      return { ...row, name: GeneralConfig.getAttrName(BASIC_ATTRS[i]!) };
    });
  }
}

/** Ends a bond, for a price. */
@RefClass
export class HeroVoidUnbindPanel extends bind(BasePanel, {
  ...PAIR,
  btn_ok: ColorCostBtnComponent,
  btn_cancel: CommonButtonComponent,
}) {
  static override readonly demo = { oldInfo: { code: 41001009 } };

  override skinName = "hero/heroVoid/heroVoidUnbindPanel";
  private oldInfo: Hero = {};

  override addEvents(): void {
    this.listen(HeroModule.Ins, EHeroEventType.UnbindVoidHeroRResponse, (_event, [{ uuid }]) => {
      if (uuid === this.oldInfo.uuid) this.close();
    });
    this.onPress(this.ui.btn_cancel, () => this.close());
    this.onPress(this.ui.btn_ok, this.endBond);
  }

  private get cost(): Triple[] {
    return ConfigMgr.getConstJson<Triple[]>("VoidHeroUnbindCosts") ?? [];
  }

  override updateView({ oldInfo }: { oldInfo: Hero }): void {
    this.oldInfo = oldInfo;
    const { uuid, level, sectionLevel, pos, fishTankLevel } = oldInfo;
    // Without its partner the hero is as it was first.
    const code = HeroUtils.getHeroCodeByStar(HeroLO.get(oldInfo.code ?? 0)?.subType ?? 0, 0) ?? 0;
    drawPair(this.ui, oldInfo, { uuid, level, sectionLevel, pos, fishTankLevel, code, starLevel: 1 });
    this.ui.btn_ok.cost = this.cost;
  }

  private endBond(): void {
    const { uuid: voidHeroUuid } = this.oldInfo;
    const isDue = (): boolean => !!HeroModule.Ins.getHero(voidHeroUuid)?.boundHeroUuid;
    askFirst({ costTips: i18n("解除虚空英雄的绑定"), cost: this.cost, isDue }, () => {
      HeroProxy.Ins.UnbindVoidHeroRequest({ voidHeroUuid });
      this.close();
    });
  }
}
