import { type DesignNode, GLYPH_AFFECTING_KEYS, letteredText, type Size } from '#design/scene';
import { missingFonts } from '../../prepared/missingFonts';
import type { LayoutBox, MeasureBox } from '../engine/LayoutBox';
import { estimateTextSize } from '../measuring/estimateTextSize';
import { getTextMeasurer, type TextMeasurer } from '../measuring/textMeasurer';
import { filling, sizeLimits } from './flexStyle';
import { isStretched, mainSide, ownSizing } from './sides';

/** The box of a text that follows its letters. `importedSize` is its trusted size along the parent's direction. A free one has no size from a file. */
export function textItem(
  parent: DesignNode,
  text: DesignNode,
  importedSize: number | undefined,
  isFree: boolean,
): Pick<LayoutBox, 'style' | 'measure'> {
  const measurer = getTextMeasurer();
  const isAsHighAsRow = mainSide(parent) === 'width' && isStretched(parent, text);
  return measurer
    ? measuredItem(parent, text, importedSize, remembered(measurer, text, isAsHighAsRow), isFree)
    : estimatedItem(parent, text, importedSize);
}

/** For a text that is as high as its lines, whatever width it gets. */
export function lineMeasure(text: DesignNode): MeasureBox | undefined {
  const measurer = getTextMeasurer();
  if (!measurer || text.textAutoResize !== 'HEIGHT') return undefined;
  const measureText = remembered(measurer, text);
  return (offered = text.width) => ({ width: offered, height: measureText(offered).height });
}

/**
 * Notes that nothing but its letters gives a text the size that its file says, if that is so. Then nobody has to set it, nor to wait for its font, until
 * it says or looks something else: its file says nothing of it then.
 */
export function keepSizeOfLetters(parent: DesignNode, text: DesignNode): void {
  const { derivedLayout, textAutoResize, layoutGrow, width, height } = text;
  const isGiven = isStretched(parent, text) || layoutGrow > 0 || Object.keys(sizeLimits(text)).length > 0;
  if (
    derivedLayout?.width === width &&
    derivedLayout.height === height &&
    textAutoResize === 'WIDTH_AND_HEIGHT' &&
    !isGiven
  )
    sizesOfLetters.add(derivedLayout);
}

function sizeOfLetters({ derivedLayout }: DesignNode): Size | undefined {
  if (!derivedLayout || !sizesOfLetters.has(derivedLayout)) return undefined;
  const { width = 0, height = 0 } = derivedLayout;
  return { width, height };
}

const sizesOfLetters = new WeakSet<object>();

type MeasureText = (maxWidth?: number) => Size;

function measuredItem(
  parent: DesignNode,
  text: DesignNode,
  importedSize: number | undefined,
  measureText: MeasureText,
  isFree: boolean,
): Pick<LayoutBox, 'style' | 'measure'> {
  const { width, height, derivedLayout } = text;
  const style = mainSizeStyle(parent, text, importedSize);
  if (text.textAutoResize === 'WIDTH_AND_HEIGHT') {
    if (derivedLayout && !isFree) return { style: { ...style, width, height } };
    return { style, measure: () => sizeOfLetters(text) ?? measureText() };
  }
  const followsLayout = takesWidthFromParent(parent, text);
  const ownWidth = Math.max(
    importedSize === undefined ? width : (derivedLayout?.width ?? width),
    followsLayout && isHeldBack(parent) ? measureText(Number.POSITIVE_INFINITY).width : 0,
  );
  if (!followsLayout && !(text.layoutGrow > 0)) style.width = ownWidth;
  return {
    style,
    measure: (offered = ownWidth, isGiven = false) => {
      // It takes all the width that it gets, but asks for no more than it has.
      const used = followsLayout && isGiven ? offered : Math.min(offered, ownWidth || offered);
      return { width: used, height: measureText(used).height };
    },
  };
}

/** Whether a column would be wider if it might. A text that it breaks into lines then takes what room there is, also after it had less for a while. */
function isHeldBack(parent: DesignNode): boolean {
  const { layoutMode, width, maxWidth } = parent;
  return layoutMode === 'VERTICAL' && ownSizing(parent, 'width') === 'HUG' && maxWidth !== null && width >= maxWidth;
}

/** Without fonts a text keeps the size that it has, as long as it has one. */
function estimatedItem(
  parent: DesignNode,
  text: DesignNode,
  importedSize: number | undefined,
): Pick<LayoutBox, 'style'> {
  const { width, height } = text;
  const isSized = hasSize(text);
  if (text.textAutoResize === 'WIDTH_AND_HEIGHT') {
    return { style: isSized ? { width, height } : { ...estimateTextSize(text) } };
  }
  const style = mainSizeStyle(parent, text, importedSize);
  const ownWidth = importedSize === undefined ? width : (text.derivedLayout?.width ?? width);
  if (importedSize === undefined && !takesWidthFromParent(parent, text)) style.width = width;
  return { style: { ...style, height: isSized ? height : estimateTextSize(text, ownWidth).height } };
}

function hasSize({ width, height }: Size): boolean {
  return width > 0 && height > 0 && !(width === newNodeSize && height === newNodeSize);
}

const newNodeSize = 100;

function mainSizeStyle(parent: DesignNode, text: DesignNode, importedSize: number | undefined): LayoutBox['style'] {
  if (importedSize !== undefined) return { [mainSide(parent)]: importedSize };
  return text.layoutGrow > 0 ? filling(text) : {};
}

function takesWidthFromParent(parent: DesignNode, text: DesignNode): boolean {
  return mainSide(parent) === 'height' ? isStretched(parent, text) : text.layoutGrow > 0;
}

/**
 * The engine asks for some widths again and again. Where its font is missing, a text with the letters of its file keeps its size, too, as long as it may
 * be as wide. Of one that `isAsHighAsRow` its file says how high the row was.
 */
function remembered(measurer: TextMeasurer, text: DesignNode, isAsHighAsRow = false): MeasureText {
  const { width, height, source } = text;
  const isSized = hasSize(text);
  const hasFileLetters = !source.editedFields.some((field) => GLYPH_AFFECTING_KEYS.has(field));
  const countsLetters = !isAsHighAsRow || missingFonts(text).length > 0;
  const sizes = new Map<number | undefined, Size>();
  const sizeFor = (maxWidth?: number): Size => {
    const room = maxWidth ?? (text.maxWidth || Number.POSITIVE_INFINITY);
    const lettered = countsLetters ? letteredText(text, { width: room }) : undefined;
    // Nobody knows from them how long a line would get that has all the room it wants.
    if (lettered && lettered.width < Number.POSITIVE_INFINITY)
      return { width: lettered.width, height: lettered.height };
    const measured = measurer(text, maxWidth);
    const isSameWidth = isSized && (maxWidth ?? width) === width;
    const isKept = isSameWidth && (!measured || (hasFileLetters && missingFonts(text).length > 0));
    return isKept ? { width, height } : (measured ?? estimateTextSize(text, maxWidth));
  };
  return (maxWidth) => {
    const size = sizes.get(maxWidth) ?? sizeFor(maxWidth);
    sizes.set(maxWidth, size);
    return size;
  };
}
