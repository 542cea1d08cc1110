import { z } from 'zod';
import { blendModes, type CharacterStyle, type Paint, type TextParagraph } from '#design/scene';
import type { StyledText } from './StyledText';

/** Under this type the looks of copied letters lie beside them on the system's clipboard, where other programs don't see them. */
export const copiedTextType = 'application/x-frestovane-text';

/** Names a copy, whose letters are known better where they were copied. */
export interface CopiedText {
  readonly id: string;
  readonly styled: StyledText;
}

export function writeCopiedText({ id, styled }: CopiedText): string {
  return JSON.stringify({ id, ...styled });
}

/** The letters of another design, without what only that one has. Undefined for whatever else comes under the type. */
export function readCopiedText(written: string): CopiedText | undefined {
  if (!written) return undefined;
  try {
    const { id, ...styled } = copiedText.parse(JSON.parse(written));
    return { id, styled };
  } catch {
    return undefined;
  }
}

const number = z.number().min(-1e5).max(1e5);
const place = z.int().nonnegative();
const share = z.number().min(0).max(1);
const word = z.string().max(1000);
const color = z.object({ r: share, g: share, b: share, a: share });

/** Pictures and patterns stay in their design. */
const paint: z.ZodType<Paint> = z.object({
  type: z.enum(['SOLID', 'GRADIENT_LINEAR', 'GRADIENT_RADIAL', 'GRADIENT_ANGULAR', 'GRADIENT_DIAMOND']),
  color,
  opacity: share,
  visible: z.boolean(),
  blendMode: z.enum(blendModes).exactOptional(),
  gradientStops: z.array(z.object({ color, position: z.number() })).exactOptional(),
  gradientTransform: z
    .object({ m00: number, m01: number, m02: number, m10: number, m11: number, m12: number })
    .exactOptional(),
});

/** The letters keep what it said. */
const noStyle = word.nullable().transform(() => null);

/** How each field of a letter's style is read; null for what only their design knows. */
const styleFields: { readonly [Field in keyof Required<CharacterStyle>]: z.ZodType<CharacterStyle[Field]> | null } = {
  fontFamily: word,
  fontWeight: z.number().min(1).max(1000),
  italic: z.boolean(),
  fontSize: z.number().positive().max(1e5),
  letterSpacing: number,
  lineHeight: number.nullable(),
  textCase: z.enum(['ORIGINAL', 'UPPER', 'LOWER', 'TITLE', 'SMALL_CAPS', 'SMALL_CAPS_FORCED']),
  textDecoration: z.enum(['NONE', 'UNDERLINE', 'STRIKETHROUGH']),
  textDecorationStyle: z.enum(['SOLID', 'DOTTED', 'WAVY']),
  textDecorationThickness: number.nullable(),
  textUnderlineOffset: number.nullable(),
  textDecorationSkipInk: z.boolean(),
  textDecorationFills: z.array(paint),
  fills: z.array(paint),
  fontVariations: z.array(z.object({ axis: word, value: number })),
  fontFeatures: z.array(z.object({ tag: z.string().length(4), enabled: z.boolean() })),
  textLanguage: word.nullable(),
  hyperlink: z.object({ type: z.literal('URL'), value: word }),
  textStyleId: noStyle,
  fillStyleId: noStyle,
  boundVariables: null,
};

/** What can't be read of a style is left out, and the letters look like their text there. */
const style = z.record(z.string(), z.unknown()).transform(
  (fields): CharacterStyle =>
    Object.fromEntries(
      Object.entries(styleFields).flatMap(([field, schema]) => {
        const read = schema?.safeParse(fields[field]);
        return read?.success ? [[field, read.data]] : [];
      }),
    ),
);

const line: z.ZodType<TextParagraph> = z.object({
  listType: z.enum(['NONE', 'ORDERED', 'UNORDERED']),
  indentation: z.int().min(0).max(5),
  listSpacing: number.exactOptional(),
  paragraphSpacing: number.exactOptional(),
  paragraphIndent: number.exactOptional(),
});

const copiedText = z
  .object({
    id: z.string(),
    text: z.string(),
    styleRuns: z.array(z.object({ start: place, length: place, style })),
    lines: z.array(line.nullable()),
  })
  // Each letter has one style.
  .refine(({ text, styleRuns }) => styleRuns.reduce((sum, { length }) => sum + length, 0) <= text.length);
