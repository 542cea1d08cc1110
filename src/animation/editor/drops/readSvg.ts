import type { AnimationProject } from '#animation/document';
import type { Editor } from '../Editor';
import { importers } from './importers';

/** The view with the artwork's shapes on top, at their own size unless they shall fill the canvas. */
export async function readSvg(
  { screen }: Editor,
  text: string,
  view: AnimationProject,
  preserveViewport = true,
): Promise<AnimationProject> {
  const reader = await importers.svg?.();
  if (!reader) throw new Error('SVG пока нельзя добавить в открытый проект.');
  const { layers, compositions, warnings } = reader.importSvg(text, view, { preserveViewport });
  if (!layers.length) throw new Error('SVG не содержит поддерживаемых векторных фигур.');
  if (warnings.length) screen.notify(warnings.join(' '));
  return {
    ...view,
    layers: [...view.layers, ...layers],
    compositions: [...(view.compositions ?? []), ...compositions],
  };
}
