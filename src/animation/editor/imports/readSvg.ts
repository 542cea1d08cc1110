import {
  type AnimationProject,
  compositionAsProject,
  storeCompositionView,
  withoutLeftGroups,
} from '#animation/document';
import { translate, withTexts } from '#platform';
import type { Editor } from '../Editor';
import type { ImportWork } from './importIntoView';
import { withSamePlaces } from './withSamePlaces';

/**
 * The view with the artwork's shapes on top, at their own size and place, unless they shall fill the canvas. What lies in the middle of a page that is larger
 * than the view would be outside of it, and comes into the middle.
 */
export async function readSvg(
  { state: { project, compositionId } }: Editor,
  { tell }: Pick<ImportWork, 'tell'>,
  text: string,
  view: AnimationProject,
  preserveViewport = true,
): Promise<AnimationProject> {
  const { importSvg } = await withTexts(import('#animation/formats'));
  const kept = withoutLeftGroups(storeCompositionView(project, view, compositionId), compositionId);
  const { width, height, ...imported } = importSvg(text, compositionAsProject(kept, compositionId), {
    preserveViewport,
  });
  const { layers, warnings } = imported;
  if (!layers.length) throw new Error('SVG не содержит поддерживаемых векторных фигур.');
  for (const warning of warnings) tell(translate(warning));
  if (!warnings.length) tell(translate('Импортировано слоёв: {v0}', { v0: layers.length }));
  const compositions = [...(view.compositions ?? []), ...imported.compositions];
  const isLarger = width > view.width || height > view.height;
  const placed =
    preserveViewport && isLarger
      ? withSamePlaces({ ...view, width, height, layers, compositions }, view).layers
      : layers;
  return { ...view, layers: [...view.layers, ...placed], compositions };
}
