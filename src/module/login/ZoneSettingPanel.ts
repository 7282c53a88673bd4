import { ListView } from "@/component/ui/list/ListView";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZONE_CONFIG, ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { SettingModule } from "../setting/SettingModule";

const RESTART_DELAY_SECONDS = 1;

/** A region to choose; the client restarts into it. */
@RefClass
export class ZoneSettingItem extends bind(BaseComponent<{ zone: ZoneType }>, { cur_bg: Node, lan_name: GameLabel }) {
  override onEnable(): void {
    this.onPress(this, this.choose);
  }

  override setData({ zone }: { zone: ZoneType }): void {
    this.ui.lan_name.string = zone;
    this.ui.cur_bg.active = zone === ZoneUtils.Ins.area;
  }

  private choose(): void {
    const { zone } = this.data;
    ZoneUtils.Ins.saveLocalZone(zone);
    ZoneUtils.Ins.area = zone;
    const { lan, voice } = ZONE_CONFIG[zone].lanList[0]!;
    Object.assign(SettingModule.Ins, { language: lan, languageVoice: voice });
    TimeMgr.Ins.callLater(RESTART_DELAY_SECONDS, () => SDKMgr.Ins.sdk.restart());
  }
}

/** The regions, for test builds. */
@RefClass
export class ZoneSettingPanel extends bind(BasePanel, { content: ListView }) {
  override skinName = "login/prefabs/view/login/zoneSettingPanel";

  override updateView(): void {
    this.ui.content.dataProvider = Object.values(ZoneType).map((zone) => ({ zone }));
  }
}
