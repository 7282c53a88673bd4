/** What can be done with a dish. */
export enum FriendCanType {
  OCCUPABLE = 1,
  SNATCH = 2,
  OCCUPIED = 3,
  NEXT_TIME = 4,
}

/** No list uses it. */
export enum SortCanType {
  NORMAL = 1,
  SPECIAL = 2,
}

const frame = (name: string): string => `friend/ui2/jy_img_${name}.png`;

/** Frames by colour of the dish; 0 also for no dish. */
export const CanBgMap: Readonly<Record<number, string>> = {
  0: frame("huikuang"),
  1: frame("kuanglv"),
  2: frame("kuanglv"),
  3: frame("lankuang"),
  4: frame("zikuang"),
  5: frame("kuangcheng"),
  6: frame("kuanghong"),
  7: frame("kuanghong"),
  8: frame("kuanghong"),
};
