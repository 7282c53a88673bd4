import { GeneralConfig } from "@/core/config/GeneralConfig";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { i18n } from "@/extension/language/i18n";
import { doneRounds, type tasks } from "@/rules/activity/tasks";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { openScreen } from "../../common/openScreen";
import type { ListPage } from "../base/ActListPage";

type Page = ListPage<typeof tasks>;

/** Shows the finished rounds above the list, or the items that the player holds. */
export function showStrip(page: Omit<Page, "takes">): void {
  const { rounds, held } = page.config;
  const [first, second] = held.map(([type, code]) => EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code));
  if (rounds > 1) page.updateRounds(doneRounds(page), rounds);
  else if (second) page.updateItemsShow(first, second);
  else if (first) page.updateItemOneShow(first);
}

/** Previews the next round's rewards. */
export function previewRound(page: Page): void {
  const { rounds, tasks } = page.config;
  const nextRound = doneRounds(page) + 1;
  if (nextRound >= rounds) return PopMgr.Ins.show(i18n("已经是最后一轮了"));
  const tasksPerRound = tasks.length / rounds;
  const nextTasks = tasks.slice(nextRound * tasksPerRound, (nextRound + 1) * tasksPerRound);
  const list = nextTasks.map(({ rewards, title }) => ({
    title: page.getLang(title) || i18n("未配置标题"), list: GeneralConfig.convertRewardList(rewards),
  }));
  openScreen("ActRewardPreview", { list });
}
