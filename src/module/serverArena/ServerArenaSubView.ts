import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { SChalInfo_SeasonArena_S2C as Rival } from "@/proxy/proto/SeasonArenaProto";
import { afterBattle } from "../battle/afterBattle";
import { BattleMgr } from "../battle/BattleMgr";
import { openScreen } from "../common/openScreen";
import { LocalSeasonArenaSubView } from "../season_arena/LocalSeasonArenaSubView";
import { ArenaEventType, type PointsArena } from "../season_arena/PointsArena";
import { ServerArenaKingAreaView } from "./ServerArenaKingAreaView";
import { ServerArenaModule } from "./ServerArenaModule";
import { ServerArenaRecordPanel } from "./ServerArenaRecordPanel";
import { ZONES } from "./zones";

/** The arena across servers. */
@RefClass
export class ServerArenaSubView extends bind(LocalSeasonArenaSubView, {
  _kingArenaBtn: GameButton,
  _skipGroup: GameButton,
  img_skips: Node,
}) {
  override skinName = "serverArena/prefabs/serverArenaSubView";

  protected override get arena(): PointsArena {
    return ServerArenaModule.Ins;
  }

  protected override get title(): string {
    return i18n(ZONES[this.arena.zone].name);
  }

  protected override get challengesLeft(): number {
    return ServerArenaModule.Ins.challengesLeft;
  }

  override addEvents(): void {
    super.addEvents();
    const arena = ServerArenaModule.Ins;
    this.listen(arena, ArenaEventType.skipBattleUpdate, this._updateSkipBtnState);
    this.listen(arena, ArenaEventType.warTypeUpdate, afterBattle(this, this._updateTitle));
    this.onPress(this.ui._skipGroup, () => {
      arena.isSkipBattle = !arena.isSkipBattle;
    });
    this.onPress(this.ui._kingArenaBtn, () => openScreen(ServerArenaKingAreaView));
  }

  override removeEvents(): void {
    BattleMgr.Ins.onViewHide(this.arena.battleType);
  }

  override updateView(): void {
    super.updateView();
    this._updateTitle();
    this._updateSkipBtnState();
  }

  protected override serverOf({ baseInfo }: Rival): string {
    return i18n`${baseInfo?.serverId ?? 0}服`;
  }

  protected override openRecords(): void {
    openScreen(ServerArenaRecordPanel);
  }

  private _updateTitle(): void {
    const { rankKey, rewardKey } = ZONES[this.arena.zone];
    this.rankKey = rankKey;
    this.rewardKey = rewardKey;
    this.ui.lb_zone.string = this.title;
  }

  private _updateSkipBtnState(): void {
    this.ui.img_skips.active = ServerArenaModule.Ins.isSkipBattle;
  }
}
