import type { AnimationProject, Composition, Layer } from '../project/AnimationProject';
import { listAllLayers } from '../project/projectLayers';
import { mostPointsOf, tooMuchOf } from './isTooComplex';
import { projectLimits } from './projectLimits';
import { validateProjectMedia } from './validateProjectMedia';
import { validateSourceTime } from './validateSourceTime';
import { validateVectorGeometry } from './validateVectorGeometry';

/** Refuses a project that is too big to stay fluid, or whose compositions contain each other. Every changed or incoming project passes here. */
export function validateProjectGraph(project: AnimationProject): void {
  const library = compositionsById(project);
  const layers = listAllLayers(project);
  if (layers.length > projectLimits.layers)
    throw new Error('Во всём проекте может быть до 200 слоёв, включая композиции.', {
      cause: `слоёв: ${layers.length}`,
    });
  for (const layer of layers) {
    checkLayerOnce(layer);
    if (layer.compositionId !== undefined && !library.has(layer.compositionId))
      throw new Error('Слой ссылается на отсутствующую композицию.');
  }
  const tooMuch = tooMuchOf(project);
  if (tooMuch)
    throw new Error(
      mostPointsOf(project) === projectLimits.points
        ? 'Превышен лимит проекта: 20 000 ключей, 200 эффектов или 20 000 точек.'
        : 'Превышен лимит проекта: 20 000 ключей, 200 эффектов или 40 000 точек.',
      { cause: tooMuch },
    );
  countDrawnLayers(project.layers, library, []);
  for (const composition of library.values()) countDrawnLayers(composition.layers, library, [composition.id]);
  validateProjectMedia(project);
}

type Library = ReadonlyMap<string, Composition>;

function compositionsById({ compositions = [] }: AnimationProject): Library {
  if (!Array.isArray(compositions) || compositions.length > projectLimits.compositions)
    throw new Error('Допустимо до 32 композиций.');
  const library = new Map<string, Composition>();
  for (const composition of compositions) {
    const id = composition?.id;
    if (typeof id !== 'string' || !id || id.length > 150 || library.has(id) || !Array.isArray(composition.layers))
      throw new Error('Некорректный или повторяющийся идентификатор композиции.');
    library.set(id, composition);
  }
  return library;
}

/** A layer never changes in place, so it has to pass only once. */
function checkLayerOnce(layer: Layer): void {
  if (checkedLayers.has(layer)) return;
  validateSourceTime(layer);
  validateVectorGeometry(layer);
  checkedLayers.add(layer);
}

const checkedLayers = new WeakSet<Layer>();

/** How many layers one drawing of the list visits, `open` being the compositions that it lies in. Ends as soon as there are too many. */
function countDrawnLayers(layers: readonly Layer[], library: Library, open: string[]): number {
  if (open.length > projectLimits.nesting) throw new Error('Вложенность композиций ограничена 8 уровнями.');
  let count = layers.length;
  for (const { compositionId } of layers) {
    const composition = compositionId !== undefined && library.get(compositionId);
    if (!composition) continue;
    if (open.includes(composition.id)) throw new Error('Композиция не может содержать себя: обнаружен цикл.');
    count += countDrawnLayers(composition.layers, library, [...open, composition.id]);
    if (count > projectLimits.drawnLayers)
      throw new Error('Слишком много вложенных экземпляров композиции (лимит 1000).');
  }
  return count;
}
