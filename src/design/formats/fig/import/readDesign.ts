/*
 * Turns the bytes of a .fig file into a scene graph with all its pages, and gathers a set of
 * warnings on the way. The bytes are checked first, and the result feeds the session, which
 * reports incomplete spots through callbacks. Pages then load one after another into the shared
 * graph, and only the filled graph is tested against the limits and for its pictures.
 */
import { designLimits, type SceneGraph } from '#design/scene';
import type { KnownIds } from '../assembly/addNode';
import { checkFigFile } from '../container/checkFigFile';
import { isFullyShown } from '../images/imageLimits';
import { usedImages } from '../images/usedImages';
import { tooManyLayers } from '../instances/expandSource';
import { openFigReaderSession } from '../session/openFigReaderSession';
import { checkDesignLimits } from './checkDesignLimits';

export interface ImportedDesign {
  readonly graph: SceneGraph;
  /** What of the file the design doesn't have, each once. */
  readonly warnings: readonly string[];
}

/** Checks a .fig file and reads all its pages. */
export function readDesign(bytes: Uint8Array, knownIds?: KnownIds): ImportedDesign {
  const warnings = new Set<string>();
  // Calling this only prepares a callback; the text is added when that runs. Diagnostics passed to
  // it are ignored, so a hundred unresolved bindings still give one warning.
  const warn = (text: string) => () => {
    warnings.add(text);
  };
  const warnOfUnsupported = warn('Некоторые ресурсы Figma не поддерживаются движком дизайна. Оригинал .fig сохранён.');
  const { graph, pages, loadPage } = openFigReaderSession(bytes, {
    message: checkFigFile(bytes),
    readsAllPages: true,
    ...(knownIds && { knownIds }),
    derivedBounds: true,
    onUnsupportedResource: warnOfUnsupported,
    onUnresolvedBinding: warn('Некоторые связи с переменными Figma не удалось восстановить.'),
    onSurplusLooks: warn('У некоторых слоёв больше 50 заливок, обводок или эффектов. Открыты верхние 50.'),
    onUnresolvedProperty: warn('Некоторые переопределения компонентов Figma не удалось восстановить.'),
    onUnresolvedAssignment: warn('Некоторые назначения компонентов Figma не удалось восстановить.'),
    onMissingComponent: warn('В .fig отсутствуют исходники некоторых компонентов.'),
    onMissingSlotContent: warn('В .fig отсутствует содержимое некоторых слотов компонентов.'),
  });
  for (const { id } of pages) {
    loadPage(id);
    // Counted after each page, so a file that is too large stops before its remaining pages are
    // read. Exactly the limit still passes.
    if (graph.nodes.size > designLimits.layers) throw new Error(tooManyLayers);
  }
  checkDesignLimits(graph);
  if (![...usedImages(graph).values()].every(isFullyShown)) warnOfUnsupported();
  return { graph, warnings: [...warnings] };
}
