/*
 * Edits texts through the same keys and input calls as a person would, then checks the letters,
 * the caret, the selection, the styles and the steps that can be undone. A test opens a node of
 * its own with edit, which starts editing at once with the caret behind the last letter, or with
 * editList, which reads and writes lists in a short notation. What press and type do lands in the
 * node directly, while steps of typing reach the undo stack only when something closes them, such
 * as a rest, a style or commitTextEdit. The prepared fonts are shared, since places of the caret
 * come from measured letters.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import type { DesignNode, ListType } from '#design/scene';
import type { KeyPress } from '#platform';
import { loadDrawingLibrary } from '#platform/drawing';
import { openOnMac } from '#platform/testing';
import { fontManager, installTextMeasurer, loadLayoutEngine, TextPreparation } from '..';
import { createTypingHost, loadTestFonts } from '../testing';
import { createTextEditing } from './createTextEditing';
import { handleTextKey } from './handleTextKey';

// Awaited at the top of the module, so that no test begins before texts can be laid out.
await loadLayoutEngine();
const texts = new TextPreparation(loadTestFonts(await loadDrawingLibrary()));

function edit(fields: Partial<DesignNode>) {
  // A host for each call, so that a test can count steps from none. Creating the node adds no
  // step: the first test finds only 'Edit text' on the stack.
  const host = createTypingHost(texts);
  const { graph, undo } = host;
  // The given fields come last and win over the size and the width, which some tests need narrow
  // enough to break lines.
  const node = graph.createNode('TEXT', graph.getPages()[0].id, { fontSize: 20, width: 300, ...fields });
  const writeClipboard = vi.fn(async () => {});
  const editing = createTextEditing(host, writeClipboard);
  editing.startTextEditing(node.id);
  // With an empty key, the code alone says what was pressed. A test that passes an empty code and
  // a key checks the other way round. The result tells whether the key was handled.
  const press = (code: string, modifiers: Partial<KeyPress> = {}) =>
    handleTextKey(
      { code, key: '', shiftKey: false, altKey: false, metaKey: false, ctrlKey: false, ...modifiers },
      editing,
    );
  const { input, textEditor } = editing;
  // The caret is a function, since a number would stay what it was when the text was opened.
  // insertText is handed out without its object and has to work that way.
  return { ...editing, node, undo, press, writeClipboard, type: input.insertText, caret: () => textEditor.caretIndex };
}

/** "u1 a|/- b" is an item of the first level above a plain line, with the caret behind its letter. Brackets stand around what is selected. */
function editList(written: string) {
  // Only the first space of a line parts its kind from its text, so "- one two" keeps the second
  // one, and "u1 " is an empty item.
  const lines = written.split('/').map((line) => [line.slice(0, line.indexOf(' ')), line.slice(line.indexOf(' ') + 1)]);
  const marked = lines.map(([, text]) => text).join('\n');
  const text = marked.replace(/[[\]|]/g, '');
  const textParagraphs = lines.map(([kind]) => ({ listType: listTypes[kind[0]], indentation: Number(kind[1] ?? 0) }));
  const opened = edit({ text, textParagraphs });
  // Places are counted in the marked text, so the closing bracket is one too far because of the
  // opening one. In "u1 a[b/- c]d" the marked text is "a[b", a line end and "c]d": the brackets
  // are at 1 and 5, and the selection goes from 1 to 4. Without a bracket, the end is -2, and the
  // bar gives the caret.
  const [start, end] = [marked.search(/[[|]/), marked.indexOf(']') - 1];
  opened.textEditor.select(end < 0 ? start : end, end < 0 ? null : start);
  const shown = () => {
    const caret = opened.caret() ?? 0;
    const { text, textParagraphs } = opened.node;
    // The bar goes in before the lines are split, so that it lands in its own line. Only the caret
    // is shown, not what is selected.
    return `${text.slice(0, caret)}|${text.slice(caret)}`
      .split('\n')
      .map((line, k) => {
        // A line without an entry counts as plain. The level of a plain line is left out, so a
        // test does not notice it.
        const { listType = 'NONE', indentation } = textParagraphs[k] ?? {};
        return `${listType === 'NONE' ? '-' : `${listType[0].toLowerCase()}${indentation}`} ${line}`;
      })
      .join('/');
  };
  return { ...opened, shown };
}

/**
 * Keys are the first signs of the notation. The way back in shown takes the first letter of the
 * type in lower case, so both have to stay in step.
 */
const listTypes: Readonly<Record<string, ListType>> = { '-': 'NONE', o: 'ORDERED', u: 'UNORDERED' };

const ctrl = { ctrlKey: true };
const shift = { shiftKey: true };

// What counts as one character differs: from the Thai syllable Backspace takes just the tone, from
// the family of three the whole picture. That one is typed in five pieces, two of them joiners,
// and takes the caret from 10 back to 2.
test.each([
  ['Latin', 'né', 'n'],
  ['Cyrillic', 'Київ', 'Киї'],
  ['Arabic', 'مرحبا', 'مرحب'],
  ['Chinese', '你好', '你'],
  ['Thai with a tone', 'ที่', 'ที'],
  ['emoji', 'ab👩‍👩‍👧', 'ab'],
])('%s is typed, and deleted by characters', (_, text, rest) => {
  const { type, press, node, caret, undo, commitTextEdit } = edit({ text: '' });
  for (const letter of text) type(letter);
  expect([node.text, caret()]).toEqual([text, text.length]);
  press('Backspace');
  expect([node.text, caret()]).toEqual([rest, rest.length]);
  commitTextEdit();
  // Typing and deleting without a rest between them make a single step, so one undo empties the
  // text again.
  expect(undo.undoStack.map(({ label }) => label)).toEqual(['Edit text']);
  undo.undo();
  expect(node.text).toBe('');
});

test('the arrows up and down go from line to line below a heading, and back', () => {
  const { press, textEditor } = edit({
    text: 'Menu\none\ntwo\nsix\nten',
    fontSize: 12,
    styleRuns: [{ start: 0, length: 4, style: { fontSize: 60 } }],
  });
  textEditor.select(1);
  const visited = (key: string) =>
    [1, 2, 3, 4].map(() => {
      press(key);
      // The number of the line, from the line ends before the caret: 1 in the heading, 5 in "ten".
      return textEditor.text.slice(0, textEditor.caretIndex ?? 0).split('\n').length;
    });
  expect([visited('ArrowDown'), visited('ArrowUp')]).toEqual([
    [2, 3, 4, 5],
    [4, 3, 2, 1],
  ]);
});

test('arrows up and down keep to their column past a short line, and beyond the first and last one lie the ends of the text', () => {
  const { press, textEditor, caret } = edit({ text: 'ooooo\no\n\nooooo' });
  const visited = (...keys: string[]) =>
    keys.map((key) => {
      press(key);
      return caret();
    });
  textEditor.select(4);
  const [up, down] = ['ArrowUp', 'ArrowDown'];
  // The column is 4 from the start. The lines begin at 0, 6, 8 and 9, so the caret is held at 7 by
  // the short line and at 8 by the empty one, and is back in its column at 13. One more press
  // leads to the end at 14, from which the way up still knows the column.
  expect(visited(down, down, down, down, up, up, up, up)).toEqual([7, 8, 13, 14, 8, 7, 4, 0]);
  // At 0 the caret still aims for column 4, hence 7. The arrow to the left ends that, so the way
  // up from 6 leads to 0 and not to 4.
  expect(visited(down, 'ArrowLeft', up)).toEqual([7, 6, 0]);
  textEditor.select(11);
  press(down, shift);
  expect(textEditor.getSelectedText()).toBe('ooo');
});

test('End stays in its line, also above an empty last one', () => {
  const { press, textEditor, caret } = edit({ text: 'ab\ncd\n' });
  // From the empty last line at 6 the caret comes to 3, where "cd" begins. End has to stop at 5,
  // before the line end, and not at 6.
  press('ArrowUp');
  press('End', shift);
  expect([textEditor.getSelectedText(), caret()]).toEqual(['cd', 5]);
});

test('the arrow up gets past a line in which a long word has left nothing but the indent', () => {
  const { press, textEditor } = edit({ text: 'one\nunbelievable', fontSize: 40, width: 240, paragraphIndent: 30 });
  // Place 10 lies within the long word. Its paragraph begins with a line that holds only the
  // indent, and three presses have to be enough to pass it and reach "one", which ends at 3.
  textEditor.select(10);
  for (let k = 0; k < 3; k++) press('ArrowUp');
  expect(textEditor.caretIndex).toBeLessThan(4);
});

test('the arrow down reaches the last line of a list from right to left', () => {
  const { press, textEditor, node } = edit({
    text: 'مرحبا مرحبا\nبالعالم مرحبا بالعالم abc',
    fontSize: 16,
    width: 90,
    textAlignHorizontal: 'RIGHT',
    textParagraphs: Array(2).fill({ listType: 'UNORDERED', indentation: 1 }),
  });
  textEditor.select(0);
  const lines = texts.textLayout(node)?.getLineMetrics() ?? [];
  const visited = lines.map(() => {
    const top = textEditor.getCaretRect()?.y0;
    press('ArrowDown');
    return top;
  });
  // The top of the caret is noted before each press. If a press left the caret in its line, a top
  // would come twice and the set would be smaller than the number of lines.
  expect(new Set(visited).size).toBe(lines.length);
});

test.each<[string, string, Partial<KeyPress>, onMac: [number, number], elsewhere: [number, number]]>([
  ['Command and the arrow up', 'ArrowUp', { metaKey: true }, [0, 0], [2, 2]],
  ['Command and the arrow down', 'ArrowDown', { metaKey: true }, [13, 13], [10, 10]],
  ['Control and A', 'KeyA', { ctrlKey: true }, [4, 4], [0, 13]],
  ['Control and E', 'KeyE', { ctrlKey: true }, [7, 7], [6, 6]],
  ['Command and A', 'KeyA', { metaKey: true }, [0, 13], [0, 13]],
])('%s in a text, on a Mac and elsewhere', (_, code, held, ...expected) => {
  const reached = () => {
    // The caret starts at 6, in column 2 of the second line, which goes from 4 to 7. Away from a
    // Mac, Command changes nothing about the arrows, so they reach column 2 of the lines around
    // it, at 2 and 10.
    const { press, textEditor, caret } = edit({ text: 'ooo\nooo\nooooo' });
    textEditor.select(6);
    press(code, held);
    return textEditor.getSelectionRange() ?? [caret(), caret()];
  };
  // Taken before openOnMac, whose globals stay in force until the test has finished.
  const elsewhere = reached();
  openOnMac();
  onTestFinished(() => void vi.unstubAllGlobals());
  expect([reached(), elsewhere]).toEqual(expected);
});

test('each stretch of typing between two styles is a step, and undo works while typing goes on', () => {
  const { type, press, node, undo, commitTextEdit } = edit({ text: 'one' });
  type(' two');
  // These keys select back to the start of the line, here the whole text. So bold becomes the
  // weight of the node itself, and "three" replaces everything.
  press('ArrowLeft', { ...ctrl, ...shift });
  press('KeyB', ctrl);
  type('three');
  expect([node.text, node.fontWeight]).toEqual(['three', 700]);
  press('KeyZ', ctrl);
  expect([node.text, node.fontWeight]).toEqual(['one two', 700]);
  // The first undo took back "three". These two take back the bold and then " two", which leaves
  // nothing to undo.
  press('KeyZ', ctrl);
  press('KeyZ', ctrl);
  expect([node.text, node.fontWeight, undo.canUndo]).toEqual(['one', 400, false]);
  press('KeyZ', { ...ctrl, ...shift });
  expect(node.text).toBe('one two');
  commitTextEdit();
  // Only " two" was brought back, and ending the edit must not drop the two steps that can still
  // be redone.
  expect(undo.redoStack.length).toBe(2);
});

test('after a rest typing is another step, but never within what an input method composes', () => {
  const now = vi.spyOn(performance, 'now').mockReturnValue(0);
  const { type, press, node, input } = edit({ text: '' });
  // The clock stands still except here, where five seconds are added to the time last returned.
  const rest = () => now.mockReturnValue(performance.now() + 5000);
  type('one');
  type(' two');
  rest();
  input.replaceComposedText('ni');
  rest();
  input.replaceComposedText('你');
  input.finishComposition();
  rest();
  press('Backspace');
  type('!');
  const texts = Array.from({ length: 4 }, () => {
    const { text } = node;
    press('KeyZ', ctrl);
    return text;
  });
  // Each text is read before the undo that follows it. The rest between "ni" and "你" parts
  // nothing, while those before and after the composition do. Backspace and "!" then belong to one
  // step.
  expect(texts).toEqual(['one two!', 'one two你', 'one two', '']);
  now.mockRestore();
});

// Without a key the first letter replaces the selection, with Backspace it is already gone. In
// both cases the deletion and "six" are one step, apart from the typing before.
test.each(['', 'Backspace'])('a text that is written over at once can be brought back (%s)', (key) => {
  const { type, press, node } = edit({ text: '' });
  type('one two');
  press('KeyA', ctrl);
  if (key) press(key);
  for (const letter of 'six') type(letter);
  press('KeyZ', ctrl);
  expect(node.text).toBe('one two');
  press('KeyZ', ctrl);
  expect(node.text).toBe('');
});

test('a word that is typed over another one looks like it', () => {
  const { type, press, node } = edit({
    text: 'good news',
    styleRuns: [{ start: 5, length: 4, style: { italic: true } }],
  });
  // Selects "news", from 5 to 9. The first letter replaces it and takes its look, and the
  // following ones go on in it, also after a Backspace.
  press('ArrowLeft', { altKey: true, ...shift });
  for (const letter of 'salt') type(letter);
  press('Backspace');
  type('e');
  expect([node.text, node.styleRuns]).toEqual(['good sale', [{ start: 5, length: 4, style: { italic: true } }]]);
});

test.each([
  ['a bold word that was selected', 4, 8, ['Backspace'], 4],
  ['a bold word, letter by letter', 8, null, ['Backspace', 'Backspace', 'Backspace', 'Backspace'], 4],
  ['a bold word, letter by letter from its start', 4, null, ['Delete', 'Delete', 'Delete', 'Delete'], 4],
  ['the plain letter behind a bold word', 9, null, ['Backspace'], null],
])('what is typed in the place of %s looks like it', (_, caret, anchor, keys, boldStart) => {
  const { type, press, node, textEditor, input } = edit({
    text: 'one bold word',
    styleRuns: [{ start: 4, length: 4, style: { fontWeight: 700 } }],
  });
  textEditor.select(caret, anchor);
  for (const key of keys) press(key);
  input.replaceComposedText('ne');
  input.replaceComposedText('new');
  input.finishComposition();
  type('s');
  // In the first three cases, 4 to 8 are the letters of "news" itself. In the last one they are
  // still "bold", and had "news" behind it become bold as well, the run would be 8 long.
  const run = boldStart === null ? { start: 4, length: 4 } : { start: boldStart, length: 4 };
  expect(node.styleRuns).toEqual([{ ...run, style: { fontWeight: 700 } }]);
});

test('what lands between two bold letters is bold, also where the first one took the place of something deleted', () => {
  const bold = { fontWeight: 700 };
  const { press, type, node, textEditor } = edit({
    text: 'one two six',
    styleRuns: [0, 8].map((start) => ({ start, length: 3, style: bold })),
  });
  textEditor.select(8, 0);
  press('Backspace');
  type('t');
  textEditor.select(4);
  type('s');
  textEditor.select(1);
  type('a');
  // The "t" takes the look of the deleted "one". The "s" at the end has a bold letter on one side
  // only and stays plain, while "a" has one on both sides. So five of the six letters are bold.
  expect([node.text, node.styleRuns]).toEqual(['tasixs', [{ start: 0, length: 5, style: bold }]]);
});

test('letters that a keyboard deletes to write them anew stay like the word that they replace', () => {
  const { press, node, textEditor, input } = edit({
    text: 'one bold word',
    styleRuns: [{ start: 4, length: 4, style: { fontWeight: 700 } }],
  });
  textEditor.select(8, 4);
  press('Backspace');
  input.insertText('ㅎ');
  // The second argument is how many letters before the caret go first. The syllable is deleted and
  // written anew in two ways, and the look of "bold" has to outlast both.
  input.insertText('', 1);
  input.insertText('하');
  input.insertText('한', 1);
  expect([node.text, node.styleRuns]).toEqual(['one 한 word', [{ start: 4, length: 1, style: { fontWeight: 700 } }]]);
});

// Places count in the order of reading, so 0 is the right edge and 4 the left one. With the caret
// at 1, one letter lies before it and three after.
test.each<[string, string, Partial<KeyPress>, string, number]>([
  ['Ctrl+Backspace deletes what was written before', 'Backspace', ctrl, 'לום', 0],
  ['Ctrl+Delete deletes what comes after', 'Delete', ctrl, 'ש', 1],
  ['End goes behind the last letter', 'End', {}, 'שלום', 4],
  ['Home goes before the first letter', 'Home', {}, 'שלום', 0],
  ['Ctrl+Left goes to the left edge', 'ArrowLeft', ctrl, 'שלום', 4],
])('in a line from right to left, %s', (_, key, modifiers, text, place) => {
  const { press, caret, node, textEditor } = edit({ text: 'שלום' });
  textEditor.select(1);
  press(key, modifiers);
  expect([node.text, caret()]).toEqual([text, place]);
});

test('Enter in an empty list item leads out of the list, level by level', () => {
  // The second line is an empty item of level 2. Two presses only change its kind, to level 1 and
  // then to a plain line, and just the third one writes a line end.
  const { press, node, undo } = edit({ text: 'a\n', textParagraphs: [1, 2].map(listed) });
  press('Enter');
  expect(node.textParagraphs[1]).toMatchObject(listed(1));
  press('Enter');
  expect([node.text, node.textParagraphs[1]?.listType ?? 'NONE']).toEqual(['a\n', 'NONE']);
  press('Enter');
  expect([node.text, undo.undoStack.length]).toEqual(['a\n\n', 2]);
});

const listed = (indentation: number) => ({ listType: 'UNORDERED', indentation }) as const;

test('a selection becomes bold in a text whose own weight its family lacks', async () => {
  // The faces of the family have to be known before bold is chosen.
  await fontManager.familyFaces('Inter');
  const { press, node } = edit({ text: 'one', fontWeight: 300 });
  press('KeyA', ctrl);
  press('KeyB', ctrl);
  expect([node.fontWeight, node.styleRuns]).toEqual([700, []]);
});

test.each([
  ['fontWeight', 'KeyB', 'toggleBold', [400, 700]],
  ['textDecoration', 'KeyU', 'toggleUnderline', ['NONE', 'UNDERLINE']],
] as const)('%s of all letters is the text’s own, which the layer changes, too', (field, key, toggle, [off, on]) => {
  // A style that has nothing to do with the toggled one, to see that it stays when the look of all
  // letters moves to the node.
  const red = { start: 4, length: 3, style: { fills: [] } };
  const { press, node, styling, undo } = edit({ text: 'Big sale', styleRuns: [red] });
  const looks = () => [node[field], node.styleRuns];
  press('KeyA', ctrl);
  press(key, ctrl);
  expect(looks()).toEqual([on, [red]]);
  press('Escape');
  styling[toggle](node);
  expect(looks()).toEqual([off, [red]]);
  // First the change to the layer is taken back, then the one made with the key.
  undo.undo();
  undo.undo();
  expect([...looks(), undo.canUndo]).toEqual([off, [red], false]);
});

test('a text changes as a layer, too, where each of its words has a weight of its own', () => {
  // The space at 3 is in neither run, and the weight of the node is still the normal one. So the
  // first toggle makes the whole text bold and drops the runs, and the second makes it plain.
  const words = [0, 4].map((start) => ({ start, length: 3, style: { fontWeight: 700 } }));
  const { node, styling } = edit({ text: 'one two', styleRuns: words });
  styling.toggleBold(node);
  expect([node.fontWeight, node.styleRuns]).toEqual([700, []]);
  styling.toggleBold(node);
  expect([node.fontWeight, node.styleRuns]).toEqual([400, []]);
});

// A selection that ends where a line begins leaves that line its kind: "u1 a/o1 [b/- ]c" keeps "c"
// plain. One that ends within a line joins the rest to the first line: in "u1 a[b/- c]d" the "d"
// becomes an item.
test.each<[string, string, string, ...keys: string[]]>([
  ['at the end of the last item above a plain line', 'o1 a|/- b', 'o1 a/o1 |/- b', 'Enter'],
  ['at the end of a heading above a list', '- a|/o1 b', '- a/- |/o1 b', 'Enter'],
  ['above an item of a deeper level', 'u1 a|/u2 b', 'u1 a/u1 |/u2 b', 'Enter'],
  ['within an item', 'o2 ab|cd/- e', 'o2 ab/o2 |cd/- e', 'Enter'],
  ['at the start of an item', '- a/u1 |b/- c', '- a/u1 /u1 |b/- c', 'Enter'],
  ['at the start of a plain line below a list', 'u1 a/- |b', 'u1 a/- /- |b', 'Enter'],
  ['in an empty plain line between lists', 'u1 a/- |/u1 b', 'u1 a/- /- |/u1 b', 'Enter'],
  ['in the place of letters of two lines', 'u1 a[b/- c]d/o1 e', 'u1 a/u1 |d/o1 e', 'Enter'],
  ['in the place of a whole line', 'u1 a/o1 [b/- ]c', 'u1 a/o1 /- |c', 'Enter'],
  ['then Backspace', 'u1 a|/- b', 'u1 a|/- b', 'Enter', 'Backspace'],
  ['then Delete', 'u1 a|/- b', 'u1 a/u1 |b', 'Enter', 'Delete'],
])('Enter begins a line like the one in which it was pressed, %s', (_, before, after, ...keys) => {
  const { press, undo, shown } = editList(before);
  for (const key of keys) press(key);
  expect(shown()).toBe(after);
  // Closes the typing that is still going on, so that canUndo tells about all of it and the loop
  // gets back to the beginning.
  undo.settle();
  while (undo.canUndo) undo.undo();
  // Only letters and kinds have to be as before. The caret may stand elsewhere, so its bar and the
  // marks are taken out on both sides.
  expect(shown().replace('|', '')).toBe(before.replace(/[[\]|]/g, ''));
});

test('whole lines that are deleted leave the one behind them as it is', () => {
  const { press, shown } = editList('u1 a/u1 [b/- ]c');
  press('Delete');
  expect(shown()).toBe('u1 a/- |c');
});

test('a text that ends up as it was is no step, and keeps its letters from the file', () => {
  // Glyphs that came with the node. They have to be there after "b" was typed and deleted, since
  // the text is "a" again.
  const derivedTextGlyphs = [{ commandsBlob: new Uint8Array(), x: 0, y: 0 }];
  const { type, press, node, undo, commitTextEdit } = edit({ text: 'a', derivedTextGlyphs });
  type('b');
  press('Backspace');
  commitTextEdit();
  expect([undo.canUndo, node.derivedTextGlyphs]).toEqual([false, derivedTextGlyphs]);
});

test('typing inside a style takes it, and lists go on in new lines', () => {
  const { type, press, node } = edit({ text: 'abcd', styleRuns: [{ start: 1, length: 2, style: { italic: true } }] });
  press('Digit8', { ...ctrl, ...shift });
  press('ArrowLeft');
  press('ArrowLeft');
  // Typed at 2, between "b" and "c", which are both italic. It becomes a line end and "x", so the
  // run grows from 2 to 4, and the new line is an item that Tab moves to level 2.
  type('\r\nx\u00ad');
  press('Tab');
  expect([node.text, node.styleRuns[0].length]).toEqual(['ab\nxcd', 4]);
  expect(node.textParagraphs.map(({ indentation }) => indentation)).toEqual([1, 2]);
});

test('an input method writes over what is selected, or leaves all as it was', () => {
  const { press, node, input, textEditor } = edit({ text: 'say this' });
  press('ArrowLeft', { altKey: true, ...shift });
  input.replaceComposedText('ni');
  input.replaceComposedText('你');
  expect(node.text).toBe('say 你');
  // Gives up the composition: what it wrote over comes back and is selected again.
  input.restoreComposition();
  expect([node.text, textEditor.getSelectedText()]).toEqual(['say this', 'this']);
});

test('what the clipboard refuses is not cut', async () => {
  const { press, node, writeClipboard, cut } = edit({ text: 'keep' });
  vi.spyOn(console, 'warn').mockReturnValueOnce();
  press('KeyA', ctrl);
  writeClipboard.mockRejectedValueOnce(new Error('Refused'));
  await cut();
  expect(node.text).toBe('keep');
  await cut();
  // Letters without any style go to the clipboard as text alone, with nothing beside it.
  expect([node.text, writeClipboard.mock.lastCall]).toEqual(['', ['keep']]);
});

test('what the clipboard refuses comes back in its styles, also where somebody has typed on', async () => {
  const bold = { start: 6, length: 2, style: { fontWeight: 700 } };
  const { node, type, textEditor, writeClipboard, cut } = edit({ text: 'one bold word', styleRuns: [bold] });
  vi.spyOn(console, 'warn').mockReturnValue();
  writeClipboard.mockRejectedValue(new Error('Refused'));
  // Not awaited inside, so that the typing comes after the letters are gone but before the refusal
  // arrives.
  const cutBold = (typed: string) => {
    textEditor.select(4, 8);
    const done = cut();
    expect(node.text).toBe('one  word');
    type(typed);
    return done;
  };
  await cutBold('');
  // With nothing typed in between, the letters return to their place and are selected, as before
  // the cut.
  expect([node.text, node.styleRuns, textEditor.getSelectedText()]).toEqual(['one bold word', [bold], 'bold']);
  await cutBold('no');
  type(' ');
  // The word comes back behind "no", and the caret stays between them, where the space then goes.
  // The bold "ld" moves from 6 to 9, by the three letters written before it.
  expect([node.text, node.styleRuns]).toEqual(['one no bold word', [{ ...bold, start: 9 }]]);
});

test('whoever types on before the clipboard has taken the cut word loses nothing else', async () => {
  const { press, node, type, cut } = edit({ text: 'old word' });
  press('Home');
  // Selects "old " with its space, up to the start of the next word. The text is cut at once, so
  // when the clipboard is done, nothing further may be deleted.
  press('ArrowRight', { altKey: true, ...shift });
  const done = cut();
  type('a ');
  await done;
  expect(node.text).toBe('a word');
});

// The caret starts behind the last letter, so the left and up keys have somewhere to go. From
// right to left that is the left edge, and the arrow to the right goes from 4 to 3.
test.each<[string, Partial<DesignNode>, string, Partial<KeyPress>, number]>([
  ['the word before', { text: 'one two' }, 'ArrowLeft', { altKey: true }, 4],
  ['the word before, with its apostrophe', { text: "it's п'ять" }, 'ArrowLeft', { altKey: true }, 5],
  ['the start of a price', { text: 'now 6.80' }, 'ArrowLeft', { altKey: true }, 4],
  ['the start of the line', { text: 'one\ntwo' }, 'Home', {}, 4],
  ['the start of the line, in Russian', { text: 'один\nдва\nтри' }, 'Home', {}, 9],
  ['the start of the text', { text: 'один\nдва' }, 'Home', ctrl, 0],
  ['the start of an empty last line', { text: 'one\n' }, 'Home', {}, 4],
  ['the end of the line, behind its spaces', { text: 'one\ntwo  ' }, 'End', {}, 9],
  ['the line above an empty last one', { text: 'one\n' }, 'ArrowUp', {}, 0],
  ['the line above', { text: 'one\ntwo' }, 'ArrowUp', {}, 3],
  ['the next letter on the left', { text: 'שלום' }, 'ArrowRight', {}, 3],
  ['what capitals show twice', { text: 'aß', textCase: 'UPPER' }, 'ArrowLeft', {}, 1],
  ['what keyboards on the screen name', { text: 'one' }, '', { key: 'ArrowLeft' }, 2],
])('the caret moves to %s', (_, fields, code, modifiers, place) => {
  const { press, caret, textEditor } = edit(fields);
  expect(press(code, modifiers)).toBe(true);
  expect(caret()).toBe(place);
  const { x = 0, y0 = 0, y1 = 0 } = textEditor.getCaretRect() ?? {};
  // A click into the middle of the drawn caret has to lead to the same place, so drawing and
  // finding places agree.
  textEditor.setCursorAt(x, (y0 + y1) / 2);
  expect(caret()).toBe(place);
});

test.each([
  ['between words', 'one two three four five six', 18, 7],
  ['within a word', 'onetwothreefourfivesixseven', 19, 9],
])('the caret stays in its line where that breaks %s', (_, text, secondEnd, firstEnd) => {
  const { press, caret, textEditor } = edit({ text, width: 100, lineHeight: 30 });
  // Where a line breaks without a line end, one place can be the end of a line and the start of
  // the next. The top of the caret tells which of them is meant.
  const place = () => [caret(), textEditor.getCaretRect()?.y0];
  // Right of the text, which is 100 wide, and halfway down the second line, which goes from 30 to
  // 60.
  textEditor.setCursorAt(150, 45);
  expect(place()).toEqual([secondEnd, 30]);
  press('End');
  expect(place()).toEqual([secondEnd, 30]);
  press('ArrowUp');
  press('End');
  expect(place()).toEqual([firstEnd, 0]);
  press('Home');
  expect(place()).toEqual([0, 0]);
});

test('a text grows while it is typed', () => {
  // Set for the whole module, and so taken away again at the end of the test.
  const remove = installTextMeasurer((node, width) => texts.measureTextNode(node, width));
  const { type, node, undo, commitTextEdit } = edit({ text: 'a', textAutoResize: 'WIDTH_AND_HEIGHT', width: 12 });
  type('bcdefgh');
  const { width } = node;
  expect(width).toBeGreaterThan(60);
  commitTextEdit();
  undo.undo();
  // The width belongs to the step of typing and goes back and forth with the letters.
  expect(node.width).toBe(12);
  undo.redo();
  expect(node.width).toBe(width);
  remove();
});

test('what a full design has no room for is told, and stays in hand until it fits or the text is left', () => {
  const { host, type, press, node, undo, commitTextEdit } = edit({ text: 'a' });
  // Taken before the spy is set, as the replaced function would otherwise call itself.
  const { beginStep } = host;
  const full = new Error('Нет места');
  vi.spyOn(host, 'beginStep').mockImplementation(() => {
    const step = beginStep();
    const commit = (label: string) => {
      // Up to three letters fit. With four or more the step is cancelled and the error thrown.
      if (node.text.length < 4) return step.commit(label);
      step.cancel();
      throw full;
    };
    return { ...step, commit };
  });
  const refused = vi.spyOn(host, 'typingRefused');
  const now = vi.spyOn(performance, 'now');
  const rest = () => now.mockReturnValue(performance.now() + 2000);
  onTestFinished(() => now.mockRestore());
  type('bcd');
  rest();
  type('e');
  // The rest before "e" closes the step with "abcd", which is refused and told once. The letters
  // stay, and typing goes on.
  expect([node.text, refused.mock.calls]).toEqual(['abcde', [[full]]]);
  // Whoever settles the typing gets the error thrown, and it is not told a second time.
  expect(() => undo.settle()).toThrow(full);
  expect(node.text).toBe('abcde');
  press('Backspace');
  press('Backspace');
  rest();
  type('f');
  // After two deletions "abc" fits, so the rest before "f" makes it the first step. "abcf" is in
  // hand once more, not yet refused.
  expect([node.text, undo.undoStack.length, refused.mock.calls.length]).toEqual(['abcf', 1, 1]);
  press('Escape');
  // Escape tries to close the step, is refused, and the text stays open with its letters.
  expect([node.text, host.state.editingTextId, refused.mock.calls.length]).toEqual(['abcf', node.id, 2]);
  commitTextEdit();
  // Leaving the text ends that: it falls back to "abc", the last that was taken.
  expect([node.text, host.state.editingTextId, refused.mock.calls.length]).toEqual(['abc', null, 3]);
  undo.undo();
  expect(node.text).toBe('a');
});
