import type { DesignNode } from '#design/scene';
import { hasEmoji } from '../../measure/emojiAt';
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
  if (hasEmoji(character)) return 'emoji';
  if (/\p{Script=Hangul}/u.test(character)) return 'cjk-kr';
  if (/[\u3041-\u30FF\p{Script=Hiragana}\p{Script=Katakana}]/u.test(character)) return 'cjk-jp';
  if (!chinese.test(character)) return null;
  return cjkVariantForLanguage(language) ?? (TRADITIONAL_CHINESE_CHARACTERS.has(character) ? 'cjk-tc' : 'cjk-sc');
}

/** With the punctuation that only fonts for the script have. */
const arabic = /[\p{Script=Arabic}\u0600-\u06FF]/u;
const chinese = /[\p{Script=Han}\p{Script=Bopomofo}\u3000-\u303F\u3200-\u33FF\uFF00-\uFFEF]/u;

/** The same also for letters and signs of all other scripts; null for what shows nothing. */
export function fallbackKind(character: string, language?: string | null): FallbackKind | null {
  return scriptOfCharacter(character, language) ?? (/[\p{L}\p{M}\p{N}\p{P}\p{S}]/u.test(character) ? 'other' : null);
}

/** The language that a text shows by itself where nobody has named one: its Chinese characters have the shapes of the others then. */
export function writtenLanguage(text: string): string | null {
  if (!/[\u2E80-\uFFEF]/.test(text)) return null;
  if (/[\p{Script=Hiragana}\p{Script=Katakana}]/u.test(text)) return 'ja';
  if (/\p{Script=Hangul}/u.test(text)) return 'ko';
  return Array.from(text).some((character) => TRADITIONAL_CHINESE_CHARACTERS.has(character)) ? 'zh-Hant' : null;
}

/** The language of the text at a character. */
export function languageAt({ styleRuns, textLanguage }: DesignNode, index: number): string | null {
  return styleAt(styleRuns, index).textLanguage ?? textLanguage;
}
