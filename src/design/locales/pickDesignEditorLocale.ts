const locales = ['en', 'de', 'es', 'fr', 'it', 'ja', 'pl', 'ru', 'zh-CN'] as const;

export type DesignEditorLocale = (typeof locales)[number];

/** The first language of the list that the canvas speaks; English when there is none. */
export function pickDesignEditorLocale(languages: readonly string[]): DesignEditorLocale {
  for (const language of languages) {
    const tag = language.toLowerCase();
    const [spoken] = tag.split('-');
    const locale =
      locales.find((each) => each.toLowerCase() === tag) ?? locales.find((each) => each.toLowerCase() === spoken);
    if (locale) return locale;
  }
  return 'en';
}

export function isDesignEditorLocale(code: string | undefined): code is DesignEditorLocale {
  return locales.some((each) => each === code);
}
