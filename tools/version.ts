/** Resource version of the packed assets and the local server. */
export const numR = "1";
