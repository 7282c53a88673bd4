import { isFree, type Row } from "@/rules/activity";
import { NoticeType } from "../notice/NoticeType";
import { ActivityConfig } from "./ActivityConfig";
import { ActivityModule } from "./ActivityModule";

/** The other open activities of one's window, with those whose dots light theirs. */
export function beside(code: number): number[] {
  const { Ins } = ActivityModule;
  const entrance = Ins.getActEntranceByCode(code);
  if (entrance < 0) return [];
  const pages = Ins.getActivityImgByEntrance(entrance).map(({ id }) => id);
  const dots = pages.map(NoticeType.makeActivityType);
  const lights = (id: number): boolean => !!ActivityConfig.Ins.getConfig(id)?.under?.some((dot) => dots.includes(dot));
  return [...Ins.codes].filter((id) => id !== code && Ins.isOpen(id) && (pages.includes(id) || lights(id)));
}

/** What waits in an activity and is taken along with what is claimed beside it. */
export function waitingIn(code: number): Row[] {
  const { isTakenAlong, view } = ActivityConfig.Ins.getConfig(code) ?? {};
  const isList = "getDataList" in (view?.prototype ?? {});
  const rows: readonly Row[] = isList || isTakenAlong ? (ActivityModule.Ins.seen(code)?.rows ?? []) : [];
  return rows.filter(isFree).map((row) => ({ activity: code, ...row }));
}
