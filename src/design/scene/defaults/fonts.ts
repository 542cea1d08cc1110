/** Always loaded, and behind every other family for the letters that it lacks. */
export const DEFAULT_FONT_FAMILY = 'Inter';

/** The built-in semibold font of labels. */
export const SECTION_TITLE_FONT_FAMILY = 'Quirefield Section Title';
export const SECTION_TITLE_FONT_FILE = '/Inter-SemiBold.ttf';

/** Fonts for Chinese, Japanese and Korean that come with each system. */
export const CJK_FALLBACK_FONTS_APPLE: readonly string[] = [
  'PingFang SC',
  'PingFang TC',
  'Hiragino Sans',
  'Apple SD Gothic Neo',
  'Heiti SC',
  'Heiti TC',
];
export const CJK_FALLBACK_FONTS_WINDOWS: readonly string[] = [
  'Microsoft YaHei',
  'Microsoft YaHei UI',
  'Microsoft JhengHei',
  'Yu Gothic',
  'Malgun Gothic',
  'SimHei',
  'SimSun',
];
export const CJK_FALLBACK_FONTS_LINUX: readonly string[] = [
  'Noto Sans CJK SC',
  'Noto Sans CJK TC',
  'Noto Sans CJK JP',
  'Noto Sans CJK KR',
  'WenQuanYi Micro Hei',
  'Droid Sans Fallback',
];

/** The fonts that a web-font service has. */
export const CJK_FALLBACK_FONTS_WEB: readonly string[] = [
  'Noto Sans SC',
  'Noto Sans TC',
  'Noto Sans JP',
  'Noto Sans KR',
];
