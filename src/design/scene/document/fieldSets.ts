import { fieldsWith } from '../fields/nodeFields';

/** What the words of a text and their widths follow from. */
export const TEXT_CONTENT_KEYS = fieldsWith('text', 'words');

/** Texts that agree on these measure the same. */
export const TEXT_LAYOUT_KEYS = fieldsWith('text', 'words', 'lines');

/** What the letters of a text and their places follow from. */
export const GLYPH_AFFECTING_KEYS: ReadonlySet<string> = new Set(TEXT_LAYOUT_KEYS);

/** What the recorded drawing of a text follows from. */
export const TEXT_PICTURE_KEYS: ReadonlySet<string> = new Set(fieldsWith('text', 'words', 'lines', 'ink', 'size'));

/** What asks for a new measurement of a text besides its letters. */
export const TEXT_AUTOSIZE_KEYS: ReadonlySet<string> = new Set(fieldsWith('text', 'room', 'size'));

/** What a shared text style says. */
export const TEXT_STYLE_KEYS: ReadonlySet<string> = new Set(fieldsWith('style', 'textStyleId'));

/** What the places of nodes follow from. */
export const LAYOUT_AFFECTING_KEYS: ReadonlySet<string> = new Set(fieldsWith('layout', 'place', 'size', 'flow'));
