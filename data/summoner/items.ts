/** What skins and titles are paid with. */
export const [MEDAL, HANGER] = [36000001, 36000002];
/** It gives a title for some days. */
export const invitation = (title: number): number => 36000100 + title;
