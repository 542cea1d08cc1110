import { clamp } from '#basics';
import type { Editor } from '#design/editor';
import { type PictureRoom, pictureRoom, usedImages } from '#design/formats';
import { designLimits, type Point } from '#design/scene';
import { fileTitle, recognizeFile, takeEach } from '#platform';
import { placeOfComing } from './placeOfComing';
import { sanitizeDesignSvg } from './sanitizeDesignSvg';

/**
 * Brings pictures and SVG files onto the canvas, each a little further down. Answers which pictures couldn't come, and why; a drawing that can't come
 * takes the others along.
 */
export async function importDesignFiles(
  editor: Editor,
  files: readonly File[],
  isCurrent: () => boolean,
  point?: Point,
): Promise<string> {
  if (files.length > designLimits.addedFiles) throw new Error('Добавляйте не больше 12 файлов за один раз.');
  const selectedBefore = [...editor.state.selectedIds];
  const coming = placeOfComing(editor, point);
  const { neighbours } = coming;
  const { graph } = editor;
  const known = new Set(graph.images.keys());
  const dropPictures = (isLeft: (hash: string) => boolean) => {
    for (const hash of [...graph.images.keys()]) if (!known.has(hash) && isLeft(hash)) graph.images.delete(hash);
  };
  const imported: string[] = [];
  const room = await pictureRoom(graph, files);
  const take = async (file: File, k: number) => {
    await checkFile(file);
    editor.select(neighbours);
    const { x, y } = coming.at(k);
    const ids = await placeFile(editor, file, { x, y, room, neighbours, isCurrent });
    imported.push(...ids);
  };
  let refused = '';
  editor.undo.beginBatch('Import files');
  try {
    refused = await takeEach(files, take);
  } catch (failure) {
    editor.undo.rollbackBatch();
    editor.select(selectedBefore);
    dropPictures(() => true);
    throw failure;
  }
  if (refused) {
    const used = usedImages(graph);
    dropPictures((hash) => !used.has(hash));
  }
  bringIntoFrame(editor, imported, coming.aside);
  editor.select(imported);
  editor.undo.commitBatch();
  coming.note(imported);
  // Photos are larger than a screen, and their handles would lie outside.
  if (!point) editor.revealNodes(imported, 8);
  return refused;
}

/** What is as wide or as high as its frame lies whole in it, wherever it came. The others keep their way `aside`. */
function bringIntoFrame({ graph, updateNodeWithUndo }: Editor, ids: readonly string[], aside: number): void {
  const nodes = graph.getNodes(ids);
  const [first] = nodes;
  const frame = first && graph.parentOf(first);
  if (!frame || !['FRAME', 'COMPONENT'].includes(frame.type) || frame.layoutMode !== 'NONE') return;
  const [across, down] = [frame.width - first.width, frame.height - first.height];
  if (Math.min(across, down) >= 1) return;
  const inside = (start: number, room: number) => clamp(start - aside, 0, Math.max(0, room)) + aside;
  const way = { x: inside(first.x, across) - first.x, y: inside(first.y, down) - first.y };
  for (const { id, x, y } of nodes) updateNodeWithUndo(id, { x: x + way.x, y: y + way.y });
}

interface FilePlace extends Point {
  readonly room: PictureRoom;
  /** What is selected while it comes. */
  readonly neighbours: readonly string[];
  isCurrent(): boolean;
}

/** The layers that came of the file. */
async function placeFile(
  editor: Editor,
  file: File,
  { x, y, room, neighbours, isCurrent }: FilePlace,
): Promise<string[]> {
  const stopIfGone = () => {
    if (!isCurrent()) throw new DOMException('Import cancelled', 'AbortError');
  };
  const placed = () => [...editor.state.selectedIds].filter((id) => !neighbours.includes(id));
  if (!isDrawing(file)) {
    // Its bytes tell which kind of picture it is, whatever its name does.
    const picture = new File([file], file.name, { type: 'image/png' });
    const refuse = (failure: unknown) => {
      throw failure;
    };
    await editor.placeFiles([picture], x, y, { room, refuse });
    stopIfGone();
    return placed();
  }
  const drawing = sanitizeDesignSvg(await file.text(), usedImages(editor.graph).values());
  stopIfGone();
  const isRead = await editor.pasteSVG(drawing, x, y);
  const ids = placed();
  if (!isRead || !ids.length) throw new Error('Не удалось прочитать SVG.');
  const name = fileTitle(file);
  if (name && ids.length === 1) editor.updateNodeWithUndo(ids[0], { name });
  return ids;
}

function isDrawing({ name, type }: File): boolean {
  return /\.svg$/i.test(name) || type === 'image/svg+xml';
}

async function checkFile(file: File): Promise<void> {
  const { size, name, type } = file;
  if (isDrawing(file)) {
    if (!size || size > designLimits.addedFileBytes) throw new Error('Выберите SVG до 4 МиБ без внешних ресурсов.');
    return;
  }
  // Knows for some kinds of photos what helps.
  await recognizeFile(file);
  if (!/\.(?:png|jpe?g|webp)$/i.test(name) && !/^image\/(?:png|jpeg|webp)$/.test(type))
    throw new Error('Поддерживаются SVG, PNG, JPEG и WebP.');
}
