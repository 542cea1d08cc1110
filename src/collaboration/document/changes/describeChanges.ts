/*
 * Picks one label for a list of changes, from the most telling case to the vaguest; the first that
 * fits wins. One edit often touches several paths, so the order of the questions matters.
 */
import type { CollaborationChange } from './CollaborationChange';

/** What the history calls these changes. */
export function describeChanges(changes: readonly CollaborationChange[]): string {
  // Asked first because adding or removing a layer changes `layerOrder` too and would otherwise
  // pass for a reordering.
  const layer = changes.find(({ path }) => path.length === 4 && path[2] === 'layers');
  if (layer) {
    if (!layer.beforeExists) return 'Добавление слоя';
    return layer.afterExists ? 'Изменение слоя' : 'Удаление слоя';
  }
  const isAbout = (...steps: readonly string[]) =>
    changes.some(({ path }) => path.some((step) => steps.includes(step)));
  // Comes before effects, since the keys of an effect have both words in their path.
  if (isAbout('tracks')) return 'Изменение ключевых кадров';
  if (isAbout('effects', 'effectOrder')) return 'Изменение эффектов';
  if (isAbout('layerOrder')) return 'Изменение порядка слоёв';
  const field = changes.length === 1 && fieldLabels.get(changes[0].path.at(-1) ?? '');
  if (field) return field;
  return changes.every(isAboutComposition) ? 'Изменение композиции' : 'Изменение слоёв';
}

/**
 * Three steps reach a field such as `compositions/$root/width`; a single layer takes four.
 */
function isAboutComposition({ path }: CollaborationChange): boolean {
  return path[0] === 'compositionOrder' || (path[0] === 'compositions' && path.length <= 3);
}

const fieldLabels = new Map(
  Object.entries({
    title: 'Название проекта',
    name: 'Название слоя',
    x: 'Позиция X',
    y: 'Позиция Y',
    opacity: 'Прозрачность',
    rotation: 'Поворот',
    scaleX: 'Масштаб X',
    scaleY: 'Масштаб Y',
    anchorX: 'Опорная точка X',
    anchorY: 'Опорная точка Y',
    visible: 'Видимость слоя',
    fill: 'Заливка',
    stroke: 'Обводка',
    strokeWidth: 'Ширина обводки',
  }),
);
