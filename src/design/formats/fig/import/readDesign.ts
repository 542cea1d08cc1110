import type { SceneGraph } from '#design/scene';
import { checkFigFile } from '../container/checkFigFile';
import { MAX_EXPANDED_LAYERS, tooManyLayers } from '../instances/expandSource';
import { openFigReaderSession } from '../session/openFigReaderSession';
import { checkDesignLimits } from './checkDesignLimits';

export interface ImportedDesign {
  readonly graph: SceneGraph;
  /** What of the file the design doesn't have, each once. */
  readonly warnings: readonly string[];
}

/** Checks a .fig file and reads all its pages. */
export function readDesign(bytes: Uint8Array): ImportedDesign {
  const warnings = new Set<string>();
  const warn = (text: string) => () => {
    warnings.add(text);
  };
  const { graph, pages, loadPage } = openFigReaderSession(bytes, {
    message: checkFigFile(bytes),
    readsAllPages: true,
    derivedBounds: true,
    onUnsupportedResource: warn('Некоторые ресурсы Figma не поддерживаются движком дизайна. Оригинал .fig сохранён.'),
    onUnresolvedBinding: warn('Некоторые связи с переменными Figma не удалось восстановить.'),
    onUnresolvedProperty: warn('Некоторые переопределения компонентов Figma не удалось восстановить.'),
    onUnresolvedAssignment: warn('Некоторые назначения компонентов Figma не удалось восстановить.'),
    onMissingComponent: warn('В .fig отсутствуют исходники некоторых компонентов.'),
    onMissingSlotContent: warn('В .fig отсутствует содержимое некоторых слотов компонентов.'),
  });
  for (const { id } of pages) {
    loadPage(id);
    if (graph.nodes.size > MAX_EXPANDED_LAYERS) throw new Error(tooManyLayers);
  }
  checkDesignLimits(graph);
  return { graph, warnings: [...warnings] };
}
