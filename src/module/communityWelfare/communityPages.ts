import type { Triple } from "@/config/table";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BTN_COLOR, PerformType } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { openPage } from "@/core/utils/openPage";
import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { LanguageType } from "@/extension/language/LanguageType";
import { playerLanguage } from "@/extension/language/playerLanguage";
import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { ActivityModule } from "../activity/ActivityModule";
import { CommonModule } from "../common/CommonModule";
import { PlayerModule } from "../player/PlayerModule";
import { CommunityPage, giftsFor, type Way, type Words } from "./CommunityPage";

type Page = keyof NonNullable<NonNullable<typeof AgentConfig.Ins.agent>["pages"]>;

const area = (): ZoneType => ZoneUtils.Ins.area;
const isRussian = (): boolean => playerLanguage() === LanguageType.Russian;
const setting = (type: PerformType): string => SDKMgr.Ins.getPerformConfig<string>(type, "");
/** A text of several lines in a switch, whose first part is something else. */
const linesOf = (type: PerformType): string => setting(type).split("|").slice(1).join("\n");

const FORUM = "1.及时获取官方最新资讯，各种爆料抢先看\n2.解锁多种社区福利活动，低门槛赢丰富奖励\n3.结识更多大佬朋友，各种攻略经验自由交流\n4.不定期掉落节日礼包，惊喜福利多多";
const FORUM_ABROAD = "1. 抢先一步获取官方最新资讯\n2. 多种社区活动，轻松赢取丰富奖励\n3. 结识高手和好友，交流阵容搭配和闯关攻略\n4. 不定期掉落节日礼包、活动礼包";
const FANS = "1.追踪官方粉丝专页，掌握一手资讯\n2.认准官方最新资讯，各种游戏攻略持续更新\n3.不定期掉落节日礼包&惊喜福利\n4.参与社区福利活动，大奖等你拿";

/** The players' forum. */
@RefClass
export class CommunityWelfareGameForum extends CommunityPage {
  protected readonly letter = Letter.EMailTypeCommunityWelfare1;
  protected readonly rewards = giftsFor(0);
  protected readonly buttons: readonly Way[] = [{
    caption: "前往论坛",
    go: () => {
      this.takeGift();
      CommonModule.Ins.goToCommunityWeb();
    },
  }];

  protected get words(): Words {
    const isAbroad = [ZoneType.KR, ZoneType.EN].includes(area());
    const name = setting(PerformType.GameName);
    return {
      title: name ? i18n`关注《${name}》官方游戏圈` : "游戏论坛", subtitle: area() === ZoneType.GAT ? "进入官方游戏论坛" : "游戏论坛专属福利",
      text: linesOf(PerformType.WelfareGameDescClub) || (isAbroad ? FORUM_ABROAD : FORUM),
    };
  }
}

/** Where the region's players follow the game, the main way last. */
const CHANNELS: Readonly<Partial<Record<ZoneType, () => readonly [caption: string, page: Page, color?: BTN_COLOR][]>>> = {
  [ZoneType.KR]: () => [["前往lounge", "lounge", BTN_COLOR.GREEN], ["前往Kakao channel", "kakao"]],
  [ZoneType.GAT]: () => [["前往FB", "facebook"]],
  [ZoneType.JA]: () => [["前往", "twitter"]],
  [ZoneType.SEA]: () => [["前往FB", playerLanguage() === LanguageType.Vietnam ? "fansVietnam" : "facebook"]],
  [ZoneType.EN]: () => [
    ["Youtube", "youtube", BTN_COLOR.GREEN], isRussian() ? ["VK", "vk", BTN_COLOR.PURPLE] : ["Facebook", "facebook", BTN_COLOR.PURPLE],
    ["Twitter", "twitter"],
  ],
};

/** The game's pages in the region's networks. */
@RefClass
export class CommunityWelfareGameFB extends CommunityPage {
  protected readonly letter = Letter.EMailTypeCommunityWelfare2;
  protected readonly rewards = giftsFor(1);

  protected get words(): Words {
    const name = setting(PerformType.GameName);
    return {
      title: name ? i18n`关注《${name}》公众号` : area() === ZoneType.GAT ? "追踪FB" : "官方社区", subtitle: "官方社区介绍",
      text: linesOf(PerformType.WelfareGameDescPublic) || FANS,
    };
  }

  protected get buttons(): readonly Way[] {
    const channels = CHANNELS[area()]?.() ?? [["前往", undefined] as const];
    return channels.map(([caption, page, color]) => ({
      caption, color,
      go: () => {
        this.takeGift();
        if (page) openPage(AgentConfig.Ins.agent?.pages?.[page]);
      },
    }));
  }
}

/** Where the region's players share the game; elsewhere nothing is shared. */
const NETWORKS: Readonly<Partial<Record<ZoneType, () => string>>> = {
  [ZoneType.KR]: () => "kakao", [ZoneType.JA]: () => "twitter", [ZoneType.EN]: () => (isRussian() ? "vk" : "facebook"),
};

/** Sharing the game, once a week for a gift. */
@RefClass
export class CommunityWelfareSharePolitely extends CommunityPage {
  protected readonly letter = Letter.EMailTypeCommunityWelfare3;
  protected readonly rewards = ConfigMgr.getConstJson<Triple[]>("CommunityWelfareReward3") ?? [];
  protected readonly buttons: readonly Way[] = [{ caption: "前往分享", go: () => this.share() }];
  protected readonly words: Words = {
    title: "分享有礼", subtitle: "分享奖励", text: "1. 每周首次分享可以获得特别奖励\n2. 分享阵容，炫耀英雄，晒出你最厉害的一面吧！",
  };

  override addEvents(): void {
    super.addEvents();
    this.listen(SDKMgr.Ins, SDKMgrEvents.sharePlatformSuccess, () => {
      PopMgr.Ins.show(this.isTaken ? i18n("您已领取该份奖励，请查看信件") : i18n("分享成功"));
    });
  }

  private share(): void {
    const network = NETWORKS[area()]?.();
    const { playerId = 0, name = "" } = PlayerModule.Ins.playerInfo ?? {};
    if (network) {
      SDKMgr.Ins.sdk.share({
        shareType: network, shareTo: `${network}_moments`, title: i18n("快来看看这群狗将！"), desc: i18n("带上你的狗将，一起去冒险吧"),
        link: AgentConfig.Ins.agent?.pages?.shared ?? "", imagePath: network === "twitter" ? "img_twitter_share.jpg" : "img_sns_share.jpg",
        uuid: AgentMgr.Ins.account, playerID: playerId, name, serverId: AgentMgr.Ins.selectServer?.area,
        shareScene: "CommunityWelfareSharePolitely",
      });
    }
    if (!this.isTaken) ActivityModule.Ins.startSharePolitelyTimer();
  }
}
