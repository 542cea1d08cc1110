export { resolveTextDirection } from './direction/resolveTextDirection';
export { FONT_WEIGHT_NAMES, type FontFace, fontStyleName, parseFontStyle } from './fonts/fontStyles';
export { stripFamilySuffix } from './fonts/stripFamilySuffix';
