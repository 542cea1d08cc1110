import { bytesToBase64 } from '#basics';
import { type CanvasRenderer, renderNodesToImage } from '#design/render';
import { type DesignNode, type Paint, SceneGraph, solidPaint } from '#design/scene';
import { comparePictures, type PictureDifference } from './pictures';

/** How far the layers of a page are from the outlines that their file has of them, those that differ most first. */
export async function outlineDifferences(
  renderer: CanvasRenderer,
  graph: SceneGraph,
  pageId: string,
): Promise<({ from: string } & PictureDifference)[]> {
  const found: ({ from: string } & PictureDifference)[] = [];
  const known = new Set<string>();
  for (const node of layersOn(graph, pageId)) {
    const stored = storedShape(node);
    if (!stored || known.size > mostShapes) continue;
    // Icons and boxes repeat themselves.
    const shape = [node.type, node.width, node.height, ...stored.map(({ commandsBlob }) => commandsBlob.join())].join();
    if (known.has(shape)) continue;
    known.add(shape);
    const margin = Math.ceil(2 + Math.max(0, ...node.strokes.map(({ weight }) => 2 * weight)));
    const size = { width: Math.ceil(node.width) + 2 * margin, height: Math.ceil(node.height) + 2 * margin };
    const draw = (fields: Partial<DesignNode>, type: DesignNode['type']) => {
      const own = new SceneGraph();
      const [page] = own.getPages();
      const frame = own.createNode('FRAME', page.id, { ...size, fills: [], clipsContent: true });
      own.createNode(type, frame.id, { ...fields, x: margin, y: margin });
      const png = renderNodesToImage(renderer, own, page.id, [frame.id], { format: 'PNG', scale: 1 });
      return `data:image/png;base64,${bytesToBase64(png ?? new Uint8Array())}`;
    };
    const { width, height } = node;
    const [fills, strokes] = [node.fills, node.strokes].map((paints) => paints.filter(({ visible }) => visible));
    const black = <Kind extends Paint>(paint: Kind): Kind => ({ ...paint, ...solidPaint(ink) });
    const alone = {
      ...lookOf(node),
      fills: fills.slice(0, 1).map(black),
      strokes: node.strokes.filter((each) => strokes.includes(each)).map(black),
    };
    const expected = { width, height, fills: [solidPaint(ink)], fillGeometry: stored };
    const difference = await comparePictures(draw(alone, node.type), draw(expected, 'VECTOR'), size);
    if (isNoticeable(difference)) found.push({ from: `${node.type} “${node.name}”`, ...difference });
  }
  return found.sort((one, other) => other.mean - one.mean).slice(0, 5);
}

const ink = { r: 0, g: 0, b: 0, a: 1 };
const mostShapes = 300;
/** A thin line beside its place differs in no whole area. */
const isNoticeable = ({ area, mean }: PictureDifference) => area > 100 || mean > 4;
/** Larger ones have the same edges as small ones, and take long to draw. */
const longestSide = 1000;

function layersOn(graph: SceneGraph, parentId: string): DesignNode[] {
  return graph.getChildren(parentId).flatMap((node) => (node.visible ? [node, ...layersOn(graph, node.id)] : []));
}

/** What the file says that a layer covers; nothing where it says that in a way of its own. */
function storedShape(node: DesignNode): DesignNode['fillGeometry'] | undefined {
  const { type, fills, strokes, fillGeometry, strokeGeometry, width, height } = node;
  if (['TEXT', 'BOOLEAN_OPERATION', 'GROUP', 'SECTION'].includes(type) || Math.max(width, height) > longestSide)
    return undefined;
  const isFilled = fills.some(({ visible }) => visible);
  const shown = strokes.filter(({ visible }) => visible);
  // The outline of a stroke on one side reaches to both. Within a filled shape it adds nothing.
  const isAround = shown.some(({ align }) => align === 'CENTER') || type === 'LINE';
  if (!isAround && shown.some(({ align }) => align === 'OUTSIDE' || !isFilled)) return undefined;
  const paths = [...(isFilled ? fillGeometry : []), ...(isAround ? strokeGeometry : [])];
  return paths.length && paths.every(({ commandsBlob }) => commandsBlob.length) ? paths : undefined;
}

/** A layer as it is drawn, upright and by itself. */
function lookOf(node: DesignNode): Partial<DesignNode> {
  const { id: _id, parentId: _parent, childIds: _children, source: _source, type: _type, ...look } = node;
  return {
    ...look,
    rotation: 0,
    flipX: false,
    flipY: false,
    opacity: 1,
    blendMode: 'NORMAL',
    effects: [],
    isMask: false,
    layoutMode: 'NONE',
  };
}
