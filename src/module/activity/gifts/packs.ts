import { AgentConfig } from "@/core/agent/AgentConfig";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { i18n } from "@/extension/language/i18n";
import type { ActivityContext } from "@/rules/activity";
import type { GiftRow, gifts } from "@/rules/activity/gifts";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { ActivityModule } from "../ActivityModule";

type PackLook = readonly [kind?: number, discount?: string, agents?: readonly string[]];

const SPECIAL = 2;
/** Limits from here on mean unlimited. */
const UNLIMITED = 999;

/** Returns a pack's look, and the agents it's limited to. */
export function lookOf({ look }: GiftRow) {
  const [kind, discount, agents] = look as PackLook;
  return { kind, discount, agents };
}

/** Whether the player sees the pack: some need a certain agent, or advertisements. */
export function isOffered(row: GiftRow): boolean {
  const { agents } = lookOf(row);
  return !row.isHidden && (!row.isAd || SDKMgr.Ins.hasAds) && (!agents || agents.includes(AgentConfig.Ins.AGENT_CODE));
}

/** A pack that costs an advertisement isn't free. */
export const isAnyFree = ({ rows }: ActivityContext<typeof gifts>): boolean =>
  rows.some((row) => row.status === Status.AVAILABLE && !row.isAd && isOffered(row));

/** Returns a pack as lists show it, or undefined if it isn't offered. `limit` replaces the purchase counter. */
export function packItem(row: GiftRow, limit: Pick<ActivityDataItem, "key" | "max"> = {}): ActivityDataItem | undefined {
  if (!isOffered(row)) return undefined;
  const { kind, discount } = lookOf(row);
  const { key, max = 0 } = { ...row, ...limit };
  const counter = max < UNLIMITED ? { progressPrefix: i18n("限购："), key, max } : { key: undefined, max: 0 };
  const item = { ...row, ...counter, isSpecial: kind === SPECIAL, specialDiscount: discount };
  if (!row.isAd) return item;
  const { adCardTip } = SDKMgr.Ins;
  const title = i18n(ActivityModule.Ins.getLang(row.title!));
  const offer = row.status === Status.AVAILABLE ? { btnLabel: "", showAdvGp: true, advTxt: i18n("观 看") } : {};
  return { ...item, title: adCardTip ? i18n`${title}(${adCardTip})` : title, ...offer };
}
