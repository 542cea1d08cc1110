/*
 * Wraps parsed artwork in a single rectangle layer that paints nothing itself and carries the
 * drawing in its `svg` field. Room for one more layer is checked first, then the placement on the
 * canvas gives the layer its box. The name and the note about fonts depend on a depth-first search
 * of the element tree. No compositions are made.
 */
import { type AnimationProject, createLayer, listAllLayers, projectLimits } from '#animation/document';
import { cutName } from '#basics';
import { childElements, type PreservedSvgElement } from '#svg';
import type { SvgArtwork } from './document/SvgArtwork';
import { placeOnCanvas } from './placeOnCanvas';
import type { SvgImportResult } from './SvgImportResult';

/** The artwork as one layer, which shows all that a browser would. */
export function importWholeSvg(
  { svg }: SvgArtwork,
  project: AnimationProject,
  preserveViewport: boolean,
): SvgImportResult {
  if (listAllLayers(project).length >= projectLimits.layers)
    throw new Error('The project already contains 200 layers.');
  const { x, y, scale } = placeOnCanvas(svg, project, preserveViewport);
  // The placement gives a corner, while a layer stands on its middle: artwork 200 wide at scale
  // 0.5 from x = 30 becomes a layer 100 wide at x = 80.
  const [width, height] = [svg.width * scale, svg.height * scale];
  const layer = createLayer('rectangle', project, {
    name: cutName(nameOf(svg.root), 100),
    width,
    height,
    cornerRadius: 0,
    x: x + width / 2,
    y: y + height / 2,
    fill: 'none',
    stroke: 'none',
    strokeWidth: 0,
    svg,
  });
  const warnings = findElement(svg.root, 'text') ? [...wholeNotes, fontNote] : wholeNotes;
  return { layers: [layer], compositions: [], warnings };
}

const wholeNotes = [
  'SVG appearance is preserved as one vector artwork layer. Position, scale, rotation, opacity and effects remain animatable; internal elements are not separate editable paths.',
  'Preserved SVG supports SVG, PNG and video export. Lottie/TGS requires individually editable compatible vector layers.',
];
const fontNote =
  'SVG text uses fonts installed on this device. Convert text to outlines in the source file for identical appearance on every device.';

function nameOf(root: PreservedSvgElement): string {
  const title = findElement(root, 'title')?.children.join('').trim();
  // A blank title is trimmed to nothing and counts as none, so the `id` is tried next and then the
  // fixed name.
  return title || root.attrs.id || 'SVG artwork';
}

/** The first with something in it. */
function findElement(element: PreservedSvgElement, tag: string): PreservedSvgElement | undefined {
  if (element.tag === tag && element.children.length) return element;
  for (const child of childElements(element)) {
    const found = findElement(child, tag);
    if (found) return found;
  }
  return undefined;
}
