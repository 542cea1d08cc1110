import {
  type AnimationProject,
  countLayerPoints,
  listAllLayers,
  type PreservedSvgElement,
  projectLimits,
  validateProjectGraph,
} from '#animation/document';
import { joinTransforms, scaling, translation } from '../geometry/transforms';
import type { SvgImportResult } from '../SvgImportResult';
import { svgPresentationDefaults } from '../style/SvgStyle';
import { fittingScale, type Viewport } from '../svgViewport';
import { elementToLayers } from './elementToLayers';
import { startSvgReading } from './SvgReading';

/**
 * Turns plain vector artwork into editable layers, one for each shape, and refuses everything that they can't show exactly.
 * It keeps its own size from the composition's corner on, or is fitted into the middle.
 */
export function importSvgLayers(
  root: PreservedSvgElement,
  project: AnimationProject,
  viewBox: Viewport,
  keepViewport = false,
): SvgImportResult {
  const reading = startSvgReading(root, project, viewBox);
  const { compositions, warnings } = reading;
  const { x, y, width, height } = viewBox;
  const scale = keepViewport ? 1 : fittingScale(viewBox, project);
  const corner = keepViewport
    ? translation(0, 0)
    : translation((project.width - width * scale) / 2, (project.height - height * scale) / 2);
  const transform = joinTransforms(joinTransforms(corner, scaling(scale, scale)), translation(-x, -y));
  const layers = elementToLayers(reading, root, transform, svgPresentationDefaults);
  if (!layers.length) throw new Error('The SVG contains no visible supported vector shapes.');
  const library = [...(project.compositions ?? []), ...compositions];
  const points = [...listAllLayers(project), ...layers, ...compositions.flatMap((composition) => composition.layers)]
    .map(countLayerPoints)
    .reduce((sum, count) => sum + count, 0);
  if (points > (library.length ? projectLimits.pointsWithCompositions : projectLimits.points))
    throw new Error('Imported vectors exceed the project point limit.');
  validateProjectGraph({ ...project, layers, compositions: library });

  if (!keepViewport)
    warnings.add(
      'SVG artwork was fitted to 85% of the canvas. Shapes remain editable; grouped opacity is available inside imported compositions.',
    );
  if (compositions.length) warnings.add('Open an imported group in Compositions to edit its individual vector layers.');
  return { layers, compositions, warnings: [...warnings] };
}
