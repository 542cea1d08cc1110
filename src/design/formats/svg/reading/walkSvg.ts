import { type Affine, invertAffine, joinAffines, type Subpath, translation } from '#basics';
import { type BlendMode, blendModes, mergeBounds, type Rect, type Size, vectorNetworkBounds } from '#design/scene';
import {
  childElements,
  elementNamedBy,
  isSvgShape,
  linkedElement,
  type NamedElements,
  ownTransform,
  type PreservedSvgElement,
  plainId,
  rememberByElement,
  svgShapeToPath,
  withOwnPlainLengths,
} from '#svg';
import { contoursToVectorNetwork, readPathContours } from '../vectors/pathDataToVectorNetwork';
import { clippingAreas } from './clippingAreas';
import type { SvgClip, SvgElementRecord, SvgOmission } from './PreparedSvgImport';
import { createPictureReader, type SvgPicture } from './readSvgPicture';
import {
  initialPresentation,
  leadingNumber,
  presentationOf,
  readOpacity,
  type SvgPresentation,
} from './SvgPresentation';
import { readInnerViewport } from './svgViewport';

/** A shape, a text or a picture as it stands in its document. */
export interface ShownElement {
  readonly element: PreservedSvgElement;
  /** None for a text. */
  readonly contours: readonly Subpath[];
  readonly presentation: SvgPresentation;
  /** From its own coordinates to the drawing's box. */
  readonly transform: Affine;
  readonly clips: readonly FoundClip[];
  /** What the innermost of these has of texts, whose letters no layer cuts out. */
  readonly clippingTexts: readonly ShownElement[];
  readonly elements: readonly SvgElementRecord[];
}

/** What cuts others, or the elements of a mask that also fades them. */
export interface FoundClip extends Pick<SvgClip, 'id' | 'shapes'> {
  readonly fading: readonly ShownElement[];
  readonly isAlphaMask: boolean;
}

export interface SvgWalk extends NamedElements {
  readonly pictureOf: ReturnType<typeof createPictureReader>;
  /** In the order in which they are drawn. */
  readonly shown: readonly ShownElement[];
  /** What of it no layer can show. */
  readonly omitted: Set<SvgOmission>;
}

/**
 * Finds all that an element shows, also through references; null where that would take too long. Of the frame's size are the lengths that are written
 * as shares.
 */
export function walkSvg(root: PreservedSvgElement, transform: Affine, frame: Size): SvgWalk | null {
  const { elementNamed, presentationAt } = namedElements(root);
  const names = { elementNamed };
  const pictureOf = createPictureReader();
  const omitted = new Set<SvgOmission>();
  let [visits, points, records] = [0, 0, 0];
  const isTooMuch = () => visits > 100_000 || points > 1_000_000;
  const countPoints = (contours: readonly Subpath[]) => {
    for (const contour of contours) points += contour.points.length;
  };

  function visit(written: PreservedSvgElement, around: Surroundings, shown: ShownElement[]): void {
    visits++;
    const element = withOwnPlainLengths(written, around.frame);
    if (element.tag === 'foreignObject') omitted.add('pages');
    if (isTooMuch() || (definitions.has(element.tag) && !around.isTarget)) return;
    const presentation = presentationOf(element, around.presentation);
    const outside = placeElement(element, around.transform);
    const isViewport = viewports.has(element.tag) && written !== root;
    const { transform: placed, frame } = isViewport
      ? withinViewport(element, outside, around.frame)
      : { ...around, transform: outside };
    const cuts = cutsOf(element, { ...around, transform: placed, frame });
    if (elementNamedBy(names, element.attrs.filter ?? '', ['filter'])) omitted.add('filters');
    if (markerNames.some((name) => elementNamedBy(names, element.attrs[name] ?? '', ['marker'])))
      omitted.add('markers');
    const isHidden = around.isHidden || element.attrs.display === 'none';
    const isShape = element.tag === 'text' || element.tag === 'image' || isSvgShape(element);
    const record: SvgElementRecord = {
      key: records++,
      kind: isShape ? 'shape' : 'group',
      name: around.isReferenced ? null : plainId(element.attrs.id ?? '') || null,
      opacity: readOpacity(element.attrs.opacity),
      visible: !isHidden && !(isShape && presentation.visibility !== 'visible'),
      blendMode: blendModeOf(element.attrs['mix-blend-mode']),
      clips: cuts.map((_, k) => around.clips.length + k),
    };
    const clips = [...around.clips, ...cuts.map(({ clip }) => clip)];
    const clippingTexts = cuts.at(-1)?.texts ?? around.clippingTexts;
    const first = shown.length;
    if (isShape) {
      const contours = contoursOf(element, around.isReferenced);
      countPoints(contours);
      const elements = [...around.elements, record];
      shown.push({ element, contours, presentation, transform: placed, clips, clippingTexts, elements });
    } else {
      const isLevel =
        element.tag === 'g' || cuts.length > 0 || record.opacity !== 1 || record.blendMode !== 'PASS_THROUGH';
      const within: Surroundings = {
        ...around,
        presentation,
        transform: placed,
        frame,
        clips,
        clippingTexts,
        isTarget: false,
        ...(isLevel ? { elements: [...around.elements, record], isHidden: false } : { isHidden }),
      };
      if (element.tag === 'use') visitTarget(element, within, shown);
      else
        for (const child of element.tag === 'switch' ? choiceOf(element) : childElements(element))
          visit(child, within, shown);
    }
    for (const cut of cuts) cut.fitTo(shown.slice(first));
  }

  function contoursOf(element: PreservedSvgElement, isReferenced: boolean): readonly Subpath[] {
    if (element.tag === 'image') return readPathContours(pictureOutline(pictureOf(element)));
    return isReferenced ? knownContours(element) : readContours(element);
  }

  function visitTarget(element: PreservedSvgElement, around: Surroundings, shown: ShownElement[]): void {
    const target = linkedElement(names, element);
    if (!target || around.open.includes(target)) return;
    const [x, y] = [leadingNumber(element.attrs.x) ?? 0, leadingNumber(element.attrs.y) ?? 0];
    const transform = joinAffines(around.transform, translation(x, y));
    const open = [...around.open, target];
    const { width, height } = element.attrs;
    const size = { ...(width && { width }), ...(height && { height }) };
    const sized = viewports.has(target.tag) ? { ...target, attrs: { ...target.attrs, ...size } } : target;
    visit(sized, { ...around, transform, open, isTarget: true, isReferenced: true }, shown);
  }

  /** What cuts the element. Where that is measured by the element's box, it is known only when all within was found. */
  function cutsOf({ attrs }: PreservedSvgElement, around: Surroundings) {
    return [attrs.mask, attrs['clip-path']].flatMap((value) => {
      const path = value && elementNamedBy(names, value, ['clipPath', 'mask']);
      return path && !around.open.includes(path) ? cutBy(path, around) : [];
    });
  }

  function cutBy(path: PreservedSvgElement, { transform, open, frame }: Surroundings) {
    const isOfBox = (path.attrs.clipPathUnits ?? path.attrs.maskContentUnits) === 'objectBoundingBox';
    const presentation = presentationAt(path);
    const texts: ShownElement[] = [];
    const isAlphaMask = path.attrs['mask-type'] === 'alpha';
    const clip: { -readonly [Field in keyof FoundClip]: FoundClip[Field] } = {
      id: path.attrs.id,
      shapes: [],
      fading: [],
      isAlphaMask,
    };
    const findShapes = (space: Affine) => {
      const shown: ShownElement[] = [];
      const size = isOfBox ? { width: 1, height: 1 } : frame;
      const around = { ...outermost, presentation, open: [...open, path], isReferenced: true, frame: size };
      for (const child of childElements(path)) visit(child, { ...around, transform: placeElement(path, space) }, shown);
      clip.shapes = clippingAreas(path, shown);
      texts.push(...shown.filter(({ element }) => element.tag === 'text'));
      if (path.tag !== 'mask' || clip.shapes.length) return;
      if (texts.length) omitted.add('masks');
      else clip.fading = shown;
    };
    if (!isOfBox) findShapes(transform);
    return {
      clip,
      texts,
      fitTo(shown: readonly ShownElement[]) {
        if (!isOfBox) return;
        for (const { contours } of shown) countPoints(contours);
        const box = isTooMuch() ? undefined : boxWithin(transform, shown);
        if (box) findShapes(joinAffines(transform, fromSharesOf(box)));
      },
    };
  }

  const shown: ShownElement[] = [];
  visit(root, { ...outermost, transform, frame }, shown);
  return isTooMuch() ? null : { ...names, pictureOf, shown, omitted };
}

/** What an element has from those around it. */
interface Surroundings {
  readonly presentation: SvgPresentation;
  readonly transform: Affine;
  /** What shares of a length are shares of. */
  readonly frame: Size;
  readonly clips: readonly FoundClip[];
  readonly clippingTexts: readonly ShownElement[];
  readonly elements: readonly SvgElementRecord[];
  /** What references lead to around it. */
  readonly open: readonly PreservedSvgElement[];
  readonly isTarget: boolean;
  readonly isReferenced: boolean;
  readonly isHidden: boolean;
}

const outermost: Omit<Surroundings, 'transform' | 'frame'> = {
  presentation: initialPresentation,
  clips: [],
  clippingTexts: [],
  elements: [],
  open: [],
  isTarget: false,
  isReferenced: false,
  isHidden: false,
};

function withinViewport(
  element: PreservedSvgElement,
  outside: Affine,
  frame: Size,
): Pick<Surroundings, 'transform' | 'frame'> {
  const corner = translation(leadingNumber(element.attrs.x) ?? 0, leadingNumber(element.attrs.y) ?? 0);
  const { transform, viewBox } = readInnerViewport(element, frame);
  return { transform: [outside, corner, transform].reduce(joinAffines), frame: viewBox };
}

/** The one child that shows, of those that stand there for other programs and languages. */
function choiceOf(element: PreservedSvgElement): readonly PreservedSvgElement[] {
  const choices = childElements(element).filter(({ tag }) => !definitions.has(tag));
  return [choices.find(({ attrs }) => !attrs.systemLanguage) ?? choices[0]].filter((choice) => choice !== undefined);
}

/** Elements that show only where something refers to them, or never. */
const definitions: ReadonlySet<string> = new Set([
  'defs',
  'clipPath',
  'mask',
  'symbol',
  'pattern',
  'marker',
  'filter',
  'linearGradient',
  'radialGradient',
  'foreignObject',
  'metadata',
  'title',
  'desc',
  'style',
  'script',
]);

const markerNames = ['marker-start', 'marker-mid', 'marker-end'];

/** Drawings in the drawing, which have coordinates of their own. */
const viewports: ReadonlySet<string> = new Set(['svg', 'symbol']);

/** The elements by their ids, a later one taking the id of an earlier, and what each takes from those that it stands in. */
function namedElements(root: PreservedSvgElement) {
  const elements = new Map<string, PreservedSvgElement>();
  const parents = new Map<PreservedSvgElement, PreservedSvgElement>();
  const collect = (element: PreservedSvgElement) => {
    if (element.attrs.id) elements.set(element.attrs.id, element);
    for (const child of childElements(element)) {
      parents.set(child, element);
      collect(child);
    }
  };
  collect(root);
  const presentationAt = (element: PreservedSvgElement): SvgPresentation => {
    const parent = parents.get(element);
    // What says no colour is black here, whatever colour the drawing gets.
    return presentationOf(element, parent ? presentationAt(parent) : { ...initialPresentation, fill: 'black' });
  };
  return { elementNamed: (id: string) => elements.get(id), presentationAt };
}

function blendModeOf(text: string | undefined): BlendMode {
  if (!text) return 'PASS_THROUGH';
  const name = text.trim().toUpperCase().replace('-', '_');
  return (name !== 'NORMAL' && blendModes.find((mode) => mode === name)) || 'PASS_THROUGH';
}

function readContours(element: PreservedSvgElement): readonly Subpath[] {
  if (element.tag === 'text') return [];
  try {
    return readPathContours(svgShapeToPath(element, leadingNumber));
  } catch {
    return []; // As browsers show nothing of a broken shape.
  }
}

function pictureOutline(picture: SvgPicture | undefined): string {
  if (!picture) return '';
  const { x, y, width, height } = picture.shown;
  return `M${x} ${y}h${width}v${height}h${-width}z`;
}

/** Remembered, because a shape may be shown again and again. */
const knownContours = rememberByElement(readContours);

function placeElement(element: PreservedSvgElement, outside: Affine): Affine {
  if (!element.attrs.transform) return outside;
  try {
    return joinAffines(outside, ownTransform(element));
  } catch (failure) {
    console.warn('Ignoring unsupported SVG transform:', element.attrs.transform, failure);
    return outside;
  }
}

/** The box around shapes in the coordinates of an element around them; none without an area. */
export function boxWithin(transform: Affine, shown: readonly ShownElement[]): Rect | undefined {
  const [a, b, c, d] = transform;
  if (!(a * d - b * c)) return undefined;
  const back = invertAffine(transform);
  const boxes = shown
    .filter(({ contours }) => contours.length)
    .map((shape) => {
      const placement = joinAffines(back, shape.transform);
      return vectorNetworkBounds(
        contoursToVectorNetwork(shape.contours, { windingRule: 'NONE', transform: placement }),
      );
    });
  const box = mergeBounds(boxes);
  return box && box.width > 0 && box.height > 0 ? box : undefined;
}

/** From shares of a box to its coordinates. */
export function fromSharesOf({ x, y, width, height }: Rect): Affine {
  return [width, 0, 0, height, x, y];
}
