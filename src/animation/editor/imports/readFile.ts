/*
 * Recognizes what kind of file was chosen and passes it to the reader of that kind in `readers`. A
 * reader gives back the whole view with the new layers in it, not just the layers, and the result
 * is returned here for the caller to commit. Whatever keeps a file out is thrown as an error whose
 * text is meant for the user.
 */
import {
  type AnimationProject,
  largestProjectFile,
  parseProjectFile,
  projectLimits,
  storeCompositionView,
} from '#animation/document';
import { type FileKind, fileTitle, isDesignFile, recognizeFile, withTexts } from '#platform';
import { isLottieJson } from '../clipboard/foreignTexts';
import { parseEditorClipboard } from '../clipboard/parseEditorClipboard';
import type { Editor } from '../Editor';
import { startOfNew } from '../playback/startOfNew';
import { addToView } from './addToView';
import { readImage } from './createImageImports';
import type { ImportWork } from './importIntoView';
import { readLottie } from './readLottie';
import { readSvg } from './readSvg';

/** The view with what the file holds on top. */
export async function readFile(
  editor: Editor,
  file: File,
  view: AnimationProject,
  work: ImportWork,
): Promise<AnimationProject> {
  const kind = await recognizeFile(file);
  // Asked before the check for an unknown kind, so that a design file gets its own advice instead
  // of the general refusal.
  if (await isDesignFile(file))
    throw new Error(
      'Дизайн .fig открывается на странице «Дизайн». Нажмите там «Анимировать», скопируйте слои и вставьте их сюда.',
    );
  if (!kind) throw new Error('Для сброса в холст используйте SVG или изображение.');
  const read = await readers[kind](editor, file, view, work);
  // Readers add to the layers of the view, so an equal count means that nothing came in: 5 layers
  // before and 5 after is an error.
  if (read.layers.length === view.layers.length) throw new Error('Файл не содержит объектов.');
  return read;
}

type Reader = (editor: Editor, file: File, view: AnimationProject, work: ImportWork) => Promise<AnimationProject>;

const readers: Record<FileKind, Reader> = {
  async svg(editor, file, view, work) {
    // Checked before the text is read, so that a huge file never gets into memory. The limit is
    // 8,388,608 bytes, and a file of exactly that size still passes.
    if (file.size > 8 * 1024 * 1024) throw new Error('SVG превышает 8 МБ.');
    return readSvg(editor, work, await file.text(), view);
  },
  async json(editor, file, view, work) {
    checkSize(file, largestProjectFile);
    const text = await file.text();
    // Three kinds of JSON arrive here. Lottie is asked for first, then layers copied from an
    // editor, and what is neither must parse as a project file.
    if (isLottieJson(text)) return addToView(editor, view, await readLottie(work, text, fileTitle(file)));
    const copied = parseEditorClipboard(text);
    if (copied?.kind !== 'layers') return addToView(editor, view, parseProjectFile(text));
    return addToView(editor, view, copied.project, !copied.isWhole);
  },
  async sticker(editor, file, view, work) {
    checkSize(file);
    const bytes = new Uint8Array(await file.arrayBuffer());
    return addToView(editor, view, await readLottie(work, bytes, fileTitle(file)));
  },
  async afterEffects() {
    throw new Error('Проект After Effects открывается отдельно: «Добавить», затем «SVG или проект».');
  },
  picture: async (editor, file, view) => ({ ...view, layers: [...view.layers, await readImage(editor, file, view)] }),
  async video({ state }, file, view, work) {
    const { importVideo } = await withTexts(import('#animation/formats'));
    // The view goes back into the project first, so that the video import gets a project that
    // agrees with the view beside it.
    const project = storeCompositionView(state.project, view, state.compositionId);
    return importVideo(file, { view, project, time: startOfNew(state), ...work }, work.tell);
  },
};

function checkSize(file: File, largest: number = projectLimits.bytes): void {
  if (file.size > largest) throw new Error('Файл больше 8 МБ.');
}
