import {
  type AnimationProject,
  beyondFile,
  createProject,
  listAllLayers,
  longestPictureSide,
  projectLimits,
  projectSize,
  readBack,
} from '#animation/document';
import { cutName, Matrix2D } from '#basics';
import type { Editor } from '#design/editor';
import { checkDesignLimits, computeContentBounds, renderNodesToSVG, type SvgOutlines } from '#design/formats';
import { svgOutlines } from '#design/render';
import { type DesignNode, roundTo, type SceneGraph } from '#design/scene';
import { withTexts } from '#platform';
import { childElements, type PreservedSvgElement } from '#svg';
import { loadFontsOf } from '../files/loadFontsOf';
import { animationTitle } from './animationTitle';
import { chooseGroups } from './chooseGroups';
import { collectAnimationRoots } from './collectAnimationRoots';
import { createDrawingReader } from './createDrawingReader';
import { type DrawnPart, joinParts } from './DrawnPart';
import { inSlices, joinLines } from './joinLines';
import { openLoneFrame } from './openLoneFrame';
import { partsToLayers } from './partsToLayers';
import { readParts } from './readParts';
import { shrinkPictures } from './shrinkPictures';
import { longestSide, wholeSide } from './wholeSide';

/** What is selected, or everything on the page, as an animation to begin with. */
export async function designToAnimationProject(
  editor: Pick<Editor, 'graph' | 'state' | 'renderer' | 'loadFontsForNodes'>,
  title: string,
): Promise<{ project: AnimationProject; warnings: string[] }> {
  const { graph, state } = editor;
  checkDesignLimits(graph);
  const roots = collectAnimationRoots(graph, state.currentPageId, state.selectedIds);
  if (!roots.length) throw new Error('Добавьте объекты на страницу или выделите нужный фрейм.');
  const [smallPictures] = await Promise.all([shrinkPictures(graph, roots), loadFontsOf(editor, roots)]);
  const bounds = computeContentBounds(graph, roots);
  // To draw all of a large page takes a while.
  if (bounds && ![bounds.maxX - bounds.minX, bounds.maxY - bounds.minY].every(isSide))
    throw new Error(overhangIn(graph, roots) ?? 'Для анимации выберите фрейм размером до 4096 × 4096 px.');
  const { renderer } = editor;
  const outlines =
    renderer &&
    withinLimits(
      svgOutlines(renderer, graph, { longestSide: longestPictureSide, format: 'WEBP' }),
      countLetters(graph, roots),
    );
  const layers = new Map<string, DesignNode>();
  const svg = renderNodesToSVG(graph, roots, {
    xmlDeclaration: false,
    layers,
    smallPictures,
    ...(outlines && { outlines }),
  });
  if (!svg) throw new Error('В выбранных объектах нет видимого содержимого.');
  // As layers it will be no smaller.
  checkDetails(svg.length);
  const drawing = new DOMParser().parseFromString(svg, 'image/svg+xml').documentElement;
  const [width, height] = ['width', 'height'].map((side) => Number(drawing.getAttribute(side)));
  const { importSvg } = await withTexts(import('#animation/formats'));
  const empty = {
    ...createProject(animationTitle(graph, roots, title)),
    width: wholeSide(width),
    height: wholeSide(height),
    background: 'transparent',
  };
  // Letters may stick out of the box of their text, and then the drawing begins with them.
  const drawn = computeContentBounds(graph, roots, outlines?.ink);
  const toCanvas = Matrix2D.translated(-(drawn?.minX ?? 0), -(drawn?.minY ?? 0));
  const parts = joinNeighbours(openLoneFrame(readParts(drawing, graph, layers, toCanvas), empty));
  const imported = partsToLayers(parts, chooseGroups(parts), empty, createDrawingReader(drawing, empty, importSvg));
  if (!imported.layers.length) throw new Error('Не удалось перенести видимые объекты в анимацию.');
  const whole = { ...empty, ...imported };
  checkDetails(projectSize(whole));
  const project = readBack(whole);
  const hasLess = listAllLayers(project).some(({ svg }) => svg && countShapes(svg.root) > 1);
  const isWithinFrame = graph.getNodes(roots).some(({ parentId }) => !isOpenGround(graph.getNode(parentId ?? '')));
  return {
    project,
    warnings: [
      ...(isWithinFrame ? [selectionNote] : []),
      ...(hasLess ? [pictureNote, ...blendNotes([...layers.values()])] : []),
    ],
  };
}

/** Letters are most of what large tables draw: once they alone are too much, the rest needn't be drawn. */
function withinLimits({ text, ink, ...outlines }: Required<SvgOutlines>, letters: number): SvgOutlines {
  let [drawn, bytes] = [0, 0];
  const known = new Map<DesignNode, ReturnType<typeof text>>();
  const areasOf = (node: DesignNode) => {
    if (known.has(node)) return known.get(node);
    const areas = text(node);
    known.set(node, areas);
    drawn += node.text.length;
    for (const { d } of areas ?? []) bytes += d.length;
    if (bytes > projectLimits.bytes) checkDetails((bytes / drawn) * letters);
    return areas;
  };
  return {
    ...outlines,
    text: areasOf,
    ink(node) {
      if (node.type === 'TEXT') areasOf(node);
      return ink(node);
    },
  };
}

/** Pages and their sections, on which whole frames lie. */
function isOpenGround(parent: DesignNode | undefined): boolean {
  return parent?.type === 'CANVAS' || parent?.type === 'SECTION';
}

/** Of all texts that are shown. */
function countLetters(graph: SceneGraph, ids: readonly string[]): number {
  return ids.reduce((sum, id) => {
    const node = graph.getNode(id);
    return node?.visible ? sum + node.text.length + countLetters(graph, node.childIds) : sum;
  }, 0);
}

function checkDetails(bytes: number): void {
  if (bytes > projectLimits.bytes)
    throw new Error('Для анимации здесь слишком много деталей. Выделите отдельный фрейм или меньше слоёв.', {
      cause: beyondFile(bytes),
    });
}

/** What to do about a lone frame that would fit if it cut what it holds. */
function overhangIn(graph: SceneGraph, roots: readonly string[]): string | undefined {
  const [frame, ...others] = graph.getNodes(roots);
  if (others.length || !frame.childIds.length || ![frame.width, frame.height].every(isSide)) return undefined;
  const name = cutName(frame.name, 40);
  return `Слои выходят далеко за края «${name}», а анимация вмещает до 4096 × 4096 px. Включите «Обрезать содержимое» или подвиньте их.`;
}

/** Names the first layer that mixes with those below it, since these became a picture with it. */
function blendNotes(layers: readonly DesignNode[]): string[] {
  const mixed = layers.find(({ blendMode, fills }) =>
    [blendMode, ...fills.map((fill) => fill.visible && fill.blendMode)].some((mode) => mode && !plainModes.has(mode)),
  );
  if (!mixed) return [];
  return [`У слоя «${cutName(mixed.name, 40)}» режим наложения, поэтому он стал одной картинкой с тем, что под ним.`];
}

const plainModes: ReadonlySet<string> = new Set(['NORMAL', 'PASS_THROUGH']);

/** As the drawing says it, to a hundredth. */
function isSide(length: number): boolean {
  const side = roundTo(length, 2);
  return side > 0 && side <= longestSide;
}

/** A photo alone has nothing within that anybody would look for. */
function countShapes(element: PreservedSvgElement): number {
  if (element.tag === 'defs') return 0;
  const inner = childElements(element);
  return inner.length ? inner.reduce((sum, each) => sum + countShapes(each), 0) : 1;
}

/** Nobody finds one of hundreds of layers, and an animation can't hold many more. */
function joinNeighbours(parts: readonly DrawnPart[]): readonly DrawnPart[] {
  if (parts.length <= mostParts) return parts;
  const joined = joinLines(parts, mostParts);
  return inSlices(joined, Math.ceil(joined.length / mostParts)).map(joinParts);
}

const mostParts = 160;
const selectionNote = 'В анимацию вошло только выделенное. Чтобы анимировать весь фрейм, выделите его.';
const pictureNote = 'Часть слоёв стала картинками: их можно двигать, но не править внутри.';
