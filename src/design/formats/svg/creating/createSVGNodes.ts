import { BLACK, type BlendMode, type DesignNode, type SceneGraph, solidPaint } from '#design/scene';
import { plainId } from '#svg';
import { computeGroupFit } from '../groups/computeGroupFit';
import type {
  PreparedSvgImport,
  SvgClip,
  SvgElementRecord,
  SvgImportPath,
  SvgImportText,
} from '../reading/PreparedSvgImport';
import { prepareSVGImport, type SvgReadingOptions } from '../reading/prepareSVGImport';
import { createVectorFromNetwork } from '../vectors/createVectorFromNetwork';
import { vectorPaintProperties } from '../vectors/svgStrokes';
import { createSvgTextNodes } from './createSvgTextNodes';

export interface SvgNodeOptions {
  readonly name?: string;
  readonly x?: number;
  readonly y?: number;
  /** Also makes a container for an SVG that shows nothing. */
  readonly keepEmpty?: boolean;
}

/** Makes layers of SVG text, in one frame or group under the parent; null for text that is no SVG and for one that shows nothing. */
export function createSVGNodes(
  graph: SceneGraph,
  parentId: string,
  svgText: string,
  options: SvgReadingOptions & SvgNodeOptions = {},
): DesignNode | null {
  const prepared = prepareSVGImport(svgText, options);
  return prepared && createSVGNodesFromImport(graph, parentId, prepared, options);
}

export function createSVGNodesFromImport(
  graph: SceneGraph,
  parentId: string,
  prepared: PreparedSvgImport,
  { name, x = 0, y = 0, keepEmpty = false }: SvgNodeOptions = {},
): DesignNode | null {
  const { width, height, sized } = prepared;
  for (const [hash, file] of prepared.images) if (!graph.images.has(hash)) graph.images.set(hash, file);
  const shared = { name: name ?? prepared.name ?? (sized ? 'Frame' : 'Group'), x, y };
  const container = sized
    ? graph.createNode('FRAME', parentId, { ...shared, width, height, fills: [], clipsContent: true })
    : graph.createNode('GROUP', parentId, shared);
  try {
    const fitted = new Set<string>();
    buildContent(graph, container.id, prepared, fitted);
    computeGroupFit(graph, fitted);
    if (sized) for (const { id } of graph.getChildren(container.id)) graph.updateNode(id, scaledWithFrame);
  } catch (failure) {
    graph.deleteNode(container.id);
    throw failure;
  }
  if (graph.getNode(container.id)?.childIds.length || keepEmpty) return graph.getNode(container.id) ?? null;
  graph.deleteNode(container.id);
  return null;
}

/** Makes everything in the order in which it is drawn, in the groups of the SVG. Until the `fitted` ones are so at the end, all of them lie at (0, 0). */
function buildContent(
  graph: SceneGraph,
  containerId: string,
  { paths, texts }: Pick<PreparedSvgImport, 'paths' | 'texts'>,
  fitted: Set<string>,
): void {
  const levels: { readonly key: number; readonly id: string }[] = [];

  for (const item of inDrawingOrder(paths, texts)) {
    const around = item.elements.slice(0, -1);
    const own = item.elements[item.elements.length - 1];
    const shared = around.findIndex(({ key }, depth) => levels[depth]?.key !== key);
    levels.length = shared < 0 ? around.length : shared;
    for (const record of around.slice(levels.length)) {
      const parentId = withinClips(currentParent(), record, item.clips);
      const group = { name: record.name ?? 'Group', ...look(record), ...atOrigin };
      levels.push({ key: record.key, id: graph.createNode('GROUP', parentId, group).id });
    }
    const parentId = withinClips(currentParent(), own, item.clips);
    if ('pieces' in item) for (const id of createSvgTextNodes(graph, parentId, item, look(own))) fitted.add(id);
    else
      createVectorFromNetwork(graph, parentId, item.vectorNetwork, {
        ...named(own),
        ...look(own),
        ...vectorPaintProperties(item),
      });
    fitted.add(parentId);
  }

  function currentParent(): string {
    return levels.at(-1)?.id ?? containerId;
  }

  /** The parent itself, or a group in it for each of the record's clips, which cuts all that follows. Only the outermost reaches what lies below. */
  function withinClips(parentId: string, record: SvgElementRecord, clips: readonly SvgClip[] = []): string {
    const blendModeIn = (around: string) => (around === parentId ? record.blendMode : 'PASS_THROUGH');
    return record.clips.reduce((around, k) => withinClip(around, clips[k], blendModeIn(around)), parentId);
  }

  function withinClip(parentId: string, { id: clipId, shapes, fading }: SvgClip, blendMode: BlendMode): string {
    if (!shapes.length && !fading?.paths.length) return parentId;
    const { id } = graph.createNode('GROUP', parentId, { name: 'Clip path group', blendMode, ...atOrigin });
    const mask = {
      name: plainId(clipId),
      isMask: true,
      maskType: fading?.maskType ?? ('VECTOR' as const),
      ...atOrigin,
    };
    const maskId = graph.createNode('GROUP', id, mask).id;
    for (const shape of shapes) createVectorFromNetwork(graph, maskId, shape, { fills: [black] });
    if (fading) buildContent(graph, maskId, { paths: fading.paths, texts: [] }, fitted);
    fitted.add(maskId);
    return id;
  }
}

/** The frame is the size of the drawing: whoever pulls at it wants all of that larger or smaller, and nothing cut. */
const scaledWithFrame = { horizontalConstraint: 'SCALE', verticalConstraint: 'SCALE' } as const;
const atOrigin = { x: 0, y: 0 };
const black = solidPaint(BLACK);

function named({ name }: SvgElementRecord): Partial<DesignNode> {
  return name ? { name } : {};
}

function look({ opacity, visible, blendMode }: SvgElementRecord): Partial<DesignNode> {
  return { opacity, visible, blendMode };
}

function* inDrawingOrder(
  paths: readonly SvgImportPath[],
  texts: readonly SvgImportText[],
): Iterable<SvgImportPath | SvgImportText> {
  let next = 0;
  for (let index = 0; index <= paths.length; index++) {
    while (texts[next]?.pathIndex === index) yield texts[next++];
    if (index < paths.length) yield paths[index];
  }
}
