/** Advertisements that pay idle earnings: the hours that one is worth, how many there are a day, and the seconds between two. */
export const IDLE_ADS = { hours: 2, times: 3, pause: 300 } as const;
/** Seconds of earnings that a friend's help makes room for, until the day ends. */
export const FRIEND_HELP = 1800;
