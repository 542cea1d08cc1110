import type { PreservedSvgElement } from '#svg';
import type { ArtworkStyle } from './ArtworkStyle';
import type { ElementsById } from './checkSvgTree';
import { addTime, type DrawingTime, enlarge } from './DrawingTime';
import { frameEnlargement } from './enlargement';
import { filterStepsTime } from './filterTime';
import { isLinkName } from './isAllowedSvgAttribute';
import { readArtworkStyles } from './readArtworkStyles';

/**
 * Refuses artwork that would hold a page for more than a few seconds, because it draws or filters the same things again and again.
 * Returns the milliseconds that it takes at most.
 */
export function checkDrawingTime(root: PreservedSvgElement, elementsById: ElementsById): number {
  const { elementCount, matchingTime, ownStyle, sheetStyles } = readArtworkStyles(root);
  let stylesLeft = fewStyles + elementCount * stylesPerElement;

  /** Works out each element once, however often it is drawn. */
  function drawings(
    stylesOf: (element: PreservedSvgElement) => ArtworkStyle[],
    drawingInItself?: DrawingOf,
  ): DrawingOf {
    const known = new Map<PreservedSvgElement, Drawing | undefined>();

    function drawingOf(element: PreservedSvgElement): Drawing {
      if (known.has(element)) return known.get(element) ?? drawingInItself?.(element) ?? nothing;
      known.set(element, undefined);
      const drawing = { ...nothing, time: elementTimes[element.tag] ?? shapeTime, parts: 1 };
      if (element.tag === 'filter') addTime(drawing, filterStepsTime(element));
      addContent(drawing, element);
      addStyles(drawing, stylesOf(element));
      enlarge(drawing, frameEnlargement(element, element === root));
      known.set(element, drawing);
      return drawing;
    }

    function addContent(drawing: Drawing, { attrs, children }: PreservedSvgElement): void {
      const linked = Object.entries(attrs).map(([name, value]) => isLinkName(name) && elementsById.get(value.slice(1)));
      const inside = children.filter((child) => typeof child === 'string' || !drawnByReference.has(child.tag));
      for (const part of [...linked, ...inside])
        if (typeof part === 'string') drawing.time += part.length * letterTime;
        else if (part) {
          const content = drawingOf(part);
          addTime(drawing, content);
          drawing.parts += content.parts;
          drawing.vertices += content.vertices;
        }
    }

    function addStyles(drawing: Drawing, styles: ArtworkStyle[]): void {
      for (const style of styles) {
        addTime(drawing, style);
        if (style.fades && drawing.parts > 1) drawing.time += fadingGroupTime;
        drawing.vertices += style.vertices;
      }
      const times = { element: 1, part: drawing.parts, vertex: drawing.parts + drawing.vertices };
      for (const { references } of styles) {
        for (const { id, foreach, count } of references) {
          const target = elementsById.get(id);
          if (target) addTime(drawing, drawingOf(target), times[foreach] * count * deeper);
        }
        stylesLeft -= 1 + references.length;
        if (stylesLeft < 0) throw tooComplex();
      }
      for (const { enlargement } of styles) enlarge(drawing, enlargement);
    }

    return drawingOf;
  }

  const plainDrawing = drawings((element) => [ownStyle(element)]);
  // A style sheet may give a mask to what stands in that mask. A browser draws it there without.
  const drawingOf = drawings((element) => [ownStyle(element), ...sheetStyles(element)], plainDrawing);
  const { time, filterTime, reachTime } = drawingOf(root);
  const total = matchingTime + time + filterTime + reachTime;
  if (total > longestDrawing) throw tooComplex();
  return total;
}

type DrawingOf = (element: PreservedSvgElement) => Drawing;

/** What drawing an element takes, with all that it holds and refers to. */
interface Drawing extends DrawingTime {
  /** How many elements and vertices that draws. */
  parts: number;
  vertices: number;
}

const nothing: Drawing = { time: 0, filterTime: 0, reachTime: 0, parts: 0, vertices: 0 };

/** Milliseconds, like all times here. */
export const longestDrawing = 2500;

/** Keep this check itself quick, also for a project full of small artworks: a few rules could otherwise apply to each element hundreds of times. */
const fewStyles = 2000;
const stylesPerElement = 10;

/** Masks in masks take a little longer from level to level. */
const deeper = 1.05;

const letterTime = 7e-4;
const fadingGroupTime = 0.5;
const shapeTime = 0.03;

/** The elements that take longer or less long than a shape. */
const elementTimes: Record<string, number> = {
  image: 0.3,
  mask: 0.7,
  clipPath: 0.15,
  pattern: 0.4,
  linearGradient: 0.15,
  radialGradient: 0.15,
  stop: 0,
};

const drawnByReference = new Set(
  'defs symbol clipPath mask filter pattern marker linearGradient radialGradient style title desc'.split(' '),
);

function tooComplex(): Error {
  return new Error('SVG drawing complexity exceeds safe limits.');
}
