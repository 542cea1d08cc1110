/** The bytes of a font, which nobody changes. The same buffer is the same font. */
export type FontFile = Uint8Array<ArrayBuffer>;

/** Where a font came from: the device, the studio itself as a whole or in parts, fonts that were kept, or one of the online services. */
export type FontSource = 'local' | 'bundled' | 'part' | 'cache' | 'fallback' | 'registered' | OnlineFontProvider;

export type OnlineFontProvider = 'google' | 'fontsource' | 'bunny' | 'fontshare';
