/*
 * Turns the selected layers into one: flattening and outlining replace them by a single VECTOR,
 * while a boolean operation keeps them as parts inside a new container. Both ways first check the
 * selection and the renderer, and answer null without recording a step when these don't fit. When
 * flattening, the outline, the paints and the index are read from the old layers before those are
 * deleted. In the end the new layer is the selection, and its id is the answer.
 */
import type { Path } from 'canvaskit-wasm';
import { pathDataToVectorNetwork } from '#design/formats';
import {
  areaPath,
  type CanvasRenderer,
  canFlattenTree,
  flattenPath,
  hasStrokeInTree,
  isCut,
  layerOfSharedStrokes,
  layersPath,
  outlineStrokePath,
  seenLayers,
} from '#design/render';
import { type DesignNode, getLocalMatrix, type Rect, type WindingRule } from '#design/scene';
import { drawPath, pathData, releasing } from '#platform/drawing';
import type { EditorContext } from '../core/EditorContext';
import { writeLayer } from '../update/writeLayer';
import { commonParent, fromBottomUp, outermostNodes, placeInLayout, wrapNodes } from './containers';
import { fitGroupsAround } from './fitGroupsAround';
import { groupMasks } from './groupMasks';
import { turnEffects } from './lookOutside';
import { paintsOfLines, paintsOfShape, strokesOfArea } from './paintsOfShape';

type OutlineOf = typeof flattenPath;

/** Shapes out of shapes, which the drawing library works out: none of this works while no canvas shows the design. */
export function createFlattening(context: EditorContext) {
  const { selectedNodes, recordStep, setSelectedIds } = context;

  /** What can become one shape: only when nothing of it is locked. */
  function joinableNodes(): DesignNode[] {
    // Selected layers that lie in other selected ones drop out, so that nothing is taken twice. A
    // single locked one empties the list, on which the callers answer null.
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
      // Only flattening looks for strokes that all layers share. Outlining strokes passes another
      // function and so skips this.
      const shared = outlineOf === flattenPath ? layerOfSharedStrokes(graph, nodes) : null;
      // Where something is cut off, no stroke runs along the edge.
      const isWhole = (node: DesignNode) => !(node.isMask && nodes.length > 1) && !isCut(renderer, node, graph);
      // Shared strokes can stay strokes: then areaPath gives the path, and strokesOfArea puts the
      // strokes on the result. If one layer is cut, or is a mask among several, the path comes
      // from outlineOf instead.
      const stroked = shared && nodes.every(isWhole) ? shared : null;
      const seen = seenLayers(graph, nodes);
      const layers = parent && fromBottomUp(graph, nodes);
      const path = layers && layersPath(renderer, graph, layers, seen, stroked ? areaPath : outlineOf);
      const outline = path && outlineFields(renderer, path);
      if (!parent || !outline) return null;
      // The result takes the place of the lowest layer: from places 2 and 5 it goes to 2.
      const index = Math.min(...nodes.map(({ id }) => parent.childIds.indexOf(id)));
      const place = { parent, box: outline };
      const paints = (outlineOf === outlineStrokePath ? paintsOfLines : paintsOfShape)(graph, seen[0], place);
      const strokes = stroked && strokesOfArea(graph, stroked, place);
      // Later spreads win, so the outline's box and network come last. Paints and strokes can both
      // bring boundVariables, which are merged by hand, since a plain spread would keep just those
      // of the strokes. Opacity, blend mode, constraints and effects carry over from a single
      // layer; several have no common answer.
      const { id } = graph.createNode('VECTOR', parent.id, {
        name: label,
        strokes: [],
        visible: nodes.some(({ visible }) => visible),
        ...sharedMask(nodes),
        ...(nodes.length === 1 && lookBeyondShape(nodes[0])),
        ...paints,
        ...strokes,
        boundVariables: { ...paints.boundVariables, ...strokes?.boundVariables },
        ...placeInLayout(nodes, parent),
        ...outline,
      });
      // The index was counted with the old layers still there, so the result is put in place
      // before they are deleted.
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
        const parts = groupMasks(context, nodes);
        const seen = seenLayers(graph, parts);
        // A subtraction is painted like the first layer that is seen, the other operations like
        // the last one.
        const painted = seen[booleanOperation === 'SUBTRACT' ? 0 : seen.length - 1];
        const id = wrapNodes(graph, 'BOOLEAN_OPERATION', parts, parent, {
          name,
          booleanOperation,
          strokes: [],
          ...sharedMask(nodes),
        });
        // What shows nothing adds nothing. It can still cut what lies below it, and in an intersection all others.
        const lowest = parts.indexOf(seen[0]);
        // Say that of the parts A, B and C only B is seen, so lowest is 1. In a subtraction, A at
        // 0 is switched off, while C at 2 goes on cutting. If none is seen, lowest is -1 and all
        // parts of a subtraction count as cutting.
        const isCutting = (k: number) =>
          booleanOperation === 'INTERSECT' || (booleanOperation === 'SUBTRACT' && k > lowest);
        for (const [k, part] of parts.entries())
          if (!seen.includes(part) && !isCutting(k)) writeLayer(graph, part.id, { visible: false });
        // The shape is read again only after this, so that its paints are placed in the box that
        // it has once fitted.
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
  const { opacity, blendMode, horizontalConstraint, verticalConstraint } = node;
  const effects = turnEffects(node.effects, getLocalMatrix(node));
  return { opacity, blendMode, horizontalConstraint, verticalConstraint, effects };
}

/** A shape made of masks alone is one, too. */
function sharedMask(nodes: readonly DesignNode[]): Partial<DesignNode> {
  // The first layer's mask settings speak for all of them, even where they differ. One layer that
  // is no mask is enough for the result to be none. The list must not be empty.
  const [{ maskType, maskIsOutline }] = nodes;
  return nodes.every(({ isMask }) => isMask) ? { isMask: true, maskType, maskIsOutline } : {};
}

/** The box of an outline, and the shape in it; null for an empty one. Frees the outline. */
function outlineFields({ drawing }: CanvasRenderer, outline: Path): (Rect & Pick<DesignNode, 'vectorNetwork'>) | null {
  // CanvasKit paths lie in memory that garbage collection doesn't free. What is passed to own
  // lives only until this callback ends, so the answer holds plain numbers and the network, and no
  // path.
  return releasing((own) => {
    const [x, y, right, bottom] = own(outline).computeTightBounds();
    // Only an outline without width and height is empty. A level line from (10, 5) to (60, 5)
    // stays, with width 50 and height 0.
    if (right <= x && bottom <= y) return null;
    // An outline that begins at (40, 25) is moved by (-40, -25): the layer's x and y hold the
    // place, and the network starts at its corner.
    const atOrigin = own(drawPath(drawing, (builder) => builder.addPath(outline, 1, 0, -x, 0, 1, -y, 0, 0, 1)));
    // Asked of the outline itself, since addPath takes over the contours but not the fill type.
    const isEvenOdd = outline.getFillType() === drawing.FillType.EvenOdd;
    const windingRule: WindingRule = isEvenOdd ? 'EVENODD' : 'NONZERO';
    // In files, the lines around some areas end a hair before they close.
    const vectorNetwork = pathDataToVectorNetwork(pathData(atOrigin), windingRule, { includeOpenRegions: true });
    return { x, y, width: right - x, height: bottom - y, vectorNetwork };
  });
}
