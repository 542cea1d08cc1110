import { type AnimationProject, projectLimits, storeCompositionView } from '#animation/document';
import { isLottieJson } from '../clipboard/foreignTexts';
import { mergeClipboardProject } from '../clipboard/mergeClipboardProject';
import { parseEditorClipboard } from '../clipboard/parseEditorClipboard';
import type { Editor } from '../Editor';
import { type FileKind, fileKind } from './fileKind';
import { readImage } from './importImages';
import { readLottie } from './readLottie';
import { readSvg } from './readSvg';

/** The view with what the file holds on top. */
export async function readFile(editor: Editor, file: File, view: AnimationProject): Promise<AnimationProject> {
  const kind = fileKind(file);
  if (!kind) throw new Error('Для сброса в холст используйте SVG или изображение.');
  const read = await readers[kind](editor, file, view);
  if (read.layers.length === view.layers.length) throw new Error('Файл не содержит объектов.');
  return read;
}

type Reader = (editor: Editor, file: File, view: AnimationProject) => Promise<AnimationProject>;

const readers: Record<FileKind, Reader> = {
  async svg(editor, file, view) {
    if (file.size > 8 * 1024 * 1024) throw new Error('SVG превышает 8 МБ.');
    return readSvg(editor, await file.text(), view);
  },
  async project(editor, file, view) {
    if (file.size > projectLimits.bytes) throw new Error('Файл больше 8 МБ.');
    return mergeClipboardProject(view, await readProject(editor, file)).view;
  },
  image: async (editor, file, view) => ({ ...view, layers: [...view.layers, await readImage(editor, file, view)] }),
  async video({ state }, file, view) {
    const { importClip } = await import('#animation/formats');
    const project = storeCompositionView(state.project, view, state.compositionId);
    return importClip([file], { view, project, time: state.time, fps: 24 });
  },
};

async function readProject(editor: Editor, file: File): Promise<AnimationProject> {
  if (/\.tgs$/i.test(file.name)) return readLottie(editor, new Uint8Array(await file.arrayBuffer()), file.name);
  const text = await file.text();
  const copied = parseEditorClipboard(text);
  if (copied?.kind === 'layers') return copied.project;
  if (isLottieJson(text)) return readLottie(editor, text, file.name);
  throw new Error('Выберите проект Frestovane (.vux.json) или SVG.');
}
