import { serializeDesign } from '#design/formats';
import { designDifferences, readDesign } from '#design/formats/testing';
import { isDeepEqual, type SceneGraph } from '#design/scene';
import { graphFaults } from '#design/scene/testing';
import type { Editor } from '../../core/createEditor';
import { openEditor, openRichEditor, settled, stateOf } from '../testCommands';
import { firstDifference } from './firstDifference';
import { longerActs } from './longerActs';
import { lostParts } from './lostParts';

/** Something that is done to a design. */
export interface Call {
  /** Things that it makes are named after it, so that other calls find them whatever else is left out. */
  readonly number: number;
  readonly name: string;
  readonly args: readonly unknown[];
  /** Whether there is time to look at the design before the next call. */
  readonly isChecked: boolean;
}

/** Work on a design. Fails when anything is lost or comes back otherwise. */
export class DesignWalk {
  editor: Editor;
  /** The file that was opened last. */
  file: Uint8Array | undefined;
  /** The whole design at each step of the history, by the step on top. */
  readonly #known = new WeakMap<object, ReturnType<typeof stateOf>>();

  private constructor(editor: Editor, file?: Uint8Array) {
    this.editor = editor;
    this.file = file;
  }

  /** Without a file it begins with a little design that has layers of every kind. */
  static async open(file?: Uint8Array): Promise<DesignWalk> {
    return new DesignWalk(file ? await openDesign(readDesign(file).graph) : openLittleDesign(), file);
  }

  async play({ number, name, args, isChecked }: Call): Promise<void> {
    let made = 0;
    this.editor.graph.idGenerator = () => `${number}:${++made}`;
    if (name === 'reopen') return this.#reopen();
    try {
      const act = Reflect.get(longerActs, name);
      if (act) await act.run(this.editor, ...args);
      else Reflect.get(this.editor, name)(...args);
    } catch (failure) {
      if (!(failure instanceof Error && refusals.test(failure.message))) throw failure;
    }
    if (isChecked) await this.#check();
  }

  /** Goes on with what is in the saved file. */
  async #reopen(): Promise<void> {
    await this.#check();
    // An opened design shows its default modes.
    for (const { id, defaultModeId } of this.editor.getCollections()) this.editor.setActiveMode(id, defaultModeId);
    await settled();
    const file = await serializeDesign(this.editor.graph);
    const { graph } = readDesign(file);
    const lost = lostParts(this.editor.graph, graph);
    const changed = designDifferences(graph, readDesign(await serializeDesign(graph)).graph);
    if (lost.length || changed.length) throw new Error(`Not in the file: ${[...lost, ...changed].join('; ')}`);
    this.editor.dispose();
    this.file = file;
    this.editor = await openDesign(graph);
  }

  async #check(): Promise<void> {
    const { editor } = this;
    editor.undo.settle();
    await settled();
    const [fault] = graphFaults(editor.graph);
    if (fault) throw new Error(fault);
    const state = stateOf(editor.graph);
    const top = editor.undo.peekUndo() ?? editor;
    const expected = this.#known.get(top) ?? state;
    if (!isDeepEqual(state, expected)) throw new Error(firstDifference(expected, state, 'design'));
    this.#known.set(top, state);
  }
}

function openLittleDesign(): Editor {
  const { editor } = openRichEditor();
  editor.refreshVariables({ variables: editor.graph.variables.keys() });
  return editor;
}

async function openDesign(graph: SceneGraph): Promise<Editor> {
  const editor = openEditor(graph);
  await editor.switchPage(editor.state.currentPageId);
  return editor;
}

/** What commands say that can't do their work. */
const refusals = /^Cannot bind|^Variable .* not found|^Index \d+ out of range|locked part of an instance/;
