export type TextCase = 'ORIGINAL' | 'UPPER' | 'LOWER' | 'TITLE' | 'SMALL_CAPS' | 'SMALL_CAPS_FORCED';
export type TextDecoration = 'NONE' | 'UNDERLINE' | 'STRIKETHROUGH';
export type TextDecorationStyle = 'SOLID' | 'DOTTED' | 'WAVY';

/** A setting of a variable font. */
export interface FontVariation {
  /** A four-letter tag or the axis's name. */
  readonly axis: string;
  readonly value: number;
}

export interface FontFeature {
  /** Four letters. */
  readonly tag: string;
  readonly enabled: boolean;
}
