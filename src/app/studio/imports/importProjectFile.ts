/*
 * Opens one file by the ending of its name and, for what is left, by its content as JSON. Readers
 * for Lottie and SVG bring their results into one shape, which `open` turns into a new project
 * with any warnings as a notice. After Effects files, UI kits and Figma transfers go to their own
 * places instead. Failures are thrown to the caller.
 */
import { type AnimationProject, createProject, parseProjectFile } from '#animation/document';
import { translate } from '../../texts/translate';
import type { Studio } from '../Studio';
import { checkFileSize } from './checkFileSize';
import { addUiKit, isUiKit, readJson, reviewFigmaTransfer } from './figmaImports';

/** Opens a file of any known kind as a new project. An SVG joins the project that is open in the editor. */
export async function importProjectFile(studio: Studio, file: File): Promise<void> {
  // Taken before the first wait, so the project opens for the account that began the import.
  const context = studio.state.account;
  checkFileSize(file, 8_000_000, 'Файл больше 8 МБ.');
  const name = file.name.toLowerCase();
  // The file is handed over unread, together with the account it belongs to.
  if (name.endsWith('.aep')) return studio.pages.openOverlay('aepImport', { file, context });

  const open = async ({ project, warnings }: ImportedProject) => {
    await studio.projects.openProject(project, { context });
    if (warnings) studio.pages.notify(warnings);
  };
  if (name.endsWith('.tgs')) return open(await readLottie(studio, new Uint8Array(await file.arrayBuffer()), file.name));
  const text = await file.text();
  if (name.endsWith('.svg')) {
    // With work open, only an event carrying the text is sent, and no new project is made.
    if (!studio.state.openWork) return open(await readSvg(studio, text, file.name));
    const { events } = studio.services.surroundings;
    events.dispatchEvent(new CustomEvent('brindlarc-import-svg', { detail: { text } }));
    return;
  }

  // Text that isn't a JSON object yields no fields, fails the tests below and ends in
  // `parseProjectFile`.
  const content = readJson(text);
  if (isUiKit(content)) return addUiKit(studio, text);
  if (name.endsWith('.vuxfigma.json') || content.format === 'frestovane-figma')
    return reviewFigmaTransfer(studio, text);
  // `{"layers":[],"fr":30,"v":"5.7"}` counts as Lottie; without `v` it is read as a project.
  const isLottie = Array.isArray(content.layers) && typeof content.fr === 'number' && typeof content.v === 'string';
  await open(isLottie ? await readLottie(studio, text, file.name) : { project: parseProjectFile(text), warnings: '' });
}

interface ImportedProject {
  project: AnimationProject;
  /** What the user should know about it, in one text. */
  warnings: string;
}

async function readLottie({ rooms }: Studio, source: string | Uint8Array, title: string): Promise<ImportedProject> {
  const { importLottie } = await rooms.load('formats');
  const { project, warnings, errors } = await importLottie(source, { title });
  // The reasons become the error's message, one to a line.
  if (!project) throw new Error(errors.join('\n'));
  return { project, warnings: warnings.join('\n') };
}

async function readSvg({ rooms }: Studio, text: string, fileName: string): Promise<ImportedProject> {
  const { importSvg } = await rooms.load('formats');
  const project = createProject(fileName.replace(/\.svg$/i, ''));
  const { layers, compositions, warnings } = await importSvg(text, project);
  // An SVG without usable layers is refused here, before an empty project could open.
  if (!layers.length) throw new Error('SVG не содержит поддерживаемых векторных фигур.');
  return {
    project: { ...project, layers, ...(compositions && { compositions }) },
    warnings: warnings.map((warning) => translate(warning)).join(' '),
  };
}
