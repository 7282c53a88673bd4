/** Languages of the server's texts, in the order in which translations are listed. */
export const LANGUAGES = ["cn", "tw", "en"] as const;
export type Language = (typeof LANGUAGES)[number];

/** Returns the language of a client's code, or English if it's none of these. */
export const languageOf = (code?: string): Language => LANGUAGES.find((language) => language === code) ?? "en";

export const inLanguage = <T>(texts: readonly T[], language: Language): T => texts[LANGUAGES.indexOf(language)]!;
