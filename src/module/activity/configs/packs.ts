import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { Row, Seen } from "@/rules/activity";
import { carnival } from "@/rules/activity/carnival";
import { chosenGifts } from "@/rules/activity/chosenGifts";
import { gifts } from "@/rules/activity/gifts";
import { privileges } from "@/rules/activity/privileges";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { NoticeType } from "../../notice/NoticeType";
import { activity } from "../ActivityConfig";
import { isOffered, lookOf } from "../gifts/packs";

const isDue = ({ status }: Row): boolean => status === Status.AVAILABLE;
const isLeft = ({ status }: Row): boolean => status !== Status.HASBUY && status !== Status.RECEIVED;

/** Each day it lights until the page has been seen, which notes that. */
const invites = ({ code, rows }: Seen<typeof carnival>): boolean =>
  !UserCacheMgr.Ins.getTodayData<{ enterActView?: boolean }>(`ShowRedFlag_${code}`)?.enterActView || rows.some(isDue);

activity(carnival)([Act.SevenDayCarnival], { noticeFunc: invites, under: [NoticeType.ACT_407_ENTRANCE] });
activity(carnival)([Act.SevenDayCarnival2], { noticeFunc: invites, under: [NoticeType.ACT_1407_ENTRANCE] });
activity(privileges)([Act.SevenDayPrivileges], {
  isOpen: ({ rows }) => rows.some(isLeft),
  /** One after the other; the first pack invites even if it has a price. */
  noticeFunc: ({ data, rows }) => !data.giftMap?.length || rows.find(isLeft)?.status === Status.AVAILABLE,
});
activity(chosenGifts)([Act.CustomizedGift], {});
activity(gifts)([Act.RegressionGift], { noticeFunc: ({ rows }) => rows.some((row) => isDue(row) && !lookOf(row)[0] && isOffered(row)) });
