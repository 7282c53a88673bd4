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
import { communityGifts, CommunityPage, type PageButton, type Words } from "./CommunityPage";

type Page = keyof NonNullable<NonNullable<typeof AgentConfig.Ins.agent>["pages"]>;

const PICTURES = "communityWelfare/new_ui/";
const area = (): ZoneType => ZoneUtils.Ins.area;
const isRussian = (): boolean => playerLanguage() === LanguageType.Russian;
/** A text that begins with a digit arrives as a number. */
const setting = (type: PerformType): string => String(SDKMgr.Ins.getPerformConfig<unknown>(type, ""));
/** Returns the lines of a server setting, whose first part is something else. */
const linesOf = (type: PerformType): string => setting(type).split("|").slice(1).join("\n");

/** Returns a page's picture. A server setting can replace it: "folder|forum|fans". */
function pictureOf(page: "forum" | "fans"): string {
  const [folder, forum, fans] = setting(PerformType.WelfareGameTitleImg).split("|");
  const picture = { forum, fans }[page];
  return picture ? `${folder}/${picture}` : PICTURES + page;
}

type ByRegion<T> = Readonly<Partial<Record<ZoneType, T>>>;

const FORUM: Words = {
  title: "游戏论坛", subtitle: "游戏论坛专属福利",
  text: "1. 抢先一步获取官方最新资讯\n2. 多种社区活动，轻松赢取丰富奖励\n3. 结识高手和好友，交流阵容搭配和闯关攻略\n4. 不定期掉落节日礼包、活动礼包",
};
const FORUM_BY_REGION: ByRegion<Words> = {
  [ZoneType.KR]: FORUM,
  [ZoneType.EN]: FORUM,
  [ZoneType.GAT]: {
    title: "游戏论坛", subtitle: "进入官方游戏论坛",
    text: "1.即時獲取官方最新資訊，各種爆料搶鮮看\n2.解鎖多種社區福利活動，低門檻贏豐富獎勵\n3.結識更多大佬朋友，各種攻略經驗自由交流\n4.不定期掉落節日禮包、留言禮包，驚喜福利多多",
  },
  [ZoneType.SEA]: {
    ...FORUM,
    text: "1.及时获取官方最新资讯，各种爆料抢先看\n2.解锁多种社区福利活动，低门槛赢丰富奖励\n3.结识更多大佬朋友，各种攻略经验自由交流\n4.不定期掉落节日礼包，惊喜福利多多",
  },
};

const FANS: Words = {
  title: "官方社区", subtitle: "官方社区介绍",
  text: "1. 加入Naver Lounge，掌握游戏更多资讯\n2. 关注Kakao Channel，解锁更多隐藏福利\n3. 丰富多样的社区活动和限定奖励\n4. 不定期公开的礼包和特别福利",
};
const FANS_BY_REGION: ByRegion<Words> = {
  [ZoneType.KR]: FANS,
  [ZoneType.JA]: FANS,
  [ZoneType.GAT]: {
    title: "追踪FB", subtitle: "進入官方粉絲專頁",
    text: "1.追蹤《Vexmoor》官方粉絲專頁，掌握一手资讯\n2.认准官方最新資訊，各種遊戲攻略持續更新\n3.不定期掉落節日禮包&驚喜福利\n4.參與社區福利活動，大獎等你拿",
  },
  [ZoneType.SEA]: {
    ...FANS,
    text: "1.追踪《Tavrune》官方粉丝专页，掌握一手资讯\n2.认准官方最新资讯，各种游戏攻略持续更新\n3.不定期掉落节日礼包&惊喜福利\n4.参与社区福利活动，大奖等你拿",
  },
  [ZoneType.EN]: {
    ...FANS,
    text:
      "1. 关注Brindlefen官方Facebook、Youtube可以获得最新游戏资讯、更新、活动和视频\n2. 加入Discord，与天南海北的玩家自由畅聊\n3. 丰富多样的社区活动和限定奖励等你来领\n4. 首次关注或加入以上任意一个社区即可获得下面的奖励",
  },
};

/** The players' forum. */
@RefClass
export class CommunityWelfareGameForum extends CommunityPage {
  protected readonly picture = pictureOf("forum");
  protected readonly letter = Letter.EMailTypeCommunityWelfare1;
  protected readonly rewards = communityGifts().visiting;
  protected readonly buttons: readonly PageButton[] = [{
    caption: "前往论坛",
    go: () => {
      this.takeGift();
      CommonModule.Ins.goToCommunityWeb();
    },
  }];

  protected get words(): Words {
    const regionalWords = FORUM_BY_REGION[area()];
    if (regionalWords) return regionalWords;
    const name = setting(PerformType.GameName);
    const title = name ? i18n`关注《${name}》官方游戏圈` : FORUM.title;
    return { ...FORUM, title, text: linesOf(PerformType.WelfareGameDescClub) || FORUM.text };
  }
}

interface Channel {
  caption: string;
  page?: Page;
  color?: BTN_COLOR;
}

/** The region's social networks, the main one last. */
const CHANNELS: ByRegion<() => readonly Channel[]> = {
  [ZoneType.KR]: () => [
    { caption: "前往lounge", page: "lounge", color: BTN_COLOR.GREEN },
    { caption: "前往Kakao channel", page: "kakao" },
  ],
  [ZoneType.GAT]: () => [{ caption: "前往FB", page: "facebook" }],
  [ZoneType.JA]: () => [{ caption: "前往", page: "twitter" }],
  [ZoneType.SEA]: () => [{ caption: "前往FB", page: playerLanguage() === LanguageType.Vietnam ? "fansVietnam" : "facebook" }],
  [ZoneType.EN]: () => [
    { caption: "Youtube", page: "youtube", color: BTN_COLOR.GREEN },
    isRussian()
      ? { caption: "VK", page: "vk", color: BTN_COLOR.PURPLE }
      : { caption: "Facebook", page: "facebook", color: BTN_COLOR.PURPLE },
    { caption: "Twitter", page: "twitter" },
  ],
};

/** The game's pages in the region's networks. */
@RefClass
export class CommunityWelfareGameFB extends CommunityPage {
  protected readonly picture = pictureOf("fans");
  protected readonly letter = Letter.EMailTypeCommunityWelfare2;
  protected readonly rewards = communityGifts().following;

  protected get words(): Words {
    const regionalWords = FANS_BY_REGION[area()];
    if (regionalWords) return regionalWords;
    const name = setting(PerformType.GameName);
    const title = name ? i18n`关注《${name}》公众号` : FANS.title;
    // The text of `FANS` names networks that other regions don't have.
    return { ...FANS, title, text: linesOf(PerformType.WelfareGameDescPublic) || FORUM.text };
  }

  protected get buttons(): readonly PageButton[] {
    const channels = CHANNELS[area()]?.() ?? [{ caption: "前往" }];
    return channels.map(({ caption, page, color }) => ({
      caption, color,
      go: () => {
        this.takeGift();
        if (page) openPage(AgentConfig.Ins.agent?.pages?.[page]);
      },
    }));
  }
}

interface Shared {
  network: string;
  title: string;
  desc: string;
  button?: string;
  link?: string;
}

const sharedPage = (): string => AgentConfig.Ins.agent?.pages?.shared ?? "";

/** Network and texts for sharing. Other regions share nothing. */
const SHARED: ByRegion<() => Shared> = {
  [ZoneType.KR]: () => ({
    network: "kakao", title: "완전 ‘개’판이구만! 빨리 접속해!", button: "게임 시작", link: sharedPage(),
    desc: "댕집사 Dellomar 어쎔블! 손맛은 역시 사장 뒤통수가 제맛이지!",
  }),
  [ZoneType.JA]: () => ({
    network: "twitter", title: "Wickhaven", button: "シェア",
    desc: `犬神世界へ来て、Pellicaneと一緒に悪いボスをぶっ倒してやる ${sharedPage()}`,
  }),
  // All languages share the Russian texts.
  [ZoneType.EN]: () => ({
    ...(isRussian() ? { network: "vk", link: sharedPage() } : { network: "facebook" }), title: "Приходите и играйте в Brindlefen",
    desc: "Собирайте своих собак-героев и ведите их на поле битвы, чтобы победить кого захотите! "
      + "Благодаря гибким стратегическим изменениям слабые могут победить сильных!",
  }),
};

/** Sharing the game, once a week for a gift. */
@RefClass
export class CommunityWelfareSharePolitely extends CommunityPage {
  protected readonly picture = `${PICTURES}share`;
  protected readonly letter = Letter.EMailTypeCommunityWelfare3;
  protected readonly rewards = ConfigMgr.getConstJson<Triple[]>("CommunityWelfareReward3") ?? [];
  private readonly isJapanese = area() === ZoneType.JA;
  protected readonly buttons: readonly PageButton[] = [{ caption: this.isJapanese ? "シェアへ" : "前往分享", go: () => this.share() }];
  protected readonly words: Words = this.isJapanese
    ? {
        title: "Twitterシェア", subtitle: "公ルール説明", gifts: "シェア報酬",
        text: "週ごとの初回公式Twitterのシェアで豪華な報酬がもらえます。",
      }
    : {
        title: "分享有礼", subtitle: "分享奖励",
        text: "1. 每周首次分享可以获得特别奖励\n2. 分享阵容，炫耀英雄，晒出你最厉害的一面吧！",
      };

  override addEvents(): void {
    super.addEvents();
    this.listen(SDKMgr.Ins, SDKMgrEvents.sharePlatformSuccess, () => {
      PopMgr.Ins.show(this.isClaimed ? i18n("您已领取该份奖励，请查看信件") : i18n("分享成功"));
    });
  }

  /** Shares the game, and claims the gift some seconds later. */
  private share(): void {
    const { network, link = "", ...texts }: Partial<Shared> = SHARED[area()]?.() ?? {};
    const { playerId = 0, name = "" } = PlayerModule.Ins.playerInfo ?? {};
    if (network) {
      SDKMgr.Ins.sdk.share({
        ...texts, shareType: network, shareTo: `${network}_moments`, link,
        imagePath: network === "twitter" ? "img_twitter_share.jpg" : "img_sns_share.jpg",
        uuid: AgentMgr.Ins.account, playerID: playerId, name, serverId: AgentMgr.Ins.selectServer?.area,
        shareScene: "CommunityWelfareSharePolitely",
      });
    }
    if (!this.isClaimed) ActivityModule.Ins.startSharePolitelyTimer();
  }
}
