import {
  type AnimationProject,
  type Composition,
  countLayerPoints,
  type Layer,
  listAllLayers,
  projectLimits,
  validateVectorGeometry,
} from '#animation/document';
import type { Affine, Subpath } from '#basics';
import {
  childElements,
  type PreservedSvgElement,
  parseSvgPathData,
  placeContours,
  rememberByElement,
  type SvgViewBox,
  svgShapeToPath,
} from '#svg';

/** One import: what it reads, what it has made so far, and how much work it may still do. */
export interface SvgReading {
  /** The edited composition, without what the import makes. */
  project: AnimationProject;
  viewBox: SvgViewBox;
  compositions: Composition[];
  warnings: Set<string>;
  elementNamed(id: string): PreservedSvgElement | undefined;
  /** Counts a visit. `open` has the elements that are being read around this one. */
  visit(element: PreservedSvgElement, open: readonly PreservedSvgElement[]): void;
  /** The contours of a shape under a transform. */
  contoursOf(shape: PreservedSvgElement, transform: Affine): Subpath[];
  /** Checks a new layer against what a project may hold. */
  admit(layer: Layer): Layer;
  /** How many layers the project has with the admitted ones. */
  countLayers(): number;
}

export function startSvgReading(root: PreservedSvgElement, project: AnimationProject, viewBox: SvgViewBox): SvgReading {
  const elements = elementsById(root);
  let layers = listAllLayers(project).length;
  let [visits, pathPoints, layerPoints] = [0, 0, 0];
  return {
    project,
    viewBox,
    compositions: [],
    warnings: new Set(),
    elementNamed: (id) => elements.get(id),
    visit(element, open) {
      if (open.includes(element)) throw new Error('Missing or cyclic local SVG reference.');
      if (++visits > 20_000 || open.length > 64)
        throw new Error('SVG nesting or reference expansion exceeds safe limits.');
    },
    contoursOf(shape, transform) {
      const contours = ownContours(shape);
      pathPoints += contours.reduce((count, { points }) => count + points.length, 0);
      if (pathPoints > 200_000) throw new Error('SVG path processing exceeds safe limits.');
      return placeContours(contours, transform);
    },
    admit(layer) {
      if (
        layer.width > longestSide ||
        layer.height > longestSide ||
        !(layer.strokeWidth >= 0 && layer.strokeWidth <= 1024)
      )
        throw new Error('Imported SVG dimensions or stroke width exceed project limits.');
      validateVectorGeometry(layer);
      layerPoints += countLayerPoints(layer);
      if (++layers > projectLimits.layers || layerPoints > projectLimits.points)
        throw new Error('SVG exceeds the project limit of 200 layers or 20,000 imported points.');
      return layer;
    },
    countLayers: () => layers,
  };
}

const longestSide = 16_384;

const ownContours = rememberByElement((shape) => parseSvgPathData(svgShapeToPath(shape)));

function elementsById(root: PreservedSvgElement): Map<string, PreservedSvgElement> {
  const elements = new Map<string, PreservedSvgElement>();
  const collect = (element: PreservedSvgElement) => {
    const { id } = element.attrs;
    if (element.tag === 'style') throw new Error('SVG contains unsupported <style> content.');
    if (id && elements.has(id)) throw new Error('SVG has duplicate element IDs.');
    if (id) elements.set(id, element);
    childElements(element).forEach(collect);
  };
  collect(root);
  return elements;
}
