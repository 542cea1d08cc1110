/*
 * Draws each chosen component at time 0 as SVG, imports that into a new scene graph as a frame,
 * and serializes the graph into a design. Frames get their background and layer names after the
 * import. Between the stages `check` asks whether the result is still wanted; if not, it throws
 * and no document is returned.
 */
import { type AnimationProject, evaluateScene, projectToSvg } from '#animation/document';
import { createPauses } from '#basics';
import { checkDesignLimits, createSVGNodes, readDesignAhead, serializeDesign } from '#design/formats';
import { type Paint, parseColor, SceneGraph, solidPaint } from '#design/scene';
import type { DesignDocument } from '../../designs/DesignDocument';
import { newDesign } from '../../designs/newDesign';
import { chosenComponents } from '../chosenComponents';
import { parseUiKit } from '../parseUiKit';
import type { UiKit } from '../UiKit';

/** A design with the first frame of each chosen component, side by side on one page. */
export async function vectorKitToDesign(
  given: UiKit,
  componentIds: readonly string[],
  isCurrent: () => boolean = () => true,
): Promise<{ document: DesignDocument; warnings: string[] }> {
  const check = () => {
    if (!isCurrent()) throw new Error('Открытие набора отменено.');
  };
  check();
  // The kit goes through the parser as text, and everything below uses the parsed result, not
  // `given`.
  const kit = parseUiKit(JSON.stringify(given));
  const chosen = chosenComponents(kit, componentIds);
  const title = kit.metadata.name;
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  graph.updateNode(page.id, { name: title });

  // The choice can't be empty here, as `chosenComponents` would have thrown. Seven components give
  // three columns; widths of 100 and 240 give cells 304 wide, so frames don't overlap.
  const columns = Math.ceil(Math.sqrt(chosen.length));
  const cellWidth = Math.max(...chosen.map(({ project }) => project.width)) + gap;
  const cellHeight = Math.max(...chosen.map(({ project }) => project.height)) + gap;
  const warnings = new Set<string>();
  const pause = createPauses();
  for (const [k, { name, project }] of chosen.entries()) {
    check();
    // The background is left out because the frame gets it as a fill below.
    const svg = projectToSvg(project, 0, { namespace: `kit-${k}`, background: false });
    if (isDrawnOtherwise.test(svg))
      warnings.add(
        'Некоторые эффекты, изображения или градиенты обводки могут отличаться в дизайне. Исходный набор сохранён.',
      );
    if (isAnimated(project))
      warnings.add('В дизайн перенесён начальный кадр компонентов. Ключи анимации остаются в исходном наборе.');
    const place = { x: (k % columns) * cellWidth, y: Math.floor(k / columns) * cellHeight };
    const frame = createSVGNodes(graph, page.id, svg, { name, ...place, keepEmpty: true });
    if (!frame) throw new Error('Не удалось перенести компонент UI Kit в дизайн.');
    graph.updateNode(frame.id, { fills: backgroundFills(project.background) });
    nameLayers(graph, frame.id, project);
    // Limits are checked after each component, not just at the end.
    checkDesignLimits(graph);
    await pause();
  }
  check();
  const bytes = await serializeDesign(graph);
  check();
  await readDesignAhead(bytes);
  check();
  return { document: newDesign(title, bytes), warnings: [...warnings] };
}

const gap = 64;
/**
 * Only strokes painted through `url(` count; fills painted that way don't match.
 */
const isDrawnOtherwise = /<(?:filter|image|mask)[\s>]|\sstroke="url\(/;

/**
 * A layer that starts after 0 counts as animated even without keys.
 */
function isAnimated({ layers }: AnimationProject): boolean {
  return layers.some(
    ({ tracks, inPoint, effects = [] }) =>
      inPoint > 0 || [tracks, ...effects.map((effect) => effect.tracks)].some((keys) => Object.keys(keys).length > 0),
  );
}

/** SVG has no names. Where each layer has become one of the frame's, they have theirs again. */
function nameLayers(graph: SceneGraph, frameId: string, project: AnimationProject): void {
  // Names are matched by position, so with unequal counts they might land on the wrong layers; the
  // frame's layers then keep the names they have.
  const shown = evaluateScene(project).at(0);
  const layers = graph.getChildren(frameId);
  if (layers.length !== shown.length) return;
  for (const [k, { id }] of layers.entries()) graph.updateNode(id, { name: shown[k].original.name });
}

function backgroundFills(background: string): Paint[] {
  if (background === 'transparent' || background === 'none') return [];
  return [solidPaint(parseColor(background))];
}
