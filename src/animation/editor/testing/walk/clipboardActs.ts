/*
 * Lets a random walk copy, cut, paste and drop files without a real window. `sendEvent` gives the
 * editor a made-up event whose data is `walker.clipboard`, so what one act copies a later one can
 * paste. Acts that bring their own content write it there first.
 */
import { createLayer, type EmbeddedImage, type PreservedSvg } from '#animation/document';
import type { Vector } from '#basics';
import { clipboardType } from '../../clipboard/EditorClipboardPayload';
import { type Act, selectedLayer, type Walker } from './Walker';

export const clipboardActs: Record<string, Act> = {
  copy: (walker) => sendEvent(walker, 'copy'),
  cut: (walker) => sendEvent(walker, 'cut'),
  paste: (walker) => sendEvent(walker, 'paste'),
  'paste a saved project'(walker) {
    const { editor, chance } = walker;
    const layer = selectedLayer(walker);
    const { project } = editor.state;
    walker.clipboard = JSON.stringify(chance.is(0.5) || !layer ? project : { ...project, layers: [layer] });
    // Pasting a project into itself can make it grow, and the next text with it, so this act sends
    // no long ones.
    if (walker.clipboard.length < 200_000) sendEvent(walker, 'paste');
  },
  'paste a picture or artwork'(walker) {
    const { view } = walker.editor.state;
    const layer = createLayer('rectangle', view, walker.chance.is(0.5) ? { image } : { svg });
    walker.clipboard = JSON.stringify({ ...view, compositions: [], layers: [layer] });
    sendEvent(walker, 'paste');
  },
  'drop a file'({ editor, chance }) {
    // The compositions come from the project, so that instances in the view find theirs in the
    // file.
    const file = JSON.stringify({ ...editor.state.view, compositions: editor.state.project.compositions });
    const point: Vector = [chance.number(0, 512), chance.number(0, 512)];
    if (file.length < 200_000) editor.imports.importFiles([new File([file], 'a.json')], point);
  },
};

const image: EmbeddedImage = {
  source:
    'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  width: 1,
  height: 1,
};

const svg: PreservedSvg = {
  root: { tag: 'svg', attrs: { viewBox: '0 0 9 9' }, children: [{ tag: 'circle', attrs: { r: '4' }, children: [] }] },
  width: 9,
  height: 9,
};

/** An event of the window, in a page that has nothing but the editor. */
function sendEvent(walker: Walker, type: 'copy' | 'cut' | 'paste'): void {
  const { clipboard } = walker.editor;
  const clipboardData = {
    files: [],
    // Only the editor's own type is answered, and there are no files.
    getData: (kind: string) => (kind === clipboardType ? walker.clipboard : ''),
    setData(kind: string, text: string) {
      if (kind === clipboardType) walker.clipboard = text;
    },
  };
  const event = { type, target: null, defaultPrevented: false, preventDefault() {}, clipboardData };
  // The page exists only during the call, so the handlers must read these globals before they
  // return.
  Object.assign(globalThis, page);
  try {
    if (type === 'paste') clipboard.pasteIntoEditor(event as unknown as ClipboardEvent);
    else clipboard.copyEditorSelection(event as unknown as ClipboardEvent);
  } finally {
    // Also after an error. The names are deleted, not restored, so this expects surroundings that
    // have none of them.
    for (const name of Object.keys(page)) Reflect.deleteProperty(globalThis, name);
  }
}

/**
 * Just enough of a page: nothing has the focus, no text is selected, and whatever is looked up
 * contains every node.
 */
const page = {
  document: {
    activeElement: null,
    querySelector: () => ({ contains: () => true }),
    querySelectorAll: () => [],
    getSelection: () => '',
  },
  HTMLElement: class {},
  Node: class {},
};
