import type { Page } from 'playwright';
import { uiLanguages } from '#platform';

const themes = ['light', 'dark', 'midnight'] as const;
const languages = uiLanguages.map(({ id }) => id);
const sizes = ['phone', 'desktop'] as const;

export type Size = (typeof sizes)[number];

export interface Look {
  theme: (typeof themes)[number];
  language: (typeof languages)[number];
}

/**
 * What the command's words ask for: "--phone --uk" leaves the other sizes and languages out, any other word picks screens by name.
 * "--axe" checks the screens instead of taking pictures, in one language.
 */
export function readWords(words: string[]) {
  const chosen = <Name extends string>(names: readonly Name[]) => {
    const named = names.filter((name) => words.includes(`--${name}`));
    return named.length ? named : names;
  };
  const parts = words.filter((word) => !word.startsWith('--'));
  const isCheck = words.includes('--axe');
  const spoken = isCheck ? chosen(languages).slice(0, 1) : chosen(languages);
  return {
    isCheck,
    isWanted: (name: string) => parts.length === 0 || parts.some((part) => name.includes(part)),
    sizes: chosen<Size>(sizes),
    looks: spoken.flatMap((language) => chosen(themes).map((theme): Look => ({ theme, language }))),
  };
}

/** Changes the studio's theme and language as another of its windows would. The server's pages follow the device. */
export async function changeLook(page: Page, look: Look): Promise<void> {
  await page.emulateMedia({ colorScheme: look.theme === 'light' ? 'light' : 'dark', reducedMotion: 'reduce' });
  await page.evaluate((look) => {
    const key = 'frestovane.preferences.v1';
    localStorage.setItem(key, JSON.stringify(look));
    dispatchEvent(new StorageEvent('storage', { key }));
  }, look);
}
