/*
 * Turns a whole SVG into one rectangle layer that carries the artwork in its `svg` field, and
 * words the notes that belong to such a layer. Both parts search the element tree depth first: the
 * layer for a title to be named by, the notes for text that depends on installed fonts.
 */
import {
  type AnimationProject,
  createLayer,
  cutName,
  type Layer,
  listAllLayers,
  type PreservedSvg,
  type PreservedSvgElement,
  projectLimits,
} from '#animation/document';

/** Artwork kept whole as one layer, `scale` times its own size: from the composition's corner on, or in its middle. */
export function preservedArtworkLayer(
  svg: PreservedSvg,
  project: AnimationProject,
  scale: number,
  keepViewport: boolean,
): Layer {
  if (listAllLayers(project).length >= projectLimits.layers)
    throw new Error('The project already contains 200 layers.');
  const [width, height] = [svg.width * scale, svg.height * scale];
  // The rectangle itself paints nothing. Positions mean the layer's middle: with `keepViewport`, a
  // 300 × 200 drawing at scale 2 measures 600 × 400 and stands at (300, 200), which puts its
  // corner at the origin.
  return createLayer('rectangle', project, {
    ...{ name: cutName(nameOf(svg.root), 100), width, height, cornerRadius: 0 },
    ...{ fill: 'none', stroke: 'none', strokeWidth: 0, svg },
    ...(keepViewport && { x: width / 2, y: height / 2 }),
  });
}

/** What the user has to know of artwork that stays whole. */
export function preservedArtworkNotes(root: PreservedSvgElement): string[] {
  return [
    'SVG appearance is preserved as one vector artwork layer. Position, scale, rotation, opacity and effects remain animatable; internal elements are not separate editable paths.',
    'Preserved SVG supports SVG, PNG and video export. Lottie/TGS requires individually editable compatible vector layers.',
    ...(findElement(root, 'text')
      ? [
          'SVG text uses fonts installed on this device. Convert text to outlines in the source file for identical appearance on every device.',
        ]
      : []),
  ];
}

/**
 * A title of nothing but spaces trims to an empty string, so `||` is needed to move on to the id.
 */
function nameOf(root: PreservedSvgElement): string {
  const title = findElement(root, 'title')?.children.join('').trim();
  return title || root.attrs.id || 'SVG artwork';
}

function findElement(element: PreservedSvgElement, tag: string): PreservedSvgElement | undefined {
  if (element.tag === tag) return element;
  for (const child of element.children) {
    const found = typeof child !== 'string' && findElement(child, tag);
    if (found) return found;
  }
  return undefined;
}
