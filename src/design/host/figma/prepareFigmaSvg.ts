/*
 * Checks a transfer's SVG against what can be carried over and changes it for the importer. The
 * root is parsed once, and the later steps work on that same tree: size and contents are checked,
 * frame clips removed and ids replaced before it is written out again. The first problem throws
 * and ends the work. The map of names goes back with the SVG, so that the layers can be named
 * after the import.
 */
import { translate } from '#platform';
import { parseSvgViewBox } from '#svg';
import type { FigmaTransfer } from './FigmaTransfer';

/** What the importer gets of a transfer's drawing. */
export interface FigmaDrawing {
  svg: string;
  /** What each identifier in the SVG, which are all new, was called in Figma. */
  names: Map<string, string>;
  /**
   * True if at least one clip was removed; the caller then checks whether the frame's edges cut a
   * shape.
   */
  hadFrameClip: boolean;
  warnings: string[];
}

/** Checks that the drawing can be carried over as it looks. The clip by which Figma cuts a frame at its own edges goes. */
export function prepareFigmaSvg(
  transfer: FigmaTransfer,
  { readSvgDocument, writeSvgDocument }: SvgDocuments,
): FigmaDrawing {
  const root = readRoot(() => readSvgDocument(transfer.svg));
  const elements = [...root.querySelectorAll('*')];
  // The list leaves out the root, so 24 999 elements below it pass and 25 000 don't.
  if (elements.length >= mostElements) throw new Error('Слишком много элементов SVG. Разделите фрейм.');
  checkSize(root, transfer);
  for (const element of elements) {
    if (isTooDeep(element)) throw new Error('SVG содержит слишком глубокую вложенность.');
    // Lowered to match the table: linearGradient is found as lineargradient.
    const label = unsupported[element.localName.toLowerCase()];
    if (label) throw new Error(translate(isUnsupported, { v0: translate(label) }));
  }
  // Has to come before the renaming, as clips are found by their old ids. It also comes after the
  // depth check, which bounds the recursion here and in renameElements.
  const hadFrameClip = removeFrameClips([root, ...elements], transfer);
  const { names, warnings } = renameElements(root, transfer.name);
  return { svg: writeSvgDocument(root), names, hadFrameClip, warnings };
}

const mostElements = 25_000;
const deepest = 100;

const isUnsupported =
  '{v0} пока не поддерживаются в Figma → Vux. Подготовьте простые векторные контуры с однотонной заливкой.';

/** By tag, in small letters. */
const unsupported: Record<string, string> = {
  image: 'Растровые изображения',
  mask: 'Маски',
  filter: 'Эффекты SVG',
  lineargradient: 'Градиенты',
  radialgradient: 'Градиенты',
  pattern: 'Паттерны',
  text: 'Непреобразованный текст',
  use: 'Ссылочные SVG-объекты',
};

type SvgDocuments = Pick<typeof import('#animation/formats'), 'readSvgDocument' | 'writeSvgDocument'>;

function readRoot(read: () => Element): Element {
  try {
    return read();
  } catch (failure) {
    throw new Error('В файле Figma нет корректного SVG.', { cause: failure });
  }
}

/** One SVG pixel must be one of the canvas. */
function checkSize(root: Element, { width, height }: FigmaTransfer): void {
  const expected = `0 0 ${width} ${height}`;
  // A missing viewBox counts as the right one. "0, 0, 320, 640" is parsed and joined to "0 0 320
  // 640", so the way it is written doesn't matter.
  const viewBox = parseSvgViewBox(root.getAttribute('viewBox') ?? expected);
  if (!viewBox || Object.values(viewBox).join(' ') !== expected)
    throw new Error('Размер viewBox SVG не совпадает с холстом Figma. Экспортируйте файл плагином заново.');
  root.setAttribute('viewBox', expected);
  const isRight = (name: string, side: number) => {
    const length = root.getAttribute(name);
    // A missing length passes. For a side of 320, "320" and "320px" pass, while "320pt" and "100%"
    // don't, since other units would change the scale.
    return length === null || (/^\s*\d*\.?\d+(?:px)?\s*$/.test(length) && Number.parseFloat(length) === side);
  };
  if (!isRight('width', width) || !isRight('height', height))
    throw new Error('Размер SVG не совпадает с описанием Figma.');
}

function isTooDeep(element: Element): boolean {
  let parent = element.parentElement;
  for (let depth = 0; parent && depth < deepest; depth++) parent = parent.parentElement;
  // The loop climbs at most 100 steps from the parent, so something is left only for elements with
  // 101 or more ancestors, the root included.
  return parent !== null;
}

/** Removes all clips that cut at the frame's own edges, and refuses every other. Returns whether there were any. */
function removeFrameClips(elements: Element[], transfer: FigmaTransfer): boolean {
  const clipped = elements.filter((element) => element.hasAttribute('clip-path'));
  const clipPaths = new Map(
    elements.filter(({ localName }) => localName === 'clipPath').map((clip) => [clip.id, clip]),
  );
  const clips = clipped.map((element) => {
    // Accepts just the form url(#id), without quotes or anything after it.
    const id = /^url\(#([^()]+)\)$/.exec(element.getAttribute('clip-path') ?? '')?.[1];
    const clip = clipPaths.get(id ?? '');
    if (!clip || !isFrameClip(clip, transfer) || isMoved(element))
      throw new Error(
        'Обрезка фрейма меняет изображение или имеет сложную форму. Уберите clipping в Figma и проверьте границы перед экспортом.',
      );
    element.removeAttribute('clip-path');
    return clip;
  });
  // Elements can share a clip, so it may be listed twice; removing it again does nothing.
  for (const clip of clips) clip.remove();
  return clips.length > 0;
}

function isFrameClip(clip: Element, { width, height }: FigmaTransfer): boolean {
  const [rect, ...others] = clip.children;
  // A missing attribute counts as 0. A value with a unit, such as "100%", becomes NaN, which
  // equals nothing, so the clip is refused. Called only once rect is known to exist, as an empty
  // clipPath has none.
  const number = (name: string) => Number(rect.getAttribute(name) ?? 0);
  return (
    !others.length &&
    rect?.localName === 'rect' &&
    (clip.getAttribute('clipPathUnits') ?? 'userSpaceOnUse') === 'userSpaceOnUse' &&
    ['x', 'y', 'rx', 'ry'].every((name) => number(name) === 0) &&
    number('width') === width &&
    number('height') === height &&
    ![clip, rect].some(hasOwnPlace)
  );
}

/**
 * Looks at all ancestors too: a transform on a group moves the clip along with it, away from the
 * frame's edges.
 */
function isMoved(element: Element): boolean {
  return hasOwnPlace(element) || (element.parentElement !== null && isMoved(element.parentElement));
}

/**
 * A style counts whatever it says, because CSS can hold a transform as well.
 */
function hasOwnPlace(element: Element): boolean {
  return element.hasAttribute('transform') || element.hasAttribute('style');
}

/** Gives every element an identifier of its own, since names in Figma repeat themselves. Shapes without a name have that of their group. */
function renameElements(root: Element, title: string): Pick<FigmaDrawing, 'names' | 'warnings'> {
  const names = new Map<string, string>();
  let isCut = false;
  let shapes = 0;
  const rename = (element: Element, groupName: string) => {
    const isShape = shapeTags.has(element.localName);
    // An element's own id wins, then the group's name. The number counts named shapes too: if the
    // third shape is the first without a name, it becomes "Figma 3".
    const name = element.id || groupName || (isShape ? `Figma ${shapes + 1}` : '');
    if (isShape) shapes++;
    isCut ||= name.length > longestName;
    if (name) {
      // Each new id adds one entry to the map, so its size gives the next free number.
      element.id = `figma-${names.size + 1}`;
      names.set(element.id, name.slice(0, longestName));
    }
    // What lies in defs keeps its ids. Children of the root get no group name, or else each
    // unnamed shape there would be called like the whole frame. An unnamed group hands on the name
    // it got itself.
    for (const child of element.children) if (child.localName !== 'defs') rename(child, element === root ? '' : name);
  };
  rename(root, title);
  return { names, warnings: isCut ? ['Длинные названия слоёв сокращены до 150 символов.'] : [] };
}

const shapeTags = new Set(['path', 'rect', 'circle', 'ellipse', 'polygon', 'polyline', 'line']);
const longestName = 150;
