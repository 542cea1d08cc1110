import { type AnimationProject, createProject, type Layer, parseProjectFile } from '#animation/document';
import { failureMessage, translate, withTexts } from '#platform';
import { nameLayers } from '../animate/nameLayers';
import { parseFigmaTransfer } from './FigmaTransfer';
import { prepareFigmaSvg } from './prepareFigmaSvg';

/** A frame from Figma as a project to animate, with all that the user should know of it. */
export async function figmaTransferToProject(text: string): Promise<{ project: AnimationProject; warnings: string[] }> {
  const transfer = parseFigmaTransfer(text);
  const formats = await withTexts(import('#animation/formats'));
  const { svg, names, hadFrameClip, warnings } = prepareFigmaSvg(transfer, formats);
  const { name: title, width, height } = transfer;
  const empty = { ...createProject(title), width, height, background: 'transparent' };
  const imported = importDrawing(() => formats.importSvg(svg, empty, { preserveViewport: true }));
  const project = { ...empty, ...nameLayers(imported, names) };
  const notes = isEditable(imported.layers) ? [groupsUnfolded, ...(hadFrameClip ? [frameClipRemoved] : [])] : [];
  return {
    project: parseProjectFile(JSON.stringify(project)),
    warnings: [...new Set([...transfer.warnings, ...warnings, ...imported.warnings, ...notes])],
  };
}

function importDrawing<Drawing>(read: () => Drawing): Drawing {
  try {
    return read();
  } catch (failure) {
    const reason = translate(failureMessage(failure));
    throw new Error(translate('Не удалось перенести вектор Figma: {reason}', { reason }), { cause: failure });
  }
}

/** What layers can't show stays one whole drawing. */
function isEditable(layers: readonly Layer[]): boolean {
  return !layers.some(({ svg }) => svg);
}

const groupsUnfolded = 'Группы Figma развёрнуты в отдельные редактируемые контуры. Порядок отрисовки сохранён.';
const frameClipRemoved = 'Удалена только прямоугольная обрезка фрейма, которая не скрывала ни одну фигуру.';
