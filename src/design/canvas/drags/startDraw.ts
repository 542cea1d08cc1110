/*
 * Puts a new layer into the design at the press, with no size yet, and sizes it as the pointer
 * moves. Creation and final box belong to one open step, so cancel takes back both. Moves only
 * preview a box that is kept between calls. Commit decides from that box whether it was a click,
 * writes the end size, gives the layer its place in the layout and closes the step.
 */
import { Matrix2D } from '#basics';
import type { Editor } from '#design/editor';
import {
  containerWorldMatrix,
  DEFAULT_TEXT_BOX_HEIGHT,
  DEFAULT_TEXT_BOX_WIDTH,
  type DesignNode,
  isRowOrColumn,
  type NodeChanges,
  type Point,
} from '#design/scene';
import { newTextKey } from '#design/text';
import { isDrag } from '#platform';
import { creationParentAt } from '../hits/containersAt';
import type { CanvasDrag, CanvasPointer } from './CanvasDrag';
import { placeInLayout } from './layoutSlots';
import { runOrCancel } from './runOrCancel';

export type DrawnType = Extract<
  DesignNode['type'],
  'FRAME' | 'SECTION' | 'RECTANGLE' | 'ELLIPSE' | 'LINE' | 'POLYGON' | 'STAR' | 'TEXT'
>;

/** Draws a new layer from corner to corner. A click makes one of an ordinary size. */
export function startDraw(editor: Editor, type: DrawnType, pointer: CanvasPointer): CanvasDrag {
  const { graph, state } = editor;
  // Read before the new layer gets selected, since cancel selects these again.
  const { selectedIds } = state;
  const parentId = creationParentAt(editor, pointer, type);
  // Brings points of the canvas into the parent's space, in which x and y are stored. A matrix
  // that can't be inverted leaves the points as they are.
  const toParent = Matrix2D.invert(containerWorldMatrix(graph.getNode(parentId), graph)) ?? Matrix2D.identity();
  const placeOf = (point: Point): Point => {
    const { x, y } = Matrix2D.mapPoint(toParent, point);
    return state.snappingPreferences.pixelGrid ? { x: Math.round(x), y: Math.round(y) } : { x, y };
  };
  const start = placeOf(pointer);
  const parent = graph.getNode(parentId);
  // Asked for with the pointer of the press, before the layer exists; commit takes the place once
  // the size is written.
  const takePlace = placeInLayout(editor, parentId, pointer);
  const step = editor.beginStep();
  let id = '';
  runOrCancel(step, () => {
    id = editor.createShape(type, start.x, start.y, 0, 0, parentId);
    if (type === 'TEXT') graph.updateNode(id, { text: '' });
    editor.select([id]);
  });
  // Stays without size when the pointer never moves, which makes commit see a click.
  let box: NodeChanges = { ...start, width: 0, height: 0 };

  return {
    draws: true,
    scrolls: true,
    move(next) {
      const { x, y } = placeOf(next);
      const way = { x: x - start.x, y: y - start.y };
      box = type === 'LINE' ? lineAlong(start, way, next.shift) : boxAlong(start, way, next.shift);
      graph.updateNodePreview(id, box);
      editor.requestRepaint();
    },
    commit() {
      const { width = 0, height = 0 } = box;
      const { zoom } = editor.state;
      // Where a text is drawn smaller than its line is high, it has no room for its letters.
      const isTooSmall = (side: number) => side < DEFAULT_TEXT_BOX_HEIGHT || !isDrag(side * zoom, 0, pointer.isFinger);
      // The box is in units of the canvas, so zoom turns it into pixels: 3 units at zoom 2 count
      // as 6. For a text only the width decides.
      const isClick = type === 'TEXT' ? isTooSmall(width) : !isDrag(width * zoom, height * zoom, pointer.isFinger);
      // Whoever only draws the width of a text leaves its height to the letters.
      const isLine = type === 'TEXT' && !isClick && isTooSmall(height);
      // Spread over the box in commit, so it replaces only what it names: a click keeps the box's
      // corner, and a text drawn as a line keeps its width. An empty object leaves the box as
      // drawn.
      const size = isClick ? clickSize(type) : isLine ? ({ height: 24, textAutoResize: 'HEIGHT' } as const) : {};
      runOrCancel(step, () => {
        graph.updateNode(id, { ...box, ...size });
        takePlace(id);
        // A clicked frame adopts nothing, while a section does so after a click, too.
        if (type === 'SECTION' || (type === 'FRAME' && !isClick)) editor.adoptCoveredLayers(id);
      });
      if (type === 'TEXT') step.commit('Create text', newTextKey(id));
      else step.commit('Create shape');
      editor.setTool('SELECT');
      if (parent && isRowOrColumn(parent)) editor.keepNodesInView([id], 0);
      if (type === 'TEXT') editor.textEditing.startTextEditing(id);
    },
    cancel() {
      step.cancel();
      editor.select([...selectedIds]);
    },
  };
}

function clickSize(type: DrawnType): NodeChanges {
  if (type === 'TEXT')
    return { width: DEFAULT_TEXT_BOX_WIDTH, height: DEFAULT_TEXT_BOX_HEIGHT, textAutoResize: 'WIDTH_AND_HEIGHT' };
  // The rotation is set back because a tiny movement within a click may have tilted the line
  // already.
  return type === 'LINE' ? { width: 100, height: 0, rotation: 0 } : { width: 100, height: 100 };
}

function lineAlong({ x, y }: Point, way: Point, isStepped: boolean): NodeChanges {
  const angle = (Math.atan2(way.y, way.x) * 180) / Math.PI;
  // A way of 30 across and 40 down has an angle of about 53 degrees and a length of 50. With Shift
  // the angle becomes 45, but the length stays 50.
  const rotation = isStepped ? Math.round(angle / 45) * 45 : angle;
  return { x, y, width: Math.hypot(way.x, way.y), height: 0, rotation };
}

function boxAlong(start: Point, way: Point, isSquare: boolean): NodeChanges {
  const side = Math.max(Math.abs(way.x), Math.abs(way.y));
  // The longer side counts for both, each with its own direction. From 10, 10 by -30 and 20, this
  // gives -30 and 30: a box at -20, 10 with sides of 30.
  const [dx, dy] = isSquare ? [Math.sign(way.x) * side, Math.sign(way.y) * side] : [way.x, way.y];
  return {
    x: start.x + Math.min(0, dx),
    y: start.y + Math.min(0, dy),
    width: Math.abs(dx),
    height: Math.abs(dy),
  };
}
