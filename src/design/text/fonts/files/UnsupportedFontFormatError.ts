/** A font that the device has and that can't be read. */
export class UnsupportedFontFormatError extends Error {
  override readonly name = 'UnsupportedFontFormatError';
  readonly reason = 'unsupported-format';

  constructor(family: string, style: string) {
    super(`Font outlines are in an unsupported format: ${family} ${style}`);
  }
}
