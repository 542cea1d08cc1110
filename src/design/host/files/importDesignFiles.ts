import { findCanvasRefusal } from '#basics';
import type { Editor } from '#design/editor';
import { usedImages, validateImageSize } from '#design/formats';
import { designLimits, getAxisAlignedWorldBounds, type Point, rectCenter } from '#design/scene';
import { fileTitle, recognizeFile } from '#platform';
import { sanitizeDesignSvg } from './sanitizeDesignSvg';

/** Brings pictures and SVG files onto the canvas, all or none, each a little further down. */
export async function importDesignFiles(
  editor: Editor,
  files: readonly File[],
  isCurrent: () => boolean,
  point?: Point,
): Promise<void> {
  if (files.length > designLimits.addedFiles) throw new Error('Добавляйте не больше 12 файлов за один раз.');
  for (const file of files) await checkFile(file);
  const place = point ?? usualPlace(editor);
  const { graph } = editor;
  const known = new Set(graph.images.keys());
  const selectedBefore = [...editor.state.selectedIds];
  const neighbours = neighboursAt(editor, place);
  const imported: string[] = [];
  editor.undo.beginBatch('Import files');
  try {
    for (const [k, file] of files.entries()) {
      editor.select(neighbours);
      const content = await readContent(editor, file);
      if (!isCurrent()) throw new DOMException('Import cancelled', 'AbortError');
      const [x, y] = [place.x + 24 * k, place.y + 24 * k];
      const isPlaced = await (typeof content === 'string'
        ? editor.pasteSVG(content, x, y)
        : editor.placeFiles([content], x, y));
      const ids = [...editor.state.selectedIds].filter((id) => !neighbours.includes(id));
      if (isPlaced === false) throw new Error('Не удалось прочитать SVG.');
      // Photos that were taken upright are drawn anew.
      if (!ids.length)
        throw new Error(findCanvasRefusal('offscreen') ?? 'Не удалось декодировать изображение. Проверьте файл.');
      const name = fileTitle(file);
      if (typeof content === 'string' && name && ids.length === 1) editor.updateNodeWithUndo(ids[0], { name });
      imported.push(...ids);
    }
  } catch (failure) {
    editor.undo.rollbackBatch();
    editor.select(selectedBefore);
    for (const hash of [...graph.images.keys()]) if (!known.has(hash)) graph.images.delete(hash);
    throw failure;
  }
  editor.select(imported);
  editor.undo.commitBatch();
  lastImports.set(editor, { imported, neighbours });
  // Photos are larger than a screen, and their handles would lie outside.
  if (!point) editor.revealNodes(imported, 8);
}

/** In the middle of the frame that is selected, if that can be seen, or else of the view. */
function usualPlace(editor: Editor): Point {
  const { graph, state } = editor;
  const view = editor.viewCenter();
  const parent = graph.getNode(editor.getInsertionParent());
  if (!parent || parent.id === state.currentPageId) return view;
  const middle = rectCenter(getAxisAlignedWorldBounds(parent, graph));
  const corner = editor.screenToCanvas(0, 0);
  const isInView = (['x', 'y'] as const).every(
    (axis) => Math.abs(middle[axis] - view[axis]) < view[axis] - corner[axis],
  );
  return isInView ? middle : view;
}

/** What the last files that came in left selected, and what was selected while they did. */
const lastImports = new WeakMap<Editor, { imported: readonly string[]; neighbours: readonly string[] }>();

/** What is selected while files come in, and so takes them or stands beside them. Never the last files themselves, nor a frame that lies elsewhere. */
function neighboursAt(editor: Editor, { x, y }: Point): readonly string[] {
  const { graph, state } = editor;
  const last = lastImports.get(editor);
  const isUntouched =
    last?.imported.length === state.selectedIds.size && last.imported.every((id) => state.selectedIds.has(id));
  if (last && isUntouched) editor.select(last.neighbours);
  const parentId = editor.getInsertionParent();
  const isAtPlace = parentId === state.currentPageId || graph.isPointInNode(parentId, x, y);
  return isAtPlace ? [...editor.state.selectedIds] : [];
}

async function checkFile(file: File): Promise<void> {
  const { size, name, type } = file;
  if (!/\.(?:svg|png|jpe?g|webp)$/i.test(name) && !/^image\/(?:svg\+xml|png|jpeg|webp)$/.test(type)) {
    // Knows for some of them what helps.
    await recognizeFile(file);
    throw new Error('Поддерживаются SVG, PNG, JPEG и WebP.');
  }
  if (!size || size > designLimits.addedFileBytes) throw new Error('Выберите изображение до 8 МиБ.');
}

/** Clean SVG text, or a picture under its true type. */
async function readContent({ graph }: Editor, file: File): Promise<string | File> {
  if (/\.svg$/i.test(file.name) || file.type === 'image/svg+xml')
    return sanitizeDesignSvg(await file.text(), usedImages(graph).values());
  const bytes = new Uint8Array(await file.arrayBuffer());
  const { mime: type } = validateImageSize(bytes);
  return new File([bytes], file.name, { type });
}
