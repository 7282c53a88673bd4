/** The languages that the server writes in, in the order in which its texts stand side by side. */
export const LANGUAGES = ["cn", "tw", "en"] as const;
export type Language = (typeof LANGUAGES)[number];

/** By the code that clients send; whoever reads none of them reads English. */
export const languageOf = (code?: string): Language => LANGUAGES.find((one) => one === code) ?? "en";

/** Of texts side by side the one in a language. */
export const inLanguage = <T>(texts: readonly T[], language: Language): T => texts[LANGUAGES.indexOf(language)]!;
