/*
 * Uses the controls of the real panel one after another, on several kinds of selection, and checks
 * that each use leaves exactly one step and that undoing restores the nodes. The document is laid
 * out before the editor is made, then the panel is rendered on a shell that can only `act`. After
 * every control the steps are undone and the selection is set again, so that the next one starts
 * from the same state. Controls that leave no single step are collected by name and must match the
 * list of the case.
 */
import { flushSync } from 'react-dom';
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createEditor } from '#design/editor';
import type { SceneGraph } from '#design/scene';
import { createRichDocument, graphState, layerNamed } from '#design/scene/testing';
import { computeAllLayouts, loadLayoutEngine } from '#design/text';
import type { DesignShell } from '../shell/createDesignShell';
import { PropertiesPanel } from './PropertiesPanel';
import { closeParts } from './testing/closeParts';

type Ids = ReturnType<typeof createRichDocument>['ids'];

beforeAll(loadLayoutEngine);
// Only these two are faked, so promises still settle by themselves while the test moves the clock.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }));
afterEach(() => void vi.useRealTimers());
afterEach(closeParts);

/** Only a canvas can make shapes of shapes. */
const flatten = 'Превратить в один контур';
const join = ['Объединение', 'Вычитание', 'Пересечение', 'Исключение'];

// Each case has its name, what to select, and the controls expected to leave no single step. These
// stand in the order of the panel, as the names are compared as an array.
test.each<[string, (ids: Ids, graph: SceneGraph) => string[], string[]]>([
  ['a frame with auto layout', ({ list }) => [list], [flatten]],
  ['a text in a column', ({ title }) => [title], [flatten, 'Превратить текст в контуры']],
  ['an instance', ({ button }) => [button], ['Перейти к главному компоненту', flatten]],
  ['a text of an instance', ({ other }, graph) => [layerNamed(graph, other, 'Label').id], []],
  [
    'an instance within another',
    ({ other }, graph) => [layerNamed(graph, other, 'Icon').id],
    ['Перейти к главному компоненту'],
  ],
  // They end at the same height.
  ['two shapes', ({ star, vector }) => [star, vector], ['По нижнему краю', flatten, ...join]],
])('every control for %s does something, in one step that can be taken back', async (_, select, idle) => {
  await page.viewport(1200, 900);
  const { graph, ids } = createRichDocument();
  graph.updateNode(ids.list, { layoutWrap: 'WRAP' });
  for (const { id } of graph.getPages()) computeAllLayouts(graph, id);
  const editor = createEditor({ graph });
  editor.select(select(ids, graph));
  const shell = { act: (command: (of: typeof editor) => unknown) => void command(editor) } as DesignShell;
  const { container } = await render(
    <PropertiesPanel
      shell={shell}
      editor={editor}
      isOpen
      onClose={vi.fn()}
      showsVariables={false}
      onShowVariables={vi.fn()}
    />,
  );
  const all = (selector: string) => [...container.querySelectorAll<HTMLElement>(selector)];
  /** A fill that was removed comes back closed. */
  function openAll(): void {
    for (const toggle of all('[aria-expanded="false"]')) flushSync(() => toggle.click());
  }
  openAll();

  // Left out are a radio button that is already on, since pressing it changes nothing, and buttons
  // that only open parts or popups. It is asked anew each time, because rendering may replace
  // elements.
  const controls = () =>
    all(
      ':is(input:not(:checked[type="radio"]), textarea, select, button):not(:disabled, [aria-expanded], [aria-haspopup], header:first-child *)',
    );
  const count = controls().length;
  // An almost empty panel would otherwise pass without testing much.
  expect(count).toBeGreaterThan(12);
  const withoutStep = new Set<string>();
  // Goes by index, not by element, which relies on the panel showing the same controls in the same
  // order after each undo.
  for (let k = 0; k < count; k++) {
    openAll();
    const control = controls()[k];
    const name = control.getAttribute('aria-label') ?? control.textContent ?? '';
    const before = graphState(graph);
    use(control);
    // Two steps count as a failure just like none. This needs the empty stack that the undoing
    // below leaves behind.
    if (editor.undo.undoStack.length !== 1) withoutStep.add(name);
    while (editor.undo.canUndo) editor.undoAction();
    await Promise.resolve();
    expect(graphState(graph).nodes, name).toEqual(before.nodes);
    // A command may have selected something else, and undoing need not bring the selection back.
    editor.select(select(ids, graph));
    flushSync(() => vi.advanceTimersByTime(200));
  }
  expect([...withoutStep]).toEqual(idle);
});

/** As a hand would: types another value, picks the next choice, or presses. */
function use(control: HTMLElement): void {
  flushSync(() => control.focus());
  if (control instanceof HTMLSelectElement) {
    // Options with an empty value are passed over, such as the one that stands for layers that
    // differ.
    const next = [...control.options].find(({ selected, disabled, value }) => !selected && !disabled && value);
    control.value = next?.value ?? '';
    control.dispatchEvent(new Event('change', { bubbles: true }));
  } else if (control instanceof HTMLTextAreaElement || (control instanceof HTMLInputElement && isTyped(control))) {
    const { prototype } = control instanceof HTMLTextAreaElement ? HTMLTextAreaElement : HTMLInputElement;
    const isColor = control.type === 'color' || control.ariaLabel?.endsWith('HEX');
    // Has to differ from what is there, or nothing would change: 7 becomes 8, anything else
    // becomes 7. Colours need a full hex value.
    const text = isColor ? '#123456' : control.value === '7' ? '8' : '7';
    // React notes what is written to its own fields.
    Object.getOwnPropertyDescriptor(prototype, 'value')?.set?.call(control, text);
    // Rendered before the blur below, because fields such as `TypedText` compare with their
    // rendered state when they are left.
    flushSync(() => control.dispatchEvent(new Event('input', { bubbles: true })));
  } else control.click();
  control.blur();
}

function isTyped({ type }: HTMLInputElement): boolean {
  return type !== 'checkbox' && type !== 'radio';
}
