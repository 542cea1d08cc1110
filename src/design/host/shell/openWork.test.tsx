/*
 * Begins a piece of unfinished work, runs a command over it and then looks for that work through
 * the undo steps. The commands run one after another in the same shell, so each round returns to
 * the first page and undoes its steps before the next. The shell has no screen: it reads a
 * serialized graph, and leaving it goes through the flush that it registered. The last test fills
 * the design to its limit and checks that pasting works again once there is room.
 */
import { beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { isDeepEqual } from '#basics';
import { followPointers } from '#design/canvas';
import type { Editor } from '#design/editor';
import { serializeDesign } from '#design/formats';
import { designLimits, SceneGraph } from '#design/scene';
import { layerNamed, solid } from '#design/scene/testing';
import { designCommands } from '../commands/designCommands';
import { loadDesignParts } from '../testing/loadDesignParts';
import { patiently } from '../testing/openDesignShell';
import { createDesignShell, type DesignShell } from './createDesignShell';
import type { FlushDesign } from './DesignShellState';

beforeAll(loadDesignParts, 120_000);

/** What somebody may be in the middle of: how it begins, and whether the design has what was done. */
const openWork = {
  'a text that is typed': {
    begin(editor: Editor) {
      const { id } = layerNamed(editor.graph, editor.graph.rootId, 'Words');
      editor.select([id]);
      editor.textEditing.startTextEditing(id);
      editor.textEditing.input.insertText('Typed');
    },
    isThere: ({ text }: { text: string }) => text.includes('Typed'),
  },
  'a path of the pen': {
    begin(editor: Editor) {
      editor.setTool('PEN');
      // Three corners that aren't closed leave penState set, so the path is still under way when
      // the command runs.
      for (const x of [20, 90, 50]) editor.penAddVertex(x, x * 2);
    },
    isThere: ({ type }: { type: string }) => type === 'VECTOR',
  },
  'layers that the arrow keys move': {
    begin(editor: Editor) {
      editor.select([layerNamed(editor.graph, editor.graph.rootId, 'Box').id]);
      editor.nudgeSelected(7, 0);
    },
    // Box is made without an x, so the nudge of 7 tells the moved layer from the untouched one.
    isThere: ({ name, x }: { name: string; x: number }) => name === 'Box' && x === 7,
  },
};

const picture = '<svg xmlns="http://www.w3.org/2000/svg"><text y="9">A</text></svg>';
const [drawing, noPicture] = [new File([picture], 'a.svg'), new File(['nothing'], 'b.png')];
/** They are about what was done last, or take away what is selected. */
const takesAway = new Set(['undo', 'redo', 'delete', 'cut', 'paste-replace', 'flatten', 'outline-text']);
/**
 * A command whose isUsable answers false isn't run, but the work must pass the checks all the
 * same. The entries run in this order, so a page is added before another one goes.
 */
const commands: Record<string, (shell: DesignShell, editor: Editor) => unknown> = {
  ...Object.fromEntries(
    designCommands
      .filter(({ id }) => !takesAway.has(id))
      .map(({ id, isUsable, run }) => [
        id,
        (shell, editor) => isUsable?.(editor) !== false && shell.act(() => run(editor, shell)),
      ]),
  ),
  'new page': (shell) => shell.act((editor) => editor.addPage('New')),
  'name of the page': (shell) => shell.act((editor) => editor.renamePage(editor.state.currentPageId, 'Named')),
  'another page goes': (shell) => shell.act((editor) => editor.deletePage(editor.getPages()[1].id)),
  'a picture comes in': (shell) => shell.importFiles([drawing]),
  'a picture comes in with one that can’t be read': (shell) => shell.importFiles([drawing, noPicture]),
  'a .fig is dropped': (shell) => shell.dropFiles([new File(['design'], 'b.fig')]),
  'export as SVG': (shell) => shell.exportAs('SVG'),
  'export as .fig': (shell) => shell.exportFile(),
  close: (shell) => shell.close(),
};

/** A shell without its screen. Whatever leads elsewhere saves once more before, as in the studio. */
async function openShell() {
  const graph = new SceneGraph();
  const [{ id: pageId }] = graph.getPages();
  graph.addPage('Second');
  const frame = graph.createNode('FRAME', pageId, { width: 400, height: 300, fills: [solid(1, 1, 1)] });
  graph.createNode('RECTANGLE', frame.id, { name: 'Box', y: 200, width: 50, height: 50, fills: [solid(1, 0, 0)] });
  graph.createNode('TEXT', frame.id, { name: 'Words', text: 'Words', x: 100, width: 90, height: 20 });
  let flush: FlushDesign | null = null;
  // flush is read at the call, since registerFlush fills it after this function is made.
  const leave = async () => flush?.(true);
  const shell = createDesignShell({
    document: { id: 'a', title: 'Logo', createdAt: '', updatedAt: '', bytes: await serializeDesign(graph) },
    isCurrent: () => true,
    onSave: async (_, title) => title,
    onAnimate: leave,
    onOpenFiles: leave,
    onClose: leave,
    registerFlush(next) {
      flush = next;
    },
    notify() {},
  });
  const end = shell.start();
  // Throwing makes waitFor try again until the shell has read the bytes and put an editor in its
  // store.
  const editor = await vi.waitFor(() => {
    const { editor: opened } = shell.store.getState();
    if (!opened) throw new Error('It is still being read');
    return opened;
  }, patiently);
  const canvas = document.createElement('canvas');
  const endPointers = followPointers(canvas, editor, { isEnabled: shell.isIdle, tell() {}, openField() {} });
  shell.ready(canvas);
  const close = () => {
    endPointers();
    end();
  };
  return { shell, editor, close };
}

test.each(Object.entries(openWork))(
  '%s outlives every command, ends before what everything else waits for, and is a step of its own',
  async (_, work) => {
    // Keeps clicks on links from starting real downloads while the exports run.
    const download = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue();
    const { shell, editor, close } = await openShell();
    // Faults are gathered instead of thrown, so that one failing command doesn't hide those after
    // it.
    const faults: string[] = [];
    const isThere = () => [...editor.graph.getAllNodes()].some(work.isThere);
    const pages = () => editor.getPages().map(({ name }) => name);
    for (const [name, run] of Object.entries(commands)) {
      await editor.switchPage(editor.getPages()[0].id);
      editor.setTool('SELECT');
      const check = (holds: boolean, fault: string) => holds || faults.push(`${name}: ${fault}`);
      // Runs at each change of the shell's store: whenever isBusy is set, neither a path nor an
      // edited text may still be open.
      const endWatch = shell.store.subscribe(({ isBusy }) => {
        const { penState, editingTextId } = editor.state;
        check(!isBusy || (!penState && !editingTextId), 'it goes on while everything waits');
      });
      work.begin(editor);
      await run(shell, editor);
      await vi.waitFor(() => expect(shell.isIdle()).toBe(true), patiently);
      endWatch();
      shell.showRenaming(false);
      const after = pages();
      // A path that outlived the command is still held in penState. Taking SELECT ends it, so that
      // it can be found among the layers.
      if (editor.state.penState) editor.setTool('SELECT');
      editor.undo.settle();
      // What came later is undone down to the oldest step, which must be the work itself: of 3
      // steps, 2 are undone here. The last undo below then empties the stack for the next round.
      while (editor.undo.undoStack.length > 1) editor.undoAction();
      check(isThere(), 'it is lost');
      editor.undoAction();
      check(!isThere(), 'it stays when it is undone');
      // A page that the command added, renamed or deleted must not come or go with the undone
      // steps.
      check(isDeepEqual(pages(), after), 'pages go with it');
    }
    close();
    download.mockRestore();
    expect(faults).toEqual([]);
  },
);

test('a path for which a full design has no room keeps nothing from being pasted later', async () => {
  const { shell, editor, close } = await openShell();
  onTestFinished(close);
  const { graph, state } = editor;
  // These go straight into the graph, as many as the limit and on top of the layers already there,
  // so the path finds no room when it ends.
  const layers = Array.from({ length: designLimits.layers }, () => graph.createNode('ELLIPSE', state.currentPageId));
  const paste = (text: string) => shell.paste({ read: async () => new Map([['text/plain', new Blob([text])]]) });
  openWork['a path of the pen'].begin(editor);
  paste('One');
  await vi.waitFor(() => expect(editor.state.penState).toBeNull(), patiently);
  for (const { id } of layers) graph.deleteNode(id);
  paste('Two');
  await vi.waitFor(() => expect(editor.getSelectedNode()?.text).toBe('Two'), patiently);
});
