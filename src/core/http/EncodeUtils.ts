const REFERENCES = { nbsp: " ", lt: "<", gt: ">", amp: "&", quot: '"', apos: "'" };

export const EncodeUtils = {
  /** Decodes Base64 to a UTF-8 text. */
  decodeBase64: (text: string): string => new TextDecoder().decode(Uint8Array.from(atob(text), (c) => c.charCodeAt(0))),

  /** Replaces character references one kind after the other, so that "&amp;lt;" shows as "&lt;". */
  decodeWebStr: (text: string): string =>
    Object.entries(REFERENCES).reduce((decoded, [name, character]) => decoded.replaceAll(`&${name};`, character), text),
};
