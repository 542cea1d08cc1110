import type { AnimationProject } from '#animation/document';
import { translate, withTexts } from '#platform';
import type { Editor } from '../Editor';

/** The view with the artwork's shapes on top, at their own size unless they shall fill the canvas. */
export async function readSvg(
  { screen }: Editor,
  text: string,
  view: AnimationProject,
  preserveViewport = true,
): Promise<AnimationProject> {
  const { importSvg } = await withTexts(import('#animation/formats'));
  const { layers, compositions, warnings } = importSvg(text, view, { preserveViewport });
  if (!layers.length) throw new Error('SVG не содержит поддерживаемых векторных фигур.');
  if (warnings.length) screen.notify(warnings.map((warning) => translate(warning)).join(' '));
  return {
    ...view,
    layers: [...view.layers, ...layers],
    compositions: [...(view.compositions ?? []), ...compositions],
  };
}
