import {
  type AnimationProject,
  compositionAsProject,
  storeCompositionView,
  withoutLeftGroups,
} from '#animation/document';
import { translate, withTexts } from '#platform';
import type { Editor } from '../Editor';
import type { ImportWork } from './importIntoView';

/** The view with the artwork's shapes on top, at their own size unless they shall fill the canvas. */
export async function readSvg(
  { state: { project, compositionId } }: Editor,
  { tell }: Pick<ImportWork, 'tell'>,
  text: string,
  view: AnimationProject,
  preserveViewport = true,
): Promise<AnimationProject> {
  const { importSvg } = await withTexts(import('#animation/formats'));
  const kept = withoutLeftGroups(storeCompositionView(project, view, compositionId), compositionId);
  const { layers, compositions, warnings } = importSvg(text, compositionAsProject(kept, compositionId), {
    preserveViewport,
  });
  if (!layers.length) throw new Error('SVG не содержит поддерживаемых векторных фигур.');
  for (const warning of warnings) tell(translate(warning));
  if (!warnings.length) tell(translate('Импортировано слоёв: {v0}', { v0: layers.length }));
  return {
    ...view,
    layers: [...view.layers, ...layers],
    compositions: [...(view.compositions ?? []), ...compositions],
  };
}
