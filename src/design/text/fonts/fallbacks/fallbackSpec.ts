import {
  CJK_FALLBACK_FONTS_APPLE,
  CJK_FALLBACK_FONTS_LINUX,
  CJK_FALLBACK_FONTS_WEB,
  CJK_FALLBACK_FONTS_WINDOWS,
} from '#design/scene';

/**
 * Scripts and signs that few fonts have. Chinese characters look different in each language; "cjk" stands for all of them, "other" for what has
 * no kind of its own.
 */
export type FallbackKind = 'arabic' | 'emoji' | 'other' | 'cjk' | 'cjk-sc' | 'cjk-tc' | 'cjk-jp' | 'cjk-kr';

/** The same on every device; the pictures of some systems take hundreds of megabytes. */
export const EMOJI_FONT_FAMILY = 'Noto Color Emoji';

/** The families that have a script: on devices, and to be loaded, each in the order in which they are tried. */
export interface FallbackSpec {
  readonly script: FallbackKind;
  readonly localFamilies: readonly string[];
  readonly remoteFamilies: readonly string[];
}

export function fallbackSpec(script: FallbackKind, userAgent = ''): FallbackSpec {
  const system = /Mac/.test(userAgent) ? 0 : /Windows/.test(userAgent) ? 1 : 2;
  const families = localFamilies[script];
  return { script, localFamilies: families[system] ?? families[0], remoteFamilies: remoteFamilies[script] };
}

/** On Apple's systems, Windows and Linux, or on all of them. */
const localFamilies: Readonly<Record<FallbackKind, readonly (readonly string[])[]>> = {
  arabic: [['Noto Naskh Arabic', 'Noto Sans Arabic', 'Geeza Pro', 'Arial', 'Tahoma', 'Amiri']],
  emoji: [[EMOJI_FONT_FAMILY]],
  other: [
    ['Arial Unicode MS', 'Thonburi', 'Kohinoor Devanagari', 'Apple Symbols'],
    ['Segoe UI', 'Leelawadee UI', 'Nirmala UI', 'Segoe UI Symbol'],
    ['DejaVu Sans', 'Noto Sans Hebrew', 'Noto Sans Thai', 'Noto Sans Devanagari', 'Noto Sans Symbols2', 'FreeSans'],
  ],
  cjk: [CJK_FALLBACK_FONTS_APPLE, CJK_FALLBACK_FONTS_WINDOWS, CJK_FALLBACK_FONTS_LINUX],
  'cjk-sc': [
    ['PingFang SC', 'Heiti SC', 'PingFang TC', 'Hiragino Sans'],
    ['Microsoft YaHei', 'Microsoft YaHei UI', 'SimHei', 'SimSun'],
    ['Noto Sans CJK SC', 'WenQuanYi Micro Hei', 'Droid Sans Fallback'],
  ],
  'cjk-tc': [
    ['PingFang TC', 'Heiti TC', 'PingFang SC', 'Hiragino Sans'],
    ['Microsoft JhengHei', 'Microsoft YaHei', 'Microsoft YaHei UI', 'SimSun'],
    ['Noto Sans CJK TC', 'Noto Sans CJK SC', 'Droid Sans Fallback'],
  ],
  'cjk-jp': [
    ['Hiragino Sans', 'PingFang SC', 'PingFang TC'],
    ['Yu Gothic', 'Microsoft YaHei', 'Microsoft JhengHei'],
    ['Noto Sans CJK JP', 'Noto Sans CJK SC', 'Droid Sans Fallback'],
  ],
  'cjk-kr': [
    ['Apple SD Gothic Neo', 'PingFang SC', 'Hiragino Sans'],
    ['Malgun Gothic', 'Microsoft YaHei', 'Yu Gothic'],
    ['Noto Sans CJK KR', 'Noto Sans CJK SC', 'Droid Sans Fallback'],
  ],
};

const remoteFamilies: Readonly<Record<FallbackKind, readonly string[]>> = {
  arabic: ['Noto Naskh Arabic', 'Noto Sans Arabic'],
  emoji: [EMOJI_FONT_FAMILY],
  other: ['Noto Sans', 'Noto Sans Hebrew', 'Noto Sans Thai', 'Noto Sans Devanagari'],
  cjk: CJK_FALLBACK_FONTS_WEB,
  'cjk-sc': ['Noto Sans SC'],
  'cjk-tc': ['Noto Sans TC', 'Noto Sans SC'],
  'cjk-jp': ['Noto Sans JP', 'Noto Sans SC'],
  'cjk-kr': ['Noto Sans KR', 'Noto Sans SC'],
};
