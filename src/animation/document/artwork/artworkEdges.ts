import { edgesOf, type OutlineEdges } from '#basics';
import { isSvgShape, type PreservedSvgElement, parseSvgPathData, svgShapeToPath } from '#svg';
import { pointSpan, scaledContour } from '../outline/layerOutline';
import type { PreservedSvg } from '../project/AnimationProject';

/** What a painter has to follow of artwork that fills a box of one pixel. What is drawn several times counts each time. */
export function artworkEdges(svg: PreservedSvg): OutlineEdges {
  const edges = known.get(svg) ?? sumOfEdges(svg.root);
  known.set(svg, edges);
  return edges;
}

const known = new WeakMap<PreservedSvg, OutlineEdges>();

function sumOfEdges(root: PreservedSvgElement): OutlineEdges {
  const named = new Map<string, PreservedSvgElement>();
  const sums = new Map<PreservedSvgElement, OutlineEdges>();

  function addNames(element: PreservedSvgElement): void {
    if (element.attrs.id) named.set(element.attrs.id, element);
    for (const child of element.children) if (typeof child !== 'string') addNames(child);
  }

  function edgesWithin(element: PreservedSvgElement): OutlineEdges {
    const counted = sums.get(element);
    if (counted) return counted;
    const sum = { ...ownEdges(element) };
    // What refers to itself comes to an end here.
    sums.set(element, sum);
    const referred = Object.values(element.attrs).flatMap((text) =>
      text.length < longText ? Array.from(text.matchAll(/#([^\s"')]+)/g), ([, id]) => named.get(id)) : [],
    );
    for (const part of [...element.children, ...referred]) {
      if (!part || typeof part === 'string') continue;
      const edges = edgesWithin(part);
      for (const measure of ['across', 'along', 'crossings', 'hooks'] as const) sum[measure] += edges[measure];
    }
    return sum;
  }

  addNames(root);
  return edgesWithin(root);
}

/** Shorter ones draw too little to matter. */
const longText = 500;

const none: OutlineEdges = { across: 0, along: 0, crossings: 0, hooks: 0 };

function ownEdges(element: PreservedSvgElement): OutlineEdges {
  const { d = '', points = '' } = element.attrs;
  if (!isSvgShape(element) || d.length + points.length < longText) return none;
  try {
    const everything = { mostPoints: Number.POSITIVE_INFINITY, mostContours: Number.POSITIVE_INFINITY };
    const contours = parseSvgPathData(svgShapeToPath(element), everything);
    const [width, height] = pointSpan(contours);
    return edgesOf(contours.map((contour) => scaledContour(contour, [1 / (width || 1), 1 / (height || 1)])));
  } catch {
    // A browser draws it up to the fault, and the lines before that may all cross.
    const lines = (d.length + points.length) / 4;
    return { across: lines, along: lines, crossings: lines ** 2 / 8, hooks: 0 };
  }
}
