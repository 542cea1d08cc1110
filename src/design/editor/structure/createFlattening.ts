import type { Path } from 'canvaskit-wasm';
import { pathDataToVectorNetwork } from '#design/formats';
import {
  areaPath,
  type CanvasRenderer,
  canFlattenTree,
  flattenPath,
  hasStrokeInTree,
  joinPaths,
  layerOfSharedStrokes,
  outlineStrokePath,
  seenLayers,
} from '#design/render';
import { type DesignNode, getLocalMatrix, type Rect, type WindingRule } from '#design/scene';
import { drawPath, pathData, releasing } from '#platform/drawing';
import type { EditorContext } from '../core/EditorContext';
import { commonParent, inDrawingOrder, outermostNodes, placeInLayout, wrapNodes } from './containers';
import { fitGroupsAround } from './fitGroupsAround';
import { paintsOfLines, paintsOfShape, strokesOfArea } from './paintsOfShape';

type OutlineOf = typeof flattenPath;

/** Shapes out of shapes, which the drawing library works out: none of this works while no canvas shows the design. */
export function createFlattening(context: EditorContext) {
  const { selectedNodes, recordStep, setSelectedIds } = context;

  /** What can become one shape: only when nothing of it is locked. */
  function joinableNodes(): DesignNode[] {
    const nodes = outermostNodes(context.graph, selectedNodes());
    return nodes.some(({ locked }) => locked) ? [] : nodes;
  }

  function flatten(
    label: string,
    outlineOf: OutlineOf,
    canTake: (renderer: CanvasRenderer, node: DesignNode) => boolean,
  ): string | null {
    const { graph, renderer } = context;
    const nodes = joinableNodes();
    if (!renderer || !nodes.length || !nodes.every((node) => canTake(renderer, node))) return null;
    return recordStep(label, () => {
      const parent = commonParent(context, nodes);
      const stroked = outlineOf === flattenPath ? layerOfSharedStrokes(graph, nodes) : null;
      const shapeOf = stroked ? areaPath : outlineOf;
      const seen = seenLayers(graph, nodes);
      const outline = parent && outlineFields(context, renderer, inDrawingOrder(seen, parent), shapeOf);
      if (!parent || !outline) return null;
      const index = Math.min(...nodes.map(({ id }) => parent.childIds.indexOf(id)));
      const place = { parent, box: outline };
      const paints = (outlineOf === outlineStrokePath ? paintsOfLines : paintsOfShape)(graph, seen[0], place);
      const strokes = stroked && strokesOfArea(graph, stroked, place);
      const { id } = graph.createNode('VECTOR', parent.id, {
        name: label,
        strokes: [],
        ...(nodes.length === 1 && lookBeyondShape(nodes[0])),
        ...paints,
        ...strokes,
        boundVariables: { ...paints.boundVariables, ...strokes?.boundVariables },
        ...placeInLayout(nodes, parent),
        ...outline,
      });
      graph.insertChildAt(id, parent.id, index);
      for (const node of nodes) graph.deleteNode(node.id);
      setSelectedIds(new Set([id]));
      return id;
    });
  }

  return {
    booleanOperationSelected(booleanOperation: NonNullable<DesignNode['booleanOperation']>): string | null {
      const { graph, renderer } = context;
      const nodes = joinableNodes();
      if (nodes.length < 2 || !renderer || !nodes.every((node) => canFlattenTree(renderer, node, graph))) return null;
      const name = booleanOperation[0] + booleanOperation.slice(1).toLowerCase();
      return recordStep(name, () => {
        const parent = commonParent(context, nodes);
        if (!parent) return null;
        const ordered = inDrawingOrder(seenLayers(graph, nodes), parent);
        const painted = ordered[booleanOperation === 'SUBTRACT' ? 0 : ordered.length - 1];
        const id = wrapNodes(graph, 'BOOLEAN_OPERATION', nodes, parent, {
          name,
          booleanOperation,
          strokes: [],
        });
        fitGroupsAround(context, [id]);
        const [shape] = graph.getNodes([id]);
        graph.updateNode(id, paintsOfShape(graph, painted, { parent, box: shape }));
        setSelectedIds(new Set([id]));
        return id;
      });
    },

    flattenSelected: () =>
      flatten('Flatten', flattenPath, (renderer, node) => canFlattenTree(renderer, node, context.graph)),
    outlineTextSelected: () =>
      flatten(
        'Outline text',
        flattenPath,
        (renderer, node) => node.type === 'TEXT' && canFlattenTree(renderer, node, context.graph),
      ),
    outlineStrokeSelected: () =>
      flatten(
        'Outline stroke',
        outlineStrokePath,
        (renderer, node) => canFlattenTree(renderer, node, context.graph) && hasStrokeInTree(node, context.graph),
      ),
  };
}

/** What else a layer keeps as an outline. That isn't turned, so shadows fall where they fell before. */
function lookBeyondShape(node: DesignNode): Partial<DesignNode> {
  const { opacity, blendMode, isMask, maskType, maskIsOutline, horizontalConstraint, verticalConstraint } = node;
  const [a, b, , c, d] = getLocalMatrix(node);
  const effects = node.effects.map((effect) => {
    const { x, y } = effect.offset;
    return { ...effect, offset: { x: a * x + b * y, y: c * x + d * y } };
  });
  return { opacity, blendMode, isMask, maskType, maskIsOutline, horizontalConstraint, verticalConstraint, effects };
}

/** The box and shape of all outlines together; null when one of the nodes has none. */
function outlineFields(
  { graph }: EditorContext,
  renderer: CanvasRenderer,
  nodes: readonly DesignNode[],
  outlineOf: OutlineOf,
): (Rect & Pick<DesignNode, 'vectorNetwork'>) | null {
  const { drawing } = renderer;
  return releasing((own) => {
    const outlines: Path[] = [];
    for (const node of nodes) {
      const path = outlineOf(renderer, node, graph);
      if (!path) return null;
      own(path);
      const placed = own(drawPath(drawing, (builder) => builder.addPath(path, ...getLocalMatrix(node))));
      placed.setFillType(path.getFillType());
      outlines.push(placed);
    }
    const joined = own(joinPaths(drawing, outlines));
    const [x, y, right, bottom] = joined.computeTightBounds();
    if (right <= x && bottom <= y) return null;
    const atOrigin = own(drawPath(drawing, (builder) => builder.addPath(joined, 1, 0, -x, 0, 1, -y, 0, 0, 1)));
    const isEvenOdd = joined.getFillType() === drawing.FillType.EvenOdd;
    const windingRule: WindingRule = isEvenOdd ? 'EVENODD' : 'NONZERO';
    // In files, the lines around some areas end a hair before they close.
    const vectorNetwork = pathDataToVectorNetwork(pathData(atOrigin), windingRule, { includeOpenRegions: true });
    return { x, y, width: right - x, height: bottom - y, vectorNetwork };
  });
}
