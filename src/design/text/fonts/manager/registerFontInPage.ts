import { parseFontStyle } from '../fontStyles';
import type { FontFile } from './FontFile';

/** Lets the page's own texts use the font, too. Those in which the interface is written it has by itself, and with a single weight of one its labels would smear. */
export function registerFontInPage(family: string, style: string, file: FontFile): void {
  if (typeof document === 'undefined' || typeof FontFace === 'undefined') return;
  const families = getComputedStyle(document.body)
    .fontFamily.split(',')
    .map((name) => name.trim().replace(/["']/g, ''));
  if (families.includes(family)) return;
  const { weight, italic } = parseFontStyle(style);
  new FontFace(family, file, { weight: String(weight), style: italic ? 'italic' : 'normal' })
    .load()
    .then((face) => document.fonts.add(face))
    .catch((error) => console.warn(`Failed to load font "${family}" (${style})`, error));
}
