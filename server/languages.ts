/** Languages of the server's texts, in the order in which translations are listed. */
export const LANGUAGES = ["cn", "tw", "en"] as const;
export type Language = (typeof LANGUAGES)[number];

/** Returns the language of a client's code; English for all others. */
export const languageOf = (code?: string): Language => LANGUAGES.find((one) => one === code) ?? "en";

/** The translation for a language. */
export const inLanguage = <T>(texts: readonly T[], language: Language): T => texts[LANGUAGES.indexOf(language)]!;
