/*
 * Checks when a text can keep the letters that its file had worked out, and where they then lie.
 * Each case builds a text with made-up letters of a fixed width, changes it through the graph and
 * compares where its lines begin, or expects the letters to be gone. Taking the change back must
 * restore them exactly. The last two tests ask `letteredText` for the size that follows from the
 * letters after something else had stretched the box.
 */
import { expect, test } from 'vitest';
import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import { solid } from '../testing';
import { letteredText } from './letteredText';
import { SceneGraph } from './SceneGraph';

/** A text with the letters of its file, each 10 wide, in these lines of 20. Its widest line fills it. */
function createText(lines: readonly string[], fields: Partial<DesignNode> = {}) {
  const graph = new SceneGraph();
  const text = lines.join('');
  // Spaces and line breaks at the end of a line don't widen the box: 'One two ' counts as 7
  // letters and gives 70.
  const [width, height] = [10 * Math.max(...lines.map((line) => line.trimEnd().length)), 20 * lines.length];
  // Counts on across the lines, since it is a place in the whole text and not in its row.
  let firstCharacter = 0;
  const derivedTextGlyphs = lines.flatMap((line, row) =>
    Array.from(line, (_, column) => ({
      commandsBlob: new Uint8Array(),
      x: 10 * column,
      y: 20 * row + 15,
      advance: 10,
      firstCharacter: firstCharacter++,
    })),
  );
  // The case's fields come last, so a given `width` replaces the one worked out from the lines.
  const node = graph.createNode('TEXT', graph.getPages()[0].id, { text, width, height, derivedTextGlyphs, ...fields });
  return { node, change: (changes: NodeChanges) => graph.updateNode(node.id, changes) };
}

/** Where each line begins. */
function linesOf({ derivedTextGlyphs }: DesignNode): readonly string[] | undefined {
  // The first letter has none before it, so it begins a line too. Without letters the answer is
  // undefined, which is how the cases below say that they were dropped.
  return derivedTextGlyphs
    ?.filter(({ y }, k, all) => y !== all[k - 1]?.y)
    .map(({ x, y }) => `${Math.round(x)}, ${Math.round(y)}`);
}

const hugging = { textAutoResize: 'WIDTH_AND_HEIGHT' } as const;
const bulleted = { textParagraphs: [{ listType: 'UNORDERED', indentation: 1 }] } as const;
/**
 * The box is 70 wide. Both lines in one would need 80 with the space and 50 for 'three', hence the
 * cases at 129 and 130.
 */
const broken = ['One two ', 'three'];
const colored = [{ start: 0, length: 3, style: { fills: [solid(1, 0, 0)], textDecoration: 'UNDERLINE' } }] as const;
const pictured = [{ start: 0, length: 1, style: { fills: [{ ...solid(1, 0, 0), type: 'IMAGE' }] } }] as const;

// Each row holds the title, the lines, the fields at the start, the changes and the expected line
// beginnings. In a box of 90, centred letters 30 wide begin at (90 - 30) / 2 = 30; at the bottom
// of a box 50 high, the line moves down by 50 - 20, from 15 to 45.
test.each<[string, readonly string[], Partial<DesignNode>, NodeChanges, readonly string[] | undefined]>([
  ['gets a wider box', ['One'], {}, { width: 90 }, ['0, 15']],
  ['has its middle in a wider box', ['One'], { textAlignHorizontal: 'CENTER' }, { width: 90 }, ['30, 15']],
  ['stands on the edge of a higher box', ['One'], { textAlignVertical: 'BOTTOM' }, { height: 50 }, ['0, 45']],
  ['no longer fits', ['One two'], {}, { width: 69 }, undefined],
  ['grows with its letters in a narrower box', ['One two'], hugging, { width: 40 }, ['0, 15']],
  ['keeps the width of its letters', ['One two'], hugging, { textAutoResize: 'NONE' }, ['0, 15']],
  ['gets a width that nobody knows', ['One two'], { width: 90 }, hugging, undefined],
  ['has room for a part of the next word', broken, {}, { width: 129 }, ['0, 15', '0, 35']],
  ['has room for the next word', broken, {}, { width: 130 }, undefined],
  ['has room for another letter of a word', ['On', 'e'], {}, { width: 30 }, undefined],
  ['has room for another paragraph', ['One\n', 'two'], {}, { width: 200 }, ['0, 15', '0, 35']],
  ['is spread', broken, { textAlignHorizontal: 'JUSTIFIED' }, { width: 80 }, undefined],
  ['is aligned otherwise', broken, {}, { textAlignHorizontal: 'RIGHT' }, ['0, 15', '20, 35']],
  ['ends with a space', ['One '], hugging, { textAlignHorizontal: 'RIGHT' }, ['0, 15']],
  ['begins with a space', [' One'], hugging, { textAlignHorizontal: 'RIGHT' }, ['0, 15']],
  [
    'has a space before a line break',
    ['One \n', 'two'],
    { width: 50 },
    { textAlignHorizontal: 'RIGHT' },
    ['0, 15', '20, 35'],
  ],
  ['runs from right to left', ['One'], { textDirection: 'RTL' }, { width: 90 }, ['60, 15']],
  ['has a bullet in the middle', ['One'], bulleted, { textAlignHorizontal: 'CENTER' }, undefined],
  [
    'has a bullet and less room',
    ['One'],
    { ...bulleted, textAlignHorizontal: 'RIGHT', width: 50 },
    { width: 40 },
    undefined,
  ],
  ['is cut off elsewhere', broken, { textTruncation: 'ENDING' }, { height: 20 }, undefined],
  ['has other colours and lines', ['One'], {}, { styleRuns: colored }, ['0, 15']],
  ['shows a picture in some letters', ['One'], {}, { styleRuns: pictured }, undefined],
  ['is partly bold', ['One'], {}, { styleRuns: [{ start: 0, length: 1, style: { fontWeight: 700 } }] }, undefined],
  ['says something else', ['One'], {}, { text: 'Two' }, undefined],
])(
  'a text that %s has the letters of its file where it breaks into the same lines',
  (_, lines, fields, changes, expected) => {
    const { node, change } = createText(lines, fields);
    const { derivedTextGlyphs } = node;
    // Has to be read before the change, because the same node object is changed and looked at
    // again afterwards.
    const before: NodeChanges = Object.fromEntries(
      Object.keys(changes).map((field) => [field, Reflect.get(node, field)]),
    );
    change(changes);
    expect(linesOf(node)).toEqual(expected);
    // Also covers the cases that lost their letters: with the old values back, the very same
    // letters must return.
    change(before);
    expect(node.derivedTextGlyphs).toEqual(derivedTextGlyphs);
  },
);

test.each([
  ['that its column had stretched is as wide as the letters of its file', 'One', 300, 30],
  ['around which files have no room for the space at its end keeps that width', 'One ', 30, 30],
  ['around which files have room for that space keeps it', 'One ', 40, 40],
])('a text %s', (_, line, width, expected) => {
  const { node } = createText([line], { ...hugging, width });
  // Endless room keeps the width on offer from limiting the answer, so it can only come from the
  // letters or the text's own box.
  expect(letteredText(node, { width: Number.POSITIVE_INFINITY })).toMatchObject({ width: expected, height: 20 });
});

test('a text that its row has stretched for a while is as high as its letters again', () => {
  const { node, change } = createText(['One'], hugging);
  // Two heights in a row, so the second change starts from a text that is stretched already and
  // not from its first height of 20.
  for (const height of [48, 60]) change({ height });
  expect(letteredText(node, { width: Number.POSITIVE_INFINITY })).toMatchObject({ height: 20 });
});
