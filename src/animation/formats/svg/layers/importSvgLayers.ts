/*
 * Runs the editable import from prepared artwork to finished layers. Lengths are made plain, a
 * reading is started on that tree, and the walk from the root returns the top layers while it
 * fills the reading's compositions and warnings. The totals and the project graph are checked
 * after the walk, when everything new is known. A failure throws before anything is returned, and
 * `project` isn't assigned to here.
 */
import {
  type AnimationProject,
  countLayerPoints,
  listAllLayers,
  mostPointsOf,
  validateProjectGraph,
} from '#animation/document';
import { joinAffines, scaling, translation } from '#basics';
import { withPlainLengths } from '#svg';
import type { SvgArtwork } from '../document/SvgArtwork';
import { placeOnCanvas } from '../placeOnCanvas';
import type { SvgImportResult } from '../SvgImportResult';
import { svgPresentationDefaults } from '../style/SvgStyle';
import { elementToLayers } from './elementToLayers';
import { startSvgReading } from './SvgReading';

/**
 * Turns plain vector artwork into editable layers, one for each shape, and refuses everything that they can't show exactly.
 * It keeps its own size from the composition's corner on, or is fitted into the middle.
 */
export function importSvgLayers(
  { svg, viewBox }: SvgArtwork,
  project: AnimationProject,
  preserveViewport: boolean,
): SvgImportResult {
  const root = withPlainLengths(svg.root, viewBox);
  const reading = startSvgReading(root, project, viewBox);
  const { compositions, warnings } = reading;
  const { x, y, scale } = placeOnCanvas(viewBox, project, preserveViewport);
  // The last translation applies first and brings the view box's corner to the origin. With a view
  // box from x = 10, scale 2 and a placement at 5, the point 12 goes to 2, then 4, then 9.
  const transform = [translation(x, y), scaling(scale, scale), translation(-viewBox.x, -viewBox.y)].reduce(joinAffines);
  const layers = elementToLayers(reading, root, transform, svgPresentationDefaults);
  if (!layers.length) throw new Error('The SVG contains no visible supported vector shapes.');
  const library = [...(project.compositions ?? []), ...compositions];
  // Layers inside the new compositions are added separately, because `layers` holds just the
  // instances that show them.
  const points = [...listAllLayers(project), ...layers, ...compositions.flatMap((composition) => composition.layers)]
    .map(countLayerPoints)
    .reduce((sum, count) => sum + count, 0);
  if (points > mostPointsOf({ compositions: library }))
    throw new Error('Imported vectors exceed the project point limit.');
  validateProjectGraph({ ...project, layers, compositions: library });

  if (!preserveViewport)
    warnings.add(
      'SVG artwork was fitted to 85% of the canvas. Shapes remain editable; grouped opacity is available inside imported compositions.',
    );
  if (compositions.length) warnings.add('Open an imported group in Compositions to edit its individual vector layers.');
  // The set is copied last, so that it includes what the walk and the lines above added.
  return { layers, compositions, warnings: [...warnings] };
}
