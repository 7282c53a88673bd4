/** The login server's answer when nobody more fits on a server. */
export const SERVER_FULL = 10462;
