import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import type { WarBattleInfo_GuildWar_S2C as Match } from "@/proxy/proto/GuildWarProto";
import { GuildWarProxy } from "@/proxy/proxy/GuildWarProxy";
import { openScreen, stillHere } from "../common/openScreen";
import { GuildWarVersus } from "./components/GuildWarVersus";
import { GuildWarModule } from "./GuildWarModule";

interface Vo {
  battle: Match;
  round: number;
}

const WORDS: Partial<Record<Result, string>> = { [Result.EBattleResultWin]: "胜", [Result.EBattleResultLose]: "负" };

/** Row of a finished match, with buttons for its duels and its best fighters. */
@RefClass
export class GuildWarFightInfoItem extends bind(ListItemRenderComponent, {
  versus: GuildWarVersus,
  detail_btn: GameButton,
  mvp_btn: GameButton,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.detail_btn, this.showDetail);
    this.onPress(this.ui.mvp_btn, () => {
      const { battle, round } = this.data as Vo;
      openScreen("GuildWarMvpView", { round, guildIds: [battle.leftGuildId ?? 0, battle.rightGuildId ?? 0] });
    });
  }

  override setData(row: Vo): void {
    super.setData(row);
    const { leftGuildId = 0, rightGuildId = 0, infos } = row.battle;
    const textOf = (id: number): string => {
      const info = id ? Array.from(infos ?? []).find(({ guildId }) => guildId === id) : undefined;
      return info ? `${i18n(WORDS[info.result as Result] ?? "平")}  ${i18n`攻破${info.score ?? 0}路`}` : "";
    };
    this.ui.versus.setData({
      left: GuildWarModule.Ins.getGuildInfo(leftGuildId), right: GuildWarModule.Ins.getGuildInfo(rightGuildId),
      nobody: i18n("轮空"), lines: [textOf(leftGuildId), textOf(rightGuildId)],
    });
  }

  private showDetail(): void {
    const { battle, round } = this.data as Vo;
    const isHere = stillHere();
    GuildWarProxy.Ins.GetBattleDetailRequest({ roundNum: round, guildId: battle.leftGuildId }, [({ info }) => {
      if (!isHere()) return;
      const { records, ...guilds } = info ?? {};
      openScreen("GuildWarFightDetailView", { ...guilds, records: [...(records ?? [])], isNeedCal: false, isShowLeftNum: false });
    }]);
  }
}
