/** Advertisements that pay idle earnings: the hours that one is worth, how many there are a day, and the seconds between two. */
export const IDLE_ADS = { hours: 2, times: 3, pause: 300 } as const;
/** Seconds of earnings that a friend's help makes room for, until the day ends. */
export const FRIEND_HELP = 1800;
/** How many friends can help on a day. */
export const HELPERS = 4;
/** What makes room for more earnings for good: the goods, sold once, and their hours. */
export const IDLE_OFFER = { goods: 201, price: 30, hours: 2 } as const;
