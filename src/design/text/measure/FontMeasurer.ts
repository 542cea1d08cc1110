/*
 * Gets the widths of texts and of their single characters from a canvas, and caches them by font
 * and by text. All fonts share one context, made on first use, so the font has to be set again
 * before each measurement. Character advances are differences or single values of the same cached
 * widths, so the correction for emoji is already in them.
 */
import { ResourceCache } from '#design/scene';
import { hasEmoji } from './emojiAt';
import { graphemesOf } from './graphemes';
import { isNumeric } from './segments/characterTests';
import { textEngineProfile } from './textEngineProfile';

/** Measures texts in one font, each once. */
export interface FontMeasurer {
  widthOf(text: string): number;
  /** What each character adds; none for a single one. */
  graphemeAdvances(text: string): readonly number[] | null;
}

/** `font` is written as in CSS. */
export function fontMeasurer(font: string): FontMeasurer {
  const known = measurers.get(font);
  if (known) return known;
  const context = measuringContext();
  const widths = new ResourceCache<string, number>({ maxEntries: 20_000 });
  // Comparing with the page forces a layout there, so it waits for the first text that may hold an
  // emoji and is done once for this measurer.
  const emojiExcess = remembered(() => measureEmojiExcess(context, font));
  const widthOf = (text: string) => {
    let width = widths.get(text);
    if (width === undefined) {
      context.font = font;
      width = context.measureText(text).width;
      // The pattern is just a quick filter; what counts is each grapheme that passes hasEmoji.
      // With an excess of 4, two emojis take 8 off.
      if (looksLikeEmoji.test(text)) width -= emojiExcess() * graphemesOf(text).filter(hasEmoji).length;
      widths.set(text, width);
    }
    return width;
  };
  const measurer = { widthOf, graphemeAdvances: (text: string) => advancesOf(graphemesOf(text), text, widthOf) };
  measurers.set(font, measurer);
  return measurer;
}

const measurers = new ResourceCache<string, FontMeasurer>({ maxEntries: 100 });
const looksLikeEmoji = /[\p{Emoji_Presentation}\p{Extended_Pictographic}\p{Regional_Indicator}]|\uFE0F|\u20E3/u;

type MeasuringContext = OffscreenCanvasRenderingContext2D | CanvasRenderingContext2D;

let sharedContext: MeasuringContext | null = null;

function measuringContext(): MeasuringContext {
  sharedContext ??=
    typeof OffscreenCanvas === 'undefined'
      ? typeof document === 'undefined'
        ? null
        : document.createElement('canvas').getContext('2d')
      : new OffscreenCanvas(1, 1).getContext('2d');
  if (!sharedContext) throw new Error('Measuring text needs an offscreen canvas or a document with one.');
  return sharedContext;
}

/** Kerning belongs to an advance, so a character is measured with what stands before it where that matters. */
function advancesOf(
  graphemes: readonly string[],
  text: string,
  widthOf: (text: string) => number,
): readonly number[] | null {
  if (graphemes.length < 2) return null;
  const isLong = graphemes.length > longestPrefixed;
  if (isNumeric(text) || isLong) {
    // Measuring with just the one character before keeps long texts from needing ever longer
    // prefixes. If A is 10 wide and AV is 18, V adds 8.
    return graphemes.map((grapheme, index) => {
      const before = index ? graphemes[index - 1] : '';
      return before ? widthOf(before + grapheme) - widthOf(before) : widthOf(grapheme);
    });
  }
  if (!textEngineProfile().preferPrefixWidthsForBreakableRuns) return graphemes.map(widthOf);
  let prefix = '';
  // Each difference begins where the last one ended, so together they give the width of the whole
  // text.
  return graphemes.map((grapheme) => {
    const before = prefix ? widthOf(prefix) : 0;
    prefix += grapheme;
    return widthOf(prefix) - before;
  });
}

const longestPrefixed = 96;

/** Some browsers measure emoji wider on a canvas than they show them. */
function measureEmojiExcess(context: MeasuringContext, font: string): number {
  context.font = font;
  const sample = '\u{1F600}';
  const { width } = context.measureText(sample);
  // An emoji hardly wider than the font size needs no correction, and without a page body there is
  // nothing to compare with.
  if (width <= fontSizeOf(font) + 0.5 || typeof document === 'undefined' || !document.body) return 0;
  const probe = document.createElement('span');
  probe.textContent = sample;
  Object.assign(probe.style, { font, position: 'absolute', visibility: 'hidden', whiteSpace: 'nowrap' });
  document.body.append(probe);
  const shown = probe.getBoundingClientRect().width;
  probe.remove();
  return width - shown > 0.5 ? width - shown : 0;
}

function fontSizeOf(font: string): number {
  return Number(/([\d.]+)\s*px/.exec(font)?.[1] ?? 16);
}

function remembered<Value>(make: () => Value): () => Value {
  // The wrapper tells a finished result from none yet, even if the value itself is undefined.
  let made: { value: Value } | undefined;
  return () => {
    made ??= { value: make() };
    return made.value;
  };
}
