import { useEffect } from 'react';
import { beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { useStore } from 'zustand';
import { isDeepEqual } from '#basics';
import type { Editor } from '#design/editor';
import { serializeDesign } from '#design/formats';
import { type DesignNode, getNodeSpace, type Point, SceneGraph } from '#design/scene';
import type { TextEditor } from '#design/text';
import { listen } from '#platform';
import { type Chance, createChance } from '#platform/testing';
import { pressDesignKey } from '../commands/pressDesignKey';
import { loadDesignParts } from '../testing/loadDesignParts';
import { createDesignShell, type DesignShell } from './createDesignShell';
import { DesignBoard } from './DesignBoard';

const seed = Number(import.meta.env.WALK_SEED);
const steps = Number(import.meta.env.WALK_STEPS);

beforeAll(loadDesignParts, 120_000);

test(
  'a text on the canvas takes keys and presses as a text field of the same font and width does',
  async () => {
    const { editor, node, canvas, field } = await openBoth();
    const { textEditor } = editor.textEditing;
    const chance = createChance(seed);
    const log: string[] = [];
    for (let step = 1; step <= steps; step++) {
      const isAlike = isDeepEqual(linesOnCanvas(editor, node), linesOf(field));
      const act = isAlike ? nextAct(chance, editor, node) : clear;
      log.push(act.name);
      const column = textEditor.getCaretRect()?.x ?? 0;
      const [start, end] = textEditor.getRange();
      // Both were told what is selected, and only the field takes the end of that for the end of its line.
      const isLineSelected =
        /End|Arrow(Up|Down)/.test(act.name) && start < end && linesOnCanvas(editor, node).includes(end);
      await act.take({ target: canvas, to: onCanvas(editor, node) });
      field.focus();
      await act.take({ target: field, to: (place) => place });
      const isBetween = /Arrow(Up|Down)/.test(act.name) && isBetweenLetters(editor, node, field, column);
      // With Shift, fields of this browser leave out lines above one that begins within a paragraph, and stay in the last one.
      const leavesOut = /^Shift Arrow(Up|Down)/.test(act.name) && column < 1;
      // The drawing library finds only the start of a line that is a single space.
      const isOneSpace = /click|Arrow(Up|Down)/.test(act.name) && /^ $/m.test(node.text);
      if (isBetween || leavesOut || isLineSelected || isOneSpace || isBeforeSpaces(editor, node, field))
        goOnAlike(textEditor, field);
      const message = `WALK_SEED=${seed}, step ${step}: ${log.slice(-6).join(', ')}`;
      const there = [field.value, field.selectionStart, field.selectionEnd];
      expect([node.text, ...textEditor.getRange()], message).toEqual(there);
      // A field that is left forgets in which column its caret goes up and down.
      goOnAlike(textEditor, field);
      document.querySelector<HTMLElement>('[data-canvas-text-input]')?.focus();
    }
  },
  120_000 + steps * 3000,
);

/** Where the lines begin. Browsers break some words elsewhere, such as those that are longer than a line. */
function linesOf({ value, style }: HTMLTextAreaElement): number[] {
  const copy = document.body.appendChild(document.createElement('div'));
  copy.style.cssText = `${style.cssText}; white-space: pre-wrap; overflow-wrap: break-word`;
  const letters = copy.appendChild(document.createTextNode(value));
  const range = document.createRange();
  let bottom = 0;
  const starts = [...value.matchAll(/./gsu)].flatMap(({ index, 0: letter }) => {
    range.setStart(letters, index);
    range.setEnd(letters, index + letter.length);
    const { top, height } = range.getBoundingClientRect();
    if (top < bottom) return [];
    bottom = top + height;
    return index;
  });
  copy.remove();
  return starts;
}

function linesOnCanvas(editor: Editor, node: DesignNode): number[] {
  const lines = editor.renderer?.texts.textLayout(node)?.getLineMetrics() ?? [];
  return lines.map(({ startIndex }) => startIndex).filter((start) => start < node.text.length);
}

/**
 * Where a line goes on in the next one, its end lies before the spaces between them on the canvas, and behind them in fields of this browser, from
 * which letters would come into the next line.
 */
function isBeforeSpaces(editor: Editor, node: DesignNode, field: HTMLTextAreaElement): boolean {
  const lines = linesOnCanvas(editor, node);
  const ends = [field.selectionStart, field.selectionEnd];
  return editor.textEditing.textEditor
    .getRange()
    .some((place, k) =>
      lines.some((next) => place <= ends[k] && ends[k] <= next && /^ +$/.test(node.text.slice(place, next))),
    );
}

/** Fields know the column of a caret in whole pixels only, so between two letters it can come to the other one. */
function isBetweenLetters(editor: Editor, node: DesignNode, field: HTMLTextAreaElement, column: number): boolean {
  const layout = editor.renderer?.texts.textLayout(node);
  const ends = [field.selectionStart, field.selectionEnd];
  return editor.textEditing.textEditor.getRange().some((place, k) => {
    const [one, other] = [place, ends[k]].map((index) => layout?.getCaretRect(index));
    if (place === ends[k] || !one || !other) return false;
    return one.top === other.top && Math.abs((one.x + other.x) / 2 - column) < 1;
  });
}

/** The field's caret and selection become those of the canvas, and neither remembers how they came about. */
function goOnAlike(textEditor: TextEditor, field: HTMLTextAreaElement): void {
  const [start, end] = textEditor.getRange();
  const isBackward = textEditor.caretIndex === start;
  textEditor.select(isBackward ? start : end, isBackward ? end : start);
  field.setSelectionRange(start, end, isBackward ? 'backward' : 'forward');
}

/** Where somebody types: on the canvas or in the field. */
interface Side {
  readonly target: Element;
  /** A place of the text on it. */
  to(place: Point): Point;
}

interface Act {
  readonly name: string;
  take(side: Side): Promise<unknown>;
}

function nextAct(chance: Chance, editor: Editor, node: DesignNode): Act {
  // All of it has to be in view.
  if (node.text.length > 400 || node.height > 700) return clear;
  const held = chance.is(0.35) ? 'Shift ' : '';
  const times = chance.is(0.7) ? 1 : chance.whole(2, 6);
  const hold = (key: string) => {
    // With Shift, fields of this browser leave out lines beside one that ends with a space, and a second Home or End comes to the line beside.
    const count = held && !/Left|Right/.test(key) ? 1 : times;
    return press(`${held}${key} × ${count}`, withShift(`{${key}}`.repeat(count), held !== ''));
  };
  const repeat = (key: string) => press(`${key} × ${times}`, `{${key}}`.repeat(times));
  switch (chance.whole(1, 12)) {
    case 1:
    case 2:
    case 3: {
      const word = chance.pick(words);
      return press(`“${word}”`, keysOf(word));
    }
    case 4:
      return press('Enter', '{Enter}'.repeat(chance.whole(1, 2)));
    case 5:
      return repeat(chance.pick(['Backspace', 'Delete']));
    case 6:
      return hold(chance.pick(['Home', 'End']));
    case 7: {
      const text = chance.pick(['👍', '👩‍👩‍👧', '🇺🇦', 'é', 'Whoever types goes on typing, and never looks back. ']);
      return { name: `“${text}” at once`, take: () => cdp().send('Input.insertText', { text }) };
    }
    case 8:
      return clickOn(chance, editor, node);
    case 9: {
      const keys = chance.pick(['x', 'c', 'xv', 'xvv', 'cv']);
      return press(`Ctrl ${keys}`, `{Control>}${keys}{/Control}`);
    }
    case 10:
      return press(
        `Ctrl ${held}Home or End`,
        `{Control>}${withShift(chance.pick(['{Home}', '{End}']), held !== '')}{/Control}`,
      );
    default:
      return hold(chance.pick(['ArrowLeft', 'ArrowRight', 'ArrowUp', 'ArrowDown']));
  }
}

const clear = press('Ctrl A, Delete', '{Control>}a{/Control}{Delete}');

const words = ['Sale ', '(new) ', 'now ', 'a', ' ', '   ', '50% & 60% ', 'unbelievablylong', '"No!" ', '{[~]} '];

function press(name: string, keys: string): Act {
  return { name, take: () => userEvent.keyboard(keys) };
}

const withShift = (keys: string, isHeld: boolean) => (isHeld ? `{Shift>}${keys}{/Shift}` : keys);

/** Many signs need Shift on an American keyboard. */
function keysOf(text: string): string {
  return [...text]
    .map((sign) => withShift(/[[{]/.test(sign) ? sign + sign : sign, /[A-Z~!@#$%^&*(){}"]/.test(sign)))
    .join('');
}

let lastClick = Number.NEGATIVE_INFINITY;

/** Between two letters, or beside a line. */
function clickOn(chance: Chance, editor: Editor, node: DesignNode): Act {
  const index = chance.whole(0, node.text.length);
  const caret = editor.renderer?.texts.textLayout(node)?.getCaretRect(index);
  // Spaces at the end of a line can lie beside the text.
  const x = chance.is(0.2) ? node.width - 1 : Math.min(caret?.x ?? 0, node.width - 1);
  const y = ((caret?.top ?? 0) + (caret?.bottom ?? 0)) / 2;
  const isExtending = chance.is(0.3);
  return {
    name: `${isExtending ? 'Shift ' : ''}click at ${index}, ${Math.round(x)}`,
    async take({ target, to }) {
      // Right after another one it would be a double click.
      while (performance.now() < lastClick + 500) await new Promise((resolve) => setTimeout(resolve, 50));
      await userEvent.click(target, { position: to({ x, y }), modifiers: isExtending ? ['Shift'] : [] });
      if (target instanceof HTMLCanvasElement) lastClick = performance.now();
    },
  };
}

/** A text of a design that is being edited, and a field beside it that looks like it. */
async function openBoth() {
  await page.viewport(1200, 900);
  const graph = new SceneGraph();
  const look = { fontSize: 20, lineHeight: 30, width: 260 };
  graph.createNode('TEXT', graph.getPages()[0].id, { ...look, text: 'One 👍', textAutoResize: 'HEIGHT' });
  const bytes = await serializeDesign(graph);
  const shell = createDesignShell({
    document: { id: 'a', title: 'Words', createdAt: '', updatedAt: '', bytes },
    isCurrent: () => true,
    onSave: async (_, title) => title,
    onAnimate: async () => {},
    onClose() {},
    registerFlush() {},
    notify() {},
  });
  await render(<Board shell={shell} />);
  await vi.waitFor(() => expect(shell.isIdle()).toBe(true));
  const { editor } = shell.store.getState();
  if (!editor) throw new Error('The design didn’t open.');
  const [node] = editor.graph.getChildren(editor.state.currentPageId);
  editor.setZoomAroundPoint(1, 0, 0);
  editor.pan(20 - editor.state.panX, 20 - editor.state.panY);
  // The font of pictures comes once there is one.
  const layout = () => editor.renderer?.texts.textLayout(node);
  await vi.waitFor(() => expect(layout()?.unresolvedCodepoints()).toEqual([]), { timeout: 10_000 });
  editor.textEditing.startTextEditing(node.id);

  for (const [family, file] of Object.entries({ Text: 'Inter-Regular', Pictures: 'NotoColorEmoji-Regular' }))
    document.fonts.add(await new FontFace(family, `url(/design-assets/${file}.ttf)`).load());
  const field = document.body.appendChild(document.createElement('textarea'));
  field.value = node.text;
  Object.assign(field.style, {
    position: 'fixed',
    inset: '20px 20px auto auto',
    width: `${look.width}px`,
    height: '860px',
    padding: '0',
    border: '0',
    font: `${look.fontSize}px/${look.lineHeight}px Text, Pictures`,
    // Letters are as wide as they are, and not whole pixels.
    textRendering: 'geometricPrecision',
    overflow: 'hidden',
  });
  onTestFinished(() => field.remove());
  return { editor, node, canvas: page.getByLabelText('Холст дизайна').element(), field };
}

function Board({ shell }: { shell: DesignShell }) {
  const editor = useStore(shell.store, (state) => state.editor);
  useEffect(() => shell.start(), [shell]);
  useEffect(() => listen(window, { keydown: (event) => pressDesignKey(shell, event) }), [shell]);
  return (
    <section data-design-editor style={{ position: 'fixed', inset: '0 400px 0 0', display: 'grid' }}>
      {editor && <DesignBoard shell={shell} editor={editor} onShow={() => {}} />}
    </section>
  );
}

function onCanvas({ graph, state }: Editor, node: DesignNode) {
  return (place: Point) => getNodeSpace(graph).toScreen(node, place, state);
}
