import { serializeDesign } from '#design/formats';
import { designDifferences, readDesign } from '#design/formats/testing';
import { isDeepEqual } from '#design/scene';
import { graphFaults } from '#design/scene/testing';
import { type Chance, createChance } from '#platform/testing';
import type { Editor } from '../../core/createEditor';
import { openEditor, openRichEditor, settled, stateOf } from '../testCommands';
import { type Choices, createChoices } from './Choices';
import { editingCommands, selectingCommands } from './commands';
import { firstDifference } from './firstDifference';
import { longerActs } from './longerActs';

/**
 * Does this many things by chance to a little design, and goes back and forth through its history between. Now and then the design is saved,
 * and goes on as it was opened again. Fails, and tells what was done, when anything is lost or comes back otherwise.
 */
export async function walkDesign(seed: number, steps: number): Promise<void> {
  const chance = createChance(seed);
  const calls: Call[] = [];
  const { editor } = openRichEditor();
  editor.refreshVariables({ variables: editor.graph.variables.keys() });
  let walk = new Walk(editor, chance, calls);
  try {
    while (calls.length < steps) {
      await walk.step();
      if (chance.is(0.02)) walk = await walk.reopen();
    }
    await walk.reopen();
  } catch (failure) {
    throw new WalkFailure(seed, calls, failure);
  } finally {
    walk.editor.dispose();
  }
}

type Call = readonly [name: string, args: readonly unknown[]];

class WalkFailure extends Error {
  readonly calls: readonly Call[];

  constructor(seed: number, calls: readonly Call[], cause: unknown) {
    const steps = calls.map(([name, args]) => `${name}(${args.map((arg) => JSON.stringify(arg)).join(', ')})`);
    const reason = cause instanceof Error ? cause.message : String(cause);
    super(`${reason}\nWALK_SEED=${seed} WALK_STEPS=${steps.length}, with these steps:\n${steps.join('\n')}`, { cause });
    this.calls = calls;
  }
}

/** Work on one open design. */
class Walk {
  readonly editor: Editor;
  readonly #chance: Chance;
  readonly #any: Choices;
  readonly #calls: Call[];
  /** The whole design at each step of the history, by the step on top. */
  readonly #known = new WeakMap<object, ReturnType<typeof stateOf>>();

  constructor(editor: Editor, chance: Chance, calls: Call[]) {
    this.editor = editor;
    this.#chance = chance;
    this.#any = createChoices(editor, chance);
    this.#calls = calls;
  }

  async step(): Promise<void> {
    const [chance, any] = [this.#chance, this.#any];
    if (chance.is(0.15)) await this.#travel();
    else if (chance.is(0.4)) {
      const name = chance.pick(Object.keys(selectingCommands) as (keyof typeof selectingCommands)[]);
      this.#call(name, selectingCommands[name](any));
    } else if (chance.is(0.05)) {
      const name = chance.pick(Object.keys(longerActs) as (keyof typeof longerActs)[]);
      this.#calls.push([name, []]);
      await longerActs[name](this.editor, any);
      await this.#check();
    } else {
      const name = chance.pick(Object.keys(editingCommands) as (keyof typeof editingCommands)[]);
      this.#call(name, editingCommands[name](any));
      await this.#check();
    }
  }

  /** Goes on with what is in the saved file. */
  async reopen(): Promise<Walk> {
    await this.#check();
    this.#calls.push(['reopen', []]);
    // An opened design shows its default modes.
    for (const { id, defaultModeId } of this.editor.getCollections()) this.editor.setActiveMode(id, defaultModeId);
    await settled();
    const { graph } = readDesign(await serializeDesign(this.editor.graph));
    const lost = designDifferences(this.editor.graph, graph).filter((difference) => kept.test(difference));
    const changed = designDifferences(graph, readDesign(await serializeDesign(graph)).graph);
    if (lost.length || changed.length) throw new Error(`Not in the file: ${[...lost, ...changed].join('; ')}`);
    this.editor.dispose();
    const editor = openEditor(graph);
    await editor.switchPage(editor.state.currentPageId);
    return new Walk(editor, this.#chance, this.#calls);
  }

  async #travel(): Promise<void> {
    const chance = this.#chance;
    const name = chance.is(0.6) ? 'undoAction' : 'redoAction';
    for (let count = chance.whole(1, 6); count > 0; count--) {
      this.#call(name);
      if (chance.is(0.7)) await this.#check();
    }
    await this.#check();
  }

  #call(name: string, args: readonly unknown[] = []): void {
    this.#calls.push([name, args]);
    try {
      Reflect.get(this.editor, name)(...args);
    } catch (failure) {
      if (!(failure instanceof Error && refusals.test(failure.message))) throw failure;
    }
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

/** What commands say that can't do their work. */
const refusals = /^Cannot bind|^Variable .* not found|^Index \d+ out of range|locked part of an instance/;

/** Of layers these are in a file just as they were; other things it says in its own way. */
const kept = /\/.*: (?:missing|more layers|name|visible|locked|opacity|text|width|height|layoutMode)$/;
