import type { DesignNode } from '#design/scene';
import { styleAt } from '../../styles/styleAt';
import type { FallbackKind } from './fallbackSpec';
import { TRADITIONAL_CHINESE_CHARACTERS } from './traditionalCharacters';

/** The fonts that the Chinese characters of a language ask for. */
export function cjkVariantForLanguage(language?: string | null): FallbackKind | null {
  const [first, ...rest] = (language ?? '').toLowerCase().split(/[_-]/);
  if (first === 'ja') return 'cjk-jp';
  if (first === 'ko') return 'cjk-kr';
  if (first !== 'zh') return null;
  return rest.some((part) => ['hant', 'tw', 'hk', 'mo'].includes(part)) ? 'cjk-tc' : 'cjk-sc';
}

/** The fonts that a character needs where its own doesn't have it; null where only its own can help. */
export function scriptOfCharacter(character: string, language?: string | null): FallbackKind | null {
  if (arabic.test(character)) return 'arabic';
  if (/\p{Emoji_Presentation}/u.test(character)) return 'emoji';
  if (/\p{Script=Hangul}/u.test(character)) return 'cjk-kr';
  if (/[\u3041-\u30FF\p{Script=Hiragana}\p{Script=Katakana}]/u.test(character)) return 'cjk-jp';
  if (!chinese.test(character)) return null;
  return cjkVariantForLanguage(language) ?? (TRADITIONAL_CHINESE_CHARACTERS.has(character) ? 'cjk-tc' : 'cjk-sc');
}

/** With the punctuation that only fonts for the script have. */
const arabic = /[\p{Script=Arabic}\u0600-\u06FF]/u;
const chinese = /[\p{Script=Han}\u3000-\u303F\uFF00-\uFFEF]/u;

/** The language of the text at a character. */
export function languageAt({ styleRuns, textLanguage }: DesignNode, index: number): string | null {
  return styleAt(styleRuns, index).textLanguage ?? textLanguage;
}
