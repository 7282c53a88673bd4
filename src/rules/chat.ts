/** Days after its opening when a server joins the cross-server chat. */
export const SERVERS_TALK_AFTER = 8;
