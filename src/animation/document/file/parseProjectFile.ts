import { cutName, isLargerThan, isRecord } from '#basics';
import { projectLimits } from '../checks/projectLimits';
import { validateProjectGraph } from '../checks/validateProjectGraph';
import { validateProjectImages } from '../checks/validateProjectImages';
import { duplicateProject } from '../compositions/duplicateProject';
import type { AnimationProject, Composition, CompositionFrame } from '../project/AnimationProject';
import { hasValidFrame } from './hasValidFrame';
import { normalizeProjectColor } from './normalizeProjectColor';
import { parseJson } from './parseJson';
import { type FileTotals, readFileLayer } from './readFileLayer';

/**
 * Reads a project written as JSON, whoever wrote it, or says why it can't be read.
 * All its identifiers are new, so that a file read twice gives two projects.
 */
export function parseProjectFile(text: string): AnimationProject {
  return readStoredProject(readJson(text));
}

/** The same for what the text says. */
export function readStoredProject(value: unknown): AnimationProject {
  const stored = readProject(value);
  validateProjectGraph(stored);
  const title = typeof stored.title === 'string' ? cutName(stored.title, 100) : 'Импортированный проект';
  const project = duplicateProject(stored, title);
  validateProjectImages(project);
  return project;
}

/** Bytes of a project's file, which may be laid out over many lines. How large the project is only its content says. */
export const largestProjectFile = 4 * projectLimits.bytes;

/** What the text of a project says, unless it is too long for one. */
export function readJson(text: string): unknown {
  const tooLarge = 'Проект слишком большой (лимит 8 МБ).';
  if (text.length > largestProjectFile) throw new Error(tooLarge);
  const mayBeTooLarge = isLargerThan(text, projectLimits.bytes);
  let value: unknown;
  try {
    value = parseJson(text);
  } catch {
    throw new Error(mayBeTooLarge ? tooLarge : 'Не удалось прочитать JSON проекта.');
  }
  if (mayBeTooLarge && isLargerThan(JSON.stringify(value), projectLimits.bytes)) throw new Error(tooLarge);
  return value;
}

function readProject(value: unknown): AnimationProject {
  if (!isProjectRecord(value)) throw new Error('Выберите проект Frestovane (.vux.json) или SVG.');
  if (!hasValidFrame(value)) throw new Error('Некорректный размер или длительность проекта.');
  const { compositions } = value;
  if (compositions !== undefined && !(Array.isArray(compositions) && compositions.length <= projectLimits.compositions))
    throw new Error('Некорректная библиотека композиций.');
  if (compositions && !compositions.every(isCompositionRecord)) throw new Error('Некорректные параметры композиции.');

  const totals: FileTotals = { effects: 0, keys: 0 };
  const readFrame = <Frame extends CompositionFrame>(frame: Frame): Frame => ({
    ...frame,
    background: normalizeProjectColor(frame.background),
    layers: frame.layers.map((layer) => readFileLayer(layer, frame.duration, totals)),
  });
  return { ...readFrame(value), ...(compositions && { compositions: compositions.map(readFrame) }) };
}

/** Like the next one it says more than it tests: the other fields are tested after it. */
function isProjectRecord(value: unknown): value is AnimationProject {
  return isRecord(value) && value.schemaVersion === 1 && isLayerList(value.layers);
}

function isCompositionRecord(value: unknown): value is Composition {
  return (
    isRecord(value) &&
    typeof value.name === 'string' &&
    value.name.length <= 100 &&
    hasValidFrame(value) &&
    isLayerList(value.layers)
  );
}

function isLayerList(value: unknown): boolean {
  return Array.isArray(value) && value.length <= projectLimits.layers;
}
