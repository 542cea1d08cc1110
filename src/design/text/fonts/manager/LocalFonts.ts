import { fontFromCollection } from '../files/collections';
import { isVariableFont } from '../files/sfntTables';
import { fontStyleName, parseFontStyle } from '../fontStyles';
import { matchLocalFace } from '../matchLocalFace';
import type { FontFile } from './FontFile';

/** A font that is installed on the device. */
export interface LocalFont {
  readonly family: string;
  readonly fullName: string;
  readonly style: string;
  readonly postscriptName: string;
}

/** What browsers that let pages read the device's fonts offer. */
interface LocalFontAccess {
  queryLocalFonts(): Promise<readonly (LocalFont & { blob(): Promise<Blob> })[]>;
}

/** The fonts of the device, which the user allows the page to read. */
export class LocalFonts {
  #answer: 'prompt' | 'granted' | 'denied' = 'prompt';
  /** null until they were asked for. */
  list: readonly LocalFont[] | null = null;

  get access(): 'prompt' | 'granted' | 'denied' | 'unsupported' {
    return localFontAccess() ? this.#answer : 'unsupported';
  }

  async request(): Promise<readonly LocalFont[]> {
    const browser = localFontAccess();
    this.list = [];
    if (!browser) return this.list;
    try {
      const fonts = await browser.queryLocalFonts();
      const byFace = new Map<string, LocalFont>();
      for (const { family, fullName, style, postscriptName } of fonts) {
        const key = `${family}\0${style}`;
        if (!byFace.has(key)) byFace.set(key, { family, fullName, style, postscriptName });
      }
      this.list = [...byFace.values()];
      // Who refuses shows the page no fonts; every device has some.
      this.#answer = fonts.length ? 'granted' : 'denied';
    } catch {
      this.#answer = 'denied';
    }
    return this.list;
  }

  /**
   * Reads the file of a font, or of the nearest that its family has, and tells which style that is. Browsers list only some styles of a variable font,
   * which has the others, too.
   */
  async read(family: string, style = 'Regular'): Promise<{ readonly style: string; readonly file: FontFile } | null> {
    const browser = localFontAccess();
    if (!browser || this.access !== 'granted') return null;
    try {
      const font = matchLocalFace(await browser.queryLocalFonts(), family, style);
      if (!font) return null;
      const file = fontFromCollection(new Uint8Array(await (await font.blob()).arrayBuffer()), font.postscriptName);
      const wanted = parseFontStyle(style);
      const { weight, italic } = parseFontStyle(font.style);
      const isIt =
        font.style === style || (italic === wanted.italic && (weight === wanted.weight || isVariableFont(file)));
      return { style: isIt ? style : fontStyleName(weight, italic), file };
    } catch (error) {
      console.warn(`Local font access failed for "${family}" ${style ?? ''}:`, error);
      return null;
    }
  }
}

function localFontAccess(): LocalFontAccess | null {
  return typeof window !== 'undefined' && 'queryLocalFonts' in window ? (window as unknown as LocalFontAccess) : null;
}
