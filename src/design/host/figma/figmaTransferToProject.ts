/*
 * Turns the text of a transfer into a project in a fixed order: parse, check and clean the SVG,
 * import it, then give the layers their Figma names back. When a frame clip was removed, a second
 * import with room around the frame can tell whether the edges still cut a shape. Warnings from
 * all steps are gathered without duplicates.
 */
import { type AnimationProject, createProject, type Layer, readBack } from '#animation/document';
import { failureMessage, translate, withTexts } from '#platform';
import { parseFigmaTransfer } from './FigmaTransfer';
import { nameLayers } from './nameLayers';
import { prepareFigmaSvg } from './prepareFigmaSvg';

/** A frame from Figma as a project to animate, with all that the user should know of it. */
export async function figmaTransferToProject(text: string): Promise<{ project: AnimationProject; warnings: string[] }> {
  const transfer = parseFigmaTransfer(text);
  const formats = await withTexts(import('#animation/formats'));
  const { svg, names, hadFrameClip, warnings } = prepareFigmaSvg(transfer, formats);
  const { name: title, width, height } = transfer;
  const empty = { ...createProject(title), width, height, background: 'transparent' };
  const imported = importDrawing(() => formats.importSvg(svg, empty, { preserveViewport: true }));
  // The removed clip would have cut at the frame's edges. If the layers are editable only with
  // room around them, those edges do cut a shape, and the import is refused.
  if (hadFrameClip && !isEditable(imported.layers) && isEditable(importWithRoom(svg, empty, formats)))
    throw new Error(
      'Фрейм Figma обрезает часть фигуры. Такой clipping пока нельзя перенести без изменения изображения.',
    );
  // Named only now, because the importer's names are the new ids by which the map is keyed.
  const project = { ...empty, ...nameLayers(imported, names) };
  // Both notes speak of separate outlines, so they are left out where a layer remained a whole
  // drawing.
  const notes = isEditable(imported.layers) ? [groupsUnfolded, ...(hadFrameClip ? [frameClipRemoved] : [])] : [];
  return {
    project: readBack(project),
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

/** The layers with as much room around the frame as it is large: its edges cut nothing there. */
function importWithRoom(
  svg: string,
  { width, height, ...project }: AnimationProject,
  { importSvg, readSvgDocument, writeSvgDocument }: typeof import('#animation/formats'),
): readonly Layer[] {
  // A frame of 320 × 640 gets a canvas of 960 × 1920 and the viewBox "-320 -640 960 1920", which
  // leaves one full frame free on each side.
  const room = { width: 3 * width, height: 3 * height };
  const root = readSvgDocument(svg);
  root.setAttribute('viewBox', `${-width} ${-height} ${room.width} ${room.height}`);
  // Width and height grow with the viewBox, so one SVG unit stays one pixel.
  for (const [side, length] of Object.entries(room)) root.setAttribute(side, String(length));
  return importSvg(writeSvgDocument(root), { ...project, ...room }, { preserveViewport: true }).layers;
}

/** What layers can't show stays one whole drawing. */
function isEditable(layers: readonly Layer[]): boolean {
  return !layers.some(({ svg }) => svg);
}

const groupsUnfolded = 'Группы Figma развёрнуты в отдельные редактируемые контуры. Порядок отрисовки сохранён.';
const frameClipRemoved = 'Удалена только прямоугольная обрезка фрейма, которая не скрывала ни одну фигуру.';
