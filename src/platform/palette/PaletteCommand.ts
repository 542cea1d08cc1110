/** Something that the palette can do for the user. */
export interface PaletteCommand {
  /** Unique in its list. */
  id: string;
  /** Translated, like `category`. */
  label: string;
  /** The title of its group. */
  category: string;
  /** Such as "Mod+Shift+Z". */
  shortcut?: string;
  /** More words to find it by, in any language. */
  keywords?: string;
  disabled?: boolean;
  /** Why it is disabled, translated. */
  obstacle?: string;
  run(): void;
}

/** "shortcuts" lists only what has one. */
export type PaletteMode = 'commands' | 'shortcuts';
