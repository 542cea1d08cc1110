import { type AnimationProject, createProject, cutName, parseProjectFile } from '#animation/document';
import type { SvgImportResult } from '#animation/formats';
import type { Editor } from '#design/editor';
import { checkDesignLimits, renderNodesToSVG } from '#design/formats';
import { canFlattenTree, flattenPath } from '#design/render';
import type { DesignNode, SceneGraph } from '#design/scene';
import { withTexts } from '#platform';
import { importInPieces } from './importInPieces';
import { nameLayers } from './nameLayers';
import { shrinkPictures } from './shrinkPictures';

/** What is selected, or everything on the page, as an animation to begin with. */
export async function designToAnimationProject(
  { graph, state, renderer }: Pick<Editor, 'graph' | 'state' | 'renderer'>,
  title: string,
): Promise<{ project: AnimationProject; warnings: string[] }> {
  checkDesignLimits(graph);
  const roots = collectAnimationRoots(graph, state.currentPageId, state.selectedIds);
  if (!roots.length) throw new Error('Добавьте объекты на страницу или выделите нужный фрейм.');
  const layerNames = new Map<string, string>();
  const textOutline = (node: DesignNode) => {
    // Emoji have no outline, so that text stays one.
    const isOutlined = renderer && canFlattenTree(renderer, node, graph);
    const outline = isOutlined ? flattenPath(renderer, { ...node, strokes: [] }, graph) : null;
    const data = outline?.toSVGString();
    outline?.delete();
    return data;
  };
  const smallPictures = await shrinkPictures(graph, roots);
  const svg = renderNodesToSVG(graph, roots, { xmlDeclaration: false, layerNames, textOutline, smallPictures });
  if (!svg) throw new Error('В выбранных объектах нет видимого содержимого.');
  const [width, height] = ['width', 'height'].map((side) => Number(new RegExp(` ${side}="([^"]*)"`).exec(svg)?.[1]));
  if (![width, height].every((side) => side > 0 && side <= largestSide))
    throw new Error('Для анимации выберите фрейм размером до 4096 × 4096 px.');
  const { importSvg } = await withTexts(import('#animation/formats'));
  const empty = {
    ...createProject(cutName(title.trim(), 100) || 'Дизайн'),
    width: wholeSide(width),
    height: wholeSide(height),
    background: 'transparent',
  };
  let whole: SvgImportResult;
  try {
    whole = importSvg(svg, empty, { preserveViewport: true });
  } catch (failure) {
    // Nobody who animates a page has heard of its SVG.
    throw roots.length > 1 ? new Error(tooMuch, { cause: failure }) : failure;
  }
  const pieces = whole.layers.some((layer) => layer.svg) ? importInPieces(svg, empty, importSvg) : undefined;
  const imported = pieces ? { ...pieces, warnings: [pictureNote] } : whole;
  if (!imported.layers.length) throw new Error('Не удалось перенести видимые объекты в анимацию.');
  const project = { ...empty, ...nameLayers(imported, layerNames) };
  return { project: parseProjectFile(JSON.stringify(project)), warnings: imported.warnings };
}

const largestSide = 4096;
const tooMuch = 'Для одной анимации здесь слишком много. Выделите один фрейм.';
const pictureNote = 'Часть слоёв стала картинками: их можно двигать, но не править внутри.';

function wholeSide(side: number): number {
  return Math.max(16, Math.ceil(side));
}

/** The selected layers that can be seen, or all of the page, without those within others; the first lies at the bottom. */
export function collectAnimationRoots(graph: SceneGraph, pageId: string, selectedIds: ReadonlySet<string>): string[] {
  const page = graph.getNode(pageId);
  if (!page) throw new Error('Страница дизайна не найдена.');
  const candidates = selectedIds.size ? selectedIds : new Set(page.childIds);
  const rootsBelow = (id: string): string[] => {
    if (candidates.has(id) && graph.getNode(id)?.visible) return [id];
    return graph.getChildren(id).flatMap((child) => rootsBelow(child.id));
  };
  return page.childIds.flatMap(rootsBelow);
}
