/*
 * Opens one file according to the kind that `recognizeFile` finds. After Effects files go to their
 * sheet, and artwork or media go as events to a project that is already open. For the rest, the
 * reader in `readers` makes a project, which is opened for the account that began the import. JSON
 * needs a second decision by content, since it may be a UI kit, a Figma transfer, a Lottie
 * animation or a project. Refusals are thrown for the caller to show.
 */
import {
  type AnimationProject,
  createProject,
  largestProjectFile,
  parseProjectFile,
  projectLimits,
} from '#animation/document';
import { type FileKind, fileTitle, fire, recognizeFile, translate } from '#platform';
import type { Studio } from '../Studio';
import { checkFileSize } from './checkFileSize';
import { isUiKit, keepUiKit, readJson, reviewFigmaTransfer } from './createFigmaImports';

/** Opens a file of any known kind as a new project. Artwork, photos and videos join the project that is open in the editor. */
export async function openFile(studio: Studio, file: File): Promise<void> {
  const context = studio.state.account;
  // Comes before the size check because the limit depends on the kind.
  const kind = await recognizeFile(file);
  if (!kind) throw new Error('Выберите проект Frestovane (.vux.json) или SVG.');
  const isMedia = kind === 'picture' || kind === 'video';
  // Media may be larger: a project keeps less of them.
  if (!isMedia) checkFileSize(file, kind === 'json' ? largestProjectFile : projectLimits.bytes, 'Файл больше 8 МБ.');
  // Leaving here also narrows the type of `kind`, so that `readers` needs no entry for After
  // Effects.
  if (kind === 'afterEffects') return studio.pages.openOverlay('aepImport', { file, context });
  // JSON and stickers are not among these: they go to their readers even while a project is open.
  if (studio.state.openWork && (isMedia || kind === 'svg')) return joinOpenProject(studio, kind, file);

  const imported = await readers[kind](studio, file);
  // The reader has already shown the kit or the review, so there is no project to open.
  if (!imported) return;
  await studio.projects.openProject(imported.project, { context });
  if (imported.warnings) studio.pages.notify(imported.warnings);
}

async function joinOpenProject({ services }: Studio, kind: FileKind, file: File): Promise<void> {
  const { events } = services.surroundings;
  // An SVG travels as text, while pictures and videos travel as the file itself.
  if (kind === 'svg') fire(events, 'brindlarc-import-svg', { text: await file.text() });
  else fire(events, 'brindlarc-import-files', { files: [file] });
}

interface ImportedProject {
  project: AnimationProject;
  /** What the user should know about it, in one text. */
  warnings?: string;
}

/** A reader gives nothing when the file holds something else, which it has taken to its own place. */
type Reader = (studio: Studio, file: File) => Promise<ImportedProject | undefined>;

/**
 * The type demands a reader for each other kind, so a new `FileKind` won't compile until it has
 * one.
 */
const readers: Record<Exclude<FileKind, 'afterEffects'>, Reader> = {
  svg: readSvg,
  json: readJsonFile,
  sticker: async (studio, file) => readLottie(studio, new Uint8Array(await file.arrayBuffer()), file),
  picture: async ({ rooms }, file) => ({ project: await (await rooms.load('formats')).openPicture(file) }),
  async video({ rooms }, file) {
    const warnings: string[] = [];
    // Warnings arrive through the callback while the video is read, so they are joined only after
    // the wait.
    const project = await (await rooms.load('formats')).openVideo(file, (text) => warnings.push(text));
    return { project, warnings: warnings.join('\n') };
  },
};

async function readJsonFile(studio: Studio, file: File): Promise<ImportedProject | undefined> {
  const text = await file.text();
  const content = readJson(text);
  // The format is asked before the name: a kit called `a.vuxfigma.json` is still kept as a kit.
  if (isUiKit(content)) await keepUiKit(studio, text);
  else if (file.name.toLowerCase().endsWith('.vuxfigma.json') || content.format === 'frestovane-figma')
    await reviewFigmaTransfer(studio, text);
  else if (Array.isArray(content.layers) && typeof content.fr === 'number' && typeof content.v === 'string')
    return readLottie(studio, text, file);
  else return { project: parseProjectFile(text) };
  return undefined;
}

async function readLottie({ rooms }: Studio, source: string | Uint8Array, file: File): Promise<ImportedProject> {
  const { importLottie, refusedFileText } = await rooms.load('formats');
  const { project, warnings, errors } = await importLottie(source, { title: fileTitle(file) });
  // Without a project, the importer's errors are worded by `refusedFileText` and end the import.
  if (!project) throw new Error(refusedFileText(errors));
  return { project, warnings: warnings.join('\n') };
}

async function readSvg({ rooms }: Studio, file: File): Promise<ImportedProject> {
  const { importSvg } = await rooms.load('formats');
  // Replaces the background that `createProject` sets, so the artwork opens without one behind it.
  const project = { ...createProject(fileTitle(file)), background: 'transparent' };
  const { layers, compositions, warnings } = await importSvg(await file.text(), project);
  // Thrown before anything opens, as with an SVG that holds only blanks.
  if (!layers.length) throw new Error('SVG не содержит поддерживаемых векторных фигур.');
  return {
    project: { ...project, layers, compositions },
    warnings: warnings.map((warning) => translate(warning)).join(' '),
  };
}
