import type * as Fig from '../../schema/FigRecords';

/** The text as the program that wrote the file had set it. Old files keep that with the characters. */
export function laidOutText({ derivedTextData, textData }: Fig.NodeChange): Fig.DerivedTextData | undefined {
  return derivedTextData ?? (textData?.layoutSize || textData?.glyphs ? textData : undefined);
}
