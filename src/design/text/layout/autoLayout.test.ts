/*
 * Lays out small frames in a real scene graph and compares the boxes that come out with ones
 * worked out by hand. Most tests build a frame with `createFrame`, change it through the graph,
 * have `computeLayout` or `computeAllLayouts` write the places, and read the same node objects
 * again. Where texts matter, the run is wrapped in `withTextMeasurer` with plain arithmetic in
 * place of fonts, so the expected numbers can be checked in the head. The first table covers
 * single passes over one frame. Later tests cover repeated passes, sizes that come from an
 * imported file and when these give way to measured ones, and the wrappers that lay out at the end
 * of an edit.
 */
import { expect, test, vi } from 'vitest';
import {
  captureMutationImpact,
  createMutationImpact,
  type DesignNode,
  getLocalMatrix,
  markInstanceOverrides,
  type NodeChanges,
  recordGraphChange,
  restoreGraphChange,
  SceneGraph,
} from '#design/scene';
import { stroke, triangle } from '#design/scene/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { createChance } from '#platform/testing';
import {
  computeAllLayouts,
  computeLayout,
  createLayoutScheduler,
  distrustDerivedLayout,
  loadLayoutEngine,
  missingFonts,
  recomputeTextAutoSize,
  withLayout,
  withTextLayout,
  withTextMeasurer,
} from '..';
import { loadTestFonts } from '../testing';

// The tests call the layout without awaiting it, so the engine has to be there before the first of
// them runs.
await loadLayoutEngine();

/** A frame on the page with these children; text is 10 wide and 20 high for each letter and line. */
function createFrame(
  fields: Partial<DesignNode>,
  ...children: (Partial<DesignNode> & { type?: DesignNode['type'] })[]
) {
  // Each call has a graph of its own, so nothing that one test changes reaches another. The nodes
  // are live: the graph writes into these objects, which is why tests can read `frame.width` again
  // after a layout without fetching the node.
  const graph = new SceneGraph();
  // `fields` comes after the default, so a test can replace the row by a column, a grid or `NONE`.
  // Where no size is given, the expected boxes count on 100 by 100.
  const frame = graph.createNode('FRAME', graph.getPages()[0].id, { layoutMode: 'HORIZONTAL', ...fields });
  // This builds one level only. Tests that need deeper trees add nodes under `nodes[0]`
  // afterwards, and have to do so before they lay out.
  const nodes = children.map(({ type = 'RECTANGLE', ...child }) => graph.createNode(type, frame.id, child));
  return { graph, frame, nodes };
}

/**
 * Stands in for the measurer that knows fonts. The baseline is at 15 whatever the text says, and
 * the width never exceeds the room, while the height grows instead.
 */
function measure({ text }: DesignNode, maxWidth = Number.POSITIVE_INFINITY) {
  const width = text.length * 10;
  // Without a greatest width the division gives 0, and `|| 1` makes that one line; an empty text
  // gets one line in the same way. `Math.max` keeps a width of 0 from dividing by zero. Six
  // letters in a room of 30 give 60 / 30 = 2 lines, so 30 by 40.
  return { width: Math.min(width, maxWidth), height: 20 * Math.ceil(width / Math.max(maxWidth, 1) || 1), baseline: 15 };
}

/**
 * `as const` here and below keeps the literal types, without which spreading these objects into
 * node fields would widen them to plain strings.
 */
const hug = { primaryAxisSizing: 'HUG', counterAxisSizing: 'HUG' } as const;
/**
 * The order is x, y, width, height in all expected boxes below.
 */
const box = ({ x, y, width, height }: DesignNode) => [x, y, width, height];
const fraction = { sizing: 'FR', value: 1 } as const;
const auto = { sizing: 'AUTO', value: 0 } as const;
/**
 * Six letters, so 60 wide on one line. Most numbers for texts below start from this.
 */
const abc = { type: 'TEXT', text: 'abcdef' } as const;
/**
 * A letter as a file brings it, with an empty outline. What counts in these tests is that it is
 * there and its `y`, the line on which the letter stands.
 */
const letterAt = (y: number) => ({ derivedTextGlyphs: [{ commandsBlob: new Uint8Array(), x: 0, y }] });

// Each row has a name, the fields of the frame, its children and their boxes afterwards. Three
// children of 60, 60 and 30 in the 90 that a left padding of 10 leaves are 60 too long, so both
// gaps are -30 and they start at 10, 40 and 70. With paddings of 80 and 60 the middle lies between
// 80 and 40, at 60, so 90 of content starts at 15. Texts whose letters stand at 30 and 12 line up
// when the second is moved down by 18.
test.each<[string, Partial<DesignNode>, Parameters<typeof createFrame>[1][], number[][]]>([
  [
    'a hidden child takes no space and keeps its box',
    { itemSpacing: 5 },
    [{ width: 10 }, { visible: false, x: 7 }, { width: 10 }],
    [
      [0, 0, 10, 100],
      [7, 0, 100, 100],
      [15, 0, 10, 100],
    ],
  ],
  [
    'space between ignores the spacing',
    { primaryAxisAlign: 'SPACE_BETWEEN', itemSpacing: 50 },
    [{ width: 10 }, { width: 10 }],
    [
      [0, 0, 10, 100],
      [90, 0, 10, 100],
    ],
  ],
  [
    'a single child stands in the middle where the gaps are equal, also if it is too long',
    { primaryAxisAlign: 'SPACE_BETWEEN' },
    [{ width: 120 }],
    [[-10, 0, 120, 100]],
  ],
  [
    'children that are too long for equal gaps overlap evenly',
    { primaryAxisAlign: 'SPACE_BETWEEN', paddingLeft: 10 },
    [{ width: 60 }, { width: 60 }, { width: 30 }],
    [
      [10, 0, 60, 100],
      [40, 0, 60, 100],
      [70, 0, 30, 100],
    ],
  ],
  [
    'all that fills a row gets as much of it, whatever its paddings',
    {},
    [{ layoutGrow: 1 }, { type: 'FRAME', layoutMode: 'HORIZONTAL', layoutGrow: 1, paddingLeft: 20, paddingRight: 20 }],
    [
      [0, 0, 50, 100],
      [50, 0, 50, 100],
    ],
  ],
  [
    'nothing grows in a frame that hugs it',
    hug,
    [{ width: 30, layoutGrow: 2 }, { width: 10 }],
    [
      [0, 0, 30, 100],
      [30, 0, 10, 100],
    ],
  ],
  [
    'lines stay thin',
    { counterAxisAlign: 'STRETCH' },
    [
      { type: 'LINE', width: 40, height: 0 },
      { type: 'LINE', width: 0, height: 50, layoutGrow: 1 },
    ],
    [
      [0, 0, 40, 0],
      [40, 0, 0, 100],
    ],
  ],
  ['a filled width keeps its ratio', {}, [{ layoutGrow: 1, targetAspectRatio: { x: 16, y: 8 } }], [[0, 0, 100, 50]]],
  [
    'a stretched height keeps its ratio',
    {},
    [{ layoutAlignSelf: 'STRETCH', targetAspectRatio: { x: 1, y: 2 } }],
    [[0, 0, 50, 100]],
  ],
  [
    'a column that is held back by its greatest width stands where others do',
    { layoutMode: 'VERTICAL', counterAxisAlign: 'CENTER' },
    [{ layoutAlignSelf: 'STRETCH', maxWidth: 60, height: 10 }],
    [[20, 0, 60, 10]],
  ],
  [
    'paddings without room leave their frame as it is',
    { paddingLeft: 20, paddingRight: 500 },
    [{ width: 30 }],
    [[20, 0, 30, 100]],
  ],
  [
    'what is centred lies between where one padding ends and the other begins, also where they overlap',
    { primaryAxisAlign: 'CENTER', counterAxisAlign: 'CENTER', paddingLeft: 80, paddingRight: 60, paddingTop: 120 },
    [
      { width: 30, height: 20 },
      { width: 30, height: 20, layoutAlignSelf: 'MIN' },
      { width: 30, height: 20, layoutAlignSelf: 'MAX' },
    ],
    [
      [15, 100, 30, 20],
      [45, 120, 30, 20],
      [75, 80, 30, 20],
    ],
  ],
  [
    'from the right, children keep to the padding there where it has no room',
    { layoutDirection: 'RTL', paddingLeft: 80, paddingRight: 60 },
    [{ width: 10 }, { width: 20 }],
    [
      [30, 0, 10, 100],
      [10, 0, 20, 100],
    ],
  ],
  [
    'rows that wrap stand in the middle together',
    { layoutWrap: 'WRAP', counterAxisAlign: 'CENTER' },
    [
      { width: 60, height: 20 },
      { width: 60, height: 20 },
    ],
    [
      [0, 30, 60, 20],
      [0, 50, 60, 20],
    ],
  ],
  [
    'strokes that take room move the content',
    { strokes: [{ ...stroke(5), align: 'INSIDE' }], strokesIncludedInLayout: true },
    [{ width: 30 }],
    [[5, 5, 30, 100]],
  ],
  [
    'a text that fills a cell of a grid makes room for its lines',
    { layoutMode: 'GRID', width: 30, height: 50, gridTemplateColumns: [fraction], gridTemplateRows: [auto, auto] },
    [
      { ...abc, textAutoResize: 'HEIGHT', layoutGrow: 1, height: 20 },
      { height: 10, width: 10 },
    ],
    [
      [0, 0, 30, 40],
      [0, 40, 10, 10],
    ],
  ],
  [
    'a line on its side parts a row, as thin as it is',
    {},
    [{ width: 10 }, { type: 'LINE', width: 70, height: 0, rotation: -90, layoutAlignSelf: 'STRETCH' }, { width: 10 }],
    [
      [0, 0, 10, 100],
      [10, 100, 100, 0],
      [10, 0, 10, 100],
    ],
  ],
  [
    'lines that were drawn from right to left lie where others do',
    { layoutMode: 'VERTICAL' },
    [
      { height: 10 },
      { type: 'LINE', width: 70, height: 0, rotation: 180 },
      { type: 'LINE', width: 70, height: 0, rotation: -150 },
    ],
    [
      [0, 0, 100, 10],
      [70, 10, 70, 0],
      [60.621778, 45, 70, 0],
    ],
  ],
  [
    'from the right',
    { layoutDirection: 'RTL' },
    [{ width: 10 }, { width: 20 }],
    [
      [90, 0, 10, 100],
      [70, 0, 20, 100],
    ],
  ],
  [
    'text wraps in the width that is left',
    {},
    [{ ...abc, textAutoResize: 'HEIGHT', layoutGrow: 1 }, { width: 70 }],
    [
      [0, 0, 30, 40],
      [30, 0, 70, 100],
    ],
  ],
  [
    'text of its own width stays on one line',
    { width: 30 },
    [{ ...abc, textAutoResize: 'WIDTH_AND_HEIGHT' }],
    [[0, 0, 60, 20]],
  ],
  [
    'texts stand on one line by the letters of their file, and a picture on its lower edge',
    { counterAxisAlign: 'BASELINE' },
    [{ ...abc, height: 40, ...letterAt(30) }, { ...abc, height: 20, ...letterAt(12) }, { height: 10 }],
    [
      [0, 0, 100, 40],
      [100, 18, 100, 20],
      [200, 20, 100, 10],
    ],
  ],
  [
    'a text stands on its first line, also where that is empty',
    { counterAxisAlign: 'BASELINE' },
    [
      { ...abc, text: '\na', ...letterAt(32) },
      { ...abc, height: 20, ...letterAt(12) },
    ],
    [
      [0, 0, 100, 100],
      [100, 3, 100, 20],
    ],
  ],
  [
    'a grid fills its cells',
    {
      layoutMode: 'GRID',
      gridTemplateColumns: [
        { sizing: 'FIXED', value: 20 },
        { sizing: 'FR', value: 1 },
      ],
    },
    [
      { width: 5, height: 5 },
      { layoutGrow: 1, height: 5 },
    ],
    [
      [0, 0, 5, 5],
      [20, 0, 80, 5],
    ],
  ],
])('%s', (_, fields, children, boxes) => {
  // The children are laid out once from the sizes in the table. A box that the table gives
  // unchanged is therefore a claim too: the layout must not write to that child.
  const { graph, frame, nodes } = createFrame(fields, ...children);
  withTextMeasurer(measure, () => computeLayout(graph, frame.id));
  expect(nodes.map(box)).toEqual(boxes);
});

// The first pass gives 5 + 30 = 35 by 10. With its only child hidden there is nothing to hug, and
// the frame must neither collapse to its padding nor return to the size it was made with.
test('a frame hugs its children, and keeps its size when none shows', () => {
  const { graph, frame, nodes } = createFrame({ ...hug, paddingLeft: 5 }, { width: 30, height: 10 });
  computeLayout(graph, frame.id);
  expect(box(frame)).toEqual([0, 0, 35, 10]);
  graph.updateNode(nodes[0].id, { visible: false });
  computeLayout(graph, frame.id);
  expect(box(frame)).toEqual([0, 0, 35, 10]);
});

// The plain sum is 15 + 4 - 21 = -2, which is no width for a frame. It takes the longest child,
// 15, and the second child then ends at its right edge: 11 + 4 = 15.
test('a frame around children that overlap is at least as large as the longest', () => {
  const { graph, frame, nodes } = createFrame({ ...hug, itemSpacing: -21 }, { width: 15 }, { width: 4 });
  computeLayout(graph, frame.id);
  expect([frame, ...nodes].map(({ x, width }) => [x, width])).toEqual([
    [0, 15],
    [0, 15],
    [11, 4],
  ]);
});

// The text starts as 100 wide with three lines, 60 high. The column is 300 wide because of the
// picture, and there the 300 of letters fit on one line. Height 10 + 20 = 30 is reached only if
// the text is measured in its new width, and the column hugs that result rather than the old 60.
test('a paragraph that fills a column is as high as its lines in the new width', () => {
  const text = { ...abc, text: 'a'.repeat(30), textAutoResize: 'HEIGHT', width: 100, height: 60 } as const;
  const { graph, frame, nodes } = createFrame(
    { ...hug, layoutMode: 'VERTICAL' },
    { width: 300, height: 10 },
    { ...text, layoutAlignSelf: 'STRETCH' },
  );
  withTextMeasurer(measure, () => computeLayout(graph, frame.id));
  expect([frame, nodes[1]].map(box)).toEqual([
    [0, 0, 300, 30],
    [0, 10, 300, 20],
  ]);
});

// Card and text depend on each other: the card hugs the text, and the text fills the card. The
// width of 100 that the text already has settles it. Its 14 letters take 140, hence two lines and
// a height of 40. A greatest width of 150 is not reached and must make no difference.
test.each([null, 150])(
  'a card that hugs its content has room for all lines of a text that fills it, with a greatest width of %s',
  (maxWidth) => {
    const { graph, frame, nodes } = createFrame(
      { layoutMode: 'VERTICAL', width: 1000 },
      { type: 'FRAME', layoutMode: 'VERTICAL', ...hug, maxWidth },
    );
    // `createFrame` makes the card without content, so the text is put into it by hand before the
    // first layout.
    const [card] = nodes;
    const fields = {
      text: 'abcdefghijklmn',
      textAutoResize: 'HEIGHT',
      layoutAlignSelf: 'STRETCH',
      width: 100,
    } as const;
    const text = graph.createNode('TEXT', card.id, fields);
    withTextMeasurer(measure, () => computeLayout(graph, frame.id));
    expect([text, card].map(box)).toEqual([
      [0, 0, 100, 40],
      [0, 0, 100, 40],
    ]);
  },
);

// Both passes run on one graph, so the second starts from the text of 70 that the first has
// written. A card that hugged this stored width would shrink to 70; it has to find its way back to
// 100.
test('a card at its greatest width has that again after it was padded more for a while', () => {
  const { graph, frame, nodes } = createFrame(
    { layoutMode: 'VERTICAL', ...hug, width: 100, maxWidth: 100 },
    { type: 'TEXT', text: 'abcdefghijklmn', textAutoResize: 'HEIGHT', layoutAlignSelf: 'STRETCH', width: 100 },
  );
  // A left padding of 30 leaves the text 100 - 30 = 70, and without it the text has the whole 100
  // again. The values are read right after each pass, since the next one overwrites them.
  const widths = [30, 0].map((paddingLeft) => {
    graph.updateNode(frame.id, { paddingLeft });
    withTextMeasurer(measure, () => computeLayout(graph, frame.id));
    return [frame.width, nodes[0].width];
  });
  expect(widths).toEqual([
    [100, 70],
    [100, 100],
  ]);
});

// The middle frame would hug its row of 95, but it also stretches in a column of 80. The
// stretching wins, and the row has to follow down to 80 instead of holding its parent open.
test('what fills a column gets narrower with it, also where the column would hug its content', () => {
  const { graph, frame, nodes } = createFrame(
    { layoutMode: 'VERTICAL', width: 80 },
    { type: 'FRAME', layoutMode: 'VERTICAL', ...hug, layoutAlignSelf: 'STRETCH' },
  );
  const fields = { layoutMode: 'HORIZONTAL', width: 95, layoutAlignSelf: 'STRETCH' } as const;
  const row = graph.createNode('FRAME', nodes[0].id, fields);
  computeLayout(graph, frame.id);
  expect([nodes[0].width, row.width]).toEqual([80, 80]);
});

// If the hidden frame took part, it would grow to the 300 of its row and the picture inside would
// follow. The layout of the whole graph must also not treat the hidden frame by itself and resize
// what lies in it.
test('what fills a hidden frame keeps its size, also where that frame fills a row and would hug its content', () => {
  const { graph, nodes } = createFrame(
    { width: 300 },
    { type: 'FRAME', layoutMode: 'HORIZONTAL', ...hug, layoutGrow: 1, width: 40, visible: false },
  );
  const picture = graph.createNode('RECTANGLE', nodes[0].id, { width: 40, layoutGrow: 1 });
  computeAllLayouts(graph);
  expect([nodes[0].width, picture.width]).toEqual([40, 40]);
});

// A second pass starts from the boxes that the first one wrote. Had the first left a size that
// still depends on another one, the boxes would shift again, and each later edit would move things
// nobody touched.
test('rows and columns stay as they are when they are laid out once more', () => {
  const moved: unknown[] = [];
  const chance = createChance(1);
  for (let count = 0; count < 300; count++) {
    // A new item is made at each call. In about half of them the spread adds nothing and the item
    // stays a rectangle; the others become texts, which either wrap in their width or take the
    // width of their letters.
    const item = (): Partial<DesignNode> & { type?: DesignNode['type'] } => ({
      width: chance.whole(10, 200),
      height: chance.whole(10, 100),
      layoutAlignSelf: chance.pick(['AUTO', 'STRETCH']),
      ...(chance.is(0.5) && {
        type: 'TEXT',
        text: 'a'.repeat(chance.whole(1, 40)),
        textAutoResize: chance.pick(['HEIGHT', 'WIDTH_AND_HEIGHT']),
      }),
    });
    const fields = (): Partial<DesignNode> => ({
      layoutMode: chance.pick(['HORIZONTAL', 'VERTICAL']),
      primaryAxisSizing: chance.pick(['HUG', 'FIXED']),
      counterAxisSizing: chance.pick(['HUG', 'FIXED']),
    });
    // The last child is a plain one of 50, so no tree consists of texts and stretched layers
    // alone.
    const { graph, frame } = createFrame(fields(), item(), item(), { width: 50 });
    // `item()` may bring the type `TEXT`, so `FRAME` has to be written after that spread.
    // `fields()` comes last for its layout and sizings to count.
    const inner = graph.createNode('FRAME', frame.id, { ...item(), type: 'FRAME', ...fields() });
    for (const { type = 'RECTANGLE', ...each } of [item(), item()]) graph.createNode(type, inner.id, each);
    const layOut = () => {
      withTextMeasurer(measure, () => computeLayout(graph, frame.id));
      // The frame itself and all levels below it are compared, since a shift can show in an inner
      // frame while the outer one keeps its size.
      return [frame, ...graph.flattenTree(frame.id).map(({ node }) => node)].map(box);
    };
    const [first, second] = [layOut(), layOut()];
    // Unsteady trees are gathered instead of stopping at the first, so a failure shows both sets
    // of boxes for each of them.
    if (JSON.stringify(first) !== JSON.stringify(second)) moved.push({ first, second });
  }
  expect(moved).toEqual([]);
});

// The row hugs its label of 60, but fills a cell of 100. It has to keep the 100 for its content to
// be centred in it, which puts the label at (100 - 60) / 2 = 20. The node must still say `HUG`
// afterwards, or the next layout would treat the row as fixed.
test('a row in a grid keeps the size of its cell, and hugs again afterwards, also when measuring fails', () => {
  const { graph, frame, nodes } = createFrame(
    { layoutMode: 'GRID', gridTemplateColumns: [{ sizing: 'FR', value: 1 }] },
    { type: 'FRAME', layoutMode: 'HORIZONTAL', primaryAxisSizing: 'HUG', primaryAxisAlign: 'CENTER', layoutGrow: 1 },
  );
  const [row] = nodes;
  const label = graph.createNode('TEXT', row.id, { ...abc, textAutoResize: 'WIDTH_AND_HEIGHT' });
  withTextMeasurer(measure, () => computeLayout(graph, frame.id));
  expect([row.width, label.x, row.primaryAxisSizing]).toEqual([100, 20, 'HUG']);
  // Throws in the middle of a layout. The error has to reach the caller, and the row must still
  // hug, so whatever the layout sets for its own use has to be put back on failure too.
  const fail = () => {
    throw new Error('No font');
  };
  expect(() => withTextMeasurer(fail, () => computeLayout(graph, frame.id))).toThrow('No font');
  expect(row.primaryAxisSizing).toBe('HUG');
});

// The badge ends 10 before the right edge: 80 + 10 in a frame of 100. When the frame grows to 150
// it belongs at 130.
test('a child fixed to the right edge follows it, also when an edit is taken back and done again', () => {
  const { graph, frame, nodes } = createFrame(
    hug,
    { width: 100 },
    { layoutPositioning: 'ABSOLUTE', horizontalConstraint: 'MAX', x: 80, width: 10 },
  );
  const [item, badge] = nodes;
  computeLayout(graph, frame.id);
  const finish = recordGraphChange(graph);
  graph.updateNode(item.id, { width: 150 });
  computeLayout(graph, frame.id);
  // The record is closed after the layout, so it also holds the new width of the frame and the
  // moved badge, not just the edit of the item.
  const change = finish();
  expect([frame.width, badge.x]).toEqual([150, 130]);
  for (const [side, x] of [
    ['before', 80],
    ['after', 130],
  ] as const) {
    // Restoring brings back frame and badge together, and the layout that follows must find
    // nothing to do. If it took the restored width for a fresh change of the frame, it would move
    // the badge a second time, away from 80 or 130.
    restoreGraphChange(graph, change, side);
    computeLayout(graph, frame.id);
    expect(badge.x).toBe(x);
  }
});

// The ground lies outside the flow and stretches with both sides of a card that hugs its item. It
// must follow the card without counting for its size, as otherwise the card could grow to 150 but
// never shrink to 40 again.
test('the ground of a card in a column stays as large as the card, however often that changes', () => {
  const { graph, frame, nodes } = createFrame(
    { layoutMode: 'VERTICAL', width: 300 },
    { type: 'FRAME', layoutMode: 'HORIZONTAL', ...hug },
  );
  const [card] = nodes;
  const follows = { horizontalConstraint: 'STRETCH', verticalConstraint: 'STRETCH' } as const;
  const ground = graph.createNode('RECTANGLE', card.id, { layoutPositioning: 'ABSOLUTE', ...follows });
  const item = graph.createNode('RECTANGLE', card.id, {});
  computeLayout(graph, frame.id);
  // The sizes go up, down and up again, each starting from the boxes of the pass before, so an
  // error that adds up would show.
  for (const size of [150, 40, 90]) {
    graph.updateNode(item.id, { width: size, height: size });
    computeLayout(graph, frame.id);
    expect([card, ground].map(box)).toEqual([
      [0, 0, size, size],
      [0, 0, size, size],
    ]);
  }
});

// The cell grows from 50 to 100, so what scales with it doubles sideways: the group from x 10 and
// width 20 to 20 and 40, and the dot inside it likewise. The height of the cell stays, and so do
// the heights in it.
test('what lies in a cell that grows follows it: groups with their layers, vectors with their outline', () => {
  const { graph, frame, nodes } = createFrame({}, { type: 'FRAME', width: 50, layoutGrow: 1 });
  const follows = { horizontalConstraint: 'SCALE', width: 20, height: 20 } as const;
  const group = graph.createNode('GROUP', nodes[0].id, { x: 10, width: 20, height: 20 });
  const dot = graph.createNode('ELLIPSE', group.id, follows);
  const line = graph.createNode('VECTOR', nodes[0].id, { ...follows, vectorNetwork: triangle, strokes: [stroke(2)] });
  computeLayout(graph, frame.id);
  expect([group, dot, line].map(box)).toEqual([
    [20, 0, 40, 20],
    [0, 0, 40, 20],
    [0, 0, 40, 20],
  ]);
  // Writing a new width to the vector is not enough: its points have to move with it, or the
  // outline would no longer fill its box. The stroke keeps its weight, since this is a resize and
  // not a zoom.
  expect(line.vectorNetwork?.vertices[1].x).toBe(2 * triangle.vertices[1].x);
  expect(line.strokes[0].weight).toBe(2);
});

// The file says 62 where the letters measure 60, and 62 has to stay as long as nothing changes.
// After the edit and `distrustDerivedLayout` the size is measured: three letters, 30.
test('what an imported design says holds until its frames change', () => {
  const { graph, frame, nodes } = createFrame(
    { ...hug, width: 62, derivedLayout: { width: 62, height: 100 } },
    { ...abc, textAutoResize: 'WIDTH_AND_HEIGHT', width: 62, derivedLayout: { width: 62, height: 20 } },
  );
  withTextMeasurer(measure, () => computeAllLayouts(graph));
  expect(frame.width).toBe(62);
  graph.updateNode(nodes[0].id, { text: 'abc' });
  distrustDerivedLayout(graph, frame.id);
  withTextMeasurer(measure, () => computeAllLayouts(graph));
  expect(frame.width).toBe(30);
});

// The inner frame still carries the 40 of its file after it has grown to 300. The copy takes over
// this state, and must not start to believe the old 40 because it is a new node.
test('a copy of a frame that has changed since its file was opened stays as it is', () => {
  const { graph, frame, nodes } = createFrame(
    { width: 40 },
    { type: 'FRAME', layoutMode: 'HORIZONTAL', ...hug, layoutGrow: 1, derivedLayout: { width: 40, height: 100 } },
  );
  graph.createNode('RECTANGLE', nodes[0].id, { layoutGrow: 1 });
  computeAllLayouts(graph);
  withLayout(graph, () => graph.updateNode(frame.id, { width: 300 }));
  const copy = graph.cloneTree(frame.id, graph.getPages()[0].id);
  computeAllLayouts(graph);
  expect(graph.getChildren(copy?.id ?? '').map(({ width }) => width)).toEqual([300]);
});

test('what lies in the frames of an imported design follows them when another one makes them wider, and goes back with them', () => {
  // A page of a fresh graph lends a complete `source`, of which only the format is replaced. The
  // later tests that need nodes out of a file do the same.
  const source = { ...new SceneGraph().getPages()[0].source, format: 'fig' } as const;
  const { graph, frame, nodes } = createFrame(
    { layoutMode: 'VERTICAL', source },
    { type: 'FRAME', layoutMode: 'VERTICAL', layoutAlignSelf: 'STRETCH', counterAxisAlign: 'CENTER', source },
  );
  const picture = graph.createNode('FRAME', nodes[0].id, { x: 30, width: 40, source });
  // The first layout runs as one that takes over what the file says, so the picture has its place
  // at 30 before the width changes.
  graph.applyDerivedLayoutDuring(() => computeAllLayouts(graph));
  const placeAt = (width: number) => {
    graph.updateNode(frame.id, { width });
    computeAllLayouts(graph);
    return picture.x;
  };
  // In the middle of 200 the picture starts at (200 - 40) / 2 = 80, and in 100 at 30, where the
  // file had it.
  expect([200, 100].map(placeAt)).toEqual([80, 30]);
});

// The text is 80 high merely because its file stretched it to the layer beside it. Once that is
// deleted, the old height must not hold the row open: one line is 20.
test('a row gets lower without the tall layer to whose height its file had stretched a text', async () => {
  loadTestFonts(await loadDrawingLibrary());
  const stretched = { ...abc, ...letterAt(15), width: 60, height: 80, textAutoResize: 'WIDTH_AND_HEIGHT' } as const;
  const { graph, frame, nodes } = createFrame({ ...hug, counterAxisAlign: 'STRETCH' }, stretched, { height: 80 });
  graph.deleteNode(nodes[1].id);
  withTextMeasurer(measure, () => computeAllLayouts(graph));
  expect(frame.height).toBe(20);
});

// Each text starts as 90 wide, though its letters take 60. The first is measured. The second has a
// font that cannot be had, so measuring would tell the width of another font, and 90 stays. The
// third has letters of its own from the file, which go with the file's width.
test('a text of an instance is as wide as its letters, but as its file says where that has the letters or another font stands in', async () => {
  loadTestFonts(await loadDrawingLibrary());
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  const size = { width: 90, height: 20 };
  const kinds: Partial<DesignNode>[] = [
    { fontFamily: 'Inter' },
    { fontFamily: 'Nobody’s' },
    { derivedTextGlyphs: [{ commandsBlob: new Uint8Array(), x: 0, y: 15 }] },
  ];
  const texts = kinds.map((own) => {
    const fields = { ...abc, ...size, ...own, textAutoResize: 'WIDTH_AND_HEIGHT', derivedLayout: size } as const;
    const followed = graph.createNode('TEXT', page.id, { ...fields, source: { ...page.source, format: 'fig' } });
    return graph.createNode('TEXT', page.id, { ...fields, componentId: followed.id });
  });
  // Fonts are found in the background. Until it is settled that one text alone lacks its font, the
  // layout could take the first text for one that lacks it too, so the test waits here.
  await vi.waitFor(() => expect(texts.map((text) => missingFonts(text).length)).toEqual([0, 1, 0]));
  withTextMeasurer(measure, () => computeAllLayouts(graph));
  expect(texts.map(({ width, derivedTextGlyphs }) => [width, derivedTextGlyphs?.length])).toEqual([
    [60, undefined],
    [90, undefined],
    [90, 1],
  ]);
});

// The text comes with a width of 90 from its file and takes 60 for its letters unless something
// else decides. An override, a variable and a parent that it fills keep the 90, and a least width
// gives 70. That limit does not count where the parent has no layout, so there it is 60 again.
test.each<[string, Partial<DesignNode>, Partial<DesignNode>, readonly string[], number]>([
  ['its letters', {}, {}, [], 60],
  ['its instance says', {}, {}, ['width'], 90],
  ['a variable says', { boundVariables: { width: 'gap' } }, {}, [], 90],
  ['its layout lets it be at least', { minWidth: 70 }, {}, [], 70],
  ['a limit says that counts in a layout alone', { minWidth: 70 }, { layoutMode: 'NONE' }, [], 60],
  ['the column that it fills', { layoutAlignSelf: 'STRETCH' }, { layoutMode: 'VERTICAL', width: 90 }, [], 90],
  ['the room that it fills', { layoutGrow: 1 }, { width: 90 }, [], 90],
])('a text that comes with an opened instance is as wide as %s', (_, own, parent, kept, width) => {
  const size = { width: 90, height: 20 };
  const fields = { ...abc, ...size, textAutoResize: 'WIDTH_AND_HEIGHT', derivedLayout: size } as const;
  const { graph, frame, nodes } = createFrame(parent, { ...fields, ...own });
  const [page] = graph.getPages();
  // The text that is followed has to be in the same graph, which `createFrame` makes; hence the
  // link is set afterwards instead of in the fields.
  const followed = graph.createNode('TEXT', page.id, { ...fields, source: { ...page.source, format: 'fig' } });
  graph.updateNode(nodes[0].id, { componentId: followed.id });
  // `createFrame` makes frames only, so the parent becomes an instance here, before the overrides
  // are marked on the text inside it.
  graph.updateNode(frame.id, { type: 'INSTANCE' });
  markInstanceOverrides(graph, nodes[0].id, kept);
  withTextMeasurer(measure, () => computeAllLayouts(graph));
  expect(nodes[0].width).toBe(width);
});

// The file gives the text two lines and a height of 27, while the measurer finds one line of 20. A
// change drops the letters of the file, and taking the same change back has to restore both
// letters and height, although the way back is an ordinary edit and no undo.
test.each<[string, 'frame' | 'text', NodeChanges, NodeChanges]>([
  ['its frame was wider', 'frame', { width: 150 }, { width: 90 }],
  ['it said something else', 'text', { text: 'abc' }, { text: 'abcdef' }],
])('a text has the letters and the size of its file again after %s', (_, changed, there, back) => {
  const derivedTextGlyphs = [15, 28].map((y) => ({ commandsBlob: new Uint8Array(), x: 0, y }));
  const text = { ...abc, layoutAlignSelf: 'STRETCH', textAutoResize: 'HEIGHT', derivedTextGlyphs } as const;
  const { graph, frame, nodes } = createFrame(
    { layoutMode: 'VERTICAL', width: 90 },
    { ...text, width: 90, height: 27 },
    {},
  );
  const [label, below] = nodes;
  // Goes the way of a real edit: `withTextLayout` adds to the changes what follows for the text,
  // and `withLayout` moves the layer below at the end. That layer's `y` equals the height of the
  // text, so it shows whether the column was laid out as well.
  const after = (changes: NodeChanges) => {
    const node = changed === 'frame' ? frame : label;
    withTextMeasurer(measure, () =>
      withLayout(graph, () => graph.updateNode(node.id, withTextLayout(graph, node, changes))),
    );
    return [label.height, below.y, label.derivedTextGlyphs];
  };
  expect(after(there)).toEqual([20, 20, null]);
  expect(after(back)).toEqual([27, 27, derivedTextGlyphs]);
});

// The file says 72 while the children add up to 40 + 30 = 70. A move leaves the content alone and
// keeps 72. The other changes have the instance hug its children anew: 70 + 30 = 100, 30 without
// the hidden 40, and 70 + 5 = 75 with spacing.
test.each<[string, (graph: SceneGraph, instance: DesignNode) => void, number]>([
  ['is moved', (graph, { id }) => graph.updateNode(id, { x: 50 }), 72],
  ['gets another layer', (graph, { id }) => graph.createNode('RECTANGLE', id, { width: 30 }), 100],
  ['has a layer that is hidden', (graph, { childIds }) => graph.updateNode(childIds[0], { visible: false }), 30],
  ['gets another layout', (graph, { id }) => graph.updateNode(id, { itemSpacing: 5 }), 75],
])('an instance keeps the size that its file gives it, unless it %s', (_, change, width) => {
  const { graph, frame } = createFrame({}, {});
  const { source } = frame;
  const instance = graph.createNode('INSTANCE', graph.getPages()[0].id, {
    ...hug,
    layoutMode: 'HORIZONTAL',
    width: 72,
    source: { ...source, format: 'fig' },
  });
  for (const width of [40, 30]) graph.createNode('RECTANGLE', instance.id, { width });
  // A layout without any change comes first and must keep the 72; otherwise the cases below would
  // not show that the change made the difference.
  computeAllLayouts(graph);
  expect(instance.width).toBe(72);
  change(graph, instance);
  computeAllLayouts(graph);
  expect(instance.width).toBe(width);
});

// The x of 300 comes from the file and means nothing in a frame that was made here. The layer has
// to stand right after its neighbour, which is 40 wide.
test('a turned layer out of a file takes its place in a new frame', () => {
  const { source } = new SceneGraph().getPages()[0];
  const turned = { x: 300, rotation: 90, source: { ...source, format: 'fig' } } as const;
  const { graph, frame, nodes } = createFrame({}, { width: 40 }, turned);
  computeLayout(graph, frame.id);
  expect(nodes[1].x).toBe(40);
});

// Mirroring in both directions equals half a turn, so 30 degrees with `flipX` is the same as 210
// with `flipY`, and 30 with both is 210 with none. The layout must not place a layer by the way
// its turn is written down.
test.each<[string, Partial<DesignNode>, Partial<DesignNode>]>([
  ['mirrored', { rotation: 30, flipX: true }, { rotation: 210, flipY: true }],
  ['mirrored twice', { rotation: 30, flipX: true, flipY: true }, { rotation: 210 }],
])('a turned line that was %s has one place, in whichever of two ways that is said', (_, ...ways) => {
  const matrices = ways.map((turned) => {
    const { graph, frame, nodes } = createFrame({}, { type: 'LINE', width: 130, height: 50, ...turned });
    computeLayout(graph, frame.id);
    // The matrix is compared instead of x and y, as these may differ between the two ways.
    // Rounding to thousandths hides the small errors of sines and cosines.
    return getLocalMatrix(nodes[0]).map((value) => Math.round(value * 1000));
  });
  expect(matrices[0]).toEqual(matrices[1]);
});

// The answer holds only what has to be written in addition to the change. A width that the change
// itself sets is not answered, as in the second row, and the height there is that of one unbroken
// line. In the last row the file has 59 for letters of 60: wrapping at 59 would make two lines, so
// the width is raised to 60 and the height stays 20.
test.each<[string, Partial<DesignNode>, NodeChanges, object]>([
  ['capitals', { textAutoResize: 'WIDTH_AND_HEIGHT' }, { textCase: 'UPPER' }, { width: 60, height: 20 }],
  ['its own width', { textAutoResize: 'WIDTH_AND_HEIGHT' }, { width: 5 }, { height: 20 }],
  ['a new width', { textAutoResize: 'HEIGHT' }, { width: 30 }, { height: 40 }],
  [
    'lines that its file has narrower',
    { textAutoResize: 'WIDTH_AND_HEIGHT', width: 59 },
    { textAutoResize: 'HEIGHT' },
    { width: 60, height: 20 },
  ],
])('text measured anew for %s', (_, fields, changes, sizes) => {
  const { nodes } = createFrame({}, { ...abc, ...fields });
  const answer = withTextMeasurer(measure, () => recomputeTextAutoSize(nodes[0], changes));
  // What the file said about size and letters is cleared along with each new measure, since it
  // describes the text before the change.
  expect(answer).toEqual({ derivedLayout: null, derivedTextGlyphs: null, ...sizes });
});

// The letters of the file stay in use after these changes, as the text and its look are the same
// and one line still fits. So the height has to stay at the 27 of the file; the 20 of the measurer
// would not match the letters that are kept.
test.each<[string, NodeChanges]>([
  ['is wider', { width: 90 }],
  ['no longer grows', { textAutoResize: 'NONE' }],
])('a text that has the letters of its file and %s is as high as there, and so is its column', (_, changes) => {
  const text = { ...abc, textAutoResize: 'WIDTH_AND_HEIGHT', width: 40, height: 27, ...letterAt(15) } as const;
  const { graph, frame, nodes } = createFrame({ ...hug, layoutMode: 'VERTICAL' }, text);
  withTextMeasurer(measure, () =>
    withLayout(graph, () => graph.updateNode(nodes[0].id, withTextLayout(graph, nodes[0], changes))),
  );
  expect([nodes[0].height, frame.height, nodes[0].derivedTextGlyphs?.length]).toEqual([27, 27, 1]);
});

// The first text is given no way of resizing, and the second runs along a path, where lines in a
// box do not apply. Both answer with no changes even for a new font size, and the spy makes sure
// that no measuring was paid for.
test('text without anything to follow is not measured', () => {
  const measurer = vi.fn(measure);
  const path = { network: { vertices: [], segments: [], regions: [] }, normalizedSize: { x: 1, y: 1 } };
  const { nodes } = createFrame({}, abc, { ...abc, textAutoResize: 'HEIGHT', textPathData: path });
  withTextMeasurer(measurer, () => {
    for (const text of nodes) expect(recomputeTextAutoSize(text, { fontSize: 9 })).toEqual({});
  });
  expect(measurer).not.toHaveBeenCalled();
});

test('work lays out at its end what it moved, and nothing where it wrote the same or only names and colours', () => {
  const { graph, frame, nodes } = createFrame(hug, { width: 40 }, { width: 30 });
  const [first, second] = nodes;
  // As a file may have it, which knows more than the layout.
  graph.updateNode(second.id, { x: 44 });
  // The width is written with the value it already has, and a name and fills do not move anything.
  // So there is no layout: the frame keeps its first width of 100, and the second child stays at
  // 44 instead of going to 40.
  withLayout(graph, () => graph.updateNode(first.id, { name: 'Dot', width: 40, fills: [] }));
  expect([frame.width, second.x]).toEqual([100, 44]);
  // An inner `withLayout` leaves the work to the outermost one. Within it the second child is
  // still at 44; once the outer one ends, it stands at 50 in a frame of 50 + 30 = 80.
  withLayout(graph, () => {
    withLayout(graph, () => graph.updateNode(first.id, { width: 50 }));
    expect(second.x).toBe(44);
  });
  expect([frame.width, second.x]).toEqual([80, 50]);
  // Preview updates are laid out too. Hiding the first child leaves 30 for the frame and moves the
  // second to its start.
  graph.runPreviewUpdates(() => withLayout(graph, () => graph.updateNode(first.id, { visible: false })));
  expect([frame.width, second.x]).toEqual([30, 0]);
});

// The item lies two frames deep and both hug it, so the outer width equals that of the item only
// if the layout goes all the way up. Each step uses another width, which shows that this very call
// did the work.
test('whatever a mutation touches is laid out, with all frames around it', async () => {
  const { graph, frame, nodes } = createFrame(hug, { type: 'FRAME', layoutMode: 'VERTICAL', ...hug });
  const item = graph.createNode('RECTANGLE', nodes[0].id);
  const { runLayoutForNode, runLayoutForImpact, runMutationWithLayout } = createLayoutScheduler(() => graph);
  // The mutation is awaited before the layout, and its result is handed on. `updateNode` gives
  // nothing back here, so the answer is `done`.
  const answer = await runMutationWithLayout(async () => graph.updateNode(item.id, { width: 33 }) ?? 'done');
  expect([answer, frame.width]).toEqual(['done', 33]);
  graph.preserveSourceMetadataDuring(() => graph.updateNode(item.id, { width: 44 }));
  // The mutation is empty, so what it touches cannot tell what to lay out. The id that is passed
  // along does, and brings in the width of 44 that was written before.
  await runMutationWithLayout(() => {}, frame.id);
  expect(frame.width).toBe(44);
  graph.updateNode(item.id, { width: 55 });
  runLayoutForNode(item.id);
  expect(frame.width).toBe(55);
  // The impact is captured first and laid out in a separate call. The answer says whether there
  // was something to lay out, so an empty impact gives `false`.
  const { impact } = await captureMutationImpact(graph, () => graph.updateNode(item.id, { width: 66 }));
  expect([runLayoutForImpact(impact), frame.width]).toEqual([true, 66]);
  expect(runLayoutForImpact(createMutationImpact())).toBe(false);
});
