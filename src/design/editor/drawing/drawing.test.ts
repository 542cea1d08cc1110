/*
 * Tests the drawing commands of the editor through its public methods: pen, pencil, vectors in
 * place of an image, copies and icons. Most tests open the same rich document, act on the editor
 * and then read the resulting nodes from the graph. The two helpers below draw a whole path in one
 * call, and `along` with `curvePoints` serves to compare a pencil line with the way of the hand.
 */
import { expect, test } from 'vitest';
import { type IconData, type IconProvider, pathDataToVectorNetwork } from '#design/formats';
import { type DesignNode, type Point, parseColor, SceneGraph } from '#design/scene';
import { solid, stroke } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import { createEditor, type Editor } from '../core/createEditor';
import { openRichEditor, testCommands } from '../testing/testCommands';

/**
 * The handle is dragged after the last point only, so the other vertices stay corners.
 */
function drawWithPen(editor: Editor, ...points: [x: number, y: number][]) {
  for (const [x, y] of points) editor.penAddVertex(x, y);
  editor.penSetDragTangent(10, 0);
}

/**
 * Commits on the current page and answers with the new vector's id, or null if too little was
 * drawn.
 */
function scribble(editor: Editor, ...points: [x: number, y: number][]): string | null {
  const [[x, y], ...others] = points;
  editor.pencilBegin(x, y);
  for (const point of others) editor.pencilAddPoint(...point);
  return editor.pencilCommit();
}

// Each entry is named after what it does and gets a fresh argument with the editor and the ids of
// its layers.
testCommands({
  'a path of the pen': ({ editor }) => {
    // Three vertices are the fewest with which the pen adds a closing segment.
    drawWithPen(editor, [0, 0], [50, 0], [50, 50]);
    editor.penSetPendingClose(true);
    editor.penCommit(true);
  },
  'a line of the pencil': ({ editor }) => scribble(editor, [0, 0], [20, 5], [40, 30], [80, 0]) && 1,
  'delete layers': ({ editor, ids }) => {
    editor.select([ids.list, ids.star]);
    editor.deleteSelected();
  },
  'duplicate layers': ({ editor, ids }) => {
    editor.select([ids.list, ids.star, ids.icon]);
    editor.duplicateSelected();
  },
  'vectors in the place of an image': ({ editor, ids }) => {
    const path = { vectorNetwork: pathDataToVectorNetwork('M0 0h20v20z'), fills: [], strokes: [], elements: [] };
    const contentBounds = { x: 0, y: 0, width: 20, height: 20 };
    // `&& 1` turns a new id into a plain 1, while null stays null and still shows that nothing was
    // made.
    return editor.replaceNodeWithVectorFrame(ids.row, { paths: [path], contentBounds }) && 1;
  },
});

test('the vectors of an image lie and look as it did, with its border and its cell of a grid', () => {
  const { editor, graph, ids } = openRichEditor();
  // One value or more for each thing that has to survive: the cell of the grid, the border with
  // its separate widths, and the link to an effect style.
  const look = {
    gridPosition: { column: 2, row: 1, columnSpan: 1, rowSpan: 1 },
    strokes: [stroke(4)],
    strokeWeight: 4,
    independentStrokeWeights: true,
    borderBottomWeight: 4,
    effectStyleId: 'style:1',
  };
  graph.updateNode(ids.row, look);
  const path = { vectorNetwork: pathDataToVectorNetwork('M0 0h20v20z'), fills: [], strokes: [], elements: [] };
  const id = editor.replaceNodeWithVectorFrame(ids.row, {
    paths: [path],
    contentBounds: { x: 0, y: 0, width: 20, height: 20 },
  });
  // A null id becomes an empty string here, so a failed replacement shows up as a failed match and
  // not as a type error.
  expect(graph.getNode(id ?? '')).toMatchObject(look);
});

test('a path is closed where it began, and drawn in black', () => {
  const { editor, graph } = openRichEditor();
  drawWithPen(editor, [10, 10], [50, 10], [50, 50]);
  editor.penSetPendingClose(true);
  editor.penCommit(true);
  const [id] = editor.state.selectedIds;
  const vector = graph.getNode(id);
  // The handle of the last vertex points to the right, so nothing reaches further left than the
  // first vertex and x stays 10.
  expect(vector).toMatchObject({ name: 'Vector', x: 10, strokes: [{ weight: 2 }], fills: [] });
  // Two segments come from the three clicks and the third from closing, which makes the loop 0, 1,
  // 2.
  expect(vector?.vectorNetwork?.regions).toEqual([{ windingRule: 'NONZERO', loops: [[0, 1, 2]] }]);
  expect([editor.state.activeTool, editor.state.penState]).toEqual(['SELECT', null]);
});

test('new lines and letters stand out on the colour that a screen has in its mode', () => {
  const { editor, graph, variables } = openRichEditor();
  // The variable is white in the mode at the start and black in the dark one, so the screen's
  // colour changes without an edit to the screen.
  const paper = graph.createVariable('Paper', 'COLOR', variables.theme, parseColor('white')).id;
  editor.updateVariableValue(paper, variables.dark, parseColor('black'));
  const screen = editor.createShape('FRAME', 3000, 0, 400, 400);
  editor.updateNodeWithUndo(screen, { fills: [solid(1, 1, 1)] });
  editor.bindVariable(screen, 'fills/0/color', paper);
  // Answers with the red channel of a new text, of the pencil's preview and of the committed line,
  // where 0 stands for black and 1 for white.
  const inks = () => {
    const text = graph.getNode(editor.createShape('TEXT', 10, 10, 20, 20, screen));
    editor.pencilBegin(3000, 0, screen);
    const preview = editor.state.pencilState?.preview.color.r;
    editor.pencilAddPoint(3020, 5);
    const line = graph.getNode(editor.pencilCommit(screen) ?? '');
    return [text?.fills[0]?.color.r, preview, line?.strokes[0]?.color.r];
  };
  expect(inks()).toEqual([0, 0, 0]);
  editor.setActiveMode(variables.theme, variables.dark);
  // The pencil may change its ink here because nobody restyled its last line. A changed stroke
  // would have been remembered and used again.
  expect(inks()).toEqual([1, 1, 1]);
});

test('a path of smooth points is smooth where it closes', () => {
  const { editor, graph } = openRichEditor();
  // Each entry is a point and the handle that leaves it. The points lie on a circle of radius 50
  // around (50, 50), and the arriving handles are the mirrored ones.
  const points = [[50, 0, 28, 0] as const, [100, 50, 0, 28] as const, [50, 100, -28, 0] as const];
  for (const [x, y, handleX, handleY] of points) {
    editor.penAddVertex(x, y);
    editor.penSetDragTangent(handleX, handleY);
  }
  editor.penSetPendingClose(true);
  editor.penCommit(true);
  const [id] = editor.state.selectedIds;
  // The closing segment runs from vertex 2 to vertex 0. It leaves with the last handle and arrives
  // with the first one turned round: (28, 0) becomes (-28, -0), and the matcher tells -0 from 0.
  expect(graph.getNode(id)?.vectorNetwork?.segments[2]).toMatchObject({
    tangentStart: { x: -28, y: 0 },
    tangentEnd: { x: -28, y: -0 },
  });
});

test('the pencil closes loops, draws straight on demand, and goes on in the last line’s style', () => {
  const { editor, graph } = openRichEditor();
  // The last point lies 6 below the first, which is near enough for the line to be closed.
  const loop = scribble(editor, [0, 0], [50, 0], [50, 50], [0, 50], [0, 6]) ?? '';
  expect(graph.getNode(loop)?.vectorNetwork?.segments.at(-1)?.end).toBe(0);
  // A restyled last line sets the style of the next one, which the weight of 9 at the end of the
  // test proves.
  graph.updateNode(loop, { strokes: [{ ...solid(1, 0, 0), weight: 9, align: 'CENTER' }] });
  editor.pencilBegin(0, 0);
  editor.pencilAddPoint(30, 12);
  editor.pencilAddPoint(90, 20, true);
  editor.pencilAddPoint(120, 30, true);
  // The straight run starts at (30, 12). It goes across since 90 is more than 18, so y stays 12,
  // and the second straight point replaces the first.
  expect(editor.state.pencilState?.points.at(-1)).toEqual({ x: 120, y: 12 });
  expect(graph.getNode(editor.pencilCommit() ?? '')?.strokes).toMatchObject([{ weight: 9 }]);
});

// The numbers of each case are corners as x and y in turn, joined by straight lines.
test.each([
  ['a box', [0, 0, 100, 0, 100, 80, 0, 80, 0, 0]],
  ['a triangle', [0, 80, 50, 0, 100, 80, 0, 80]],
  ['an open M', [0, 70, 0, 0, 35, 50, 70, 0, 70, 70]],
  ['waves', Array.from({ length: 60 }, (_, k) => [3 * k, 15 * Math.sin(k / 3)]).flat()],
])('%s of the pencil lies where the hand was', (_, corners) => {
  const { editor, graph } = openRichEditor();
  const way = along(corners);
  const line = graph.getNode(scribble(editor, ...way) ?? '') as DesignNode;
  const drawn = curvePoints(line);
  // For each place of the hand, the distance to the nearest sample of the drawn curve. The largest
  // of them decides, so a single cut corner fails the test.
  const strays = way.map(([x, y]) => Math.min(...drawn.map((point) => Math.hypot(x - point.x, y - point.y))));
  expect(Math.max(...strays)).toBeLessThan(3);
});

/** A place for every two pixels of the way past the corners. */
function along(corners: readonly number[]): [x: number, y: number][] {
  const way: [x: number, y: number][] = [[corners[0], corners[1]]];
  for (let k = 2; k < corners.length; k += 2) {
    // Starting two numbers back yields the former corner and then this one.
    const [fromX, fromY, x, y] = corners.slice(k - 2);
    // A side of 100 gets 50 steps of 2 and one of 5 gets 3 shorter ones. Steps begin at 1, so no
    // corner occurs twice.
    const count = Math.ceil(Math.hypot(x - fromX, y - fromY) / 2);
    for (let step = 1; step <= count; step++)
      way.push([fromX + ((x - fromX) * step) / count, fromY + ((y - fromY) * step) / count]);
  }
  return way;
}

function curvePoints({ x, y, vectorNetwork }: DesignNode): Point[] {
  const { vertices = [], segments = [] } = vectorNetwork ?? {};
  return segments.flatMap(({ start, end, tangentStart, tangentEnd }) => {
    const [from, to] = [vertices[start], vertices[end]];
    return Array.from({ length: 40 }, (_, k) => {
      // Dividing by 39 lets the 40 samples include both ends of the segment.
      const [t, rest] = [k / 39, 1 - k / 39];
      // A cubic Bézier curve whose control points are `from + tangentStart` and `to + tangentEnd`,
      // with the terms gathered by vertex and by handle.
      const at = (axis: 'x' | 'y') =>
        rest ** 2 * (rest + 3 * t) * from[axis] +
        t ** 2 * (t + 3 * rest) * to[axis] +
        3 * rest * t * (rest * tangentStart[axis] + t * tangentEnd[axis]);
      // Vertices count from the node's own corner, so its position is added to compare them with
      // the hand.
      return { x: x + at('x'), y: y + at('y') };
    });
  });
}

test('copies lie right above their layers, and a frame’s beside it', () => {
  const { editor, graph, ids } = openRichEditor();
  const frame = graph.createNode('FRAME', ids.pageId).id;
  const boxes = [...'abcde'].map((name) => graph.createNode('RECTANGLE', frame, { name }).id);
  // Selected out of order on purpose: the copies still come as b, c, d, together above the topmost
  // selected layer.
  editor.select([boxes[1], boxes[3], boxes[2]]);
  editor.duplicateSelected();
  expect(
    graph
      .getChildren(frame)
      .map(({ name }) => name)
      .join(''),
  ).toBe('abcdbcde');
  graph.updateNode(frame, { x: 3000, y: 0 });
  graph.createNode('FRAME', ids.pageId, { x: 3150, width: 50 });
  editor.select([frame]);
  editor.duplicateSelected();
  // The other frame covers 3150 to 3200, and the copy lands 40 past its right edge.
  expect(graph.getNode([...editor.state.selectedIds][0])?.x).toBe(3240);
});

test('an icon knows which one it is, also after it was stretched and coloured', async () => {
  await loadLayoutEngine();
  const icon = (name: string): IconData => ({
    prefix: 'set',
    name,
    width: 24,
    height: 24,
    paths: [
      {
        vectorNetwork: pathDataToVectorNetwork('M0 0h24v24z'),
        fill: 'currentColor',
        stroke: null,
        strokeWidth: 0,
        strokeCap: 'butt',
        strokeJoin: 'miter',
      },
    ],
  });
  // Whatever is asked for, the answer holds just these two icons, so `set:moon` further down can't
  // be found.
  const icons = { icons: async () => new Map(['home', 'star'].map((name) => [`set:${name}`, icon(name)])) };
  const graph = new SceneGraph();
  const editor = createEditor({ graph, icons: icons as unknown as IconProvider });
  const id = (await editor.insertIcon('set:home')) ?? '';
  graph.updateNode(id, { width: 48 });
  const red = parseColor('#f00');
  editor.setIconColor(id, red);
  await editor.swapIconGlyph(id, 'set:star');
  expect(graph.getNode(id)).toMatchObject({ name: 'star', x: 388, y: 288 });
  // The new glyph takes over both the stretched width, 48 by 24, and the red.
  expect(graph.getChildren(id)).toMatchObject([{ width: 48, height: 24, fills: [{ color: red }] }]);
  await expect(editor.swapIconGlyph(id, 'set:moon')).rejects.toThrow('Icon "set:moon" not found');
  editor.detachIcon(id);
  // Neither the direct change of the graph nor the failed swap leaves a step behind.
  expect(editor.undo.undoStack.map(({ label }) => label)).toEqual([
    'Insert icon',
    'Change icon color',
    'Swap icon',
    'Detach icon',
  ]);
});
