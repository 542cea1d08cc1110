export { FONT_WEIGHT_NAMES, type FontFace, fontStyleName, parseFontStyle } from './fonts/fontStyles';
