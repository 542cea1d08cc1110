import type { Paint } from '../paints/Paint';
import type { FontFeature, FontVariation, TextCase, TextDecoration, TextDecorationStyle } from './TextStyle';

/** Characters with a style of their own. Both numbers count the text's 16-bit units. */
export interface StyleRun {
  readonly start: number;
  readonly length: number;
  readonly style: CharacterStyle;
}

/** What is absent follows the node. */
export interface CharacterStyle {
  readonly fontFamily?: string;
  readonly fontWeight?: number;
  readonly italic?: boolean;
  readonly fontSize?: number;
  readonly letterSpacing?: number;
  /** null: automatic. */
  readonly lineHeight?: number | null;
  readonly textCase?: TextCase;
  readonly textDecoration?: TextDecoration;
  readonly textDecorationStyle?: TextDecorationStyle;
  readonly textDecorationThickness?: number | null;
  readonly textUnderlineOffset?: number | null;
  readonly textDecorationSkipInk?: boolean;
  readonly textDecorationFills?: readonly Paint[];
  readonly fills?: readonly Paint[];
  readonly fontVariations?: readonly FontVariation[];
  readonly fontFeatures?: readonly FontFeature[];
  readonly textLanguage?: string | null;
  readonly hyperlink?: Hyperlink;
  readonly textStyleId?: string | null;
  readonly fillStyleId?: string | null;
  /** Variable ids by style field. */
  readonly boundVariables?: Readonly<Record<string, string>>;
}

/** Leads to an address, or to the node with the id `value`. */
export interface Hyperlink {
  readonly type: 'URL' | 'NODE';
  readonly value: string;
}
