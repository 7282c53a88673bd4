/** Days after which servers talk to each other. */
export const SERVERS_TALK_AFTER = 8;
