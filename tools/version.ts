/** The resource version that the packed assets and the local server speak of. */
export const numR = "1";
