/** Advertisements for idle earnings: hours that each is worth, number a day, and seconds between two. */
export const IDLE_ADS = { hours: 2, times: 3, pause: 300 } as const;
/** Seconds by which a friend's help extends the idle chest until the end of the day. */
export const HELP_SECONDS = 1800;
/** Number of friends who can help in a day. */
export const MAX_HELPERS = 4;
/** A one-time purchase that extends the idle chest for good, by `hours`. */
export const IDLE_OFFER = { goods: 201, price: 30, hours: 2 } as const;
