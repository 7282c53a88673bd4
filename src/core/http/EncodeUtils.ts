const REFERENCES = { nbsp: " ", lt: "<", gt: ">", amp: "&", quot: '"', apos: "'" };

export const EncodeUtils = {
  /** The UTF-8 text that a Base64 text stands for. */
  decodeBase64: (text: string): string => new TextDecoder().decode(Uint8Array.from(atob(text), (c) => c.charCodeAt(0))),

  /** Replaces character references one kind after the other, so that "&amp;lt;" shows as "&lt;". */
  decodeWebStr: (text: string): string =>
    Object.entries(REFERENCES).reduce((all, [name, character]) => all.replaceAll(`&${name};`, character), text),
};
